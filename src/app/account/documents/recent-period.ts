import { endOfToday, startOfToday, subMonths } from 'date-fns';
import type { PeriodCriteria } from '#app/order-history/index';

/** So many months until tonight. */
export const recentPeriod = (months: number): PeriodCriteria => ({
  startDate: subMonths(startOfToday(), months).toISOString(),
  endDate: endOfToday().toISOString(),
});
