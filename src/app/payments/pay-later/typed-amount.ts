import type { CurrencyFormat } from '#app/api/settings/types';
import { latinDigits } from '#app/core/text/string-helpers';

/** With the Arabic signs for decimals and thousands. */
const separators = '.,\u066b\u066c';

/** What may stand in the field: an amount as people write it, with the separators where they put them. */
export const cleanAmount = (text: string): string =>
  latinDigits(text).replace(new RegExp(`[^\\d\\s${separators}]`, 'g'), '');

/**
 * The amount that is meant, in major units; 0 for an empty field. Countries differ in how they part thousands and
 * decimals, and keyboards in what they offer, so the digits decide: three of them after a sign are thousands.
 */
export function readAmount(text: string, { decimalDigits, showDecimalDigits }: Digits): number {
  const [, last = '', tail = ''] = new RegExp(`([${separators}])(\\d*)$`).exec(text.replace(/\s/g, '')) ?? [];
  const digits = text.replace(/\D/g, '');
  const isDecimal = last && tail.length !== 3 && text.split(last).length === 2;
  if (!isDecimal) return Number(digits);
  const decimals = showDecimalDigits ? tail.slice(0, decimalDigits) : '';
  return Number(`0${digits.slice(0, digits.length - tail.length)}.${decimals}`);
}

type Digits = Pick<CurrencyFormat, 'decimalDigits' | 'showDecimalDigits'>;
