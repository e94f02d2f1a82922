/*
 * Gathers the state slice and the effects of the notifications in one object, so both can be
 * registered together.
 */
import type { AreaFeatures } from '#app/core/store/area-features';
import { NotificationsEffects } from './notifications/effects';
import { notificationsFeature } from './notifications/reducer';

export const deviceFeatures: AreaFeatures = {
  slices: [notificationsFeature],
  effects: [NotificationsEffects],
};
