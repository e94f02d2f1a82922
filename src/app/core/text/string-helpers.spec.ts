/*
 * Checks how typed text is brought into the form that a server or a search compares, and that an
 * address cannot break out of its style value. The tables pair each input with its result, mostly
 * in scripts where look-alike letters, accents or digits matter.
 */
import {
  cleanCode,
  cleanIdentifier,
  cleanSearch,
  getValuesForKey,
  searchFor,
  toCamelCase,
  toCssUrl,
} from './string-helpers';

it.each([
  ['Package type', 'packageType'],
  ['brand', 'brand'],
  [null, ''],
])('turns the name %s into the field %s', (name, field) => expect(toCamelCase(name)).toBe(field));

it.each([
  ['TYPE:Lager,Ale', ['Lager', 'Ale']],
  ['brand:Lager', []],
  ['type', []],
])('finds the types in %s', (text, values) => expect(getValuesForKey(text, 'type')).toEqual(values));

it.each([
  [' anna ', 'anna', 'anna'],
  ['٣٥٥٠', '3550', '3550'],
  ['၁၀၀၀၁ ', '10001', '10001'],
  // A name is looked for as it is written.
  ['مقهى ٢٥ ', 'مقهى 25', 'مقهى ٢٥'],
])('takes "%s" for the identifier %s, and looks for %s', (typed, identifier, searched) =>
  expect([cleanIdentifier(typed), cleanSearch(typed)]).toEqual([identifier, searched]),
);

// Each letter of the first has a Latin twin, so all are exchanged. Γ and Σ have none, so the
// second stays Greek as a whole.
it.each([
  ['ΜΕΖΕ10 ', 'ΜΕΖΕ10', 'MEZE10'],
  ['ΓΙΑΝΝΗΣ', 'ΓΙΑΝΝΗΣ', 'ΓΙΑΝΝΗΣ'],
])('takes "%s" from a Greek keyboard for the user name %s, and for the code %s', (typed, name, code) =>
  expect([cleanIdentifier(typed), cleanCode(typed)]).toEqual([name, code]),
);

it.each([
  ['Grand Hall ', 'The Grand Hall', true],
  ['ba sau', 'Bia Ba Sáu', true],
  ['KHO ĐÔNG', 'Kho Dong Anh', true],
  ['οινος', 'ΟΊΝΟΣ', true],
  ["l'oeil", 'À L’Œil', true],
  ['الشرقى', 'المخزن الشرقي', true],
  ['قهوه ٢', 'قَهوة 2', true],
  // Another vowel is another word.
  ['ភូមិ', 'ភូមា', false],
  ['Grand Hall', 'Grand', false],
  ['hall, grand', 'The Grand Hall', true],
  ['ស្រា\u200bបៀរ', 'បៀរ ស្រា', true],
  ['ស្រាបៀរ', 'ស្រា\u200bបៀរ', true],
])('finds for "%s" the name "%s": %s', (typed, known, isFound) =>
  expect(searchFor(typed)(known)).toBe(isFound),
);

it('keeps an address inside its style value', () => {
  const element = document.createElement('div');
  const address = "/images/a'b (1).png');color:red;x:url('";
  element.style.cssText = `background-image: ${toCssUrl(address)}`;
  expect(element.style.color).toBe('');
  // The apostrophe is 27 in hexadecimal, and the blank after it ends the escape.
  expect(toCssUrl("/it's.png")).toBe("url('/it\\27 s.png')");
  expect(toCssUrl('')).toBeNull();
});
