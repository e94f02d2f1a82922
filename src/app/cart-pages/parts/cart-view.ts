import { computed, inject, Injectable, linkedSignal } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import {
  cartPending,
  selectCart,
  selectCartFetched,
  selectCartItems,
  selectCartUnread,
  selectCheckoutCart,
  selectAllWantedLines,
} from '#app/cart/index';
import { selectHasSeveralOutlets } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { selectCurrencyFormat, selectOnline, selectStoreSettings } from '#app/core/settings/selectors';
import { selectWarehouses } from '#app/depots/index';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { PromotionSuggestionsService } from '../promotions/promotion-suggestions-service';
import { CART_VIEW, CartChecks } from '../checks/cart-checks';
import { selectOrderSimulationSucceeded } from '#app/order-history/index';
import { palletCounterOffer } from './pallet-counter-offer';

const selectShown = createSelector({
  cart: selectCart,
  checkoutCart: selectCheckoutCart,
  lines: selectCartItems,
  settings: selectStoreSettings,
  currencyFormat: selectCurrencyFormat,
  isOnline: selectOnline,
});

/** What both views of the cart decide alike about their parts. */
@Injectable()
export class CartViewState {
  private readonly name = inject(CART_VIEW);
  private readonly features = inject(FeaturesService);
  private readonly promotionSuggestionsService = inject(PromotionSuggestionsService);
  private readonly store = inject(Store);
  private readonly takesWholeCart = inject(ConfigurationService).takesWholeCart();

  readonly checks = inject(CartChecks);
  readonly shown = this.store.selectSignal(selectShown);
  private readonly isFetched = this.store.selectSignal(selectCartFetched);
  private readonly wantedLines = this.store.selectSignal(selectAllWantedLines);
  readonly isOrderSimulationSuccess = this.store.selectSignal(selectOrderSimulationSucceeded);
  readonly splitsBySupplier = this.features.SplitOrdersBySuppliersWhenCheckout;

  /** The first products may have been chosen a moment ago, and still be on their way into the cart. */
  private readonly isBeingFilled = computed(() => !this.hasLines() && this.wantedLines().length > 0);
  /** A known cart stays known while it is emptied or read again, but not as the network comes back. */
  readonly isKnown = linkedSignal<{ isKnown: boolean; isOnline: boolean }, boolean>({
    source: () => ({
      isKnown: (Boolean(this.shown().cart.id) || this.isFetched()) && !this.isBeingFilled(),
      isOnline: this.shown().isOnline,
    }),
    computation: ({ isKnown, isOnline }, before) =>
      isKnown || Boolean(before?.value && before.source.isOnline === isOnline),
  });
  private readonly isUnread = this.store.selectSignal(selectCartUnread);
  readonly hasFailed = computed(() => !this.isKnown() && this.isUnread());
  /** Whoever opens the client without a network has nothing of the server's cart. */
  readonly isLeftBehind = computed(() => !this.shown().isOnline && !this.shown().cart.outletId);
  /** Products that were just chosen have no lines yet. Beside the catalogue, its own tiles show them. */
  readonly isSaving = computed(
    () =>
      this.name !== 'sidebar' &&
      this.shown().isOnline &&
      this.wantedLines().length > this.shown().lines.length,
  );
  readonly hasLines = computed(() => this.shown().lines.length > 0);
  /** With orders split by supplier, the next one holds a part of the cart. */
  readonly totalsOf = computed(() => (this.splitsBySupplier ? this.shown().checkoutCart : this.shown().cart));
  readonly canClear = computed(
    () =>
      this.hasLines() &&
      (!this.splitsBySupplier || this.takesWholeCart) &&
      Boolean(this.shown().settings?.showClearCartButtonOnCartModal),
  );
  readonly offersEmpties = computed(
    () => this.shown().isOnline && this.features.ReturnEmpties && !this.shown().settings?.hideAddEmptiesLink,
  );
  readonly showsPalletCounter = palletCounterOffer();
  private readonly hasSeveralOutlets = this.store.selectSignal(selectHasSeveralOutlets);
  private readonly isWide = inject(ScreenDimensionService).upLg;
  private readonly depots = this.store.selectSignal(selectWarehouses);
  /** Where a cart holds the goods of all, its lines name them. */
  private readonly choosesDepot = computed(() => !this.splitsBySupplier && this.depots().length > 1);
  /** Wide windows name outlet and depot in their header, and whoever has one of each knows them. */
  readonly namesOutlet = computed(() => (this.hasSeveralOutlets() || this.choosesDepot()) && !this.isWide());
  readonly rules = injectCountryRules();

  readAgain(): void {
    this.store.dispatch(cartPending());
  }

  /** Called from the developer tools alone. */
  printApplicablePromotionsToConsole(): void {
    this.promotionSuggestionsService.printApplicablePromotionsToConsole();
  }
}
