/*
 * Gathers the cart's slice of the store and the classes that work beside it into one value, for
 * whoever sets up the area. The list of effects is ordered: OfflineCartEffects has to stay ahead
 * of ProductsBufferEffects, so a new entry should not simply be sorted in by name.
 */
import type { AreaFeatures } from '#app/core/store/area-features';
import { OrderRecordEffects } from './order-record/record-effects';
import { WaitingOrderSender } from './offline/waiting-order-sender';
import { ProductsBufferEffects } from './store/buffer-effects';
import { CartChangeEffects } from './store/change-effects';
import { OfflineCartEffects } from './store/offline-effects';
import { OrderToCartEffects } from './store/order-effects';
import { CartReadEffects } from './store/read-effects';
import { cartFeature } from './store/reducer';
import { RemarksEffects } from './store/remarks-effects';
import { UnsentCart } from './unsent-cart';

export const cartFeatures: AreaFeatures = {
  slices: [cartFeature],
  effects: [
    // These bring the changes of a cart that was left, before the buffer counts newer ones on top.
    OfflineCartEffects,
    ProductsBufferEffects,
    CartChangeEffects,
    OrderToCartEffects,
    CartReadEffects,
    OrderRecordEffects,
    RemarksEffects,
    WaitingOrderSender,
    UnsentCart,
  ],
};
