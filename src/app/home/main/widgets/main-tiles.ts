/*
 * Shows the shortcut tiles of a widget and decides, click by click, where each leads. Addresses
 * outside the client and clicks that open beside the page are left to the browser; the rest pass
 * through `open`, which picks the router, a modal or the dialog about coming rewards. Whether a
 * depot must be chosen first depends on features, settings, the cart and the current depot. The
 * rewards tile also shows the balance of points from the loyalty state.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { createSelector, Store } from '@ngrx/store';
import type { HomePageWidget } from '#app/api/cms/types';
import { selectCartHasItems } from '#app/cart/index';
import { selectOutletLoyaltyDisabled } from '#app/core/auth-state/selectors';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { isOpenOffline } from '#app/core/settings/app-mode';
import {
  selectLoyaltyCurrencyFormat,
  selectOnline,
  selectSkipDistributorSelection,
} from '#app/core/settings/selectors';
import { CurrentDepot, WarehouseService } from '#app/depots/index';
import { LoyaltyService, selectLoyaltyError, selectLoyaltyStatement } from '#app/loyalty/index';
import { trackingData } from '#app/ui/bem';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { Question } from '#app/ui/modals/question/question';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { leavesClient, opensBeside } from '../../target-link';
import { TileRules } from '../../tile-rules';

/**
 * `points` is 0 without a statement too, so `isKnown` has to tell a real zero from a missing one.
 * The template shows the number when it is known, or when nothing is awaited and nothing has
 * failed. While it waits there is a skeleton, and after a failure without a statement neither of
 * them.
 */
const selectBalance = createSelector(selectLoyaltyStatement, selectLoyaltyError, (statement, error) => ({
  points: statement?.balance ?? 0,
  isKnown: Boolean(statement),
  // Nobody has lost his points for that.
  hasFailed: Boolean(error),
}));

