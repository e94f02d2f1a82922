import { Component, computed, inject, linkedSignal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { ProductService } from '#app/catalog/index';
import { atQuantity } from '#app/core/quantity/line-cost';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { injectPackageNames } from '../../package-names';
import { QuantityInput } from '../../quantity-input/quantity-input';
import { ProductAmounts } from '../blocks/amounts';
import { ProductLabels } from '../blocks/labels';
import { ProductMeasures } from '../blocks/measures';
import { ProductPicture } from '../blocks/picture';
import { ProductSku } from '../blocks/sku';
import { ProductTitle } from '../blocks/title';
import { Tile } from '../tile';

/** Asks how much of a line arrived: never more than was sent. */
@Component({
  selector: 'kav-confirm-line',
  imports: [
    CurrencyFormatPipe,
    ProductAmounts,
    ProductLabels,
    ProductMeasures,
    ProductPicture,
    ProductSku,
    ProductTitle,
    QuantityInput,
    TranslatePipe,
  ],
  template: `
    @let prices = tile.prices();
    <kav-product-picture />
    <div class="product__info">
      <kav-product-labels />
      <kav-product-title [isLink]="false" />
      <div class="product__meta">
        <kav-product-measures />
        <kav-product-amounts [show]="['deposit', 'excise']" />
        <kav-product-sku [always]="true" />
        @if (prices.baseUnitPrice) {
          <span class="product__measures">
            {{ prices.baseUnitPrice | currencyFormat: format() }}
            <b>/ {{ packageName(tile.facts.baseUnit()) }}</b>
          </span>
        }
      </div>
    </div>
    <!-- A number counts while it is typed, too: the press that follows may be the one that confirms it. -->
    <kav-quantity-input
      #field
      class="product__quantity"
      [maxInputValue]="sent()"
      [product]="countedPlainly()"
      [quantity]="received()"
      (addToCart)="change($event.quantity)"
      (input)="change(field.number())"
      (removeFromCart)="change(0)"
      (sendChangeQuantity)="change($event.quantity)"
    />
    <div class="product__price price">
      <span>{{ 'shared.product.total' | translate }}</span>
      @if (tile.record().isGift) {
        <span>{{ 'shared.product.free-price' | translate }}</span>
      } @else {
        <span>{{ total() | currencyFormat: format() }}</span>
      }
    </div>
  `,
  host: { class: 'product product--line' },
})
export class ConfirmLine {
  private readonly productService = inject(ProductService);
  protected readonly packageName = injectPackageNames();
  protected readonly tile = inject(Tile);
  protected readonly format = inject(Store).selectSignal(selectCurrencyFormat);

  protected readonly sent = computed(() => {
    const { deliveredQuantity, quantity } = this.tile.record();
    return (this.tile.orderHasInvoice() ? deliveredQuantity : quantity) ?? 0;
  });
  protected readonly received = linkedSignal(() => this.tile.record().toldQuantity ?? this.sent());
  /** The dialog counts as the user does, not as the cart. */
  protected readonly countedPlainly = computed(() => ({ ...this.tile.record(), packageSize: 0 }));
  /** Its share of what the line costs in the order, where a promotion may have taken something off. */
  protected readonly total = computed(() => {
    const sent = { quantity: this.sent(), extendedPrice: this.tile.orderPrice() };
    return atQuantity(sent, this.received()).extendedPrice;
  });

  protected change(quantity: number): void {
    this.received.set(quantity);
    const { id, isGift = false, productId } = this.tile.record();
    this.productService.changeProductQuantityEvent.next({
      id,
      productId: productId ?? id,
      isGift,
      quantity,
    });
  }
}
