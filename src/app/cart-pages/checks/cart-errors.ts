import { Component, computed, inject } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectCartPickUpOnly } from '#app/cart/index';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { FeaturesService } from '#app/core/features/features-service';
import { selectCurrencyFormat, selectMinimumOrderQuantity } from '#app/core/settings/selectors';
import { injectPackageNames } from '#app/products/index';
import { Icon } from '#app/ui/icon/icon';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { CART_VIEW, CartChecks } from './cart-checks';
import { errorLines } from './error-lines';

const selectLimits = createSelector(
  selectCurrencyFormat,
  selectMinimumOrderQuantity,
  selectCartPickUpOnly,
  (format, minimum, isPickUpOnly) => ({ format, pickUpMinimum: isPickUpOnly ? minimum : undefined }),
);

/** Why the cart cannot be ordered yet, and what would help. */
@Component({
  selector: 'kav-cart-errors',
  imports: [Icon, TranslatePipe],
  template: `
    @for (line of lines(); track line.text) {
      <div
        class="alert"
        [class.alert--error]="line.icon === 'error'"
        [class.alert--warning]="line.icon === 'careful'"
      >
        <kav-icon class="alert__icon" [name]="line.icon" />
        <div class="alert__text">
          <span [innerHTML]="line.text | translate: line.params"></span>
          {{ line.addition }}
        </div>
      </div>
    }
  `,
  host: { role: 'status' },
})
export class CartErrors {
  private readonly checks = inject(CartChecks);
  private readonly features = inject(FeaturesService);
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly limits = inject(Store).selectSignal(selectLimits);
  private readonly packageName = injectPackageNames();
  private readonly tellsOfPickUp = inject(CART_VIEW) === 'page' && this.features.EnableCustomerPickup;
  private readonly isNigeria = inject(ConfigurationService).getCurrentConfiguration() === 'NG';

  protected readonly lines = computed(() => {
    const errors = this.checks.cartErrors();
    if (!errors) return [];
    return errorLines({
      errors,
      groups: this.checks.minimumQuantities(),
      unitOfMeasure: this.packageName(errors.unitOfMeasure),
      crates: this.isNigeria ? this.checks.cartCrates() : null,
      missingTotal: this.isNigeria ? this.missingTotal(errors.minimumOrderTotal) : null,
      pickUpMinimum: this.tellsOfPickUp ? this.limits().pickUpMinimum : undefined,
      checksLimits: this.features.ValidateProductLimitOrderQuantity,
    });
  });

  /** The server writes the minimum as a text with its currency sign. */
  private missingTotal(minimum?: string): string | null {
    const { format } = this.limits();
    if (!minimum || !format) return null;
    const least = Number(minimum.slice(1).replaceAll(',', ''));
    const missing = least - this.currencyFormat.transformToFloat(this.checks.cart().total, format);
    return `${format.currencySymbol}${missing.toLocaleString()}`;
  }
}
