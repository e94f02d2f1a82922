import { createSelector } from '@ngrx/store';
import { selectCart } from './store/selectors';

/** An order of goods on consignment: its lines stay as they were agreed. */
export const isConsignment = ({ orderType }: { orderType?: string }): boolean =>
  orderType?.toLowerCase() === 'bcs';

/** Such an order stands alone, so nothing else can be added to its cart. */
export const selectHoldsConsignment = createSelector(
  selectCart,
  (cart) => isConsignment(cart) && cart.itemsCount > 0,
);
