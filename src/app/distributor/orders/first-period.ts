import { startOfDay, subDays, subSeconds } from 'date-fns';
import { tonight } from '#app/core/dates/date-reading';
import { serverNow } from '#app/core/dates/server-clock';
import { secondsOf } from '#app/core/dates/time-span';
import type { PeriodCriteria } from '#app/order-history/index';
import type { DistributorPageType } from './order-pages';

const fifteenDaysBefore = (date: Date): Date => startOfDay(subDays(date, 15));

/** What a page lists at first. New orders become pending at some age, where a distributor has set one. */
export function firstPeriod(page: DistributorPageType, pendingAfter?: string | null): PeriodCriteria {
  const age = secondsOf(pendingAfter ?? 0);
  const border = subSeconds(serverNow(), age);
  const [start, end] =
    age && page === 'PendingOrders'
      ? [fifteenDaysBefore(border), border]
      : [age && page === 'NewOrders' ? border : fifteenDaysBefore(new Date()), tonight()];
  return { startDate: start.toISOString(), endDate: end.toISOString() };
}
