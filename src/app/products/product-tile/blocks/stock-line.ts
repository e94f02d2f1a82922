import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DateFormatPipe } from '#app/ui/pipes/date-format';
import { Tile } from '../tile';

/**
 * How much there is, as three little crates and in words. A line of the cart says only when its limit is reached, and
 * what goes back to the brewer is in nobody's stock.
 */
@Component({
  selector: 'kav-product-stock',
  imports: [DateFormatPipe, TranslatePipe],
  template: `
    @if (isMissing()) {
      <span class="stock stock--none">
        <span class="stock__level"><i></i></span>
        {{ 'shared.product.out-of-stock' | translate }}
      </span>
    } @else if (hasLevel()) {
      <span class="stock stock--{{ tile.stock.level() }}">
        <span class="stock__level"><i></i></span>
        {{ tile.stock.text() | translate }}
      </span>
      @if (tile.record().backOrderAvailabilityDate || tile.record().kavBackOrderAvailabilityDate; as date) {
        <span class="product__measures">
          {{
            'shared.product.delivery-date' | translate: { date: date | dateFormat: tile.context.dateFormat() }
          }}
        </span>
      }
    }
    @if (isLimitReached() && tile.context.features.ValidateProductLimitOrderQuantity) {
      <span class="stock stock--none">{{ 'shared.product.max-purchase-quantity-reached' | translate }}</span>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ProductStock {
  protected readonly tile = inject(Tile);
  /** Whether no more can be ordered; the views judge it differently. */
  readonly isLimitReached = input(false);
  /** There the country decides alone; the stores have a say in their catalogue. */
  readonly isOfOrder = input(false, { transform: booleanAttribute });

  protected readonly hasLevel = computed(() => {
    const { context, isCartSidebarItem, record, stock } = this.tile;
    if (isCartSidebarItem() || record().isReturnableEmpty || this.isLimitReached()) return false;
    return this.isOfOrder()
      ? context.features.ShowStockLevelOnLineItems && !!stock.text()
      : stock.hasStatus();
  });
  protected readonly isMissing = computed(() => {
    const { isGift, isInStock, stockStatus } = this.tile.record();
    return (
      !this.tile.isCartSidebarItem() &&
      !this.isOfOrder() &&
      this.tile.stock.mayShowMissing() &&
      !stockStatus &&
      !isInStock &&
      !isGift &&
      !this.tile.context.isSelling &&
      !this.isLimitReached()
    );
  });
}
