import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { invoiceTypes, OrderPlacing } from '../placing/order-placing';

@Component({
  selector: 'kav-invoice-choice',
  imports: [TranslatePipe],
  template: `
    <fieldset class="invoice">
      <legend class="input__caption">{{ 'cart.summary-page.select-invoice-type' | translate }}</legend>
      @for (type of types; track type) {
        <label class="invoice__option">
          <span class="radio">
            <input
              name="invoice-type"
              type="radio"
              [checked]="orderPlacing.invoiceType() === type"
              (change)="orderPlacing.chosenInvoice.set(type)"
            />
            <span class="radio__indicator"></span>
          </span>
          {{ 'cart.summary-page.' + type + '-invoice' | translate }}
        </label>
      }
    </fieldset>
  `,
  styles: `
    .invoice {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-2) var(--space-4);
      padding: 0;
      border: 0;
    }
    .invoice__option {
      display: inline-flex;
      gap: var(--space-2);
    }
  `,
})
export class InvoiceChoice {
  protected readonly orderPlacing = inject(OrderPlacing);
  protected readonly types = invoiceTypes;
}
