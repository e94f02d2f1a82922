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

/** People group the digits of a phone number, each in another way. Copied ones bring unseen marks of direction. */
export const compactPhone = (typed: string): string =>
  latinDigits(typed).replace(/[\s()./\p{Dash_Punctuation}\p{Format}]/gu, '');

/**
 * A number that is typed with its prefix, or as people dial it at home, in the form that the server wants; null where it
 * has none of the formats. Where no format is known, the server judges.
 */
export function readPhoneNumber(typed: string, formats: readonly PhoneFormat[]): string | null {
  const number = compactPhone(typed);
  const hasFormat = ({ prefix, digits }: PhoneFormat) =>
    number.startsWith(prefix) && hasDigits(number.slice(prefix.length), digits);
  if (!formats.length || formats.some(hasFormat)) return number || null;

  // A prefix without "+" is written as it is.
  const dialled = formats.filter(({ prefix }) => prefix.startsWith('+'));
  // Else a code could go to a stranger in the other country.
  const mayOmitPrefix = new Set(dialled.map(({ prefix }) => prefix)).size === 1;
  const meant = dialled.flatMap(({ prefix, digits }) =>
    waysToDial(prefix, mayOmitPrefix)
      .filter((start) => number.startsWith(start))
      .map((start) => number.slice(start.length))
      // Where a 0 is dialled first, it is none of them, so one is missing.
      .filter((own) => hasDigits(own, digits) && (codesAtHome[prefix] === '' || !own.startsWith('0')))
      .map((own) => prefix + own),
  );
  const [only = null, ...others] = new Set(meant);
  return others.length ? null : only;
}

/** What people write before their own digits instead of "+84". */
function waysToDial(prefix: string, mayOmitPrefix: boolean): string[] {
  const code = prefix.slice(1);
  const atHome = codesAtHome[prefix] ?? '0';
  return [code, `00${code}`, prefix + atHome, ...(mayOmitPrefix ? ['', atHome] : [])];
}

/** What is dialled before the own digits within a country, where it is no 0. Italy's 0 is one of the digits. */
const codesAtHome: Partial<Record<string, string>> = {
  '+1242': '242',
  '+1658': '658',
  '+1876': '876',
  '+36': '06',
  '+39': '',
};

/** For pages that show the prefix in front of the field. Half of the people begin with a 0 there. */
export const isNumberBehindPrefix = (number: string, formats: readonly PhoneFormat[]): boolean =>
  number !== '' &&
  (!formats.length ||
    formats.some(({ digits }) => hasDigits(number, digits) || hasDigits(withoutZero(number), digits)));

/** What is sent of a number that was typed behind a prefix. */
export const withPrefix = (prefix: string, number: string): string =>
  prefix + (codesAtHome[prefix] === '' ? number : withoutZero(number));

/** What the field behind a prefix shows of a kept number, which may begin with "+84" or "084". */
export function withoutPrefix(prefix: string, phone: string): string {
  const written = [prefix, prefix.replace('+', '0')].find((start) => phone.startsWith(start)) ?? '';
  return phone.slice(written.length);
}

const hasDigits = (text: string, count: number): boolean => text.length === count && /^\d+$/.test(text);
const withoutZero = (number: string): string => number.replace(/^0/, '');
