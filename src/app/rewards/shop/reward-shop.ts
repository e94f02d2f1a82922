/*
 * Runs the page of the rewards shop: it loads the rewards, the points and the saving target, and
 * derives from them what its parts are given. `RewardCatalog` and `SavingTarget` are provided
 * here, so the page and the components inside it share one instance of each, which ends with the
 * page. The points come from the store, after `readPoints` has dispatched the request for them.
 * The list is renewed by `keepFresh` and whenever `Redemption` reports it outdated.
 */
import { Component, computed, inject, OnDestroy } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
import type { RewardProduct } from '#app/api/loyalty/types';
import { FeaturesService } from '#app/core/features/features-service';
import { injectTexts } from '#app/core/language/texts';
import { countryDatePattern } from '#app/core/settings/date-pattern';
import { RewardsDepot } from '#app/depots/index';
import { BasePage, PageContent } from '#app/layout/index';
import { loyaltyPending, selectLoyaltyStatement, selectRedemptionWindowStatus } from '#app/loyalty/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { FiltersComponent } from '#app/ui/filters/filters';
import { keepFresh } from '#app/ui/keep-fresh';
import { ListPart, LongList, partsOf } from '#app/ui/long-list/long-list';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { DateFormatPipe } from '#app/ui/pipes/date-format';
import { ContractWarning } from '../parts/contract-warning';
import { RewardsTitle } from '../parts/rewards-title';
import { askForRewardTerms } from '../terms/ask-for-terms';
import { Redemption } from './redemption';
import { RewardCatalog } from './reward-catalog';
import { RewardProductTile } from './reward-product';
import { SavingTarget } from './saving-target';
import { TargetProgress } from './target-progress';

/** Contracts whose points can't be spent. An address opened directly is here before it is known that one has ended. */
const closed: readonly (string | undefined)[] = ['blocked', 'cancelled'];

/** So many leave no line half empty, whether two, three, four or six tiles stand in one. */
const tilesAtOnce = 24;

/** Where outlets spend their points. */
@Component({
  selector: 'app-reward-shop',
  imports: [
    BackButton,
    BasePage,
    ContractWarning,
    DateFormatPipe,
    EmptyState,
    FailedLoad,
    FiltersComponent,
    ListPart,
    LongList,
    PageContent,
    RewardProductTile,
    RewardsTitle,
    TargetProgress,
    TranslatePipe,
  ],
  providers: [RewardCatalog, SavingTarget],
  templateUrl: './reward-shop.html',
  styleUrl: './reward-shop.css',
})
export class RewardShop implements OnDestroy {
  private readonly modalService = inject(ModalService);
  private readonly rewardsDepot = inject(RewardsDepot);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly textOf = injectTexts();
  protected readonly catalog = inject(RewardCatalog);
  protected readonly redemption = inject(Redemption);
  protected readonly savingTarget = inject(SavingTarget);

  protected readonly isGotIt = inject(FeaturesService).GotItIntegration;
  private readonly statement = this.store.selectSignal(selectLoyaltyStatement);
  protected readonly window = this.store.selectSignal(selectRedemptionWindowStatus);

  /**
   * `products()` can be nullish while there is no list; an empty one stands in so that `partsOf`
   * gets an array.
   */
  protected readonly parts = computed(() => partsOf(this.catalog.products() ?? [], tilesAtOnce));
  /**
   * Stands at 0 until a statement is there, so until then anything with a price counts as too
   * dear.
   */
  protected readonly balance = computed(() => this.statement()?.balance ?? 0);
  /**
   * Both conditions must hold. An unknown window counts as closed, but an unknown contract status
   * as open, since it is not among those in `closed`. An active window with the status 'blocked'
   * gives false.
   */
  protected readonly isActive = computed(
    () => Boolean(this.window()?.isActive) && !closed.includes(this.statement()?.contractStatus),
  );
  protected readonly datePattern = countryDatePattern();
  protected readonly filters = computed(() => [
    { name: 'Type', value: this.textOf('rewards.products-filter') },
  ]);

  /**
   * These calls belong in the constructor: `askForRewardTerms` and `takeUntilDestroyed` without an
   * argument need an injection context, which later methods don't have.
   */
  constructor() {
    askForRewardTerms();
    this.savingTarget.load();
    this.catalog.load(false);
    this.readPoints();
    keepFresh(() => {
      this.catalog.renew();
      this.readPoints();
    });
    // Renews the list alone; the points are not read again here.
    this.redemption.outdated$.pipe(takeUntilDestroyed()).subscribe(() => this.catalog.renew());
    this.redemption.tellEarlier();
    // The browser's back and forward buttons start a navigation with the trigger 'popstate'. One
    // that heads for '/rewards/history', say, is replaced by '/rewards'; one already heading there
    // is left alone. The replacement is started by code and so has another trigger, which keeps it
    // from setting this off again.
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationStart),
        filter(({ navigationTrigger, url }) => navigationTrigger === 'popstate' && url !== '/rewards'),
        takeUntilDestroyed(),
      )
      .subscribe(() => void this.router.navigateByUrl('/rewards'));
  }

  ngOnDestroy(): void {
    // `RewardsDepot` is not among the providers of this page and so does not end with it by
    // itself; it has to be told.
    this.rewardsDepot.forget();
  }

  private readPoints(): void {
    // The depot is read at the time of the call, so a later refresh asks for the one that the
    // catalog has by then. Without a depot the id is undefined.
    this.store.dispatch(loyaltyPending(this.catalog.depot?.id));
  }

  protected show(product: RewardProduct): void {
    // The names in the object passed on are those of the required inputs of `RewardsProductModal`.
    const { depot } = this.catalog;
    this.modalService.toggleModal(ModalId.rewardProduct, true, { product, depot });
  }
}
