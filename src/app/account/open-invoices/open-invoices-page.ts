/*
 * Joins two reads: the paged open items, shown by the documents page, and the credit summary,
 * shown above them as the sum owed and four figures. They load and fail separately. If the summary
 * alone fails, a retry for it stands in its place; if both fail, only the list offers one, and
 * loading the list again takes the summary along.
 */
import { Component, computed, inject, TemplateRef, viewChild } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { OpenItemInvoice } from '#app/api/open-items/types';
import { writeDay } from '#app/core/dates/date-reading';
import { countryDayInNumbers } from '#app/core/settings/date-pattern';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import type { PeriodCriteria } from '#app/order-history/index';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { PageRead } from '#app/ui/page-read';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import type { Column } from '#app/ui/table/table';
import { AccountDocuments } from '../documents/account-documents';
import { DocumentsPage } from '../documents/documents-page';
import { recentPeriod } from '../documents/recent-period';
import { Figures } from '../documents/figures';
import { searchDocuments } from '../documents/searched-documents';

/**
 * The table gives the row as $implicit, which is what let-item in the templates picks up.
 */
type Cell = TemplateRef<{ $implicit: OpenItemInvoice }>;

/**
 * Shortens the keys in the class; the template writes them out because it cannot reach a constant
 * of the module.
 */
const text = 'account.profile.open-invoices.';

/** What a customer still has to pay, until when, and how much credit is left. */
@Component({
  selector: 'kav-open-invoices-history',
  imports: [DocumentsPage, FailedLoad, Figures, TranslatePipe],
  template: `
    <ng-template #number let-item>
      {{ item.invoiceId }}
      @if (isOverdue(item)) {
        <span class="badge badge--wrong overdue">{{
          'account.profile.open-invoices.overdue' | translate: { count: item.delay }
        }}</span>
      }
    </ng-template>
    <ng-template #delay let-item>
      <span [class]="isOverdue(item) ? 'badge badge--wrong' : null">{{ item.delay }}</span>
    </ng-template>
    <kav-documents-page
      emptyTitle="account.profile.open-invoices.empty"
      endNote="account.profile.open-invoices.older"
      narrow="brief"
      pageName="Open invoices"
      placeholder="account.profile.open-invoices.search-invoiceId"
      searchTracking='{"data_interaction":"icon_click","button_text":"Search Order Number","name":"MyOrders"}'
      title="account.profile.open-invoices.my-openitems"
      [columns]="columns()"
      [documents]="documents"
      [isFirst]="isOverdue"
    >
      @if (!credit.hasFailed()) {
        @if (price(0)) {
          <p class="owed">
            {{ 'account.profile.open-invoices.owed' | translate }}
            <b class="owed__sum">{{ credit.answer() ? price(credit.answer()?.outstandingAmount) : '…' }}</b>
          </p>
        }
        <kav-figures [figures]="figures()" />
      } @else if (!documents.list.hasFailed()) {
        <kav-failed-load pageName="Open invoices" (tryAgain)="credit.load()" />
      }
    </kav-documents-page>
  `,
  styles: `
    .owed {
      margin-block: 0 var(--space-3);
    }
    .owed__sum {
      display: block;
      font-size: var(--text-2xl);
      line-height: var(--line-2xl);
    }
    @media (min-width: 991px) {
      .overdue {
        display: none;
      }
    }
  `,
})
export class OpenInvoicesPage {
  private readonly dayPattern = countryDayInNumbers();
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly bookkeeping = inject(AccountDocuments);
  private readonly format = inject(Store).selectSignal(selectCurrencyFormat);
  /**
   * Can be read only once the view has its templates, so columns reads it inside a computed and
   * not in a field initialiser.
   */
  private readonly number = viewChild.required<Cell>('number');
  private readonly delay = viewChild.required<Cell>('delay');

  /**
   * answer() is empty until the summary has arrived, and the sum and figures show '…' for that
   * time.
   */
  protected readonly credit = new PageRead(() => this.bookkeeping.readCredit());
  /**
   * Has to stand below credit: searchDocuments() starts the list while the fields are being set,
   * and load looks at credit.
   */
  protected readonly documents = searchDocuments<OpenItemInvoice, PeriodCriteria>({
    usual: () => recentPeriod(3),
    load: (page, period) => {
      // What failed together is tried again together.
      if (this.credit.hasFailed()) this.credit.load();
      return this.bookkeeping.searchOpenItems(page, period);
    },
    // Instalments of one invoice differ in deadline or value, which keeps their ids apart. A
    // missing value joins as nothing: 'late' due on 2026-12-01 without a value gives
    // 'late/2026-12-01/'.
    idOf: ({ invoiceId, deadline, valueOpenItems }) => [invoiceId, deadline, valueOpenItems].join('/'),
    numberOf: ({ invoiceId }) => invoiceId,
  });

  /** They keep their place until they are known. */
  protected readonly figures = computed(() => {
    const summary = this.credit.answer();
    // The titles are the same before and after the answer, so only the texts change and nothing on
    // the page moves.
    return [
      { title: `${text}Payer`, text: summary ? summary.payerName : '…' },
      { title: `${text}Credit_limit`, text: summary ? this.price(summary.creditAmount) : '…' },
      { title: `${text}Used_from_Credit_limit`, text: summary ? this.price(summary.outstandingAmount) : '…' },
      { title: `${text}Remaining_Credit`, text: summary ? this.price(summary.remainingCredit) : '…' },
    ];
  });
  protected readonly columns = computed((): Column<OpenItemInvoice>[] => [
    { title: `${text}InvoiceId`, cell: this.number() },
    {
      title: `${text}DeliveryDate`,
      // The pattern is read when the cell is written, not when the column is made.
      text: ({ deliveryDate }) => writeDay(deliveryDate, this.dayPattern()),
      brief: 'named',
    },
    {
      title: `${text}Deadline`,
      text: ({ deadline }) => writeDay(deadline, this.dayPattern()),
      brief: 'named',
    },
    // Narrow screens and sheets say it beside the number, where there is one.
    { title: `${text}Delay`, cell: this.delay(), isNumber: true, brief: 'left-out' },
    {
      title: `${text}Value_open_items`,
      text: ({ valueOpenItems }) => this.price(valueOpenItems),
      isNumber: true,
      brief: 'first-line',
    },
    { title: `${text}Comments`, text: ({ comments }) => comments ?? '', brief: 'plain' },
  ]);

  constructor() {
    // The list starts by itself in searchDocuments(), but the credit needs this first call.
    this.credit.load();
  }

  /**
   * A delay of 0 is not overdue. The badge, the marked delay and the order of the rows all rest on
   * this one test.
   */
  protected readonly isOverdue = ({ delay }: OpenItemInvoice): boolean => delay > 0;

  /** Nothing for those who may not see prices. */
  protected price(amount = 0): string {
    // A missing amount is written as 0. The template also calls price(0) to learn whether prices
    // may be seen: an empty result hides the sum owed.
    return this.currencyFormat.transform(amount, this.format());
  }
}
