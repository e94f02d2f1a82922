/*
 * Checks cleaning and reading together, as a typed text passes through both.
 */
import { cleanAmount, readAmount } from './typed-amount';

const cents = { decimalDigits: 2, showDecimalDigits: true };
const forints = { ...cents, showDecimalDigits: false };

// In "2,144.0" the last sign has one digit after it and occurs once, so it marks decimals; in
// "1,500" three digits follow, so it marks thousands. Surplus decimals are cut, not rounded.
it.each([
  ['50', cents, 50],
  ['12,5', cents, 12.5],
  ['12.50', cents, 12.5],
  ['12\u00a0345,67', cents, 12_345.67],
  ['2,144.00', cents, 2144],
  ['2,144.0', cents, 2144],
  ['2.144,0', cents, 2144],
  ['1,500', cents, 1500],
  ['1.500', cents, 1500],
  ['1,234,567', cents, 1_234_567],
  ['1.234.567,8', cents, 1_234_567.8],
  ['12,3456', cents, 12.34],
  ['0,5', cents, 0.5],
  ['a5x', cents, 5],
  ['٥٠٫٥', cents, 50.5],
  ['٢٬١٤٤٫٥', cents, 2144.5],
  [',', cents, 0],
  ['', cents, 0],
  ['1.234', forints, 1234],
  ['12,50', forints, 12],
])('takes "%s" for what is meant', (typed, format, amount) => {
  expect(readAmount(cleanAmount(typed), format)).toBe(amount);
});
