/*
 * Feeds the table four fixed lines that between them use a note, an old value and both looks.
 */
import { Component } from '@angular/core';
import { Totals, TotalsLine } from './totals';

@Component({
  selector: 'kav-totals-example',
  imports: [Totals],
  template: `<div class="panel panel--sunken"><kav-totals label="Basket" [lines]="lines" /></div>`,
})
export class TotalsExample {
  /**
   * 550.60 − 9.44 + 90.10 = 631.26; the old total is the same sum without the 9.44.
   */
  protected readonly lines: TotalsLine[] = [
    { title: 'Subtotal', value: '€550.60' },
    { title: 'Promotions', value: '−€9.44', look: 'discount' },
    { title: 'Deposit', value: '€90.10', note: 'Back when you return the crates' },
    { title: 'Total', value: '€631.26', oldValue: '€640.70', look: 'total' },
  ];
}
