import { Component, computed, DestroyRef, inject, signal, TemplateRef, viewChild } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { BillingDocumentRecord } from '#app/api/billing-documents/types';
import { writeDay } from '#app/core/dates/date-reading';
import { injectTexts } from '#app/core/language/texts';
import { BasePage, PageContent } from '#app/layout/index';
import {
  all,
  type FilterChoice,
  type PeriodCriteria,
  selectSearchOrdersCriteria,
  StoredFiles,
} from '#app/order-history/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { PagedList } from '#app/ui/paged-list/paged-list';
import type { Column } from '#app/ui/table/table';
import { AccountDocuments, pageSize } from '../documents/account-documents';
import { DocumentList } from '../documents/document-list';
import { recentPeriod } from '../documents/recent-period';

const text = 'account.profile.billing-document.';
const types = ['circulating-material', 'invoice', 'free-gift', 'debit-note', 'credit-note'];

interface Criteria extends PeriodCriteria {
  documentTypes: string[] | null;
}

/** Invoices, notes and the papers of free gifts and crates, each to be saved. */
@Component({
  selector: 'kav-theme-nx-billing-document',
  imports: [BackButton, BasePage, ButtonComponent, DocumentList, PageContent, TranslatePipe],
  template: `
    <ng-template #file let-document>
      <kav-button
        buttonType="button"
        icon="download"
        modifier="rectangle-large light"
        pageName="Billing documents"
        [caption]="'account.profile.billing-document.download-invoice' | translate"
        [iconLeft]="true"
        (kavClick)="save(document)"
      />
    </ng-template>
    <kav-base-page>
      <kav-back-button />
      <kav-content>
        <header class="page__title-row">
          <h1>{{ 'shared.breadcrumbs.billing-document' | translate }}</h1>
        </header>
        <kav-document-list
          emptyTitle="account.profile.billing-document.empty-text"
          label="shared.breadcrumbs.billing-document"
          pageName="Billing documents"
          placeholder="account.profile.billing-document.search-invoiceId"
          [choices]="[type()]"
          [columns]="columns()"
          [criteria]="criteria()"
          [defaults]="first"
          [list]="list"
          [numberOf]="numberOf"
          (changed)="show($event)"
        />
      </kav-content>
    </kav-base-page>
  `,
})
export class BillingDocumentsPage {
  private readonly documents = inject(AccountDocuments);
  private readonly storedFiles = inject(StoredFiles);
  private readonly textOf = injectTexts();
  private readonly orderCriteria = inject(Store).selectSignal(selectSearchOrdersCriteria);
  private readonly file = viewChild.required<TemplateRef<{ $implicit: BillingDocumentRecord }>>('file');

  protected readonly first: Criteria = { ...recentPeriod(12), documentTypes: null };
  protected readonly criteria = signal(this.first);
  protected readonly list = new PagedList<BillingDocumentRecord>(
    pageSize,
    (pageNumber) => this.load(pageNumber),
    // Instalments share the number of their invoice.
    ({ blobUrl, documentNumber, documentType }) => [documentType, documentNumber, blobUrl].join('/'),
  );

  /** The server wants a type as the user reads it. */
  protected readonly type = computed((): FilterChoice<Criteria> => ({
    title: 'order.document-type-label',
    items: [
      { name: this.textOf('shared.billing-document-type.all'), value: all },
      ...types.map((type) => {
        const name = this.textOf(`shared.billing-document-type.${type}`);
        return { name, value: name };
      }),
    ],
    read: ({ documentTypes }) => documentTypes?.[0] ?? all,
    write: (criteria, value) => ({ ...criteria, documentTypes: value === all ? null : [value] }),
    isInBar: true,
  }));
  protected readonly columns = computed((): Column<BillingDocumentRecord>[] => [
    { title: `${text}type`, text: ({ documentType }) => documentType },
    { title: `${text}document-number`, text: this.numberOf },
    { title: `${text}created`, text: ({ documentDate }) => writeDay(documentDate, 'dd/MM/yyyy') },
    { title: `${text}file`, cell: this.file() },
  ]);

  constructor() {
    this.list.restart();
    inject(DestroyRef).onDestroy(() => this.list.stop());
  }

  protected readonly numberOf = ({ documentNumber }: BillingDocumentRecord): string => documentNumber;

  protected show(criteria: Criteria): void {
    this.criteria.set(criteria);
    this.list.restart();
  }

  protected save({ blobUrl, documentNumber }: BillingDocumentRecord): void {
    const file = this.storedFiles.read({ name: `${documentNumber}.pdf`, url: blobUrl }, 'customer');
    void this.storedFiles.save(documentNumber, file);
  }

  private load(pageNumber: number) {
    const { startDate, endDate, documentTypes } = this.criteria();
    const sort = this.orderCriteria()?.sort ?? 'CreatedDate:desc';
    return this.documents.searchBillingDocuments({ pageNumber, startDate, endDate, sort, documentTypes });
  }
}
