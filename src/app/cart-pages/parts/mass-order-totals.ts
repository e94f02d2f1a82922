import { Component, computed, inject } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectCart } from '#app/cart/index';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';

const selectFigures = createSelector(selectCart, selectCurrencyFormat, (cart, format) => ({ cart, format }));

/** What all orders of an uploaded cart come to. */
@Component({
  selector: 'kav-mass-order-totals',
  imports: [TranslatePipe],
  template: `
    <table class="totals" aria-label="cart-totals">
      <caption class="totals__note">
        {{
          'cart-pages.mass-order.summary' | translate
        }}
      </caption>
      <tbody>
        @for (line of lines(); track line.title) {
          <tr class="totals__row">
            <th class="totals__title" scope="row">{{ line.title | translate }}</th>
            <td class="totals__value">{{ line.value }}</td>
          </tr>
        }
      </tbody>
    </table>
  `,
})
export class MassOrderTotals {
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly figures = inject(Store).selectSignal(selectFigures);

  protected readonly lines = computed(() => {
    const { cart, format } = this.figures();
    return [
      { title: 'shared.totals.total-pallets', value: String(cart.itemsQuantity) },
      {
        title: 'shared.totals.subtotal',
        value: this.currencyFormat.transform(cart.extendedPriceTotal, format),
      },
      { title: 'shared.product.total', value: this.currencyFormat.transform(cart.total, format) },
    ];
  });
}
