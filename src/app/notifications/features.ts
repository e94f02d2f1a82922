/*
 * Bundles the reducer slice and the effects of the notifications for the store setup.
 */
import type { AreaFeatures } from '#app/core/store/area-features';
import { NotificationsEffects } from './effects';
import { notificationsFeature } from './reducer';

export const notificationsFeatures: AreaFeatures = {
  slices: [notificationsFeature],
  effects: [NotificationsEffects],
};
