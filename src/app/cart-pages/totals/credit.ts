import { createSelector } from '@ngrx/store';
import { selectCartTotal } from '#app/cart/index';
import { selectUserContact } from '#app/core/auth-state/selectors';
import type { ConfigurationName } from '#app/core/config/opco-configuration';
import { rulesIn } from '#app/core/country/country-rules';
import { selectChecksOrganizationCredit } from '#app/core/features/feature-selector';

export const hasNoCreditLimit = (country: ConfigurationName, limit: number): boolean =>
  Boolean(rulesIn(country).hasNoLimitAtZero) && limit === 0;

/** What the outlet may owe, or its organization where that is checked, and what is left of it after this cart. */
export const selectCredit = createSelector(
  selectUserContact,
  selectCartTotal,
  selectChecksOrganizationCredit,
  (contact, total, isOfOrganization) => {
    const debtor = isOfOrganization ? contact?.organization : contact?.outlet;
    const limit = debtor?.creditAmount ?? 0;
    return { debtor, limit, balance: debtor ? limit - total : 0 };
  },
);
