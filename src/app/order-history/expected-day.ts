import { type Order, OrderStatus } from '#app/api/orders/types';

const settled: readonly OrderStatus[] = [OrderStatus.Delivered, OrderStatus.Confirmed, OrderStatus.OnTheWay];

/** One country promises no day before the distributor has confirmed, unless it releases the order by hand. */
export const isWithoutPromise = ({ status }: Order, country: string): boolean =>
  country === 'IT' && !settled.includes(status);

/** Whether the day that the server expects may be told, where none is agreed on. */
export function tellsExpectedDay(order: Order, country: string, calculatesTimes: boolean): boolean {
  if (order.status === OrderStatus.Cancelled) return false;
  return isWithoutPromise(order, country)
    ? order.extendedStatus === 'pending.distributor.unblocked'
    : !order.isBonusPointsOrder && !calculatesTimes;
}
