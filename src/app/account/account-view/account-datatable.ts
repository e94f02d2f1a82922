/*
 * Shows a customer's invoices as a table, with columns that depend on whether the user may see
 * prices. Cells with icons or buttons come from templates in this component, the others from plain
 * text functions. Sorting and downloading are not done here: the component passes both on as
 * outputs, and the parent answers them, for sorting by handing in the rows in a new order.
 * Currency format, day pattern and permission are signals, so a change in them reaches the table
 * without new rows.
 */
import { Component, computed, inject, input, output, TemplateRef, viewChild } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { CustomerInvoice } from '#app/api/orders/requests';
import { writeDay } from '#app/core/dates/date-reading';
import { Permissions } from '#app/core/session/permissions';
import { countryDayInNumbers } from '#app/core/settings/date-pattern';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { CurrencyFormatPipe, toMinorUnits } from '#app/ui/pipes/currency-format';
import { Column, Table } from '#app/ui/table/table';

type Cell = TemplateRef<{ $implicit: CustomerInvoice }>;

const text = 'account.account-view.';
/**
 * Keys are in lower case, because typeOf lowers the server's word before it looks here. A type
 * that is missing gives undefined, and its cell stays empty.
 */
const types: Record<string, { icon: string; title: string } | undefined> = {
  'standard order': { icon: 'invoice-standard', title: `${text}invoice` },
  'credit note': { icon: 'invoice-credit', title: `${text}credit` },
};

/** Invoices and credit notes, each with its documents. */
@Component({
  selector: 'account-datatable',
  imports: [ButtonComponent, Icon, Table, TranslatePipe],
  template: `
    <ng-template #type let-invoice>
      @if (typeOf(invoice); as type) {
        <span class="sign"
          ><kav-icon modifier="icon--s" [name]="type.icon" /> {{ type.title | translate }}</span
        >
      }
    </ng-template>
    <ng-template #status let-invoice>
      <span class="sign">
        @if (iconOf(invoice); as icon) {
          <kav-icon modifier="icon--s" [name]="icon" />
        }
        {{ invoice.status }}
      </span>
    </ng-template>
    <ng-template #documents let-invoice>
      @if (invoice.orderRelatedDocuments?.length) {
        <kav-button
          buttonType="button"
          icon="download-invoice"
          modifier="rectangle-large light"
          pageName="Account view"
          [caption]="'shared.modals.order-document-download.title' | translate"
          [iconLeft]="true"
          (kavClick)="downloadInvoice.emit(invoice)"
        />
      }
    </ng-template>
    <kav-table
      [columns]="columns()"
      [label]="'shared.breadcrumbs.account-view' | translate"
      [rows]="tableData()"
      (sorted)="sortColumn.emit($event)"
    />
  `,
  styles: `
    .sign {
      display: inline-flex;
      align-items: center;
      gap: var(--space-2);
    }
  `,
})
export class AccountDatatable {
  private readonly dayPattern = countryDayInNumbers();
  private readonly maySeePrices = inject(Permissions).maySeePrices;
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly storeFormat = inject(Store).selectSignal(selectCurrencyFormat);
  /**
   * A required view query throws when it is read before the view has been created. The three are
   * therefore read only inside the computed columns, which first runs when the template asks for
   * it.
   */
  private readonly type = viewChild.required<Cell>('type');
  private readonly status = viewChild.required<Cell>('status');
  private readonly documents = viewChild.required<Cell>('documents');

  readonly tableData = input.required<readonly CustomerInvoice[]>();
  /**
   * Carries a function that compares two invoices, not the name of a column, so the parent can
   * hand it straight to a sort.
   */
  readonly sortColumn = output<(one: CustomerInvoice, other: CustomerInvoice) => number>();
  readonly downloadInvoice = output<CustomerInvoice>();

  private readonly amount: Column<CustomerInvoice> = {
    title: `${text}amount`,
    text: ({ amount }) => this.price(amount),
    isNumber: true,
    // Amounts may arrive as text. Compared as text, "100" would come before "20", so whatever
    // reads as a number is sorted as one, and the rest by its wording.
    sortBy: ({ amount }) => (Number.isNaN(Number(amount)) ? String(amount) : Number(amount)),
  };
  /**
   * Without the right to see prices both the amount and the documents column drop out, since the
   * documents name prices too. The order here is the order of the columns.
   */
  protected readonly columns = computed((): Column<CustomerInvoice>[] => [
    { title: `${text}type`, cell: this.type(), sortBy: ({ documentType }) => documentType },
    this.field('reference', ({ purchaseOrderNumber }) => purchaseOrderNumber ?? ''),
    this.field('number', ({ documentNumber }) => documentNumber),
    this.field('outlet', ({ outletName }) => outletName),
    this.day('document-date', ({ documentDate }) => documentDate),
    this.day('due-date', ({ dueDate }) => dueDate ?? ''),
    ...(this.maySeePrices() ? [this.amount] : []),
    { title: `${text}status`, cell: this.status(), sortBy: ({ status }) => status },
    ...(this.maySeePrices() ? [{ title: `${text}documents`, cell: this.documents() }] : []),
  ]);

  protected typeOf({ documentType }: CustomerInvoice) {
    // "Credit Note" and "credit note" both find the credit entry.
    return types[documentType.toLowerCase()];
  }

  /** The server's word becomes a part of an address. */
  protected iconOf({ status }: CustomerInvoice): string | null {
    // Only letters, digits, spaces and hyphens pass, so a status cannot bring a slash or a dot
    // into the address. "Paid" becomes "paid-icon"; an empty status or one such as "n/a" gives
    // null, and the cell shows the text without an icon.
    return /^[a-z\d -]+$/i.test(status) ? `${status.toLowerCase()}-icon` : null;
  }

  /** Invoices alone come with amounts in major units, some as a text that says more than a number. */
  private price(amount: string | number): string {
    const format = this.storeFormat();
    const major = Number(amount);
    // A text that is no number is shown as the server sent it.
    if (Number.isNaN(major)) return String(amount);
    // The amount is converted to minor units only once the store has a format; until then it goes
    // to the pipe unconverted.
    return this.currencyFormat.transform(format ? toMinorUnits(major, format) : major, format);
  }

  private field(title: string, textOf: (invoice: CustomerInvoice) => string): Column<CustomerInvoice> {
    // One function serves for both display and sorting, so these columns sort by exactly what they
    // show.
    return { title: `${text}${title}`, text: textOf, sortBy: textOf };
  }

  private day(title: string, dateOf: (invoice: CustomerInvoice) => string): Column<CustomerInvoice> {
    return {
      title: `${text}${title}`,
      // Only the display follows the country's pattern. Sorting uses the date as it was sent,
      // because a written day that starts with the day of the month would not sort by time.
      text: (invoice) => writeDay(dateOf(invoice), this.dayPattern()),
      sortBy: dateOf,
    };
  }
}
