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
      gap: 0 var(--space-4);
    }
    legend {
      padding: 0;
    }
    .invoice__option {
      display: inline-flex;
      align-items: center;
      gap: var(--space-2);
      min-block-size: var(--control-s);
    }
  `,
})
export class InvoiceChoice {
  protected readonly orderPlacing = inject(OrderPlacing);
  protected readonly types = invoiceTypes;
}
