import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { ProductRecord } from '#app/api/catalog/types';
import type { CurrencyFormat } from '#app/api/settings/types';
import { StandingPage } from '#app/core/router-state/standing-page';
import { withModifiers } from '#app/ui/bem';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';

/** What a line of an order comes to for the distributor, and the price that it was counted with. */
@Component({
  selector: 'kav-distributor-order-item-price',
  imports: [CurrencyFormatPipe, TranslatePipe],
  template: `
    @let line = item();
    <div [class]="classes()">
      @if (line.isGift) {
        <span class="price__free">{{ 'shared.free' | translate }}</span>
      } @else {
        <span class="price__new">
          {{ 'distributor.distributor-order-modal.total' | translate }}:
          {{ total() | currencyFormat: format() }}
        </span>
        @if (!isNewOrder()) {
          <span class="price__base">
            @if (line.isReturnableEmpty) {
              {{ line.emptiesReturn | currencyFormat: format() }}
            } @else {
              @if (line.listPrice !== line.placedPrice) {
                <s class="price__old">{{ line.listPrice | currencyFormat: format() }}</s>
              }
              {{ line.placedPrice | currencyFormat: format() }}
            }
          </span>
        }
      }
    </div>
  `,
})
export class OrderItemPrice {
  private readonly url = inject(StandingPage).url;

  readonly item = input.required<ProductRecord>();
  /** Of money, or of points. */
  readonly format = input.required<CurrencyFormat | undefined>();
  readonly modifier = input<string>();
  readonly isVansSalesMan = input(false);

  protected readonly isNewOrder = computed(() => this.url().includes('/distributor/new-orders'));
  protected readonly classes = computed(() => withModifiers('price', 'catalog', this.modifier()));
  protected readonly total = computed(() => {
    const line = this.item();
    const {
      deliveredQuantity = 0,
      emptiesReturn = 0,
      invoiceExtendedPrice,
      placedPrice = 0,
      quantity,
    } = line;
    if (this.isVansSalesMan() && invoiceExtendedPrice) return invoiceExtendedPrice;
    return line.isReturnableEmpty
      ? emptiesReturn * (deliveredQuantity > 0 ? deliveredQuantity : quantity)
      : placedPrice * (this.isVansSalesMan() ? deliveredQuantity : quantity);
  });
}
