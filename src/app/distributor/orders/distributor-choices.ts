/*
 * Puts together the choices for filtering and sorting a distributor's orders, from the criteria
 * and statuses that DistributorOrders holds. A choice brings its own functions to read and write
 * criteria, so nothing is changed here. Status and platform follow their signals, while the
 * sorting is made once.
 */
import { computed, inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { DistributorOrderSearchCriteria } from '#app/api/distributor/types';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { injectTexts } from '#app/core/language/texts';
import { selectSettingsData } from '#app/core/settings/selectors';
import { type FilterChoice, platformChoice } from '#app/order-history/index';
import { PortalChoices } from '../order-list/portal-choices';
import { DistributorOrders } from './distributor-orders';

type Choice = FilterChoice<DistributorOrderSearchCriteria>;

/** What distributors can filter and sort their orders by, besides the period and the depot. */
@Injectable()
export class DistributorChoices {
  private readonly filtersByPlatform = injectCountryRules().filtersByPlatform;
  private readonly features = inject(FeaturesService);
  private readonly orders = inject(DistributorOrders);
  private readonly portalChoices = inject(PortalChoices);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private readonly textOf = injectTexts();

  /** Where there is a single status, nobody has to choose it. */
  readonly status = computed((): Choice => {
    const { statuses } = this.orders.criteria();
    const choice = this.portalChoices.status(this.orders.statuses(), this.orders.criteria());
    // The first item stands for all statuses and is skipped. Of "All" and "new" just "new" is
    // left, with no others. Once a status is chosen the full list stays, or there would be no way
    // back.
    const [, only, ...others] = choice.items;
    const isOnly = only && !others.length && !statuses.length;
    // The criteria stay without a status; only what is shown as chosen is the single one.
    return isOnly ? { ...choice, items: [only], read: () => only.value } : choice;
  });
  private readonly sort = this.portalChoices.sort<DistributorOrderSearchCriteria>(
    'CreatedDate:desc',
    'OutletName',
    'Total:desc',
  );
  /** The other platform has statuses of its own. */
  private readonly platform = computed((): Choice => {
    const choice = platformChoice<DistributorOrderSearchCriteria>(this.textOf);
    // The empty statuses come last, so they replace those that the inner write has passed on.
    return { ...choice, write: (criteria, value) => ({ ...choice.write(criteria, value), statuses: [] }) };
  });
  private readonly hasPlatforms = computed(
    () =>
      this.filtersByPlatform &&
      this.features.EnableZADIntegration &&
      this.settings().showPlatfromDropdown &&
      this.orders.page.stage === 'confirmed',
  );

  readonly choices = computed(() => [
    this.status(),
    this.sort,
    ...(this.hasPlatforms() ? [this.platform()] : []),
  ]);
}
