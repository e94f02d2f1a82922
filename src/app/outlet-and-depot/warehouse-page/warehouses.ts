/*
 * Lists the distributors of the ordinary or the rewards shop, filters them by name and keeps one
 * of them marked in the warehouse service. Opening the page decides on the shop, sets or clears
 * the mark, and dispatches a load if the list is neither there nor on its way. The computed values
 * build on one another: the offered list, then the last used one moved to the front, then the
 * filter. Lists and orders can arrive after the opening, so an effect makes up for a mark that
 * could not be set then.
 */
import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { startWith } from 'rxjs';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { searchFor } from '#app/core/text/string-helpers';
import { selectLatestOrder } from '#app/order-history/index';
import {
  CurrentDepot,
  depotName,
  selectWarehousesState,
  WarehouseService,
  warehousesPending,
  warehousesRewardsPending,
} from '#app/depots/index';
import { ButtonComponent } from '#app/ui/button/button';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { BackButton } from '#app/ui/back-button/back-button';
import { DistributorChangeService } from '../distributor-change/distributor-change-service';
import { UnavailableDistributors } from './unavailable-distributors';
import { DepotEntry } from './depot-entry';
import { DepotSearch } from './depot-search';

/** The page on which users choose who delivers, before they see that distributor's products and prices. */
@Component({
  selector: 'kav-warehouses',
  imports: [
    BackButton,
    ButtonComponent,
    FailedLoad,
    MarkedText,
    TranslatePipe,
    UnavailableDistributors,
    DepotEntry,
    DepotSearch,
  ],
  templateUrl: './warehouses.html',
  styleUrl: './warehouses.css',
})
export class Warehouses {
  private readonly currentDepot = inject(CurrentDepot);
  private readonly distributorChangeService = inject(DistributorChangeService);
  private readonly store = inject(Store);
  private readonly warehouseService = inject(WarehouseService);

  private readonly state = this.store.selectSignal(selectWarehousesState);
  private readonly settings = this.store.selectSignal(selectSettingsData);
  private readonly latestOrders = this.store.selectSignal(selectLatestOrder);
  private readonly highlightsLatest = inject(FeaturesService).HighlightMostOrderedDistributors;
  private readonly nameOf = depotName();

  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly selected = this.warehouseService.currentSelected;
  /** The rewards shop has distributors of its own. */
  protected readonly isForRewards = signal(false);
  protected readonly title = computed(() =>
    this.isForRewards() ? 'account.distr-selection.rewards-title' : 'account.distr-selection.title',
  );
  protected readonly searchedName = signal('');

  /**
   * Both shops share one store state but have flags of their own, so a fetched ordinary list does
   * not count for the rewards shop.
   */
  protected readonly isLoaded = computed(() =>
    this.isForRewards() ? this.state().rewardFetched : this.state().fetched,
  );
  /**
   * An error counts only as long as the list of the current shop is not marked as fetched.
   */
  protected readonly hasFailed = computed(() => {
    const { error, rewardError } = this.state();
    return !this.isLoaded() && Boolean(this.isForRewards() ? rewardError : error);
  });

  private readonly offered = computed(() => {
    const { warehouses, warehousesRewards } = this.state().data;
    return this.isForRewards() ? warehousesRewards : warehouses;
  });
  /**
   * Undefined while there are no orders or no list, and also when the latest order came from a
   * distributor who is not offered here.
   */
  private readonly latest = computed(() => {
    const [order] = this.latestOrders();
    return this.offered().find(({ id }) => id === order?.fulfillmentCenterId);
  });
  protected readonly lastUsed = computed(() => (this.highlightsLatest ? this.latest() : undefined));
  /**
   * Moves the last used one to the front without showing it twice: A, B, C with B last used
   * becomes B, A, C. Comparing by reference is enough, since it was found in the same offered
   * list.
   */
  protected readonly depots = computed(() => {
    const first = this.lastUsed();
    return first ? [first, ...this.offered().filter((depot) => depot !== first)] : this.offered();
  });
  /**
   * The function that names a depot is itself read from a signal, so the filter runs again when
   * the naming changes.
   */
  protected readonly shown = computed(() => {
    const isFound = searchFor(this.searchedName());
    return this.depots().filter((depot) => isFound(this.nameOf()(depot)));
  });
  /**
   * Taken from all depots and not from the filtered ones, so the names stay the same while
   * somebody types.
   */
  protected readonly names = computed(() => this.depots().map(this.nameOf()));

