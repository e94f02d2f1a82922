import { subMonths } from 'date-fns';
import { today } from '#app/core/dates/date-reading';
import { tonight } from '#app/core/dates/server-clock';
import type { PeriodCriteria } from '#app/order-history/index';

/** So many months until tonight. */
export const recentPeriod = (months: number): PeriodCriteria => ({
  startDate: subMonths(today(), months).toISOString(),
  endDate: tonight().toISOString(),
});
