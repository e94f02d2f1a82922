import type { ProductAvailability } from '#app/api/distributor/types';
import type { ProductPriceUpdate } from '#app/api/prices/types';
import type { CurrencyFormat } from '#app/api/settings/types';
import { onlyNumber, readNumber } from '#app/core/text/typed-number';
import { toMinorUnits } from '#app/ui/pipes/currency-format';

/** Who pays a price, in the order of the dialog. */
export const buyers = ['all-customers', 'sub-distributor', 'outlet'] as const;
export type Buyer = (typeof buyers)[number];

/** What typing prices needs of a currency. */
type Currency = Pick<
  CurrencyFormat,
  'currencySymbol' | 'decimalDigits' | 'decimalSeparator' | 'groupSeparator'
>;

/** What each buyer pays, in minor units; 0 where he has no price of his own. */
export type Prices = Readonly<Record<Buyer, number>>;

const groups = { 'sub-distributor': 'SubDistributors', outlet: 'Outlets' } as const;
const grouped = ['sub-distributor', 'outlet'] as const;
export const noPrices: Prices = { 'all-customers': 0, 'sub-distributor': 0, outlet: 0 };

/** The last part of the key of a buyer's name. */
export const groupOf = (buyer: Buyer): string => (buyer === 'all-customers' ? buyer : groups[buyer]);

export function pricesOf({
  priceForAllCustomers,
  userGroupPrices = [],
}: Pick<ProductAvailability, 'priceForAllCustomers' | 'userGroupPrices'>): Prices {
  const priceOf = (group: string) => userGroupPrices.find(({ userGroup }) => userGroup === group)?.price ?? 0;
  return {
    'all-customers': priceForAllCustomers ?? 0,
    'sub-distributor': priceOf(groups['sub-distributor']),
    outlet: priceOf(groups.outlet),
  };
}

/** One price for all and prices for single groups exclude each other. */
export function withPrice(prices: Prices, buyer: Buyer, price: number): Prices {
  if (!price) return { ...prices, [buyer]: 0 };
  return buyer === 'all-customers'
    ? { ...noPrices, [buyer]: price }
    : { ...prices, 'all-customers': 0, [buyer]: price };
}

export const asUpdate = (productId: string, prices: Prices): ProductPriceUpdate => ({
  productId,
  priceForAllCustomers: prices['all-customers'] || null,
  userGroupPrices: grouped.flatMap((buyer) =>
    prices[buyer] ? [{ userGroup: groups[buyer], price: prices[buyer] }] : [],
  ),
});

/**
 * The price that somebody has typed, in minor units: 0 for an empty field, null for what is no number. One that was
 * copied from a list brings its currency along.
 */
export function readPrice(text: string, currency: Currency): number | null {
  const number = text.replace(currency.currencySymbol, '');
  return onlyNumber.test(number) ? toMinorUnits(readNumber(number, currency), currency) : null;
}

/** A price as people type it: without its currency, and without decimals that say nothing. */
export const writePrice = (price: number, { decimalDigits, decimalSeparator }: Currency): string =>
  price ? String(price / 10 ** decimalDigits).replace('.', decimalSeparator) : '';
