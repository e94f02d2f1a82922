/*
 * Shows a table with one column drawn by a template and two by text functions. The table emits
 * only a comparison; this owner applies it with `toSorted`, whose new array makes the signal pass
 * the order on.
 */
import { Component, signal } from '@angular/core';
import { Column, Table } from './table';

interface Invoice {
  number: string;
  date: string;
  amount: string;
}

@Component({
  selector: 'kav-table-example',
  imports: [Table],
  template: `
    <ng-template #number let-invoice>
      <a href="#">{{ invoice.number }}</a>
    </ng-template>
    <kav-table
      label="Invoices"
      [columns]="[{ title: 'Invoice', cell: number }, ...columns]"
      [rows]="invoices()"
      (sorted)="invoices.set(invoices().toSorted($event))"
    />
  `,
})
export class TableExample {
  protected readonly columns: Column<Invoice>[] = [
    { title: 'Date', text: ({ date }) => date, sortBy: ({ date }) => date },
    { title: 'Amount', text: ({ amount }) => amount, isNumber: true },
  ];
  /**
   * The later date stands first, so the first press on Date swaps the rows.
   */
  protected readonly invoices = signal<Invoice[]>([
    { number: 'INV-20718', date: '22/01/2027', amount: '€612.40' },
    { number: 'INV-20655', date: '15/01/2027', amount: '€1,118.75' },
  ]);
}
