import type { CurrencyFormat } from '#app/api/settings/types';
import { keepSign } from '#app/ui/pipes/signs';

/** An amount, given in minor units, in the format of the store's settings. */
export function writeMoney(
  value: number | null | undefined,
  format?: CurrencyFormat | null,
  withoutSymbol = false,
  plusForNegative = false,
): string {
  if (!format) return String(value || 0);
  const { isNegative, whole, decimals } = shownDigits(value || 0, format);
  const sign = isNegative ? (plusForNegative ? '+' : '-') : '';
  const digits = [sign + grouped(whole, format), ...decimals].join(format.decimalSeparator || '.');
  const amount = sign ? keepSign(digits) : digits;
  // Functions, since a "$" in a replacement text has a meaning of its own.
  const text = withoutSymbol
    ? amount
    : (format.format || 'n').replace('n', () => amount).replace('$', () => format.currencySymbol);
  // With ordinary blanks an amount breaks between lines, and from right to left its groups change places.
  // Points have no symbol, and no blank before it. The server may write a blank between groups as "\s", two characters.
  return text.trim().replace(/\\s| /g, '\u00a0');
}

/** The amount as it is shown, as a number in major units. */
export function moneyAsNumber(value: number | null | undefined, format?: CurrencyFormat | null): number {
  if (!format) return Number(value || 0);
  const { isNegative, whole, decimals } = shownDigits(value || 0, format);
  return Number(`${isNegative ? '-' : ''}${whole}.${decimals.join('')}`);
}

/**
 * Rounds in whole units, so that no amount suffers from binary fractions. Halves go away from nought. Some servers leave
 * out a number that is 0.
 */
function shownDigits(value: number, { decimalDigits = 0, showDecimalDigits }: CurrencyFormat) {
  const hasDecimals = showDecimalDigits && decimalDigits > 0;
  const units = Math.round(Math.abs(hasDecimals ? value : value / 10 ** decimalDigits));
  const digits = String(units).padStart(decimalDigits + 1, '0');
  return {
    isNegative: value < 0 && units > 0,
    whole: hasDecimals ? digits.slice(0, -decimalDigits) : String(units),
    decimals: hasDecimals ? [digits.slice(-decimalDigits)] : [],
  };
}

function grouped(whole: string, { groupSize, groupSeparator }: CurrencyFormat): string {
  if (!groupSize) return whole;
  const boundary = new RegExp(`\\B(?=(?:\\d{${groupSize}})+$)`, 'g');
  return whole.replace(boundary, () => groupSeparator);
}
