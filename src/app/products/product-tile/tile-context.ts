import { computed, inject, Service } from '@angular/core';
import { createSelector } from '@ngrx/store';
import { UserType } from '#app/api/security/types';
import { Permissions } from '#app/core/session/permissions';
import { isConsignment, selectCart } from '#app/cart/index';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { StorageKey } from '#app/core/config/storage-key';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { FeaturesService } from '#app/core/features/features-service';
import { StandingPage } from '#app/core/router-state/standing-page';
import { isOutletUser } from '#app/core/session/sides';
import { selectOnline, selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { selectStorefrontPromotions } from '#app/marketing/index';
import { selectOrderSimulationTaxDetails } from '#app/order-history/index';

const selectIsConsignment = createSelector(selectCart, isConsignment);

/** What all product tiles have in common: settings, rights, the cart and the page. */
@Service()
export class TileContext {
  private readonly storeService = inject(StoreService);
  private readonly dateFormats = inject(DateFormatParserService);

  private readonly storefrontPromotions = this.storeService.sharedSignal(selectStorefrontPromotions);
  private readonly simulation = this.storeService.sharedSignal(selectOrderSimulationTaxDetails);

  readonly features = inject(FeaturesService);
  readonly configuration = inject(ConfigurationService).getCurrentConfiguration();
  readonly rules = injectCountryRules();
  readonly appSettings = this.storeService.sharedSignal(selectSettingsData);
  readonly settings = this.storeService.sharedSignal(selectStoreSettings);
  readonly isOnline = this.storeService.sharedSignal(selectOnline);
  readonly url = inject(StandingPage).url;
  readonly cart = this.storeService.sharedSignal(selectCart);
  readonly outlet = this.storeService.sharedSignal(selectContactOutlet);
  readonly canReadPrices = inject(Permissions).maySeePrices;
  readonly dateFormat = computed(() =>
    this.dateFormats.parseDateFormatForDatePipe(this.appSettings().dateFormat),
  );
  /** The first offer for each product of the current depot, by SKU. */
  readonly promotions = computed(() => {
    const offers = this.storefrontPromotions().flatMap((promotion) =>
      promotion.products.map((item) => [item.sku, { promotion, item }] as const),
    );
    return new Map(offers.toReversed());
  });
  /** What the back office asks for the lines of the cart, by SKU, where it works out the taxes. */
  readonly simulatedLines = computed(() => {
    const { items = [], succeeded } = this.simulation();
    const isInForce = succeeded && this.rules.simulatesTaxes && this.features.OrderSimulationPricesAndTaxes;
    return new Map(isInForce ? items.map((line) => [line.sku, line]) : []);
  });
  readonly factRules = computed(() => ({
    country: this.rules,
    showsProperties: this.features.ShowProductProperties,
    showsWeight: Boolean(this.settings()?.showWeightCounter),
    showsDeposit: this.canReadPrices() && !this.settings()?.hideEmptiesDeposit,
  }));
  /** A cart of this kind was agreed on: its lines stay. */
  readonly isCartLocked = this.storeService.sharedSignal(selectIsConsignment);

  get isCustomer(): boolean {
    return storedUserType() === UserType.Customer;
  }

  /** The user buys, be it as a sub-distributor. */
  get isBuying(): boolean {
    return isOutletUser(storedUserType());
  }

  get isSelling(): boolean {
    return sellers.includes(storedUserType()) && !this.isBuying;
  }
}

const sellers: (UserType | null)[] = [
  UserType.Distributor,
  UserType.SubDistributor,
  UserType.OpcoDistributor,
  UserType.SalesRepresentative,
  UserType.VanSalesMan,
];
const storedUserType = () => localStorage.getItem(StorageKey.userType) as UserType | null;
