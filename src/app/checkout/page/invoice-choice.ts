/*
 * Offers the invoice types as radio buttons without holding a choice of its own: the checked one
 * is read from OrderRemarks, and a press writes it back there.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RadioComponent } from '#app/ui/radio/radio';
import { invoiceTypes, OrderRemarks } from '../remarks/order-remarks';

@Component({
  selector: 'kav-invoice-choice',
  imports: [RadioComponent, TranslatePipe],
  template: `
    <fieldset class="invoice">
      <legend class="input__caption">{{ 'cart.summary-page.select-invoice-type' | translate }}</legend>
      @for (type of types; track type) {
        <label
          kavRadio
          name="invoice-type"
          [checked]="remarks.shown().invoiceType === type"
          (chosen)="remarks.write('invoiceType', type)"
        >
          {{ 'cart.summary-page.' + type + '-invoice' | translate }}
        </label>
      }
    </fieldset>
  `,
  styles: `
    .invoice {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--space-4);
    }
    legend {
      padding: 0;
    }
  `,
})
export class InvoiceChoice {
  protected readonly remarks = inject(OrderRemarks);
  /**
   * Each value is also the middle of a translation key: a type 'x' needs a text under
   * 'cart.summary-page.x-invoice', so a new type needs a new text too.
   */
  protected readonly types = invoiceTypes;
}
