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

/** A number that nobody has to take for his own, as the field wants it. */
export const exampleOf = ({ prefix, digits }: PhoneFormat): string =>
  prefix + '80123456789012'.slice(0, digits);

/** People group the digits of a phone number, each in another way. */
export const compactPhone = (typed: string): string => latinDigits(typed).replace(/[\s().-]/g, '');

/** Whether a number that is typed with its prefix has one of the formats. Where none is known, the server judges. */
export const isPhoneNumber = (number: string, formats: readonly PhoneFormat[]): boolean =>
  number !== '' &&
  (!formats.length ||
    formats.some(
      ({ prefix, digits }) => number.startsWith(prefix) && hasDigits(number.slice(prefix.length), digits),
    ));

/** For pages that show the prefix in front of the field. Half of the people begin with a 0 there. */
export const isNumberBehindPrefix = (number: string, formats: readonly PhoneFormat[]): boolean =>
  number !== '' &&
  (!formats.length ||
    formats.some(({ digits }) => hasDigits(number, digits) || hasDigits(withoutZero(number), digits)));

/** What is sent of a number that was typed behind a prefix. */
export const withPrefix = (prefix: string, number: string): string => prefix + withoutZero(number);

/** What the field behind a prefix shows of a kept number, which may begin with "+84" or "084". */
export function withoutPrefix(prefix: string, phone: string): string {
  const written = [prefix, prefix.replace('+', '0')].find((start) => phone.startsWith(start)) ?? '';
  return phone.slice(written.length);
}

const hasDigits = (text: string, count: number): boolean => text.length === count && /^\d+$/.test(text);
const withoutZero = (number: string): string => number.replace(/^0/, '');
