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
  return meantBy(number, dialled, mayOmitPrefix);
}

/** For fields with the prefix in front. Half of the people begin with a 0 there, and phones fill in all of it again. */
export function readBehindPrefix(
  prefix: string | undefined,
  typed: string,
  formats: readonly PhoneFormat[],
): string | null {
  const number = compactPhone(typed);
  if (!prefix || !number) return readPhoneNumber(number, formats);
  if (!formats.length) {
    const atHome = codeAtHome(prefix);
    const start = [prefix + atHome, prefix, atHome].find((way) => number.startsWith(way)) ?? '';
    return prefix + number.slice(start.length);
  }
  const counts = formats.map(({ digits }) => digits);
  // Vietnam's format may count the 0 that is dialled at home.
  if (prefix === '+84') counts.push(9);
  return meantBy(
    number,
    counts.map((digits) => ({ prefix, digits })),
    true,
  );
}

/** Null also for a number that two people may have. */
function meantBy(number: string, formats: readonly PhoneFormat[], mayOmitPrefix: boolean): string | null {
  const meant = formats.flatMap(({ prefix, digits }) =>
    waysToDial(prefix, mayOmitPrefix)
      .filter((start) => number.startsWith(start))
      .map((start) => number.slice(start.length))
      // Where a 0 is dialled first, it is none of them, so one is missing.
      .filter((own) => hasDigits(own, digits) && (codeAtHome(prefix) === '' || !own.startsWith('0')))
      .map((own) => prefix + own),
  );
  const [only = null, ...others] = new Set(meant);
  return others.length ? null : only;
}

/** What people write before their own digits instead of "+84". Kept numbers of Vietnam may begin with "084". */
function waysToDial(prefix: string, mayOmitPrefix: boolean): string[] {
  const code = prefix.slice(1);
  const starts = [prefix, code, `0${code}`, `00${code}`, ...(mayOmitPrefix ? [''] : [])];
  return starts.flatMap((start) => [start, start + codeAtHome(prefix)]);
}

/** What is dialled before the own digits within a country. */
const codeAtHome = (prefix: string): string => codesAtHome[prefix] ?? '0';

/** Where it is no 0. Italy's 0 is one of the digits. */
const codesAtHome: Partial<Record<string, string>> = {
  '+1242': '242',
  '+1658': '658',
  '+1876': '876',
  '+36': '06',
  '+39': '',
};

const hasDigits = (text: string, count: number): boolean => text.length === count && /^\d+$/.test(text);
