import { Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { CartValidationError, ValidationParameters } from '#app/api/carts/types';
import { cartItemRemove, cartUpdateItem, selectCartItems } from '#app/cart/index';
import { FeaturesService } from '#app/core/features/features-service';
import { injectTexts } from '#app/core/language/texts';
import { Permissions } from '#app/core/session/permissions';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { AlertComponent } from '#app/ui/alert/alert';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { injectPackageCounts } from '../package-names';

const alertTexts = 'shared.alert.errors.';
/** The findings of the client itself: the line can go. */
const missingProducts: Record<string, string> = {
  KavOutOfStock: 'out-of-stock',
  KavOutOfStockFromCart: 'out-of-stock',
  KavReachedLimitFromCart: 'quantity-reached-limit',
  KavInactiveProductInCart: 'product-inactive',
};

/** What is wrong with one line of the cart, and the way on: to remove it, or to accept its new price. */
@Component({
  selector: 'kav-line-alert',
  imports: [AlertComponent, TranslatePipe],
  template: `
    @if (text(); as text) {
      <kav-alert [message]="{ type: 'warning', errors: [text] }">
        @if (canRemove()) {
          <div class="alert__actions">
            @if (isPriceChange()) {
              <button class="alert__action" type="button" (click)="accept()">
                {{ 'shared.alert.buttons.accept' | translate }}
              </button>
            }
            <button class="alert__action" type="button" (click)="remove()">
              {{ 'shared.alert.buttons.remove-from-cart' | translate }}
            </button>
          </div>
        }
      </kav-alert>
    }
  `,
})
export class LineAlert {
  private readonly store = inject(Store);
  private readonly textOf = injectTexts();
  private readonly amountOf = injectPackageCounts();
  private readonly lines = this.store.selectSignal(selectCartItems);
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly format = this.store.selectSignal(selectCurrencyFormat);
  private readonly maySeePrices = inject(Permissions).maySeePrices;
  protected readonly features = inject(FeaturesService);

  readonly error = input.required<CartValidationError>();
  /** The line that the buttons act on. */
  readonly itemId = input.required<string>();

  private readonly line = computed(() => this.lines().find(({ id }) => id === this.itemId()));
  protected readonly isPriceChange = computed(() => this.error().errorCode === 'KavPriceError');
  protected readonly canRemove = computed(() => {
    const { errorCode } = this.error();
    const isOptional = errorCode.endsWith('Cart') || this.isPriceChange();
    return isOptional && !(this.isPriceChange() && this.features.ExternalPriceValidation);
  });
  protected readonly text = computed(() => {
    const { errorCode, parameters = {} } = this.error();
    const missing = missingProducts[errorCode];
    if (missing) return this.textOf(alertTexts + missing);
    if (this.isPriceChange()) {
      const change = this.features.ExternalPriceValidation ? 'external-price-changed' : 'price-changed';
      return this.textOf(alertTexts + (this.maySeePrices() ? change : 'price-changed-unseen'), {
        newPrice: parameters['newPrice'] ?? '',
        oldPrice: this.currencyFormat.transform(this.line()?.placedPrice, this.format()),
      });
    }
    return this.ruleText(errorCode, parameters);
  });

  protected accept(): void {
    this.store.dispatch(cartUpdateItem(this.itemId()));
  }

  protected remove(): void {
    const line = this.line();
    if (line) this.store.dispatch(cartItemRemove(line));
  }

  private ruleText(errorCode: string, parameters: ValidationParameters): string {
    const { maxQuantityPerTime, productLimitOrderQuantityError, unitOfMeasure } = parameters;
    // Beside two pallets, "90" alone would be pallets too.
    const { packageType, product = { packageType } } = this.line() ?? {};
    const packages = (name: string) => {
      const count = parameters[name];
      return count === undefined ? '' : this.amountOf(Number(count), product.packageType);
    };
    const limited = productLimitOrderQuantityError as { sku?: string } | undefined;
    const rules: Record<string, [key: string, values: object]> = {
      KavMinQuantityError: ['min-quantity', { ...parameters, minQty: packages('minQuantity') }],
      KavMaxQuantityError: ['max-quantity', { ...parameters, maxQty: packages('maxQuantity') }],
      KavInStockQuantityError: [
        'in-stock-quantity',
        { ...parameters, inStockQuantity: packages('inStockQuantity') },
      ],
      KavProductLimitOrderQuantityError: [
        'kav-product-limit-order-quantity-error',
        { productLimitOrderQuantitySku: limited?.sku },
      ],
      KavProductMaxPurchasePerTimePeriodError: [
        'max-oq-time',
        { ...parameters, maximum: this.amountOf(Number(maxQuantityPerTime), unitOfMeasure as string) },
      ],
    };
    const rule = rules[errorCode];
    return rule ? this.textOf(`cart.errors.${rule[0]}`, rule[1]) : '';
  }
}
