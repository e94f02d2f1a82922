/*
 * Sends the cart's lines, subtotal and quantity to analytics for a given checkout step. It reads
 * the store at the moment of the call, so the caller has to wait until the cart is loaded.
 */
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectCart } from '#app/cart/index';
import { AnalyticService, ItemLocationService, noUpdate } from '#app/core/analytics/index';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';

/** Tells the tag manager how far orders get. */
@Injectable()
export class CheckoutReports {
  private readonly analyticService = inject(AnalyticService);
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly cart = inject(Store).selectSignal(selectCart);
  private readonly format = inject(Store).selectSignal(selectCurrencyFormat);

  report(step: 1 | 2): void {
    const { extendedPriceTotal, items, itemsQuantity } = this.cart();
    const format = this.format();
    // Without a currency format the total goes out as it stands in the cart; with one, the pipe
    // converts it first.
    const subtotal = format
      ? this.currencyFormat.transformToFloat(extendedPriceTotal, format)
      : extendedPriceTotal;
    // Runs before the event is sent, and on the same items.
    this.itemLocationService.addItemListLocation(items, noUpdate);
    this.analyticService.sendCheckoutEventInfo(items, step, subtotal, itemsQuantity);
  }
}
