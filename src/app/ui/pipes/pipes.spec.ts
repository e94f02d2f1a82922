/*
 * Tries the small text helpers one by one, without a store: addresses of thumbnails, quantities,
 * long names, replaced blanks and deductions. Only the last test touches shared state, the
 * direction of the document.
 */
import { ThumbPipe } from './asset-paths';
import { asDeduction } from './signs';
import { QuantityFormatPipe, writeQuantity } from './quantity-format';
import { GridProductNameFormatPipe, ReplacePipe } from './texts';

// An address without an extension stays as it is: its last dot has a slash behind it, so the
// pattern finds nothing to change.
it.each([
  ['/catalog/123/beer.png', '/catalog/123/beer_thumb_200x200.png'],
  ['https://cdn.example.test/beer_externalImageUrl.png', 'https://cdn.example.test/beer.png'],
  ['https://cdn.example.test/beer', 'https://cdn.example.test/beer'],
  ['', 'assets/static/images/product-placeholder.svg'],
])('finds the thumbnail of "%s"', (address, thumbnail) => {
  expect(new ThumbPipe().transform(address, '200x200')).toBe(thumbnail);
});

// Decimals are cut, so 3.75 gives "3,7". A limit of 0 counts as no limit, and 1.5 keeps its
// decimal.
it.each([
  [12.3456, ',', 2, '12,34'],
  ['3.75', ',', 1, '3,7'],
  [1.5, ',', 0, '1,5'],
  [100, ',', 2, '100'],
  [null, ',', 2, '0'],
  [1.5, undefined, 2, '1.5'],
])('writes the quantity %s with "%s" and %s decimals', (quantity, separator, decimals, text) => {
  expect(new QuantityFormatPipe().transform(quantity, separator, decimals)).toBe(text);
});

// 1.3 + 2.6 is 3.9000000000000004. Cut to two decimals it would read "3.90", so it is first
// brought to 12 significant digits.
it('writes a part of a package to two decimals, also before the store is known', () => {
  expect([
    writeQuantity(25 / 24, { decimalSeparator: ',' }),
    writeQuantity(25 / 24),
    writeQuantity(2),
    writeQuantity(1.3 + 2.6),
    writeQuantity(null),
  ]).toEqual(['1,04', '1.04', '2', '3.9', '0']);
});

// The limit counts letters before the dots, so a name of 56 comes out with 58 characters.
it('cuts only names of products that are too long', () => {
  const pipe = new GridProductNameFormatPipe();
  expect([pipe.transform('x'.repeat(55)), pipe.transform('x'.repeat(56))]).toEqual([
    'x'.repeat(55),
    `${'x'.repeat(55)}...`,
  ]);
});

it('turns an order status into a part of a key', () => {
  expect(new ReplacePipe().transform('On the way', ' ', '-')).toBe('On-the-way');
});

it('keeps the sign of what is taken off beside its digits', () => {
  expect(asDeduction('60,00 Kč')).toBe('−60,00 Kč');
  document.dir = 'rtl';
  // The marks enclose the sign and all from the first digit to the last, and the currency stays
  // outside on either side.
  expect(['1 060,00 Kč', '$ 5'].map(asDeduction)).toEqual(['\u2066−1 060,00\u2069 Kč', '$ \u2066−5\u2069']);
  document.dir = '';
});
