import { inject, Pipe, PipeTransform } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectCurrencyFormat } from '#app/core/settings/selectors';

/** A quantity with the decimal separator of the currency format. Further decimals are cut, never rounded. */
@Pipe({ name: 'quantityFormat' })
export class QuantityFormatPipe implements PipeTransform {
  transform(
    quantity: number | string | null | undefined,
    decimalSeparator: string | null | undefined,
    maxDecimals?: number,
  ): string {
    const text = String(quantity || 0);
    const [whole, decimals] = text.split(/[.,]/);
    if (!decimalSeparator || decimals === undefined) return text;
    return `${whole}${decimalSeparator}${decimals.slice(0, maxDecimals || undefined)}`;
  }
}

const pipe = new QuantityFormatPipe();

/** As the store writes it, mostly to two decimals: 25 bottles are "1,04" crates of 24. The server's null is none. */
export const writeQuantity = (
  quantity: number | null | undefined,
  currencyFormat?: { decimalSeparator: string } | null,
  decimals = 2,
): string =>
  // Sums of parts have a trace of their binary form: 3.9000000000000004.
  pipe.transform(Number((quantity ?? 0).toPrecision(12)), currencyFormat?.decimalSeparator || '.', decimals);

/** For quantities that stand alone. A text writes those that it is given by itself. */
export function injectQuantities(): (quantity: number | null | undefined) => string {
  const format = inject(Store).selectSignal(selectCurrencyFormat);
  return (quantity) => writeQuantity(quantity, format());
}
