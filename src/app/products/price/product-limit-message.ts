/*
 * Tells that a product may be ordered only in a limited quantity, and changes wording and style
 * once the limit is reached. The product says whether there is a limit; `reachedLimit` judges from
 * the cart and its errors whether it is used up.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { ProductRecord } from '#app/api/catalog/types';
import { CartErrorService, selectCart } from '#app/cart/index';
import { reachedLimit } from '../quantity-input/reached-limit';

/** Says that a product is limited, and when the limit is reached. */
@Component({
  selector: 'kav-product-limit-message',
  imports: [TranslatePipe],
  template: `
    @if (isLimited()) {
      <span [class]="isReached() ? 'stock stock--low' : 'product__measures'">
        {{
          (isReached()
            ? 'shared.product.limited-order-quantity-reached'
            : 'shared.product.limited-order-quantity'
          ) | translate
        }}
      </span>
    }
  `,
})
export class ProductLimitMessage {
  private readonly cart = inject(Store).selectSignal(selectCart);
  private readonly cartErrorService = inject(CartErrorService);

  readonly product = input.required<ProductRecord>();

  /**
   * The flag may stand on the record or on the product nested in it, and either is enough.
   */
  protected readonly isLimited = computed(
    () => this.product().hasLimitedQuantity || this.product().product?.hasLimitedQuantity,
  );
  /**
   * Reads the cart as a signal, so the message follows when the cart changes.
   */
  protected readonly isReached = computed(() =>
    reachedLimit(this.cartErrorService, this.cart(), this.product().sku),
  );
}
