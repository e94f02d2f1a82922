/*
 * Lists the programs of one status, which comes from the data of the route. Its tabs are links, so
 * changing the status is a navigation and not a change of state within the page. The list is read
 * on creation, and an opened program is handed to TrackedOffers together with the status, which
 * leads on to its own page.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { OffInvoiceProgram } from '#app/api/marketing/off-invoice';
import { CartSidebar } from '#app/cart-pages/index';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { PageRead } from '#app/ui/page-read';
import { PerformanceService, type TrackingStatus } from '../performance-service';
import { OfferList } from './offer-list';
import { TrackedOffers } from './tracked';

/**
 * Address of the active programs; that of the past ones is built from it.
 */
const address = '/performance/promotion-tracking';

/** Running or past programs, as the route says. */
@Component({
  selector: 'kav-promotion-tracking',
  imports: [
    BackButton,
    BasePage,
    CartSidebar,
    EmptyState,
    FailedLoad,
    OfferList,
    PageContent,
    PageSidebar,
    RouterLink,
    TranslatePipe,
  ],
  template: `
    <kav-base-page>
      <kav-back-button fromHistory="true" />
      <kav-content>
        <header class="page__title-row">
          <h1>{{ 'shared.breadcrumbs.performance-tracking' | translate }}</h1>
        </header>
        <nav class="tabs">
          <div class="tabs__strip">
            @for (tab of tabs; track tab.status) {
              <a
                class="tabs__tab"
                [attr.aria-current]="tab.status === status ? 'page' : null"
                [class.tabs__tab--active]="tab.status === status"
                [routerLink]="tab.address"
                (click)="tab.status === status && programs.load()"
              >
                {{ tab.title | translate }}
                @if (tab.status === status && programs.answer(); as reply) {
                  ({{ reply.totalCount }})
                }
              </a>
            }
          </div>
        </nav>
        @if (programs.answer(); as reply) {
          <kav-promotion-performance-list
            [pageStatus]="status"
            [promotions]="reply.kavOffInvoicePrograms"
            (opened)="open($event)"
          />
          @if (!reply.kavOffInvoicePrograms.length) {
            <kav-empty-state title="shared.promotion-mechanics.no-programs" />
          }
        } @else if (programs.hasFailed()) {
          <kav-failed-load (tryAgain)="programs.load()" />
        }
      </kav-content>
      <ng-template kav-sidebar><kav-cart-sidebar callFromPage="PromotionalProduct" /></ng-template>
    </kav-base-page>
  `,
})
export class ProgramsPage {
  private readonly performanceService = inject(PerformanceService);
  private readonly trackedOffers = inject(TrackedOffers);

  /**
   * Taken from the snapshot, so it does not change while this page lives. The cast takes the route
   * at its word: its data must carry a status.
   */
  protected readonly status = inject(ActivatedRoute).snapshot.data['status'] as TrackingStatus;
  /**
   * Called on each load, first from the constructor and later from a new try or a click on the
   * current tab.
   */
  protected readonly programs = new PageRead(() => this.performanceService.readPrograms(this.status));
  /**
   * The template compares each status with that of the page to mark the current tab and to show
   * the count there alone. A click on that tab reads the list again, since by default the router
   * does nothing when it is sent to the address it is already at.
   */
  protected readonly tabs = [
    { status: 'Active', title: 'shared.promotion-mechanics.active-programs', address },
    { status: 'History', title: 'marketing.promotions.history', address: `${address}/history` },
  ];

  constructor() {
    this.programs.load();
  }

  protected open(promotion: OffInvoiceProgram): void {
    // The status goes along because the page of the program goes by it: Active gives it tabs and
    // an end date to come, anything else the day on which it ended.
    this.trackedOffers.openProgram({ promotion, status: this.status });
  }
}
