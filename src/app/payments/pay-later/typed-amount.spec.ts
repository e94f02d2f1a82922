import { cleanAmount, readAmount } from './typed-amount';

const crowns = { decimalSeparator: ',', decimalDigits: 2, showDecimalDigits: true };
const forints = { ...crowns, showDecimalDigits: false };

it.each([
  ['50', crowns, '50', 50],
  ['12,5', crowns, '12,5', 12.5],
  ['12.50', crowns, '12,50', 12.5],
  ['12\u00a0345,67', crowns, '12345,67', 12_345.67],
  ['1,234', crowns, '1,23', 1.23],
  ['1,2,3', crowns, '1,23', 1.23],
  ['a5x', crowns, '5', 5],
  ['٥٠٫٥', crowns, '50,5', 50.5],
  [',', crowns, ',', 0],
  ['', crowns, '', 0],
  ['1.234', forints, '1234', 1234],
])('leaves of "%s" what is meant', (typed, format, shown, amount) => {
  const cleaned = cleanAmount(typed, format);
  expect([cleaned, readAmount(cleaned, format)]).toEqual([shown, amount]);
});
