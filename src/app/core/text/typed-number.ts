import type { CurrencyFormat } from '#app/api/settings/types';
import { latinDigits } from './string-helpers';

/** Between digits, with the Arabic ones for decimals and thousands. */
const signs = `.,\u066b\u066c’'`;
const strange = new RegExp(`[^\\d\\s${signs}]`, 'g');
/** A sign repeats only between groups of three digits: "2..5" ends after the first point. */
const inGroups = `\\d{1,3}([${signs}])\\d{3}(?:\\1\\d{3})*(?!\\d)(?:(?!\\1)[${signs}]\\d*)?`;
const numberStart = new RegExp(`^(?:${inGroups}|\\d*[${signs}]?\\d*)`);
const lastSign = new RegExp(`^(.*)([${signs}])(\\d*)$`);

type Decimals = Partial<Pick<CurrencyFormat, 'decimalDigits' | 'decimalSeparator'>>;

const digitsIn = (text: string): string => text.replace(/\D/g, '');

/** What may stand in a field for numbers: digits, and the signs between them where people put them. */
export const cleanNumber = (text: string): string => latinDigits(text).replace(strange, '');

/** What may be typed into a field that refuses other keys. */
export const onlyNumber = new RegExp(`^[\\d\u0660-\u0669\u1040-\u1049\u17e0-\u17e9\\s${signs}]*$`);

/**
 * The number that is meant, cut to the decimals of a currency; 0 for an empty field. Countries differ in how they part
 * thousands and decimals, and keyboards in what they offer, so the digits decide: three of them after a single sign are
 * thousands, unless the currency has so many decimals itself.
 */
export function readNumber(text: string, { decimalDigits, decimalSeparator }: Decimals = {}): number {
  const [written = ''] = numberStart.exec(latinDigits(text).replace(/\s/g, '')) ?? [];
  const [, before = '', sign = '', after = ''] = lastSign.exec(written) ?? [];
  const isFine = (decimalDigits ?? 0) > 2 && sign === decimalSeparator;
  const isGroup = !isFine && after.length === 3 && /^[1-9]\d{0,2}$/.test(before);
  if (!sign || before.includes(sign) || isGroup) return Number(digitsIn(written));
  return Number(`0${digitsIn(before)}.${after.slice(0, decimalDigits)}`);
}
