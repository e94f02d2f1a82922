/*
 * Shows the balances, the search and filters, and the paged invoices of one set of criteria.
 * Submitted text and changed filters both end in `show()`, which stores the criteria and restarts
 * the list; the list then asks for its pages with whatever criteria are stored at that moment.
 * Each reply with results also feeds the balances and the filter choices, so what can be chosen
 * follows from what was last found. The list starts in the constructor and is stopped when the
 * page is destroyed.
 */
import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { map, tap } from 'rxjs';
import type { CustomerInvoice, CustomerInvoiceSearchResult } from '#app/api/orders/requests';
import { injectTexts } from '#app/core/language/texts';
import { cleanSearch } from '#app/core/text/string-helpers';
import { BasePage, PageContent } from '#app/layout/index';
import { OrderFilters, OrderStatusesTranslateService } from '#app/order-history/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ListEnd } from '#app/ui/paged-list/list-end';
import { keepUsual } from '#app/ui/paged-list/keep-usual';
import { PagedList } from '#app/ui/paged-list/paged-list';
import { AccountDocuments, pageSize } from '../documents/account-documents';
import { recentPeriod } from '../documents/recent-period';
import { SubmittedSearch } from '../documents/submitted-search';
import { AccountDatatable } from './account-datatable';
import { AccountSummary } from './account-summary';
import { anyStatus, type InvoiceCriteria, outletChoice, statusChoice, typeChoice } from './invoice-search';

/** The customer's statement: balances above, invoices and credit notes below. */
@Component({
  selector: 'kav-account-view-page',
  imports: [
    AccountDatatable,
    AccountSummary,
    BackButton,
    BasePage,
    ListEnd,
    OrderFilters,
    PageContent,
    SubmittedSearch,
    TranslatePipe,
  ],
  template: `
    <kav-base-page>
      <kav-back-button />
      <kav-content>
        <header class="page__title-row">
          <h1>{{ 'shared.breadcrumbs.account-view' | translate }}</h1>
        </header>
        <kav-account-summary [document]="reply()?.customerRelatedDocuments" />
        <div class="toolbar">
          <kav-submitted-search
            class="toolbar__search"
            placeholder="account.account-view.search"
            [control]="search"
            (asked)="find()"
          />
          <kav-order-filters
            pageName="Account view"
            [choices]="choices()"
            [criteria]="criteria()"
            [defaults]="first()"
            (changed)="filter($event)"
          />
        </div>
        @if (list.rows().length) {
          <account-datatable
            [tableData]="list.rows()"
            (downloadInvoice)="offerDocuments($event)"
            (sortColumn)="list.sort($event)"
          />
        }
        <kav-list-end
          emptyText="account.documents.empty.text"
          emptyTitle="account.account-view.empty"
          pageName="Account view"
          [list]="list"
        />
      </kav-content>
    </kav-base-page>
  `,
})
export class AccountViewPage {
  private readonly modalService = inject(ModalService);
  private readonly documents = inject(AccountDocuments);
  private readonly statusTexts = inject(OrderStatusesTranslateService);
  private readonly textOf = injectTexts();

  /**
   * The first function makes the usual criteria, the second renews the list. `this.list` is
   * assigned further down, so it may be read only inside the function, not while this field is
   * being set.
   */
  private readonly asked = keepUsual<InvoiceCriteria>(
    () => ({ ...recentPeriod(1), pageSize, pageNumber: 1, status: anyStatus }),
    () => this.list.renew(),
  );
  protected readonly first = this.asked.first;
  protected readonly criteria = this.asked.criteria;
  /**
   * Typing changes this control alone; the criteria get the text when `find()` runs.
   */
  protected readonly search = new FormControl('', { nonNullable: true });
  /** The latest, which says what there is to choose. */
  protected readonly reply = signal<CustomerInvoiceSearchResult | null>(null);
  /**
   * The page number replaces the one in the criteria, which stays 1. A reply without `results`
   * yields no rows and leaves the former `reply` standing, so balances and choices do not vanish
   * when a search finds nothing. The last function gives a row its identity: two instalments of
   * F-1, due in January and February, differ by `dueDate` and are both kept.
   */
  protected readonly list = new PagedList<CustomerInvoice>(
    pageSize,
    (pageNumber) =>
      this.documents.searchInvoices({ ...this.criteria(), pageNumber }).pipe(
        tap((reply) => reply.results && this.reply.set(reply)),
        map(({ results, totalCount }) => ({ rows: results ?? [], totalCount })),
      ),
    // Instalments share the number of their invoice.
    ({ amount, documentNumber, documentType, dueDate }) =>
      [documentType, documentNumber, dueDate, amount].join('/'),
  );

  protected readonly choices = computed(() => {
    // Before the first reply both lists are empty, so outlets and statuses offer just their entry
    // for all.
    const { outletNames = [], statuses = [] } = this.reply() ?? {};
    return [
      typeChoice(this.textOf),
      outletChoice(this.textOf, outletNames, this.criteria().outletName),
      statusChoice(this.textOf, this.statusTexts.translateStatuses(statuses)),
    ];
  });

  constructor() {
    // Loading reads the criteria and sets the reply, so it starts here, once the fields above
    // exist.
    this.list.restart();
    inject(DestroyRef).onDestroy(() => this.list.stop());
  }

  protected find(): void {
    // Period, type, outlet and status stay as they are; a search narrows what the filters have
    // chosen.
    this.show({ ...this.criteria(), outletNameOrPoOrDocumentNumber: cleanSearch(this.search.value) });
  }

  /** A new choice begins without the text that was searched for. */
  protected filter(criteria: InvoiceCriteria): void {
    // Compares the object, not its content: the very same criteria mean that nothing was changed,
    // and the text and the list are left alone. An equal copy counts as a change.
    if (criteria === this.criteria()) return;
    this.search.setValue('');
    // The key must be named after the spread, or the text of the last search would be carried
    // along.
    this.show({ ...criteria, outletNameOrPoOrDocumentNumber: undefined });
  }

  protected offerDocuments(invoice: CustomerInvoice): void {
    // Nothing is downloaded yet; the dialog lets the user pick among the documents of this
    // invoice.
    this.modalService.toggleModal(ModalId.downloadInvoiceModal, true, { invoice });
  }

  private show(criteria: InvoiceCriteria): void {
    // The criteria come first, since the list reads them when it asks for its first page. The
    // other way round it could load the former choice.
    this.criteria.set(criteria);
    this.list.restart();
  }
}
