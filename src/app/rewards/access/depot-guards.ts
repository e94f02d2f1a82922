import { inject, Service } from '@angular/core';
import { CanActivateFn, Router, UrlTree } from '@angular/router';
import { Store } from '@ngrx/store';
import { filter, map, Observable, of, queueScheduler, subscribeOn, take } from 'rxjs';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { LoaderService } from '#app/core/loader/loader-service';
import { selectSkipDistributorSelection } from '#app/core/settings/selectors';
import {
  KnownDepots,
  RewardsDepot,
  selectWarehousesState,
  WarehouseService,
  warehousesRewardsPending,
} from '#app/depots/index';

/** Says who sends the rewards before a page shows them. */
@Service()
class RewardsDepotChoice {
  private readonly looksWithoutDepot = injectCountryRules().looksWithoutDepot;
  private readonly features = inject(FeaturesService);
  private readonly knownDepots = inject(KnownDepots);
  private readonly loaderService = inject(LoaderService);
  private readonly rewardsDepot = inject(RewardsDepot);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly warehouseService = inject(WarehouseService);
  private readonly skipsDistributor = this.store.selectSignal(selectSkipDistributorSelection);

  check(url: string): Observable<boolean | UrlTree> {
    if (this.rewardsDepot.read()) return of(true);
    if (this.features.SkipDistributorSelectionAfterSelectedDistributor) return this.takeFirst();
    return this.features.StoreIsRequiredForOutlet ? of(true) : this.choose(url);
  }

  /** Takes the first of the depots that the outlet orders from. */
  private takeFirst(): Observable<boolean | UrlTree> {
    return this.knownDepots.read({ mayGoOn: true }).pipe(
      map((depots) => {
        const [first] = depots ?? [];
        if (first) this.rewardsDepot.choose(first);
        return Boolean(first) || this.looksWithoutDepot || this.router.parseUrl('/');
      }),
    );
  }

  private choose(url: string): Observable<boolean | UrlTree> {
    // The store may still have the request of the guard before this one in its queue.
    const state = this.store.select(selectWarehousesState).pipe(subscribeOn(queueScheduler));
    return this.loaderService.covered(state, { mayGoOn: true }).pipe(
      filter(({ rewardPending }) => !rewardPending),
      take(1),
      map(({ rewardFetched, data: { warehousesRewards } }) => {
        // Without the list nobody can choose, and the page opens with what the server offers.
        if (!rewardFetched) return true;
        const [first] = warehousesRewards;
        const isOnly = warehousesRewards.length === 1;
        if (!first || !isOnly || !this.skipsDistributor()) {
          return this.router.parseUrl(this.warehouseService.askForRewards(url));
        }
        this.rewardsDepot.choose(first);
        return true;
      }),
    );
  }
}

/** Has the depots on their way that send rewards. Stands before the guard that waits for them. */
export const RewardsWarehousesGuard: CanActivateFn = () => {
  const { rewardFetched, rewardPending } = inject(Store).selectSignal(selectWarehousesState)();
  if (!rewardFetched && !rewardPending) inject(Store).dispatch(warehousesRewardsPending());
  return true;
};

export const RewardsFulfillmentCenterGuard: CanActivateFn = (_, { url }) =>
  inject(RewardsDepotChoice).check(url);
