import type { Cart } from '#app/api/carts/types';

/** An order of goods on consignment: its lines stay as they were agreed. */
export const isConsignment = ({ orderType }: { orderType?: string }): boolean =>
  orderType?.toLowerCase() === 'bcs';

/** Such an order stands alone, so nothing else can be added to its cart. */
export const holdsConsignment = (cart: Pick<Cart, 'itemsCount' | 'orderType'>): boolean =>
  isConsignment(cart) && cart.itemsCount > 0;
