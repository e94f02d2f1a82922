import { languageChanges } from '#app/core/language/language-changes';

function isRightToLeft(): boolean {
  languageChanges();
  return document.dir === 'rtl';
}

/** From right to left a sign would go behind its digits; invisible marks keep the two together as written. */
export const keepSign = (amount: string): string => (isRightToLeft() ? `\u2066${amount}\u2069` : amount);

const withSign = (sign: string, amount: string): string =>
  isRightToLeft()
    ? amount.replace(/\d(.*\d)?/, (digits) => keepSign(`${sign}${digits}`))
    : `${sign}${amount}`;

/** A written amount that is taken off, whatever stands before its digits. */
export const asDeduction = (amount: string): string => withSign('−', amount);

export const asGain = (amount: string): string => withSign('+', amount);
