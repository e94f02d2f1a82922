import { subMonths } from 'date-fns';
import { today, tonight } from '#app/core/dates/date-reading';
import type { PeriodCriteria } from '#app/order-history/index';

/** So many months until tonight. */
export const recentPeriod = (months: number): PeriodCriteria => ({
  startDate: subMonths(today(), months).toISOString(),
  endDate: tonight().toISOString(),
});
