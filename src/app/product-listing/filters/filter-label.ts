/*
 * Finds the text to show for a filter option. Price ranges are worded from their bounds and the
 * currency format in the store, while other options bring a title or label of their own. The pipe
 * chooses between these ways and reuses the price function, which has to be created in an
 * injection context.
 */
import { inject, Pipe, PipeTransform } from '@angular/core';
import { Store } from '@ngrx/store';
import type { PriceRange } from '#app/api/catalog/types';
import { injectTexts } from '#app/core/language/texts';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { CurrencyFormatPipe, toMinorUnits } from '#app/ui/pipes/currency-format';
import type { FilterListName, FilterOption } from './types';

const texts = 'product-listing.filters.';

/** "€10 – €20", in whole amounts where they are whole. A bound of nought is no bound. */
export function injectPriceLabels(): (range: PriceRange) => string {
  const format = inject(Store).selectSignal(selectCurrencyFormat);
  const money = inject(CurrencyFormatPipe);
  const textOf = injectTexts();
  // Before the currency format is known the bare number is written. Later 10 loses its decimals,
  // while 49.9 keeps them.
  const write = (amount: number) => {
    const currency = format();
    if (!currency) return String(amount);
    const showDecimalDigits = currency.showDecimalDigits && !Number.isInteger(amount);
    return money.transform(toMinorUnits(amount, currency), { ...currency, showDecimalDigits });
  };
  // Nought is falsy, so 0 to 49.9 reads as "up to"; without either bound the label of the range
  // itself is used.
  return ({ lower, upper, label }) => {
    if (lower && upper) return textOf(`${texts}price-between`, { from: write(lower), to: write(upper) });
    if (lower) return textOf(`${texts}price-from`, { price: write(lower) });
    return upper ? textOf(`${texts}price-to`, { price: write(upper) }) : label;
  };
}

/** The text of any choice, or its key. */
@Pipe({ name: 'filterLabel', pure: false })
export class FilterLabelPipe implements PipeTransform {
  private readonly priceLabel = injectPriceLabels();

  /**
   * The text depends on the currency format as well as on the option, so the pipe must not be
   * pure: the same option can need a new text later.
   */
  transform(option: FilterOption): string {
    if ('title' in option) return option.title;
    return 'groupType' in option ? this.priceLabel(option) : option.label;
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
