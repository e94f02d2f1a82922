import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { OpenItemInvoice } from '#app/api/open-items/types';
import { writeDay } from '#app/core/dates/date-reading';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { BasePage, PageContent } from '#app/layout/index';
import type { PeriodCriteria } from '#app/order-history/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { PagedList } from '#app/ui/paged-list/paged-list';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import type { Column } from '#app/ui/table/table';
import { AccountDocuments, pageSize } from '../documents/account-documents';
import { DocumentList } from '../documents/document-list';
import { recentPeriod } from '../documents/recent-period';
import { Figures } from '../documents/figures';

const text = 'account.profile.open-invoices.';

/** What a customer still has to pay, until when, and how much credit is left. */
@Component({
  selector: 'kav-open-invoices-history',
  imports: [BackButton, BasePage, DocumentList, Figures, PageContent, TranslatePipe],
  template: `
    <kav-base-page>
      <kav-back-button />
      <kav-content>
        <header class="page__title-row">
          <h1>{{ 'account.profile.open-invoices.my-openitems' | translate }}</h1>
        </header>
        @if (summary()) {
          <kav-figures [figures]="figures()" />
        }
        <kav-document-list
          emptyTitle="account.profile.open-invoices.empty"
          label="account.profile.open-invoices.my-openitems"
          pageName="Open invoices"
          placeholder="account.profile.open-invoices.search-invoiceId"
          [columns]="columns()"
          [criteria]="period()"
          [defaults]="first"
          [list]="list"
          [numberOf]="numberOf"
          (changed)="show($event)"
        />
      </kav-content>
    </kav-base-page>
  `,
})
export class OpenInvoicesPage {
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly documents = inject(AccountDocuments);
  private readonly format = inject(Store).selectSignal(selectCurrencyFormat);

  protected readonly first = recentPeriod(3);
  protected readonly period = signal(this.first);
  protected readonly list = new PagedList<OpenItemInvoice>(
    pageSize,
    (page) => this.documents.searchOpenItems(page, this.period()),
    // An invoice that is paid in parts has an item for each.
    ({ invoiceId, deadline, valueOpenItems }) => `${invoiceId}/${deadline}/${valueOpenItems}`,
  );

  protected readonly summary = toSignal(this.documents.readCredit());
  protected readonly figures = computed(() => {
    const { creditAmount, outstandingAmount, payerName = '', remainingCredit } = this.summary() ?? {};
    return [
      { title: `${text}Payer`, text: payerName },
      { title: `${text}Credit_limit`, text: this.price(creditAmount) },
      { title: `${text}Used_from_Credit_limit`, text: this.price(outstandingAmount) },
      { title: `${text}Remaining_Credit`, text: this.price(remainingCredit) },
    ];
  });
  protected readonly columns = computed((): Column<OpenItemInvoice>[] => [
    { title: `${text}InvoiceId`, text: this.numberOf },
    { title: `${text}DeliveryDate`, text: ({ deliveryDate }) => writeDay(deliveryDate, 'dd/MM/yyyy') },
    { title: `${text}Deadline`, text: ({ deadline }) => writeDay(deadline, 'dd/MM/yyyy') },
    { title: `${text}Delay`, text: ({ delay }) => String(delay), isNumber: true },
    {
      title: `${text}Value_open_items`,
      text: ({ valueOpenItems }) => this.price(valueOpenItems),
      isNumber: true,
    },
    { title: `${text}Comments`, text: ({ comments }) => comments ?? '' },
  ]);

  constructor() {
    this.list.restart();
    inject(DestroyRef).onDestroy(() => this.list.stop());
  }

  protected readonly numberOf = ({ invoiceId }: OpenItemInvoice): string => invoiceId;

  protected show(period: PeriodCriteria): void {
    this.period.set(period);
    this.list.restart();
  }

  private price(amount = 0): string {
    return this.currencyFormat.transform(amount, this.format());
  }
}
