/*
 * Shows either the weight or the number of pallets of the cart, as the settings choose. The
 * selector makes the figure and the component decides whether it is displayed.
 */
import { Component, computed, inject } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectCart } from '#app/cart/index';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { writeQuantity } from '#app/ui/pipes/quantity-format';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';

/**
 * Two kinds of nothing are kept apart: `null` removes the whole paragraph, while an object whose
 * `value` is null keeps the label and says that the figure is not known.
 */
const selectMeasure = createSelector(
  selectCart,
  selectContactOutlet,
  selectStoreSettings,
  ({ itemsWeight, palletsQuantity }, outlet, settings) => {
    const source = settings?.calculatedPackageValueSource;
    if (!outlet?.showCalculatedPackageValue || !source || source === 'None') return null;
    const isWeight = source === 'Weight';
    const value = isWeight ? (itemsWeight ?? 0) / 1000 : (palletsQuantity ?? 0);
    // Keeps three decimals: an `itemsWeight` of 12345.6 becomes 12.3456 and then 12.346. The 3
    // passed to `writeQuantity` below belongs to this rounding.
    const rounded = Math.round(value * 1000) / 1000;
    return { isWeight, value: value > 0 ? writeQuantity(rounded, settings.currencyFormat, 3) : null };
  },
);

/** The weight or the pallets of the cart, for outlets that watch them. */
@Component({
  selector: 'kav-cart-weight',
  imports: [TranslatePipe],
  template: `
    @if (measure(); as measure) {
      <p class="cart-weight">
        {{ 'cart.main.' + (measure.isWeight ? 'weight' : 'pallet') + '.label' | translate }}
        <b>{{
          measure.isWeight && measure.value
            ? ('cart.main.weight.ton' | translate: { count: measure.value })
            : (measure.value ?? ('ui.not-known' | translate))
        }}</b>
      </p>
    }
  `,
  styles: `
    .cart-weight {
      font-size: var(--text-s);
    }
  `,
})
export class CartWeight {
  private readonly isCountedInTotals = injectCountryRules().countsPalletsInTotals;
  private readonly isWide = inject(ScreenDimensionService).upLg;
  private readonly known = inject(Store).selectSignal(selectMeasure);

  /**
   * Where the country rules count pallets in the totals, a wide window leaves this paragraph out,
   * also when it would show the weight. Narrow windows keep it.
   */
  protected readonly measure = computed(() =>
    this.isCountedInTotals && this.isWide() ? null : this.known(),
  );
}
