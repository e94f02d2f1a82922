/*
 * Shows how far the cart has come on the price tiers. One selector combines cart, tiers and
 * settings into the figures for the template, and the component adds just the class names.
 */
import { Component, computed, inject, input } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectCart } from '#app/cart/index';
import { selectPricingIndicatorIndexes, selectStoreSettings } from '#app/core/settings/selectors';
import { withModifiers } from '#app/ui/bem';
import { palletProgress } from './pallet-progress';

/**
 * An empty cart gives `progress` null, so nothing is computed for it. The defaults stand in for an
 * indicator or tiers that are still `undefined`: progress then starts from 0, or from an empty
 * list.
 */
const selectPallets = createSelector(
  selectCart,
  selectPricingIndicatorIndexes,
  selectStoreSettings,
  ({ items, tierPriceIndicator = 0 }, tiers = [], settings) => ({
    isPlain: settings?.hideWarningMessagesAndShowDecimalValuesForPalletCounterBar,
    progress: items.length
      ? palletProgress(
          tierPriceIndicator,
          tiers,
          settings?.hideWarningMessagesAndShowDecimalValuesForPalletCounterBar,
        )
      : null,
  }),
);

/** How far the cart has come on the tiers of the pallet prices. */
@Component({
  selector: 'kav-cart-pallet-counter',
  imports: [TranslatePipe],
  templateUrl: './cart-pallet-counter.html',
  styleUrl: './cart-pallet-counter.css',
})
export class CartPalletCounter {
  readonly modifier = input('');

  protected readonly pallets = inject(Store).selectSignal(selectPallets);
  protected readonly classes = computed(() => withModifiers('cart-pallet-counter', this.modifier()));
}
