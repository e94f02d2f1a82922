import type { AreaFeatures } from '#app/core/store/area-features';
import { CardReportEffects } from './hand-off/card-reports';
import { OrderReturnEffects } from './order-return-effects';

export const paymentsFeatures: AreaFeatures = {
  slices: [],
  effects: [CardReportEffects, OrderReturnEffects],
};
