/*
 * Writes figures in one euro format to hold the pipe to its reading of them: 12.5 has a fraction
 * and becomes 1250 minor units, while 12 is whole and stays 12 cents.
 */
import { TestBed } from '@angular/core/testing';
import { startStore } from '../../../testing/store-test-bed';
import { CurrencyFormatOrderSimulationPipe } from './currency-format-order-simulation';

const euros = {
  format: 'n $',
  currencySymbol: 'EUR',
  decimalDigits: 2,
  showDecimalDigits: true,
  decimalSeparator: ',',
  groupSeparator: '.',
  groupSize: 3,
};
let pipe: CurrencyFormatOrderSimulationPipe;
beforeEach(
  () =>
    (pipe =
      startStore(CurrencyFormatOrderSimulationPipe) && TestBed.inject(CurrencyFormatOrderSimulationPipe)),
);

// The table has ordinary blanks for easy reading, and the pipe writes a fixed one before the
// symbol.
it.each([
  [1234567, '12.345,67 EUR'],
  [12.5, '12,50 EUR'],
  [12, '0,12 EUR'],
  [-10.5, '-10,50 EUR'],
  [null, '0,00 EUR'],
])('writes %s as %s', (value, text) =>
  expect(pipe.transform(value, euros)).toBe(text.replace(' ', '\u00a0')),
);

// Nothing is multiplied by 100 without a format, or this would read 1250.
it('leaves a figure alone while there is no format', () => expect(pipe.transform(12.5)).toBe('12.5'));
