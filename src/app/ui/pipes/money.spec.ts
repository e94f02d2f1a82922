/*
 * Holds the writing of minor units to a table of formats, then the sign, the text direction and
 * the way back to a number. Both directions share the same rounding, so the number agrees with the
 * text on the screen.
 */
import { computed } from '@angular/core';
import { languageChanges } from '#app/core/language/language-changes';
import { toMinorUnits } from './currency-format';
import { moneyAsNumber, writeMoney } from './money';

describe('money', () => {
  const crowns = {
    format: 'n $',
    currencySymbol: 'Kč',
    decimalDigits: 2,
    showDecimalDigits: true,
    decimalSeparator: ',',
    groupSeparator: '\\s',
    groupSize: 3,
  };
  // Without decimals the rounding is to whole major units and works on the size alone: -350 is
  // 3.5, then 4, then "-4". With -40 nothing is left but 0, which loses its sign.
  const whole = { ...crowns, showDecimalDigits: false };
  // "$&" would insert the matched text if the symbol were used as a plain replacement string.
  const dollars = { ...crowns, format: '$n', currencySymbol: 'US$&', decimalSeparator: '.' };
  const fine = { ...crowns, decimalDigits: 4, decimalSeparator: '.', groupSeparator: ',' };

  // 5 is padded to "005" first, which gives "0" and "05".
  it.each([
    [1234567, crowns, '12 345,67 Kč'],
    [-1250, crowns, '-12,50 Kč'],
    [5, crowns, '0,05 Kč'],
    [undefined, crowns, '0,00 Kč'],
    [NaN, crowns, '0,00 Kč'],
    [350, whole, '4 Kč'],
    [-350, whole, '-4 Kč'],
    [-40, whole, '0 Kč'],
    [100.5, crowns, '1,01 Kč'],
    [1250, { ...crowns, format: '', decimalSeparator: '' }, '12.50'],
    [-150, dollars, 'US$&-1.50'],
    [1250, { ...crowns, decimalDigits: undefined as never }, '1 250 Kč'],
    [1234567, fine, '123.4567 Kč'],
    [1250, undefined, '1250'],
    [null, undefined, '0'],
    [toMinorUnits(12, crowns), crowns, '12,00 Kč'],
    [toMinorUnits(19.99, crowns), crowns, '19,99 Kč'],
  ])('shows %s', (value, format, text) => {
    expect(writeMoney(value, format)).toBe(text.replaceAll(' ', '\u00a0'));
  });

  it('leaves out the symbol and shows a credit as a plus', () => {
    expect(writeMoney(-123456789, crowns, true, true)).toBe('+1\u00a0234\u00a0567,89');
  });

  it('keeps the sign before the digits from right to left, also when the language turns later', () => {
    // A change of `document.dir` alone does not wake a computed value. The amount is written anew
    // because `keepSign` reads `languageChanges`, which goes up after the direction is set.
    const amount = computed(() => writeMoney(-1250, crowns, true));
    expect(amount()).toBe('-12,50');
    document.dir = 'rtl';
    languageChanges.update((count) => count + 1);
    expect(amount()).toBe('\u2066-12,50\u2069');
    // The document is shared with later tests, so its direction is put back.
    document.dir = '';
  });

  it('gives the shown amount as a number', () => {
    expect(moneyAsNumber(-123456789, crowns)).toBe(-1234567.89);
    expect(moneyAsNumber(350, whole)).toBe(4);
    expect(moneyAsNumber(12.5)).toBe(12.5);
  });
});
