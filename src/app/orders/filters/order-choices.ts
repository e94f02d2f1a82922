/*
 * Derives a list of filter choices from settings, country rules, feature flags and the loaded
 * orders. Each choice pairs its items with a function that reads the chosen value from the search
 * criteria and one that returns new criteria with another value. The choices are computed signals,
 * so they follow the store, and the criteria themselves are never changed in place.
 */
import { computed, inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import type { OrderSearchCriteria } from '#app/api/orders/types';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { injectTexts } from '#app/core/language/texts';
import {
  selectListsCreditNotes,
  selectSettingsData,
  selectStoreSettings,
} from '#app/core/settings/selectors';
import { selectWarehouses } from '#app/depots/index';
import {
  all,
  type FilterChoice,
  OrderStatusesTranslateService,
  platformChoice,
  selectOrdersResponse,
  selectSearchOrdersCriteria,
  statusChoice,
  withChosen,
} from '#app/order-history/index';
import { criteriaOfType, orderTypes, OrderType, typeOfCriteria } from './order-type';

type OrderChoice = FilterChoice<OrderSearchCriteria>;

/**
 * Store settings may be absent; the type choice is then undefined and counts as not offered.
 */
const selectOffers = createSelector(
  selectSettingsData,
  selectStoreSettings,
  selectListsCreditNotes,
  ({ showPlatfromDropdown, showOrderCreatorName }, storeSettings, notes) => ({
    platforms: showPlatfromDropdown,
    creators: showOrderCreatorName,
    notes,
    types: storeSettings?.showOfflineOrdersFilter,
  }),
);

/** What customers can filter and sort their orders by, besides the period. */
@Service()
export class OrderChoices {
  private readonly filtersByDepot = injectCountryRules().filtersOrdersByDepot;
  private readonly features = inject(FeaturesService);
  private readonly statusTexts = inject(OrderStatusesTranslateService);
  private readonly textOf = injectTexts();
  private readonly store = inject(Store);
  private readonly offers = this.store.selectSignal(selectOffers);
  private readonly criteria = this.store.selectSignal(selectSearchOrdersCriteria);
  private readonly response = this.store.selectSignal(selectOrdersResponse);
  private readonly warehouses = this.store.selectSignal(selectWarehouses);

  /**
   * Status always comes first, and the order here is that of the list. The platform needs both the
   * feature and the setting, while the depot hangs on a country rule that is read once, when the
   * service is created.
   */
  readonly choices = computed<readonly OrderChoice[]>(() => {
    const { platforms, creators, types } = this.offers();
    return [
      this.status(),
      ...(this.filtersByDepot ? [this.depot()] : []),
      ...(this.features.EnableZADIntegration && platforms ? [this.platform()] : []),
      ...(types ? [this.type()] : []),
      ...(creators ? [this.sort()] : []),
    ];
  });

  readonly status = computed<OrderChoice>(() =>
    statusChoice(
      'order.filter-status-label',
      this.textOf('shared.order-status.all'),
      this.statusTexts.translateStatuses(withChosen(this.response().statuses, this.criteria()?.statuses)),
      null,
    ),
  );

  private readonly depot = computed<OrderChoice>(() => ({
    title: 'order.fullfillment-status-label',
    items: [
      { name: this.textOf('shared.warehouses.all'), value: all },
      ...this.warehouses().map(({ id, name }) => ({ name, value: id })),
    ],
    // Criteria hold a list, but only its first depot counts here. A missing or empty list reads as
    // "all", and choosing "all" writes null, so the marker itself never enters the criteria.
    read: ({ fulfillmentCenterIds }) => fulfillmentCenterIds?.[0] ?? all,
    write: (criteria, value) => ({ ...criteria, fulfillmentCenterIds: value === all ? null : [value] }),
    isInBar: true,
    isUncounted: true,
  }));

  private readonly platform = computed(() => platformChoice<OrderSearchCriteria>(this.textOf));

  /**
   * Without notes only the first three types are offered, so their order in the shared list
   * matters; an undefined end makes slice keep them all.
   */
  readonly type = computed<OrderChoice>(() => ({
    title: 'order.filter-type-label',
    items: orderTypes.slice(0, this.offers().notes ? undefined : 3).map((value) => ({
      name: this.textOf(`order.orders-page.types.${value}`),
      value,
    })),
    read: typeOfCriteria,
    // The fields of the type are spread last and so replace those of the previous one; the other
    // criteria stay.
    write: (criteria, value) => ({ ...criteria, ...criteriaOfType(value as OrderType, this.offers().notes) }),
  }));

  private readonly sort = computed<OrderChoice>(() => ({
    title: 'order.filter-sort-label',
    items: [
      { name: this.textOf('order.orders-page.sorting.default'), value: 'CreatedDate:desc' },
      { name: this.textOf('order.orders-page.sorting.order-creator'), value: 'CustomerName:asc' },
    ],
    read: ({ sort = '' }) => sort,
    write: (criteria, sort) => ({ ...criteria, sort }),
  }));
}
