import type { AreaFeatures } from '#app/core/store/area-features';
import { OrderReturnEffects } from './order-return-effects';

export const paymentsFeatures: AreaFeatures = { slices: [], effects: [OrderReturnEffects] };
