import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Observable, Subject } from 'rxjs';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import { KavApiFulfillmentCentersService } from '#app/api/fulfillment-centers/client';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { AnalyticService } from '#app/core/analytics/index';
import { StorageKey } from '#app/core/config/storage-key';
import { UnsentWork } from '#app/core/session/unsent-work';
import { selectOnline } from '#app/core/settings/selectors';
import { withLastReply } from '#app/core/storage/last-reply';
import { StoreService } from '#app/core/store/store-service';
import { CurrentDepot } from './current-depot';
import { DepotTrace } from './depot-trace';
import { RewardsDepot } from './rewards-depot';
import { selectWarehouses } from './selectors';

/** The depots that serve the outlet, and the one that the next order comes from. */
@Service()
export class WarehouseService {
  private readonly analyticService = inject(AnalyticService);
  private readonly clearCacheService = inject(ClearCacheService);
  private readonly currentDepot = inject(CurrentDepot);
  private readonly kavApiFulfillmentCentersService = inject(KavApiFulfillmentCentersService);
  private readonly rewardsDepot = inject(RewardsDepot);
  private readonly router = inject(Router);
  private readonly storeService = inject(StoreService);
  private readonly trace = inject(DepotTrace);
  private readonly unsentWork = inject(UnsentWork);

  private readonly selected = signal<FulfillmentCenter | null>(null);
  private readonly reloads = new Subject<void>();

  /** What the user has marked. It comes into force with `selectFulfillmentCenter`. */
  readonly currentSelected = this.selected.asReadonly();
  /** The selection page is asked for while it is open, perhaps for another purpose. */
  readonly reload$ = this.reloads.asObservable();

  getWarehouses(rewardCentersOnly = false): Observable<FulfillmentCenter[]> {
    const depots$ = this.kavApiFulfillmentCentersService.getAllAvailableFulfillmentCenters(rewardCentersOnly);
    return rewardCentersOnly ? depots$ : depots$.pipe(withLastReply(StorageKey.lastDepots));
  }

  /** The caller is named for those who trace the choice. */
  setWarehouse(depot: FulfillmentCenter | null, caller = 'warehouse'): void {
    const offered = this.storeService.getSelector(selectWarehouses).map(({ id }) => id);
    this.trace.note(caller, { Ffc: offered });
    this.trace.note('setWarehouse', { Ffc: depot?.id });
    this.selected.set(depot);
  }

  reload(): void {
    this.reloads.next();
  }

  /** Puts the marked depot in force and goes on to the page that asked for it. */
  selectFulfillmentCenter(then?: () => void): void {
    const marked = this.selected();
    if (marked && this.isRewardsFfc()) {
      this.trace.note('NextClick', { Ffc: marked, type: 'rewards' });
      this.rewardsDepot.choose(marked);
      return this.goOn(StorageKey.redirectUrlRewardsFfc);
    }
    this.onceSent((depot) => {
      this.putInForce(depot);
      then?.();
    });
  }

  /** Each store has a cart of its own, so changes reach the last one's first. */
  private onceSent(goOn: (depot: FulfillmentCenter) => void): void {
    const depot = this.selected();
    if (depot) this.unsentWork.mayLeave().subscribe((mayLeave) => mayLeave && goOn(depot));
  }

  private putInForce(depot: FulfillmentCenter): void {
    this.currentDepot.choose(depot);
    const isOnline = this.storeService.getSelector(selectOnline);
    if (isOnline && depot.id === localStorage.getItem(StorageKey.lastOrderedDistributor)) {
      this.analyticService.sendLastOrderedDistributorSelectedInfo();
    }
    this.trace.note('NextClick', { Ffc: depot, type: isOnline ? 'notReward' : 'offline' });
    this.goOn(StorageKey.redirectUrlFfc);
  }

  /** Chosen on a catalogue page, which then shows the depot's own products. */
  changeInCatalog(depot: FulfillmentCenter): void {
    // Left behind by a visit of the rewards shop, it would turn this into a choice for rewards.
    localStorage.removeItem(StorageKey.redirectUrlRewardsFfc);
    localStorage.setItem(StorageKey.redirectUrlFfc, '/brands/all');
    this.setWarehouse(depot);
    this.onceSent(() => this.putInForce(depot));
  }

  /** Gives the address at which the user chooses who sends the rewards, before the page that he wants. */
  askForRewards(wantedUrl: string): string {
    localStorage.setItem(StorageKey.redirectUrlRewardsFfc, wantedUrl);
    localStorage.removeItem(StorageKey.redirectUrlFfc);
    this.reload();
    return '/warehouses';
  }

  /** The choice is for the rewards shop, which has depots of its own. */
  isRewardsFfc(): boolean {
    return Boolean(localStorage.getItem(StorageKey.redirectUrlRewardsFfc));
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

  private goOn(redirectKey: string): void {
    void this.router.navigateByUrl(localStorage.getItem(redirectKey) ?? '/', { replaceUrl: true });
  }
}
