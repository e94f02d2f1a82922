import { cleanIdentifier, cleanSearch, getValuesForKey, toCamelCase, toCssUrl } from './string-helpers';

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

it('keeps an address inside its style value', () => {
  const element = document.createElement('div');
  const address = "/images/a'b (1).png');color:red;x:url('";
  element.style.cssText = `background-image: ${toCssUrl(address)}`;
  expect(element.style.color).toBe('');
  expect(toCssUrl("/it's.png")).toBe("url('/it\\27 s.png')");
  expect(toCssUrl('')).toBeNull();
});
