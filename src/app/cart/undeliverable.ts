import { createSelector } from '@ngrx/store';
import { selectSellsOutOfStock } from '#app/core/features/feature-selector';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { isUndeliverable } from './errors/line-errors';
import { selectLinesToOrder } from './store/selectors';

const none: never[] = [];

/** What the next order cannot hold: the distributor neither has it nor takes orders for it. */
export const selectUndeliverableLines = createSelector(
  selectLinesToOrder,
  selectStoreSettings,
  selectSellsOutOfStock,
  (lines, settings, sellsAll) => {
    const missing = settings && !sellsAll ? lines.filter(isUndeliverable) : none;
    return missing.length ? missing : none;
  },
);
