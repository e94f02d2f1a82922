/*
 * Sends each text through cleanNumber first and readNumber second, so a row proves the pair and
 * not one of them alone. The three currencies differ in their decimals, which help to decide
 * whether a sign parts thousands.
 */
import { cleanNumber, readNumber } from './typed-number';

const crowns = { decimalDigits: 2, decimalSeparator: ',' };
/**
 * Without decimals, its group sign parts thousands even before two digits: "312.80" becomes 31280,
 * while "12,50" is cut to 12.
 */
const dong = { decimalDigits: 0, decimalSeparator: ',', groupSeparator: '.' };
/**
 * Three decimals make "1.849" a fraction, where crowns read "1.500" as 1500.
 */
const dinars = { decimalDigits: 3, decimalSeparator: '.' };

it.each([
  ['50', crowns, 50],
  ['12,5', crowns, 12.5],
  ['0.07', crowns, 0.07],
  ['1.849,00', crowns, 1849],
  ['1,849.00', crowns, 1849],
  ['1 849,00', crowns, 1849],
  ['12\u00a0345,67', crowns, 12_345.67],
  ['1,500', crowns, 1500],
  ['1.500', crowns, 1500],
  ['1’500', crowns, 1500],
  ["1'50", crowns, 150],
  ['3\u00a012,00', crowns, 312],
  ['12\u202f34', crowns, 1234],
  ['12\u202f345,6', crowns, 12_345.6],
  [' 1 234 567 Kč', crowns, 1_234_567],
  ['2 | 4', undefined, 2],
  ['2\t400', undefined, 2],
  ['1,234,567', crowns, 1_234_567],
  ['1.234.567,8', crowns, 1_234_567.8],
  ['12,3456', crowns, 12.34],
  [',5', crowns, 0.5],
  ['2..5', crowns, 2],
  ['312,00.00', crowns, 31_200],
  ['312.00,00', crowns, 31_200],
  ['1,24,567.50', crowns, 124_567.5],
  ['1,5,', crowns, 1.5],
  ['1.849,00,', crowns, 1849],
  ['a5x', crowns, 5],
  ['٢٬١٤٤٫٥', crowns, 2144.5],
  ['٢٬١٤٫٥٠', crowns, 214.5],
  ['٣٫١٢٥', crowns, 3.12],
  ['١٢،٥٠', crowns, 12.5],
  ['١،٥٠٠', crowns, 1500],
  ['၂၅', crowns, 25],
  [',', crowns, 0],
  ['', crowns, 0],
  ['15.000', dong, 15_000],
  ['12,50', dong, 12],
  ['312.80', dong, 31_280],
  ['1.234.56', dong, 123_456],
  ['15000.00', dong, 15_000],
  ['1.849', dinars, 1.849],
  ['1,849.500', dinars, 1849.5],
  ['0,125', undefined, 0.125],
  ['1.000', undefined, 1000],
])('takes "%s" for what is meant', (typed, currency, number) => {
  expect(readNumber(cleanNumber(typed), currency)).toBe(number);
});

// The text goes in uncleaned: the blank after 3 has no three digits behind it, so it ends the
// number.
it('ends a number where words begin', () => expect(readNumber('3 crates, 24 bottles')).toBe(3));
