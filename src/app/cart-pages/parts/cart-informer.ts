/*
 * Sums up the cart in one line: the number of its products and one or two amounts. A feature
 * decides whether the whole cart or the part for the next checkout is the source; lines and
 * amounts both derive from it, so they describe the same goods. Settings, country rules and the
 * permission to see prices then decide which amounts remain. The template strikes out all but the
 * last one.
 */
import { Component, computed, inject, input } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import {
  countLines,
  selectCart,
  selectCartItems,
  selectCheckoutCart,
  selectCheckoutCartItems,
} from '#app/cart/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { Permissions } from '#app/core/session/permissions';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { writeQuantity } from '#app/ui/pipes/quantity-format';

const selectWhole = createSelector({ cart: selectCart, lines: selectCartItems });
/**
 * Has the same shape as `selectWhole`, so the component can use either without knowing which it
 * got.
 */
const selectPart = createSelector({ cart: selectCheckoutCart, lines: selectCheckoutCartItems });

/** How much is in the cart and what it comes to, in one line. */
@Component({
  selector: 'kav-cart-informer',
  imports: [TranslatePipe],
  template: `
    @if (!isItemsNumberHidden()) {
      <span>{{
        'shared.cart-informer.message'
          | translate: { count: writeQuantity(count(), settings()?.currencyFormat) }
      }}</span>
    }
    @if (!isItemsNumberHidden() && amounts().length) {
      <span aria-hidden="true">·</span>
    }
    @for (amount of amounts(); track $index) {
      @if ($last) {
        <b>{{ amount }}</b>
      } @else {
        <s>{{ amount }}</s>
      }
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      flex-wrap: wrap;
      align-items: baseline;
      gap: var(--space-1);
    }
    s {
      font-size: var(--text-s);
      font-weight: var(--weight-text);
    }
  `,
})
export class CartInformer {
  private readonly rules = injectCountryRules();
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly maySeePrices = inject(Permissions).maySeePrices;
  protected readonly settings = inject(Store).selectSignal(selectStoreSettings);
  private readonly source = inject(Store).selectSignal(
    inject(FeaturesService).SplitOrdersBySuppliersWhenCheckout ? selectPart : selectWhole,
  );
  /**
   * Returnable empties do not count as products. A cart that holds nothing else is treated below
   * like one without lines and shows 0.
   */
  private readonly lines = computed(() => this.source().lines.filter((line) => !line.isReturnableEmpty));

  readonly isItemsNumberHidden = input(false);
  /**
   * Suppresses the amounts, while the count stays.
   */
  readonly isReturn = input(false);

  protected readonly writeQuantity = writeQuantity;
  protected readonly count = computed(() => countLines(this.lines(), this.settings()));
  /**
   * With parts shown, 950 and 929 give two amounts, 950 struck out; 950 and 950 collapse in the
   * `Set` to a single bold one. If the settings hide both parts, the list is empty and the
   * template drops the dot as well.
   */
  protected readonly amounts = computed(() => {
    // Until the settings are there, the empty object hides nothing and leaves the currency format
    // undefined.
    const { hideTotal, hideSubtotal, hideCartExtendedPriceTotal, currencyFormat } = this.settings() ?? {};
    if (this.isReturn() || hideTotal || !this.maySeePrices()) return [];
    const { total, subTotal, extendedPriceTotal } = this.source().cart;
    // Alone, the sum stands beside the next step: it is what there is to pay.
    const showsParts = this.rules.showsPartsOfTotal && !this.isItemsNumberHidden();
    const shown = !this.lines().length
      ? [0]
      : showsParts
        ? [...(hideSubtotal ? [] : [subTotal]), ...(hideCartExtendedPriceTotal ? [] : [extendedPriceTotal])]
        : [total];
    // Without a discount, both are the same.
    return [...new Set(shown)].map((amount) => this.currencyFormat.transform(amount, currencyFormat));
  });
}
