/*
 * Turns one validation error of the cart into a warning, with buttons that act on the line named
 * by `itemId`. The text has three sources, tried in order: the codes in `missingProducts`, a price
 * change, and then `refusalText`. `canRemove` decides apart from the text whether there are
 * buttons. Both buttons only dispatch to the store, and the rest is derived from the inputs and
 * the cart by signals.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { CartValidationError } from '#app/api/carts/types';
import { cartItemRemove, cartUpdateItem, isPriceChange, selectCartItems } from '#app/cart/index';
import { ProductService } from '#app/catalog/index';
import { FeaturesService } from '#app/core/features/features-service';
import { injectTexts } from '#app/core/language/texts';
import { Permissions } from '#app/core/session/permissions';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { AlertComponent } from '#app/ui/alert/alert';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { injectPackageCounts } from '../package-names';
import { refusalText, unavailable, unexplained } from './refusal-text';

const alertTexts = 'shared.alert.errors.';
/** The findings of the client itself. */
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
  private readonly productService = inject(ProductService);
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

  /**
   * Undefined when the cart holds no line with this id. The texts then do without its name and old
   * price, and `remove` does nothing.
   */
  private readonly line = computed(() => this.lines().find(({ id }) => id === this.itemId()));
  protected readonly isPriceChange = computed(() => isPriceChange(this.error()));
  /**
   * Guards the accept button too, since that one is nested in the same block of the template.
   * Among the client's own codes the ending decides: `KavOutOfStockFromCart` gives true,
   * `KavOutOfStock` false.
   */
  protected readonly canRemove = computed(() => {
    if (this.isPriceChange()) return !this.features.ExternalPriceValidation;
    const { errorCode } = this.error();
    // A template has no line in the cart that could go.
    if (errorCode in missingProducts) return errorCode.endsWith('Cart');
    // Compares by identity, so `refusalText` has to return these very constants. A new object with
    // the same key would not be found, and the button would be gone.
    return [unavailable, unexplained].includes(this.refusal());
  });
  private readonly refusal = computed(() => refusalText(this.error(), this.line(), this.amountOf));
  protected readonly text = computed(() => {
    const { errorCode, parameters = {} } = this.error();
    const missing = missingProducts[errorCode];
    if (missing) return this.textOf(alertTexts + missing);
    if (this.isPriceChange()) {
      const change = this.features.ExternalPriceValidation ? 'external-price-changed' : 'price-changed';
      // Who may not see prices gets the same wording whether or not `ExternalPriceValidation` is
      // on. The new price is inserted as it stands in the parameters, while the old one is
      // formatted here from the line in the cart.
      return this.textOf(alertTexts + (this.maySeePrices() ? change : 'price-changed-unseen'), {
        newPrice: parameters['newPrice'] ?? '',
        oldPrice: this.currencyFormat.transform(this.line()?.placedPrice, this.format()),
      });
    }
    return this.textOf(this.refusal().text, this.refusal().values);
  });

  protected accept(): void {
    this.store.dispatch(cartUpdateItem(this.itemId()));
  }

  protected remove(): void {
    const line = this.line();
    // The line may have left the cart while the alert is still on screen; then there is nothing to
    // dispatch.
    if (line) this.store.dispatch(cartItemRemove(this.productService.withQuantityInCart(line)));
  }
}
