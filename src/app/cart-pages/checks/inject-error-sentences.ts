/*
 * Gathers what errorSentences needs from the cart checks, the settings, the permissions and the
 * country rules, and returns the sentences as a computed signal. It has to be called in an
 * injection context; afterwards the signal follows the cart and the limits by itself.
 */
import { computed, inject, Signal } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { selectCartPickUpOnly } from '#app/cart/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { Permissions } from '#app/core/session/permissions';
import { selectCurrencyFormat, selectMinimumOrderQuantity } from '#app/core/settings/selectors';
import { injectPackageCounts } from '#app/products/index';
import { CurrencyFormatPipe, toMinorUnits } from '#app/ui/pipes/currency-format';
import { CART_VIEW, CartChecks } from './cart-checks';
import { type ErrorSentence, errorSentences } from './error-sentences';

const selectLimits = createSelector(
  selectCurrencyFormat,
  selectMinimumOrderQuantity,
  selectCartPickUpOnly,
  (format, minimum, isPickUpOnly) => ({ format, pickUpMinimum: isPickUpOnly ? minimum : undefined }),
);

/** What the server has against the cart as a whole, in words. */
export function injectErrorSentences(): Signal<ErrorSentence[]> {
  const checks = inject(CartChecks);
  const features = inject(FeaturesService);
  const currencyFormat = inject(CurrencyFormatPipe);
  const limits = inject(Store).selectSignal(selectLimits);
  const { maySeePrices } = inject(Permissions);
  const amountOf = injectPackageCounts();
  // Read once at injection, so a feature switched later does not change it.
  const tellsOfPickUp = inject(CART_VIEW) === 'page' && features.EnableCustomerPickup;
  const { tellsWhatIsMissing } = injectCountryRules();

  /** The server writes the minimum as a text with its currency sign. */
  const missingTotal = (minimum?: string) => {
    const { format } = limits();
    if (!minimum || !format) return null;
    // Counts on a sign of one character and on commas between thousands: '$1,250.00' becomes 1250.
    const least = Number(minimum.slice(1).replaceAll(',', ''));
    // With two decimals 1250 becomes 125000 minor units; a total of 100000 leaves 25000 missing. A
    // text that is no number gives NaN, which fails the comparison below and ends as null.
    const missing = toMinorUnits(least, format) - checks.cart().total;
    return missing > 0 && maySeePrices() ? currencyFormat.transform(missing, format) : null;
  };

  return computed(() => {
    const errors = checks.cartErrors();
    // Without errors there are no sentences, not even the general one for a refused cart.
    if (!errors) return [];
    const named = checks.cartItems().find(({ name }) => name === errors.productName);
    // A refusal is passed on only while no line is faulty.
    return errorSentences({
      errors,
      packageType: (named?.product ?? named)?.packageType,
      groups: checks.minimumQuantities(),
      amountOf,
      crates: tellsWhatIsMissing ? checks.cartCrates() : null,
      missingTotal: tellsWhatIsMissing ? missingTotal(errors.minimumOrderTotal) : null,
      pickUpMinimum: tellsOfPickUp ? limits().pickUpMinimum : undefined,
      checksLimits: features.ValidateProductLimitOrderQuantity,
      isRefused: checks.isRefusedByServer() && !checks.faultyLines().length,
    });
  });
}
