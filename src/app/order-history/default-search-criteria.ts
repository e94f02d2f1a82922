import { createSelector } from '@ngrx/store';
import { subMonths } from 'date-fns';
import type { OrderSearchCriteria } from '#app/api/orders/types';
import { today, tonight } from '#app/core/dates/date-reading';
import { selectStoreSettings } from '#app/core/settings/selectors';

/** How many months back customers find their orders. Older ones are kept elsewhere. */
export const selectMonthsKept = createSelector(selectStoreSettings, (settings) =>
  settings?.enableOrdersDatabaseArchival ? (settings.defaultMonthsForDatabaseArchival ?? 0) : Infinity,
);

/** The orders of the last months, today included. */
export function getDefaultOrderSearchCriteria(months: number): OrderSearchCriteria {
  return {
    isBonusPointsOrder: false,
    startDate: subMonths(today(), months).toISOString(),
    endDate: tonight().toISOString(),
    pageNumber: 1,
    pageSize: 50,
    sort: 'CreatedDate:desc',
  };
}
