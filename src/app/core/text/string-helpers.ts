/** "Package type" → "packageType". Anything but a text gives an empty one. */
export function toCamelCase(text: unknown): string {
  if (typeof text !== 'string') return '';
  return text
    .replace(/\b\w/g, (letter, at) => (at === 0 ? letter.toLowerCase() : letter.toUpperCase()))
    .replace(/\s+/g, '');
}

/** "AMBER ale" → "Amber Ale" */
export const titleCase = (text?: string | null): string =>
  (text ?? '').toLowerCase().replace(/(^|\s)\S/g, (letter) => letter.toUpperCase());

/** The values of a text such as "type:Lager,Ale", when it has that key. */
export function getValuesForKey(text: string, key: string): string[] {
  const colon = text.indexOf(':');
  const hasKey = colon >= 0 && text.slice(0, colon).toLowerCase() === key.toLowerCase();
  return hasKey ? text.slice(colon + 1).split(',') : [];
}

/** An address as a style value. What could end the value early is escaped, so the address stays one. */
export function toCssUrl(address: string | null | undefined): string | null {
  if (!address) return null;
  const escaped = address.replace(
    /["'\\()\n\r\f]/g,
    (character) => `\\${character.charCodeAt(0).toString(16)} `,
  );
  return `url('${escaped}')`;
}

/** Keeps a phone number in order inside a text that runs from right to left. */
export const leftToRight = (text: string): string => text && `\u2066${text}\u2069`;

/** "**********56" */
export const hidePhone = (phoneNumber: string): string => phoneNumber.replace(/.(?=..)/g, '*');

/** Arabic, Burmese and Khmer keyboards write digits of their own. Each row of them begins at a multiple of 16. */
export const latinDigits = (text: string): string =>
  text.replace(/[\u0660-\u0669\u1040-\u1049\u17e0-\u17e9]/g, (digit) => String(digit.charCodeAt(0) % 16));

/** What a Greek keyboard writes for a code such as "MEZE10". Where one letter looks Greek, all of them are. */
function latinLetters(text: string): string {
  const [greek, latin] = ['ΑΒΕΖΗΙΚΜΝΟΡΤΥΧ', 'ABEZHIKMNOPTYX'];
  const letters = text.replace(/[Α-Ω]/g, (letter) => latin[greek.indexOf(letter)] ?? letter);
  return /\p{Script=Greek}/u.test(letters) ? text : letters;
}

/** A user name or an address as the server knows it. Keyboards leave a blank behind words that they complete. */
export const cleanIdentifier = (typed: string): string => latinDigits(typed.trim());

/** The number of an outlet, or another code. User names may be Greek. */
export const cleanCode = (typed: string): string => latinLetters(cleanIdentifier(typed));

const plainLetters: Partial<Record<string, string>> = { đ: 'd', œ: 'oe', ς: 'σ', ى: 'ي', ة: 'ه', '’': "'" };

/** Khmer and Burmese vowels are marks, too, but no accents: they stay. */
const plain = (text: string): string =>
  latinDigits(text.trim().toLowerCase())
    .normalize('NFD')
    .replace(/[\u0300-\u036f\u064b-\u0655]/g, '')
    .replace(/[đœςىة’]/g, (letter) => plainLetters[letter] ?? letter);

/**
 * Tells whether a name or number holds all words that somebody has typed, without their accents or in digits of his own.
 * Khmer has marks between its words that nobody sees.
 */
export function searchFor(typed: string): (known: string) => boolean {
  const words = plain(typed)
    .split(/[\s\u200b]+/)
    .map((word) => word.replace(/,$/, ''));
  return (known) => {
    const text = plain(known).replace(/\u200b/g, '');
    return words.every((word) => text.includes(word));
  };
}

/** For a server that looks among names and numbers. A name keeps the digits of its language. */
export const cleanSearch = (typed: string): string =>
  /\p{L}/u.test(typed) ? typed.trim() : cleanIdentifier(typed);