/** Short ways to where customers go most. */
@Component({
  selector: 'kav-main-tiles',
  imports: [CurrencyFormatPipe, ModalComponent, Question],
  template: `
    <ul class="main-tiles" data-kav-tutorial="banners">
      @for (tile of tiles(); track tile.title) {
        @if (tile.isAvailable) {
          <li>
            <a
              class="main-tiles__tile"
              [attr.data-tracking]="tile.tracking"
              [attr.rel]="tile.isOutside ? 'noopener noreferrer' : null"
              [attr.target]="tile.isOutside ? '_blank' : null"
              [class.main-tiles__tile--disabled]="tile.type === 'Rewards' && !isOnline()"
              [href]="tile.targetUrl"
              (click)="open($event, tile.targetUrl ?? '')"
            >
              @if (tile.imageUrl) {
                <img alt="" height="56" [src]="tile.imageUrl" />
              }
              <b>{{ tile.title }}</b>
              @if (tile.type === 'Rewards' && isOnline()) {
                @if (balance().isKnown || !(waitsForBalance() || balance().hasFailed)) {
                  <span>{{ balance().points | currencyFormat: pointsFormat() }}</span>
                } @else if (!balance().hasFailed) {
                  <span class="skeleton skeleton--text"></span>
                }
              }
            </a>
          </li>
        }
      }
    </ul>
    @if (isComingSoon()) {
      <kav-modal [showModal]="true" (toggleModal)="isComingSoon.set(false)">
        <kav-question
          confirm="rewards.modal.btn-ok"
          pageName="Rewards Modal"
          text="rewards.modal.modal-content"
          title="rewards.modal.modal-title"
          (answered)="isComingSoon.set(false)"
        />
      </kav-modal>
    }
  `,
  styleUrl: './main-tiles.css',
})
export class MainTiles {
  private readonly currentDepot = inject(CurrentDepot);
  private readonly features = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);
  /**
   * Has to stay above the fields that call `this.store`, as fields are initialized from top to
   * bottom.
   */
  private readonly store = inject(Store);
  private readonly tileRules = inject(TileRules);
  private readonly warehouseService = inject(WarehouseService);
  private readonly rules = injectCountryRules();
  private readonly isLoyaltyDisabled = this.store.selectSignal(selectOutletLoyaltyDisabled);
  private readonly cartHasItems = this.store.selectSignal(selectCartHasItems);
  private readonly skipsDistributor = this.store.selectSignal(selectSkipDistributorSelection);

  readonly widgetData = input.required<HomePageWidget>();

  /** Some countries tell of the rewards before an outlet has them. */
  protected readonly isComingSoon = signal(false);
  protected readonly isOnline = this.store.selectSignal(selectOnline);
  protected readonly pointsFormat = this.store.selectSignal(selectLoyaltyCurrencyFormat);
  protected readonly balance = this.store.selectSignal(selectBalance);
  /**
   * False until the service first answers, so no skeleton appears before that.
   */
  protected readonly waitsForBalance = toSignal(inject(LoyaltyService).loyaltyBalanceEnable(), {
    initialValue: false,
  });
  /**
   * Tiles that may not be shown stay in the list with `isAvailable` false, and the template passes
   * over them.
   */
  protected readonly tiles = computed(() =>
    (this.widgetData().tiles ?? []).map((tile) => ({
      ...tile,
      isOutside: leavesClient(tile.targetUrl ?? ''),
      isAvailable: this.tileRules.isShown(tile.type),
      tracking: trackingData('link_click', tile.title, 'Home'),
    })),
  );

  protected open(event: MouseEvent, target: string): void {
    // Returns before `preventDefault`, so the `href` and `target` of the link take effect.
    if (leavesClient(target) || opensBeside(event)) return;
    event.preventDefault();
    // The order of the branches matters, since a target may fit several. With this feature on no
    // depot is asked for, so `/promotions` goes directly to `goTo`.
    if (this.features.StoreIsRequiredForOutlet) {
      if (this.rules.announcesRewardsOfStore && this.awaitsRewards(target)) this.isComingSoon.set(true);
      else this.goTo(target);
    } else if (/brands|trends|promotions/i.test(target)) {
      // The pattern matches anywhere in the target and in any case, so `/Brands/all` comes here as
      // well.
      void this.router.navigateByUrl(this.afterDepot(target));
    } else if (/rewards/i.test(target) && !this.isOnline()) {
      // Stands before the announcement: an offline customer hears about the network, even in a
      // country that announces rewards.
      this.modalService.toggleModal(ModalId.networkUnavailable, true);
    } else if (this.rules.announcesRewards && this.awaitsRewards(target)) {
      this.isComingSoon.set(true);
    } else {
      this.goTo(target);
    }
  }

  /**
   * Online every target opens. Offline only those that `isOpenOffline` accepts do, and for others
   * the modal gets the target as `itemUrl`.
   */
  private goTo(target: string): void {
    if (this.isOnline() || isOpenOffline(target)) void this.router.navigateByUrl(target);
    else this.modalService.toggleModal(ModalId.unavailableInOffline, true, { itemUrl: target });
  }

  /**
   * Compares the whole path: `/rewards/shop` is not held back, even where loyalty is disabled for
   * the outlet.
   */
  private awaitsRewards(target: string): boolean {
    return target === '/rewards' && Boolean(this.isLoyaltyDisabled());
  }

  /** Products and offers belong to a depot: without one it is chosen first, and leads on from there. */
  private afterDepot(target: string): string {
    // A chosen depot counts only together with items in the cart; with an empty cart the question
    // comes again.
    const hasDepot = this.cartHasItems() && this.currentDepot.isChosen;
    const skips = this.features.SkipDistributorSelectionAfterSelectedDistributor || this.skipsDistributor();
    if (hasDepot || skips) return target;
    // Called for brands too, although its result is not used for them: the target has to be
    // remembered before the customer is sent to `/brands`. For `/promotions` the returned page is
    // where the router goes.
    const selectionPage = this.warehouseService.askForOrders(target);
    return /brands/i.test(target) ? '/brands' : selectionPage;
  }
}
