/*
 * Sets up the shared documents page for billing documents: how to load them, which filter to
 * offer, which columns to show and how to save a file. The loaded documents and their criteria
 * live in what `searchDocuments` returns, and the template passes that on together with the type
 * filter and the columns. The button in the file column is a template of this page, so a press
 * comes back here to `save()`.
 */
import { Component, computed, inject, TemplateRef, viewChild } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { BillingDocumentRecord } from '#app/api/billing-documents/types';
import { writeDay } from '#app/core/dates/date-reading';
import { countryDayInNumbers } from '#app/core/settings/date-pattern';
import { injectTexts } from '#app/core/language/texts';
import {
  all,
  type FilterChoice,
  type PeriodCriteria,
  selectSearchOrdersCriteria,
  StoredFiles,
} from '#app/order-history/index';
import { ButtonComponent } from '#app/ui/button/button';
import type { Column } from '#app/ui/table/table';
import { AccountDocuments } from '../documents/account-documents';
import { DocumentsPage } from '../documents/documents-page';
import { recentPeriod } from '../documents/recent-period';
import { searchDocuments } from '../documents/searched-documents';

const text = 'account.profile.billing-document.';
/**
 * In the order in which the filter offers them. Each is also the end of a translation key, so a
 * new type needs a text of its own.
 */
const types = ['circulating-material', 'invoice', 'free-gift', 'debit-note', 'credit-note'] as const;

interface Criteria extends PeriodCriteria {
  /**
   * `null` asks for all types. The filter writes at most one entry, though the search takes a
   * list.
   */
  documentTypes: string[] | null;
}

/** Invoices, notes and the papers of free gifts and crates, each to be saved. */
@Component({
  selector: 'kav-theme-nx-billing-document',
  imports: [ButtonComponent, DocumentsPage, TranslatePipe],
  template: `
    <ng-template #file let-document>
      <kav-button
        buttonType="button"
        icon="download"
        modifier="rectangle-large light"
        pageName="Billing documents"
        [caption]="'account.profile.billing-document.download-invoice' | translate"
        [disabled]="storedFiles.isUnderWay(document.blobUrl)"
        [iconLeft]="true"
        (kavClick)="save(document)"
      />
    </ng-template>
    <kav-documents-page
      emptyTitle="account.profile.billing-document.empty-text"
      pageName="Billing documents"
      placeholder="account.profile.billing-document.search-invoiceId"
      title="shared.breadcrumbs.billing-document"
      [choices]="[type()]"
      [columns]="columns()"
      [documents]="documents"
    />
  `,
})
export class BillingDocumentsPage {
  private readonly dayPattern = countryDayInNumbers();
  private readonly bookkeeping = inject(AccountDocuments);
  /**
   * The template asks it about `blobUrl`, the same address that `save()` hands over, so a button
   * is disabled while its own file is under way.
   */
  protected readonly storedFiles = inject(StoredFiles);
  private readonly textOf = injectTexts();
  private readonly orderCriteria = inject(Store).selectSignal(selectSearchOrdersCriteria);
  /**
   * A required view query throws when it is read before the view exists. It is therefore read
   * inside `columns`, which is computed when the template asks for it.
   */
  private readonly file = viewChild.required<TemplateRef<{ $implicit: BillingDocumentRecord }>>('file');

  /**
   * Tells the shared search what to ask for at first, how to load a page, and how to know a
   * document again.
   */
  protected readonly documents = searchDocuments<BillingDocumentRecord, Criteria>({
    usual: () => ({ ...recentPeriod(12), documentTypes: null }),
    load: (pageNumber, { startDate, endDate, documentTypes }) => {
      // The order comes from the criteria of the order search if these have one; otherwise the
      // newest documents come first.
      const sort = this.orderCriteria()?.sort ?? 'CreatedDate:desc';
      return this.bookkeeping.searchBillingDocuments({
        pageNumber,
        startDate,
        endDate,
        sort,
        documentTypes,
      });
    },
    // The number alone would not do as identity: type and address keep apart documents that share
    // it.
    idOf: ({ blobUrl, documentNumber, documentType }) => [documentType, documentNumber, blobUrl].join('/'),
    numberOf: ({ documentNumber }) => documentNumber,
  });

  /** The server wants a type as the user reads it. */
  protected readonly type = computed((): FilterChoice<Criteria> => ({
    title: 'order.document-type-label',
    items: [
      { name: this.textOf('shared.billing-document-type.all'), value: all },
      ...types.map((type) => {
        // The translated name serves as value too. If the text for 'invoice' is 'Rechnung', the
        // criteria hold ['Rechnung'], and the items must carry that same word for the choice to be
        // found again.
        const name = this.textOf(`shared.billing-document-type.${type}`);
        return { name, value: name };
      }),
    ],
    // The first entry is enough, as `write` never stores more than one; `null` and an empty list
    // read as all.
    read: ({ documentTypes }) => documentTypes?.[0] ?? all,
    write: (criteria, value) => ({ ...criteria, documentTypes: value === all ? null : [value] }),
    isInBar: true,
  }));
  /**
   * The day is written in the pattern of the country, and reading the pattern in here lets the
   * column follow when it changes. The last column has a cell template instead of a text.
   */
  protected readonly columns = computed((): Column<BillingDocumentRecord>[] => [
    { title: `${text}type`, text: ({ documentType }) => documentType },
    { title: `${text}document-number`, text: this.documents.numberOf },
    { title: `${text}created`, text: ({ documentDate }) => writeDay(documentDate, this.dayPattern()) },
    { title: `${text}file`, cell: this.file() },
  ]);

  protected save({ blobUrl, documentNumber }: BillingDocumentRecord): void {
    // The file is named after the document, so number 4711 is saved as 4711.pdf. The saving is not
    // awaited.
    void this.storedFiles.saveOnce({ name: `${documentNumber}.pdf`, url: blobUrl }, 'customer');
  }
}
