import { type Order, OrderStatus } from '#app/api/orders/types';
import type { CountryRules } from '#app/core/country/country-rules';

const settled: readonly OrderStatus[] = [OrderStatus.Delivered, OrderStatus.Confirmed, OrderStatus.OnTheWay];

export const isWithoutPromise = ({ status }: Order, rules: CountryRules): boolean =>
  Boolean(rules.promisesDayOnceConfirmed) && !settled.includes(status);

/** Whether the day that the server expects may be told, where none is agreed on. */
export function tellsExpectedDay(order: Order, rules: CountryRules, calculatesTimes: boolean): boolean {
  if (order.status === OrderStatus.Cancelled) return false;
  return isWithoutPromise(order, rules)
    ? order.extendedStatus === 'pending.distributor.unblocked'
    : !order.isBonusPointsOrder && !calculatesTimes;
}
