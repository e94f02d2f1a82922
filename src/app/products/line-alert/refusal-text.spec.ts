/*
 * Runs `refusalText` over a table of codes and parameters, with the same line of Lager in crates
 * for each row. The rows cover texts with their figures, a stock of zero, and the general text for
 * unknown codes or missing figures.
 */
import { refusalText } from './refusal-text';

/**
 * Trimmed, so that a count without a type reads "6" and not "6 ".
 */
const amountOf = (count: number, type = '') => `${count} ${type}`.trim();
const textOf = (errorCode: string, parameters?: Record<string, unknown>) =>
  refusalText({ errorCode, parameters }, { name: 'Lager', packageType: 'Crate' }, amountOf);

// The row with the keg shows that this limit takes its unit from the parameters, not from the
// crate of the line.
it.each<[string, Record<string, unknown> | undefined, string, object]>([
  [
    'KavMinQuantityError',
    { minQuantity: 6 },
    'cart.errors.min-quantity',
    { minQty: '6 Crate', productName: 'Lager' },
  ],
  [
    'KavQuantityError',
    { availableQuantity: 3 },
    'shared.alert.errors.available-quantity',
    { availableQuantity: 3 },
  ],
  ['KavQuantityError', { availableQuantity: 0 }, 'shared.alert.errors.product-unavailable', {}],
  ['UnavailableError', undefined, 'shared.alert.errors.product-unavailable', {}],
  [
    'KavProductMaxPurchasePerTimePeriodError',
    { skuName: 'Ale', unitOfMeasure: 'Keg', maxQuantityPerTime: 4, remainingQuantity: 0 },
    'cart.errors.max-oq-time',
    { skuName: 'Ale', maximum: '4 Keg', remainingQuantity: 0 },
  ],
  // Nobody reads "At most NaN".
  ['KavProductMaxPurchasePerTimePeriodError', undefined, 'shared.alert.errors.line-refused', {}],
  ['KavMinimumOrderQuantityError', {}, 'shared.alert.errors.line-refused', {}],
  ['KavSomethingNewError', { some: 1 }, 'shared.alert.errors.line-refused', {}],
])('%s with %j has words', (errorCode, parameters, text, values) => {
  expect(textOf(errorCode, parameters)).toEqual({ text, values });
});
