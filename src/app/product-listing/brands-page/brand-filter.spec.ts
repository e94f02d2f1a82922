/*
 * Covers the way of the chosen types from the address into filter items, through the filtering of
 * brands, and back into the address.
 */
import { filterBrands, readTypes, writeTypes } from './brand-filter';

it.each([
  ['Type:Beer,Cider', ['Beer', 'Cider']],
  ['type:Beer', ['Beer']],
  ['Type:Beer:Dark', ['Beer']],
  ['Brand:Beer', []],
  [null, []],
])('the address %s names the types %j', (terms, types) => {
  expect(readTypes(terms).map(({ value }) => value)).toEqual(types);
});

it('keeps the brands that have one of the types', () => {
  const brand = (name: string, ...type: string[]) => ({ name, imageUrl: '', type });
  const brands = [
    brand('Marren', 'Lager', 'Cider'),
    brand('Pomba', 'Lemonade'),
    brand('Halden', 'Wheat beer'),
  ];
  const types = readTypes('Type:Cider,Wheat beer');
  expect(filterBrands(brands, types).map(({ name }) => name)).toEqual(['Marren', 'Halden']);
  // With no type chosen the very same array comes back, not a copy, hence toBe instead of toEqual.
  expect(filterBrands(brands, [])).toBe(brands);
  expect(writeTypes(types)).toBe('Type:Cider,Wheat beer');
});
