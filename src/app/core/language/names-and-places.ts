import { languageChanges } from '#app/core/language/language-changes';

function spokenLanguage(): string {
  languageChanges();
  return document.documentElement.lang;
}

type Parts = readonly (string | undefined)[];

const known = (parts: Parts): string[] => parts.flatMap((part) => part || []);

const isChinese = (parts: readonly string[]): boolean => parts.every((part) => /\p{Script=Han}/u.test(part));

const isFamilyNameFirst = (): boolean => ['hu', 'km', 'vi', 'zh'].includes(spokenLanguage());

/** A first and a last name, or what asks for them, in the order of the language. */
export const inNameOrder = <Part>(first: Part, last: Part): [Part, Part] =>
  isFamilyNameFirst() ? [last, first] : [first, last];

/** "Eva Novak", "Halmos Eszter", "陈美玲" */
export function fullName(person: { firstName?: string; lastName?: string } = {}): string {
  const parts = known(inNameOrder(person.firstName, person.lastName));
  return parts.join(isChinese(parts) ? '' : ' ');
}

/** With the comma of the language. */
export function withCommas(parts: Parts): string {
  const commas: Partial<Record<string, string>> = { ar: '، ', zh: '，' };
  return known(parts).join(commas[spokenLanguage()] ?? ', ');
}

/** The parts of one address. Chinese writes them without a break. */
function joinPlaces(parts: Parts): string {
  const places = known(parts);
  return spokenLanguage() === 'zh' && isChinese(places) ? places.join('') : withCommas(places);
}

interface Address {
  line1?: string;
  /** The yard or the floor. */
  line2?: string;
  city?: string;
  countryName?: string;
}

/** "Harbour Street 12, Prague", "Győr, Kikötő utca 12." */
export function writeAddress({ line1, line2, city, countryName }: Address = {}): string {
  const isCityFirst = ['hu', 'zh'].includes(spokenLanguage());
  return joinPlaces(isCityFirst ? [countryName, city, line1, line2] : [line1, line2, city, countryName]);
}
