import { latinDigits } from '#app/core/text/string-helpers';

/** The phone numbers of one country: a dialling prefix, and so many digits after it. */
export interface PhoneFormat {
  prefix: string;
  digits: number;
}

/** Each is written as "+420|9". */
export const readPhoneFormats = (formats: readonly string[]): PhoneFormat[] =>
  formats.map((format) => {
    const [prefix = '', digits] = format.split('|');
    return { prefix, digits: Number(digits) };
  });

/** People group the digits of a phone number, each in another way. */
export const compactPhone = (typed: string): string => latinDigits(typed).replace(/[\s().-]/g, '');

/** Where the page shows the prefix in front of the field, nobody types it. */
export function isPhoneNumber(
  number: string,
  formats: readonly PhoneFormat[],
  isPrefixTyped: boolean,
): boolean {
  const fits = ({ prefix, digits }: PhoneFormat) => {
    const start = isPrefixTyped ? prefix : '';
    const rest = number.slice(start.length);
    return number.startsWith(start) && rest.length === digits && /^\d+$/.test(rest);
  };
  return number !== '' && (!formats.length || formats.some(fits));
}
