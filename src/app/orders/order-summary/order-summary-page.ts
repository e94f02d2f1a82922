/*
 * Shows a table of statistics that loads page by page for a chosen period. The filter hands a new
 * period to `show`, which stores it and restarts the list. The loader of the list reads the period
 * at the moment it runs, so the period has to be set before the restart. The first start happens
 * in the constructor, and the list is stopped together with the page.
 */
import { Component, computed, DestroyRef, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import type { GroupAccountStatisticsRow } from '#app/api/orders/statistics';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { Permissions } from '#app/core/session/permissions';
import { BasePage, NewOrderLink, PageContent } from '#app/layout/index';
import { OrderDates, OrderFilters, OrderService, type PeriodCriteria } from '#app/order-history/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { ListEnd } from '#app/ui/paged-list/list-end';
import { keepUsual } from '#app/ui/paged-list/keep-usual';
import { PagedList } from '#app/ui/paged-list/paged-list';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { injectQuantities } from '#app/ui/pipes/quantity-format';
import { Column, Table } from '#app/ui/table/table';

/**
 * Used for the list, for `take` and as the factor of `skip`, so that the three agree: page 1 skips
 * none, page 3 skips (3 - 1) * 20 = 40 rows.
 */
const pageSize = 20;
const title = 'order.order-summary-page.';

/** What all outlets of a contact have ordered, day by day. */
@Component({
  selector: 'kav-order-summary-page',
  imports: [BackButton, BasePage, ListEnd, NewOrderLink, OrderFilters, PageContent, Table, TranslatePipe],
  template: `
    <kav-base-page>
      <kav-back-button />
      <kav-content>
        <header class="page__title-row">
          <h1>{{ 'order.order-summary-page.title' | translate }}</h1>
        </header>
        <div class="toolbar">
          <kav-order-filters
            pageName="Order summary"
            [choices]="[]"
            [criteria]="period()"
            [defaults]="defaults()"
            (changed)="show($event)"
          />
        </div>
        @if (list.rows().length) {
          <kav-table
            narrow="brief"
            [columns]="columns()"
            [label]="'order.order-summary-page.title' | translate"
            [rows]="list.rows()"
          />
        }
        <kav-list-end
          emptyTitle="shared.order-list.empty-not-filtered"
          failedTitle="order.orders-page.failed"
          pageName="Order summary"
          [list]="list"
          ><kav-new-order-link
        /></kav-list-end>
      </kav-content>
    </kav-base-page>
  `,
})
export class OrderSummaryPage {
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly dates = inject(OrderDates);
  private readonly orderService = inject(OrderService);
  private readonly maySeePrices = inject(Permissions).maySeePrices;
  private readonly format = inject(Store).selectSignal(selectCurrencyFormat);
  private readonly write = injectQuantities();

  /**
   * The second callback reads `list`, which is assigned only further down. That works as long as
   * it isn't called while the fields are still being set.
   */
  private readonly asked = keepUsual<PeriodCriteria>(
    () => this.orderService.getDefaultSearchCriteria(1),
    () => this.list.renew(),
  );
  protected readonly defaults = this.asked.first;
  protected readonly period = this.asked.criteria;
  protected readonly list = new PagedList<GroupAccountStatisticsRow>(
    pageSize,
    (page) =>
      this.orderService
        .getGroupAccountStatistics({
          startDate: this.period().startDate,
          endDate: this.period().endDate,
          skip: (page - 1) * pageSize,
          take: pageSize,
        })
        .pipe(map(({ statistics, totalCount }) => ({ rows: statistics, totalCount }))),
    ({ date }) => date,
  );

  /**
   * The subtotal is spread in from an array of one column or none, so whoever may not see prices
   * gets no heading for it either.
   */
  protected readonly columns = computed((): Column<GroupAccountStatisticsRow>[] => {
    return [
      { title: `${title}date`, text: ({ date }) => this.dates.listed(date) },
      { title: `${title}orders`, text: ({ ordersCount }) => this.write(ordersCount), isNumber: true },
      { title: `${title}outlets`, text: ({ outletsCount }) => this.write(outletsCount), isNumber: true },
      // On phones the column keeps its name where no amount follows it.
      {
        title: `${title}qty`,
        text: ({ itemsQuantity }) => this.write(itemsQuantity),
        isNumber: true,
        brief: 'plain',
      },
      ...(this.maySeePrices()
        ? [
            {
              title: `${title}subtotal`,
              // The currency format is read when a cell is written, not when the columns are
              // built.
              text: ({ netTotal }: GroupAccountStatisticsRow) =>
                this.currencyFormat.transform(netTotal, this.format()),
              isNumber: true,
            },
          ]
        : []),
    ];
  });

  /**
   * By now the fields that the loader reads are set, `period` among them, so the list can start.
   */
  constructor() {
    this.list.restart();
    inject(DestroyRef).onDestroy(() => this.list.stop());
  }

  /**
   * The period comes first: restarted before it, the list could ask for the old dates.
   */
  protected show(period: PeriodCriteria): void {
    this.period.set(period);
    this.list.restart();
  }
}
