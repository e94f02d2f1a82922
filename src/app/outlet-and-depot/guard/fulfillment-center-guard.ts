import { inject, Service } from '@angular/core';
import { CanActivateFn, NavigationStart, Router, UrlTree } from '@angular/router';
import { createSelector, Store } from '@ngrx/store';
import { defer, filter, map, Observable, take } from 'rxjs';
import { cartPending, selectCart, selectCartState } from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { selectFeatureRedirects } from '#app/core/features/feature-routes';
import { FeaturesService } from '#app/core/features/features-service';
import { LoaderService } from '#app/core/loader/loader-service';
import { selectSkipDistributorSelection } from '#app/core/settings/selectors';
import {
  CurrentDepot,
  DepotTrace,
  selectionPage,
  selectWarehouses,
  selectWarehousesFetched,
  selectWarehousesHaveFailed,
  WarehouseService,
  warehousesPending,
} from '#app/depots/index';

const isCatalog = (url: string): boolean => /brands|promotions|trends/.test(url);
/** Orders that are made already, and empties that go back: whoever delivers now goes on. */
const goesOnWithDepot = (url: string): boolean => /order-suggestions|empties/.test(url);

const selectReadiness = createSelector(
  selectCartState,
  selectWarehousesFetched,
  selectWarehousesHaveFailed,
  (cart, hasDepots, haveDepotsFailed) => {
    // A refused coupon or order ends without a new cart; the one from before still holds.
    const isKnown = cart.fetched || (!cart.pending && Boolean(cart.data.cart.id));
    if (isKnown && hasDepots) return 'ready';
    const hasCartFailed = !isKnown && !cart.pending && Boolean(cart.error);
    return hasCartFailed || haveDepotsFailed ? 'failed' : 'waiting';
  },
);

/** Opens the pages that show a depot's products, or asks for a depot first. */
@Service()
class DepotAccess {
  private readonly looksWithoutDepot = injectCountryRules().looksWithoutDepot;
  private readonly currentDepot = inject(CurrentDepot);
  private readonly featuresService = inject(FeaturesService);
  private readonly loaderService = inject(LoaderService);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly trace = inject(DepotTrace);
  private readonly warehouseService = inject(WarehouseService);
  private readonly haveDepotsFailed = this.store.selectSignal(selectWarehousesHaveFailed);
  private readonly readiness = this.store.selectSignal(selectReadiness);
  private readonly redirects = this.store.selectSignal(selectFeatureRedirects);
  private readonly depots = this.store.selectSignal(selectWarehouses);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly skipsDistributor = this.store.selectSignal(selectSkipDistributorSelection);

  /** This navigation and the one that began before it, even if that was turned away. */
  private begun = [String(this.router.currentNavigation()?.initialUrl)];

  constructor() {
    this.router.events
      .pipe(filter((event) => event instanceof NavigationStart))
      .subscribe(({ url }) => (this.begun = [url, ...this.begun.slice(0, 1)]));
  }

  /** The cart has a say, so the answer waits for it. */
  check(url: string): Observable<boolean | UrlTree> {
    return defer(() => {
      // Otherwise one failed read would close the catalogue until the page is reloaded.
      if (this.haveDepotsFailed()) this.store.dispatch(warehousesPending());
      if (this.readiness() === 'failed') this.store.dispatch(cartPending());
      return this.loaderService.covered(this.store.select(selectReadiness), { mayGoOn: true });
    }).pipe(
      filter((readiness) => readiness !== 'waiting'),
      take(1),
      map((readiness) => (readiness === 'ready' ? this.decide(url) : this.router.parseUrl('/home'))),
    );
  }

  private decide(url: string): boolean | UrlTree {
    const isShortcut = this.warehouseService.shouldSkipWarehouseSelectionPage();
    this.warehouseService.resetWarehouseSelectionPageSkipping();
    if (this.needsNoChoice(url) || this.choosesForUser(url, isShortcut)) return true;
    return this.router.parseUrl(this.warehouseService.askForOrders(url));
  }

  private needsNoChoice(url: string): boolean {
    const { isChosen } = this.currentDepot;
    const { SkipDistributorSelectionAfterSelectedDistributor, SplitOrdersBySuppliersWhenCheckout } =
      this.featuresService;
    return (
      (SkipDistributorSelectionAfterSelectedDistributor &&
        (isChosen || (this.looksWithoutDepot && url.includes('/trends')))) ||
      (url.includes('/order-templates') && (this.looksWithoutDepot || !SplitOrdersBySuppliersWhenCheckout)) ||
      (isChosen &&
        (goesOnWithDepot(url) ||
          this.comesFromSelection(url) ||
          this.staysInCatalog(url) ||
          this.returnsFromSelection())) ||
      this.featuresService.StoreIsRequiredForOutlet
    );
  }

  private comesFromSelection(url: string): boolean {
    const wanted = sessionStorage.getItem(StorageKey.redirectUrlFfc);
    if (wanted === null) return false;
    // A country without the wanted page shows another one in its place.
    const closed = this.redirects().find((page) => page.url === wanted);
    // Screens store the address as they spell it.
    return this.router.serializeUrl(this.router.parseUrl(closed?.redirect ?? wanted)) === url;
  }

  private staysInCatalog(url: string): boolean {
    return isCatalog(url) && isCatalog(this.begun[1]?.split('/')[1] ?? '');
  }

  /** Whoever only looked at the list goes on with the depot from before. */
  private returnsFromSelection(): boolean {
    const isBack = this.router.currentNavigation()?.trigger === 'popstate';
    return isBack && this.router.url.startsWith(selectionPage);
  }

  /** True when there is nothing to choose from, or something else has chosen already. */
  private choosesForUser(url: string, isShortcut: boolean): boolean {
    const depots = this.depots();
    const cart = this.cart();
    const [first] = depots;
    const skips = isCatalog(url) && this.skipsDistributor();
    this.warehouseService.setWarehouseFromCart(cart);
    if (first && depots.length === 1 && (skips || goesOnWithDepot(url))) {
      this.currentDepot.take(first);
      this.trace.note('ffcGuard', { type: 'skipDistributorPage' });
      return true;
    }
    if (cart.items.length && !this.featuresService.SplitOrdersBySuppliersWhenCheckout) {
      this.trace.note('ffcGuard', { type: 'cartSelectFullfillmentCentre' });
      return this.currentDepot.isChosen;
    }
    if (!isCatalog(url) || !isShortcut || !first) return false;
    if (!this.currentDepot.isChosen) {
      this.currentDepot.take(first);
      this.trace.note('ffcGuard', { type: 'shouldSkipWarehouseSelectionPage' });
    }
    return true;
  }
}

/** For an area's parent route or for its children, never for both: each run uses up what the last page left. */
export const FulfillmentCenterGuard: CanActivateFn = (_, { url }) => inject(DepotAccess).check(url);
