/*
 * Shows the amount of one order line, or the word for free when it is a gift. `total` works the
 * amount out from the item, and `isVansSalesMan` lets it use the invoiced price and the delivered
 * quantity.
 */
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { ProductRecord } from '#app/api/catalog/types';
import type { CurrencyFormat } from '#app/api/settings/types';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';

/** What a line of an order comes to for the distributor. */
@Component({
  selector: 'kav-distributor-order-item-price',
  imports: [CurrencyFormatPipe, TranslatePipe],
  template: `
    @if (item().isGift) {
      <span class="price__free">{{ 'shared.free' | translate }}</span>
    } @else {
      <span class="visually-hidden">{{ 'distributor.distributor-order-modal.total' | translate }}</span>
      {{ total() | currencyFormat: format() }}
    }
  `,
  host: { class: 'price' },
})
export class OrderItemPrice {
  readonly item = input.required<ProductRecord>();
  /** Of money, or of points. */
  readonly format = input.required<CurrencyFormat | undefined>();
  readonly isVansSalesMan = input(false);

  protected readonly total = computed(() => {
    const {
      deliveredQuantity = 0,
      emptiesReturn = 0,
      invoiceExtendedPrice,
      isReturnableEmpty,
      placedPrice = 0,
      quantity,
    } = this.item();
    // An invoiced price of 0 counts as absent, and the amount is calculated below.
    if (this.isVansSalesMan() && invoiceExtendedPrice) return invoiceExtendedPrice;
    // With `emptiesReturn` 30 and 5 ordered, 3 delivered give 90, while 0 delivered fall back to
    // the order and give 150. The other branch has no such fallback.
    return isReturnableEmpty
      ? emptiesReturn * (deliveredQuantity > 0 ? deliveredQuantity : quantity)
      : placedPrice * (this.isVansSalesMan() ? deliveredQuantity : quantity);
  });
}
