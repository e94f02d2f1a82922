import { endOfDay, startOfDay, subMonths } from 'date-fns';
import type { OrderSearchCriteria } from '#app/api/orders/types';

/** The orders of the last months, today included. */
export function getDefaultOrderSearchCriteria(months: number): OrderSearchCriteria {
  const today = new Date();
  return {
    isBonusPointsOrder: false,
    startDate: subMonths(startOfDay(today), months).toISOString(),
    endDate: endOfDay(today).toISOString(),
    pageNumber: 1,
    pageSize: 50,
    sort: 'CreatedDate:desc',
  };
}
