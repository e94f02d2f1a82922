import { type Order, OrderStatus } from '#app/api/orders/types';
import type { StoreSettings } from '#app/api/settings/types';
import { onOwnClock } from '#app/core/dates/server-clock';
import { getDisplayedTotalAmount } from '#app/order-history/index';

/** An order as the portals show it. Each one that the server sends goes through here, also after a recalculation. */
export function shownOrder(order: Order, settings?: StoreSettings): Order {
  const status = order.status === OrderStatus.SentToDistributor ? OrderStatus.NewOrder : order.status;
  return {
    ...order,
    status,
    // By its customer, after it was read here.
    editable: Date.now() < onOwnClock(order.editEndDate),
    displayedTotalAmount: getDisplayedTotalAmount(order, settings),
    items: order.items.map((line) => ({ ...line, orderStatus: status, hasInvoice: order.hasInvoice })),
  };
}

/** An order after its status has changed. */
export const withStatus = (order: Order, status: OrderStatus): Order => ({
  ...order,
  status,
  extendedStatus: `${status.toLowerCase().replaceAll(' ', '-')}.distributor.default`,
  items: order.items.map((line) => ({ ...line, orderStatus: status })),
});

/** An order once it is confirmed. The server names the day where none was sent. */
export const confirmed = (order: Order, day: string | null = null): Order => ({
  ...withStatus(order, OrderStatus.Confirmed),
  deliveryDate: day ? { value: day, formattedValue: day } : undefined,
});
