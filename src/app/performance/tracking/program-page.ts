/*
 * Shows the program that was opened last or that the history entry names, with a list of its
 * promotions. A running program has tabs for active and past promotions, and choosing one sets the
 * status and reads the list anew; a past program has a heading with the count in their place.
 * Pressing a promotion first fetches its details, then stores them in TrackedOffers, which leads
 * on to the mechanics page. While no reply is there the list is given no entries, and the empty
 * state waits for a reply that has none.
 */
import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import type { OffInvoicePromotion } from '#app/api/marketing/off-invoice';
import { CartSidebar } from '#app/cart-pages/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { Icon } from '#app/ui/icon/icon';
import { PageRead } from '#app/ui/page-read';
import { Tabs } from '#app/ui/tabs/tabs';
import { PerformanceService, type TrackingStatus } from '../performance-service';
import { OfferList } from './offer-list';
import { TrackedOffers } from './tracked';
import { TrackingDates } from './tracking-dates';

/** One program and its promotions, running or past. */
@Component({
  selector: 'kav-promotions-program-detail',
  imports: [
    BackButton,
    BasePage,
    CartSidebar,
    EmptyState,
    FailedLoad,
    Icon,
    OfferList,
    PageContent,
    PageSidebar,
    Tabs,
    TranslatePipe,
  ],
  template: `
    <kav-base-page>
      <kav-back-button backLink="/performance/promotion-tracking" fromHistory />
      <kav-content>
        @if (program; as program) {
          <header class="page__title-row">
            <h1>{{ program.promotion.shortDescription }}</h1>
          </header>
          <p class="facts">
            @if (isRunning) {
              <span
                ><kav-icon modifier="icon--s" name="check-status" />
                {{ 'shared.promotion-mechanics.active' | translate }}</span
              >
              <span
                ><kav-icon modifier="icon--s" name="calendar" />
                {{ dates.endsOn(program.promotion.to) }}</span
              >
            } @else {
              <span>
                <kav-icon modifier="icon--s" name="calendar" />
                {{
                  'shared.promotion-mechanics.ended-on' | translate: { date: dates.day(program.promotion.to) }
                }}
              </span>
            }
          </p>
          @if (isRunning) {
            <kav-tabs
              [label]="program.promotion.shortDescription"
              [selected]="status()"
              [tabs]="tabs()"
              (chosenAgain)="promotions.load()"
              (selectedChange)="show($event)"
            />
          } @else {
            <h2>
              {{ 'shared.promotion-mechanics.past-promotions' | translate }}
              @if (promotions.answer(); as reply) {
                ({{ reply.totalCount }})
              }
            </h2>
          }
          @if (promotions.hasFailed()) {
            <kav-failed-load (tryAgain)="promotions.load()" />
          } @else if (promotions.answer()?.kavOffInvoicePromotions?.length === 0) {
            <kav-empty-state title="shared.promotion-mechanics.no-promotions" />
          } @else {
            <kav-promotion-performance-list
              [pageStatus]="status()"
              [promotions]="promotions.answer()?.kavOffInvoicePromotions ?? []"
              (opened)="open($event)"
            />
          }
        }
      </kav-content>
      <ng-template kav-sidebar><kav-cart-sidebar callFromPage="ProgramDetails" /></ng-template>
    </kav-base-page>
  `,
  styles: `
    .facts,
    .facts > span {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--space-1) var(--space-3);
    }
  `,
})
export class ProgramPage {
  private readonly alertService = inject(AlertService);
  /**
   * Handed to takeUntilDestroyed by name, because open() runs on a click, outside the injection
   * context in which it could find this by itself.
   */
  private readonly destroyRef = inject(DestroyRef);
  private readonly performanceService = inject(PerformanceService);
  private readonly trackedOffers = inject(TrackedOffers);
  private readonly user = inject(Store).selectSignal(selectAuthUser);
  protected readonly dates = inject(TrackingDates);

  /**
   * Read once. Null where no program is stored; the lookup then leads back to the list of
   * programs, and the template shows no content meanwhile.
   */
  protected readonly program = this.trackedOffers.program();
  /**
   * Belongs to the program and stays fixed, while the status below follows the tabs. Looking at
   * the past promotions of a running program thus leaves its tabs and its end date in place.
   */
  protected readonly isRunning = this.program?.status === 'Active';

  /**
   * Starts with the list that the program was opened from. Without tabs, as for a past program, it
   * stays at that.
   */
  protected readonly status = signal<TrackingStatus>(this.program?.status ?? 'Active');
  /**
   * Reads the status at the moment of the call, so one PageRead serves both tabs.
   */
  protected readonly promotions = new PageRead(() =>
    this.performanceService.readPromotions(this.status(), this.program?.promotion.id ?? ''),
  );
  protected readonly tabs = computed(() => {
    // Only the list of the chosen tab is read, so only that count is known. With 7 active
    // promotions in the reply the first tab gets 7 and the second undefined.
    const countFor = (status: TrackingStatus) =>
      status === this.status() ? this.promotions.answer()?.totalCount : undefined;
    return [
      { id: 'Active', title: 'shared.promotion-mechanics.active-promotions', count: countFor('Active') },
      { id: 'History', title: 'marketing.promotions.history', count: countFor('History') },
    ];
  });

  /**
   * True from the press on a promotion until its details have arrived or failed.
   */
  private isOpening = false;

  constructor() {
    // Without a program there is no id to ask for, and the page is being left anyway.
    if (this.program) this.promotions.load();
  }

  protected show(tab: string): void {
    // The tabs hand over a plain string; the cast rests on their ids being the two statuses given
    // above. It must be set before the restart, or the read would ask for the list of the tab just
    // left.
    this.status.set(tab as TrackingStatus);
    this.promotions.restart();
  }

  protected async open(promotion: OffInvoicePromotion): Promise<void> {
    // Further presses are dropped while one is being answered, so two quick ones do not open two
    // pages.
    if (this.isOpening) return;
    this.isOpening = true;
    const request = this.performanceService.readPromotion(promotion.id, this.user()?.outlet?.outerId ?? '');
    // Kept before the wait, because the tab may change during it. A promotion pressed among the
    // active ones is then still stored as Active, which is what the mechanics page goes by.
    const status = this.status();
    // Whoever has left the page meanwhile is not led on.
    const promotionDetails = await firstValueFrom(
      request.pipe(tellFailure(this.alertService), takeUntilDestroyed(this.destroyRef)),
    ).catch(() => null);
    // Reached on every outcome. A failed request rejects, and so does one that ends without a
    // value because the page was destroyed; the catch turns both into null, and another press is
    // possible again.
    this.isOpening = false;
    if (promotionDetails) this.trackedOffers.openPromotion({ promotion, promotionDetails, status });
  }
}