  constructor() {
    // startWith opens the page once right away, and each reload$ opens it again. open() reads the
    // fields above, so this has to run after they are set.
    this.warehouseService.reload$
      .pipe(startWith(undefined), takeUntilDestroyed())
      .subscribe(() => this.open());
    // Goes by latest and not by lastUsed, so the id is stored even where the highlight is switched
    // off.
    effect(() => {
      const latest = this.latest();
      if (latest) localStorage.setItem(StorageKey.lastOrderedDistributor, latest.id);
    });
    effect(() => {
      // Catches up when the list or the orders arrive after open() had to clear the mark. The
      // selection is read untracked, because otherwise a search that clears the mark would set it
      // again at once.
      if (this.knowsLikely() && !untracked(this.selected)) untracked(() => this.markInAdvance());
    });
  }

  protected mark(depot: FulfillmentCenter | null): void {
    this.warehouseService.setWarehouse(depot, 'warehous-selection');
  }

  /** Phones have a button that asks first. */
  protected apply(): void {
    this.warehouseService.selectFulfillmentCenter(this.distributorChangeService.watchCart());
  }

  protected search(name: string): void {
    this.searchedName.set(name);
    // Typing takes the mark away, so that no depot stays marked which the filter has hidden. An
    // empty field brings the likely one back.
    if (name) this.mark(null);
    else this.markInAdvance();
  }

  protected load(): void {
    this.store.dispatch(this.isForRewards() ? warehousesRewardsPending() : warehousesPending());
  }

  private open(): void {
    // Comes first, since knowsLikely(), isLoaded() and load() all depend on which shop is open.
    this.isForRewards.set(this.warehouseService.isRewardsFfc());
    if (this.knowsLikely()) this.markInAdvance();
    else this.mark(null);
    if (!this.isForRewards()) this.rememberCatalog();
    // A list that is fetched or already requested is not requested again when the page is
    // reopened.
    const { pending, rewardPending } = this.state();
    if (!this.isLoaded() && !(this.isForRewards() ? rewardPending : pending)) this.load();
  }

  private rememberCatalog(): void {
    const isFromCatalog = sessionStorage.getItem(StorageKey.activeRoute) === '/brands';
    // A target that is already stored wins; the catalog is only noted where there is none.
    if (isFromCatalog && !sessionStorage.getItem(StorageKey.redirectUrlFfc)) {
      sessionStorage.setItem(StorageKey.redirectUrlFfc, '/brands');
    }
  }

  private knowsLikely(): boolean {
    // Having any order is enough here, even if its distributor is not offered. markInAdvance()
    // then ends with null.
    const hasLikely = this.lastChosen() !== undefined || this.latestOrders().length > 0;
    return this.offered().length > 0 && hasLikely && !this.isForRewards();
  }

  /**
   * Whom the user has chosen, or else whom the latest order came from. Some countries have one distributor who takes the
   * empties back.
   */
  private markInAdvance(): void {
    const returnsEmpties = sessionStorage.getItem(StorageKey.RPMDistributor) === 'true';
    // The flag counts for one call only. The next call finds it gone and goes by the last choice
    // or the latest order.
    sessionStorage.removeItem(StorageKey.RPMDistributor);
    const takesEmpties = this.offered().find(({ name }) => name === this.settings().rpmDistributorName);
    // The first match wins: the one who takes the empties if the flag was set, then the last
    // choice, then the latest order. The final null turns undefined into the value that clears the
    // mark.
    this.mark((returnsEmpties && takesEmpties) || this.lastChosen() || this.latest() || null);
  }

  private lastChosen(): FulfillmentCenter | undefined {
    // Without a last choice the id is undefined, and the search finds nobody.
    const { id } = this.currentDepot.lastChosen ?? {};
    return this.offered().find((depot) => depot.id === id);
  }
}
