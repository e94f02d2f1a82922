import { inject, Pipe, PipeTransform } from '@angular/core';
import { Store } from '@ngrx/store';
import type { PriceRange } from '#app/api/catalog/types';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import type { FilterListName, FilterOption } from './types';

/** A bound of nought is no bound. */
export function priceLabel({ lower, upper, label }: PriceRange, symbol: string): string {
  if (lower && upper) return `${symbol}${lower} - ${symbol}${upper}`;
  if (lower) return `${symbol}${lower} - over`;
  return upper ? `under - ${symbol}${upper}` : label;
}

/** The text of any choice, or its key; price ranges show their bounds in the store's currency. */
@Pipe({ name: 'filterLabel' })
export class FilterLabelPipe implements PipeTransform {
  private readonly currency = inject(Store).selectSignal(selectCurrencyFormat);

  transform(option: FilterOption): string {
    const symbol = this.currency()?.currencySymbol ?? '';
    if ('title' in option) return option.title;
    return 'groupType' in option ? priceLabel(option, symbol) : option.label;
  }
}

/** Keys of their titles. */
export const filterListTitles: Readonly<Record<FilterListName, string>> = {
  'Package type': 'shared.advanced-filters.package-type',
  'Price range': 'product-listing.filters.price-range',
  'Brand owner': 'product-listing.filters.brand-owner',
  'Sort by': 'product-listing.filters.sort-by',
  'Product Category': 'shared.advanced-filters.product-category',
};
