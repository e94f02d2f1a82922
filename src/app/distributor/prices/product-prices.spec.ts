import { asUpdate, noPrices, readPrice, withPrice, writePrice } from './product-prices';

const crowns = { decimalDigits: 2, decimalSeparator: ',' };
const dong = { decimalDigits: 0, decimalSeparator: '.' };

it.each([
  ['12', crowns, 1200],
  ['12,34', crowns, 1234],
  ['0.07', crowns, 7],
  ['19,99', crowns, 1999],
  ['١٢٫٥', crowns, 1250],
  ['', crowns, 0],
  ['12,345', crowns, null],
  ['12 Kč', crowns, null],
  ['15000', dong, 15000],
  ['15.5', dong, null],
])('reads "%s"', (text, currency, price) => expect(readPrice(text, currency)).toBe(price));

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
  expect(withPrice(forAll, 'outlet', 0)).toEqual(forAll);
});
