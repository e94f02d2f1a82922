/*
 * Checks that typed text and stored prices agree, with prices as whole hundredths, and that a
 * price for all and prices for groups exclude each other.
 */
import { asUpdate, noPrices, readPrice, withPrice, writePrice } from './product-prices';

const crowns = { currencySymbol: 'Kč', decimalDigits: 2, decimalSeparator: ',', groupSeparator: ' ' };

// An empty text reads as 0, no price, while null marks text that cannot be read. The dot groups
// thousands in "1.849,00" but separates decimals in "19.99".
it.each([
  ['1.849,00', 184_900],
  ['0,07', 7],
  ['19.99', 1999],
  ['', 0],
  ['1\u00a0849,00\u00a0Kč', 184_900],
  ['12 €', null],
  ['3o', null],
])('reads "%s"', (text, price) => expect(readPrice(text, crowns)).toBe(price));

it('writes a price as it is typed', () =>
  expect([writePrice(1234, crowns), writePrice(1200, crowns), writePrice(0, crowns)]).toEqual([
    '12,34',
    '12',
    '',
  ]));

it('lets a price for all and prices for groups end one another', () => {
  const forAll = withPrice(noPrices, 'all-customers', 1500);
  const forOutlets = withPrice(forAll, 'outlet', 900);
  expect(asUpdate('p', forOutlets)).toEqual({
    productId: 'p',
    priceForAllCustomers: null,
    userGroupPrices: [{ userGroup: 'Outlets', price: 900 }],
  });
  expect(asUpdate('p', withPrice(forOutlets, 'all-customers', 1500))).toEqual({
    productId: 'p',
    priceForAllCustomers: 1500,
    userGroupPrices: [],
  });
  // Taking away a group price that was never set must leave the price for all alone.
  expect(withPrice(forAll, 'outlet', 0)).toEqual(forAll);
});
