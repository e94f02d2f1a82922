import type { CurrencyFormat } from '#app/api/settings/types';
import { latinDigits } from '#app/core/text/string-helpers';

type Decimals = Pick<CurrencyFormat, 'decimalDigits' | 'decimalSeparator' | 'showDecimalDigits'>;

/** Keyboards differ in what they offer between major and minor units, so each of these counts. */
const separators = /[.,\u066b]/;

/**
 * What remains in the field of what was typed: digits, and one separator with no more digits than the currency has.
 * Nothing is taken for something else in silence: "12.50" stays twelve and a half, also where others write "12,50".
 */
export function cleanAmount(text: string, format: Decimals): string {
  const { decimalDigits, decimalSeparator, showDecimalDigits } = format;
  const digitsOf = (part: string) => part.replace(/\D/g, '');
  const latin = latinDigits(text);
  if (!showDecimalDigits || !decimalDigits) return digitsOf(latin);
  const at = latin.search(separators);
  if (at < 0) return digitsOf(latin);
  const decimals = digitsOf(latin.slice(at)).slice(0, decimalDigits);
  return `${digitsOf(latin.slice(0, at))}${decimalSeparator}${decimals}`;
}

/** In major units; 0 for an empty field. */
export const readAmount = (cleaned: string, { decimalSeparator }: Decimals): number =>
  Number(cleaned.replace(decimalSeparator, '.').replace(/^\.?$/, '0'));
