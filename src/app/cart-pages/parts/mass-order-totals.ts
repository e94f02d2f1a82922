/*
 * Adds up a cart of several orders into one list of totals. A selector gathers the figures from
 * cart, settings and tax simulation, and `lines` turns them into text. The cart's own tax and
 * total are used unless simulated taxes are available; those then replace both.
 */
import { Component, computed, inject } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectCart, selectCartItems } from '#app/cart/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { selectOrderSimulationTaxDetails } from '#app/order-history/index';
import { CurrencyFormatPipe, toMinorUnits } from '#app/ui/pipes/currency-format';
import { Totals } from '#app/ui/totals/totals';
import { sumLines } from '../purchase-orders/sum-lines';
import { simulatedTaxLines, simulatedTotalLines } from '../totals/common-lines';
import { readSimulatedTaxes } from '../totals/simulated-taxes';

/**
 * The settings come from two selectors: the delivery charge follows the general data, while
 * currency format and excise follow the store settings, which may be undefined. `quantity` adds up
 * all lines of the cart.
 */
const selectFigures = createSelector(
  selectCart,
  selectCartItems,
  selectSettingsData,
  selectStoreSettings,
  selectOrderSimulationTaxDetails,
  (cart, lines, settings, ofDepot, taxDetails) => ({
    cart,
    format: ofDepot?.currencyFormat,
    addsDelivery: settings.addFixedDeliveryChargeToOrderTotal,
    addsExcise: ofDepot?.showExciseTotal,
    taxDetails,
    quantity: lines.reduce((sum, { quantity }) => sum + quantity, 0),
  }),
);

/** What all orders of an uploaded cart come to. */
@Component({
  selector: 'kav-mass-order-totals',
  imports: [Totals, TranslatePipe],
  template: `
    <h3>{{ 'cart-pages.mass-order.summary' | translate }}</h3>
    <kav-totals [label]="'cart-pages.totals.label' | translate" [lines]="lines()" />
  `,
  host: { style: 'display: block' },
})
export class MassOrderTotals {
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly isSimulated = injectCountryRules().simulatesTaxes;
  private readonly figures = inject(Store).selectSignal(selectFigures);

  protected readonly lines = computed(() => {
    const { addsDelivery, addsExcise, cart, format, quantity, taxDetails } = this.figures();
    const money = (amount: number) => this.currencyFormat.transform(amount, format);
    const simulation = {
      taxes: this.isSimulated ? readSimulatedTaxes(taxDetails) : null,
      // Simulated amounts are converted to minor units before they are formatted, unlike those of
      // the cart. Without a format there is nothing to convert by, and the amount passes
      // unchanged.
      simulatedMoney: (amount: number) => money(format ? toMinorUnits(amount, format) : amount),
    };
    // The deposit is net of returned empties: 30 charged and 12 returned give 18, and a missing
    // return counts as 0. The tax is set to 0 once simulated taxes exist, since they get lines of
    // their own below and would otherwise be listed twice.
    const sums = {
      quantity,
      subTotal: cart.extendedPriceTotal,
      excise: addsExcise ? cart.exciseTotal : 0,
      deposit: cart.emptiesDepositTotal - (cart.emptiesReturnTotal ?? 0),
      delivery: addsDelivery ? cart.fixedDeliveryCharge : 0,
      tax: simulation.taxes ? 0 : cart.taxTotal,
    };
    // Order matters to the reader: sums first, then simulated taxes, and the total last.
    return [
      ...sumLines(sums, money, format),
      ...simulatedTaxLines(simulation),
      ...(simulation.taxes
        ? simulatedTotalLines(simulation)
        : [{ title: 'shared.product.total', value: money(cart.total) }]),
    ];
  });
}
