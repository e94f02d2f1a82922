import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { map, Observable, Subject } from 'rxjs';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import { KavApiFulfillmentCentersService } from '#app/api/fulfillment-centers/client';
import type { Cart } from '#app/api/carts/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { AnalyticService } from '#app/core/analytics/index';
import { StorageKey } from '#app/core/config/storage-key';
import { UnsentWork } from '#app/core/session/unsent-work';
import { selectOnline } from '#app/core/settings/selectors';
import { withLastReply } from '#app/core/storage/last-reply';
import { depotChosen } from './actions';
import { CurrentDepot } from './current-depot';
import { DepotTrace } from './depot-trace';
import { RewardsDepot } from './rewards-depot';
import { selectWarehouses } from './selectors';

export const selectionPage = '/warehouses';
/** What one visit of the selection page is for. Another tab may choose for something else. */
const choiceKeys = [
  StorageKey.redirectUrlFfc,
  StorageKey.redirectUrlRewardsFfc,
  StorageKey.RPMDistributor,
] as const;

/** The depots that serve the outlet, and the one that the next order comes from. */
@Service()
export class WarehouseService {
  private readonly analyticService = inject(AnalyticService);
  private readonly clearCacheService = inject(ClearCacheService);
  private readonly currentDepot = inject(CurrentDepot);
  private readonly kavApiFulfillmentCentersService = inject(KavApiFulfillmentCentersService);
  private readonly rewardsDepot = inject(RewardsDepot);
  private readonly router = inject(Router);
  private readonly depots = inject(Store).selectSignal(selectWarehouses);
  private readonly isOnline = inject(Store).selectSignal(selectOnline);
  private readonly trace = inject(DepotTrace);
  private readonly unsentWork = inject(UnsentWork);

  private readonly selected = signal<FulfillmentCenter | null>(null);
  private readonly reloads = new Subject<void>();

  /** What the user has marked. It comes into force with `selectFulfillmentCenter`. */
  readonly currentSelected = this.selected.asReadonly();
  /** The selection page is asked for while it is open, perhaps for another purpose. */
  readonly reload$ = this.reloads.asObservable();
  /** Another depot delivers, and sells other products. */
  readonly reloadWarehouseFromCatalogEvent$ = inject(Actions).pipe(
    ofType(depotChosen),
    map(() => true),
  );

  getWarehouses(rewardCentersOnly = false): Observable<FulfillmentCenter[]> {
    const depots$ = this.kavApiFulfillmentCentersService.getAllAvailableFulfillmentCenters(rewardCentersOnly);
    return rewardCentersOnly ? depots$ : depots$.pipe(withLastReply(StorageKey.lastDepots));
  }

  /** The caller is named for those who trace the choice. */
  setWarehouse(depot: FulfillmentCenter | null, caller = 'warehouse'): void {
    const offered = this.depots().map(({ id }) => id);
    this.trace.note(caller, { Ffc: offered });
    this.trace.note('setWarehouse', { Ffc: depot?.id });
    this.selected.set(depot);
  }

  /** The cart says who delivers, as long as nobody has chosen. */
  setWarehouseFromCart(cart: Pick<Cart, 'items' | 'storeId'>): void {
    this.currentDepot.takeFromCart(cart, this.depots());
  }

  /** Puts the marked depot in force and goes on to the page that asked for it. */
  selectFulfillmentCenter(then?: () => void): void {
    const marked = this.selected();
    if (marked && this.isRewardsFfc()) {
      this.trace.note('NextClick', { Ffc: marked, type: 'rewards' });
      this.rewardsDepot.choose(marked);
      return this.goOn(StorageKey.redirectUrlRewardsFfc);
    }
    this.onceSent((depot) => this.putInForce(depot, then));
  }

  /** Each store has a cart of its own, so changes reach the last one's first. */
  private onceSent(goOn: (depot: FulfillmentCenter) => void): void {
    const depot = this.selected();
    if (depot) this.unsentWork.mayLeave('depot').subscribe((mayLeave) => mayLeave && goOn(depot));
  }

  private putInForce(depot: FulfillmentCenter, then?: () => void): void {
    this.currentDepot.choose(depot);
    then?.();
    const isOnline = this.isOnline();
    if (isOnline && depot.id === localStorage.getItem(StorageKey.lastOrderedDistributor)) {
      this.analyticService.sendLastOrderedDistributorSelectedInfo();
    }
    this.trace.note('NextClick', { Ffc: depot, type: isOnline ? 'notReward' : 'offline' });
    this.goOn(StorageKey.redirectUrlFfc);
  }

  /** Chosen on a catalogue page. The wanted one then shows the depot's own products. */
  changeInCatalog(depot: FulfillmentCenter, wantedUrl = '/brands/all', then?: () => void): void {
    this.askForOrders(wantedUrl);
    this.setWarehouse(depot);
    this.onceSent(() => this.putInForce(depot, then));
  }

  /** Gives the address at which the user chooses who delivers, before the page that he wants. */
  askForOrders(wantedUrl: string): string {
    sessionStorage.removeItem(StorageKey.redirectUrlRewardsFfc);
    return this.ask(StorageKey.redirectUrlFfc, wantedUrl);
  }

  /** The same for the rewards shop. */
  askForRewards(wantedUrl: string): string {
    sessionStorage.removeItem(StorageKey.redirectUrlFfc);
    return this.ask(StorageKey.redirectUrlRewardsFfc, wantedUrl);
  }

  /** The choice is for the rewards shop, which has depots of its own. */
  isRewardsFfc(): boolean {
    return Boolean(sessionStorage.getItem(StorageKey.redirectUrlRewardsFfc));
  }

  /** The selection page is left, by whatever way. */
  endChoice(): void {
    for (const key of choiceKeys) sessionStorage.removeItem(key);
  }

  forgetReplies(): Promise<void> {
    const url = KavApiFulfillmentCentersService.getAllAvailableFulfillmentCentersPath;
    return this.clearCacheService.deleteCacheByAPIUrl([{ dataGroupName: 'performance8h', url }]);
  }

  shouldSkipWarehouseSelectionPage(): boolean {
    return localStorage.getItem(StorageKey.skipWarehouseSelectionPage) === 'true';
  }

  skipWarehouseSelectionPage(): void {
    localStorage.setItem(StorageKey.skipWarehouseSelectionPage, 'true');
  }

  resetWarehouseSelectionPageSkipping(): void {
    localStorage.removeItem(StorageKey.skipWarehouseSelectionPage);
  }

  private ask(redirectKey: StorageKey, wantedUrl: string): string {
    sessionStorage.setItem(redirectKey, wantedUrl);
    this.reloads.next();
    return selectionPage;
  }

  private goOn(redirectKey: StorageKey): void {
    void this.router.navigateByUrl(sessionStorage.getItem(redirectKey) ?? '/', { replaceUrl: true });
  }
}
