import { createSelector } from '@ngrx/store';
import { selectSellsOutOfStock } from '#app/core/features/feature-selector';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { isUndeliverable } from './errors/line-errors';
import { selectCartItems } from './store/selectors';

const none: never[] = [];

/** What the distributor neither has nor takes orders for. */
export const selectUndeliverableLines = createSelector(
  selectCartItems,
  selectStoreSettings,
  selectSellsOutOfStock,
  (lines, settings, sellsAll) => {
    const missing = settings && !sellsAll ? lines.filter(isUndeliverable) : none;
    return missing.length ? missing : none;
  },
);
