/*
 * Lists the effect classes of the payments area, which brings no state slices.
 */
import type { AreaFeatures } from '#app/core/store/area-features';
import { CardReportEffects } from './hand-off/card-reports';
import { OrderReturn } from './order-return';

export const paymentsFeatures: AreaFeatures = {
  slices: [],
  effects: [CardReportEffects, OrderReturn],
};
