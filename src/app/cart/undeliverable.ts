import { createSelector } from '@ngrx/store';
import type { LineItem } from '#app/api/carts/types';
import { selectSellsOutOfStock } from '#app/core/features/feature-selector';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { selectCartItems } from './store/selectors';

/** Gifts come and go with the lines that earn them. */
export const isUndeliverable = ({ isGift, isInStock, isUnavailableForCustomers }: LineItem): boolean =>
  !isGift && (!isInStock || isUnavailableForCustomers);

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
