import { addDays, startOfISOWeek } from 'date-fns';
import type { Order } from '#app/api/orders/types';
import { isDateSet } from '#app/order-history/index';

/** The day on which an order leaves: as the distributor says, else as the customer wishes. */
export const departureOf = ({ estimatedDeliveryDate, preferredDeliveryDate }: Order): string | undefined =>
  [estimatedDeliveryDate, preferredDeliveryDate].find(isDateSet)?.value;

/** Monday and Sunday around a day, the same on devices of all time zones. */
export function weekAround(date: string): [Date, Date] {
  const [year = 0, month = 1, day = 1] = date.slice(0, 10).split('-').map(Number);
  const monday = startOfISOWeek(new Date(year, month - 1, day));
  return [monday, addDays(monday, 6)];
}
