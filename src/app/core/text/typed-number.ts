import type { CurrencyFormat } from '#app/api/settings/types';
import { latinDigits } from './string-helpers';

const arabicDecimal = '\u066b';
/** Countries differ in which of them parts thousands and which decimals. The last one is the comma of Arabic keyboards. */
const signs = `.,${arabicDecimal}\u060c`;
/** They part thousands everywhere, also where somebody has taken a digit out. The client writes the no-break blanks. */
const groupSigns = `’'\u066c\u00a0\u202f`;
const strange = new RegExp(`[^\\d\\s${signs}${groupSigns}]`, 'g');
const betweenGroups = new RegExp(`(\\d)[${groupSigns}](?=\\d)`, 'g');
/** Anywhere else, a blank is between two numbers, and so is each tab of a table. */
const blankInThousands = /(\d)[^\S\t](?=\d{3}(?!\d))/g;
/** A number ends at the first sign without a digit behind it: "2..5" is 2. */
const numberStart = new RegExp(`^\\d*(?:[${signs}]\\d+)*`);
const lastSign = new RegExp(`^(.*)([${signs}])(\\d*)$`);

type Signs = Partial<Pick<CurrencyFormat, 'decimalDigits' | 'decimalSeparator' | 'groupSeparator'>>;

const digitsIn = (text: string): string => text.replace(/\D/g, '');

/** What may stand in a field for numbers: digits, and the signs between them where people put them. */
export const cleanNumber = (text: string): string => latinDigits(text).replace(strange, '');

/** What may be typed into a field that refuses other keys. */
export const onlyNumber = new RegExp(
  `^[\\d\u0660-\u0669\u1040-\u1049\u17e0-\u17e9\\s${signs}${groupSigns}]*$`,
);

/**
 * The number that is meant, cut to the decimals of a currency; 0 for an empty field. Countries differ in how they part
 * thousands and decimals, and keyboards in what they offer, so the digits decide: three of them after a single sign are
 * thousands, unless the currency has so many decimals itself. Where it has none, "312.80" is 312.800 without a digit.
 */
export function readNumber(text: string, currency: Signs = {}): number {
  const { decimalDigits, decimalSeparator, groupSeparator } = currency;
  const digits = latinDigits(text).trim().replace(betweenGroups, '$1').replace(blankInThousands, '$1');
  const [written = ''] = numberStart.exec(digits) ?? [];
  const [, before = '', sign = '', after = ''] = lastSign.exec(written) ?? [];
  const isFine = sign === arabicDecimal || ((decimalDigits ?? 0) > 2 && sign === decimalSeparator);
  const hasGroups = after.length === 3 || (decimalDigits === 0 && sign === groupSeparator);
  const isGroup = !isFine && hasGroups && /^[1-9]\d{0,2}$/.test(before);
  if (!sign || before.includes(sign) || isGroup) return Number(digitsIn(written));
  return Number(`0${digitsIn(before)}.${after.slice(0, decimalDigits)}`);
}
