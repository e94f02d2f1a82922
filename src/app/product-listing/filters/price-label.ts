import { inject, Pipe, PipeTransform } from '@angular/core';
import { Store } from '@ngrx/store';
import type { PriceRange } from '#app/api/catalog/types';
import { selectCurrencyFormat } from '#app/core/settings/selectors';

/** A bound of nought is no bound. */
export function priceLabel({ lower, upper, label }: PriceRange, symbol: string): string {
  if (lower && upper) return `${symbol}${lower} - ${symbol}${upper}`;
  if (lower) return `${symbol}${lower} - over`;
  return upper ? `under - ${symbol}${upper}` : label;
}

/** The text of any choice; price ranges show their bounds in the store's currency. */
@Pipe({ name: 'filterLabel' })
export class FilterLabelPipe implements PipeTransform {
  private readonly currency = inject(Store).selectSignal(selectCurrencyFormat);

  transform(option: { label: string } | PriceRange): string {
    const symbol = this.currency()?.currencySymbol ?? '';
    return 'groupType' in option ? priceLabel(option, symbol) : option.label;
  }
}
