/*
 * Turns a seeded product into the one a country sells, with the words and prices of its `place`.
 * localProduct copies the product and its shelf, so the one passed in stays as it was. What it
 * does not name, such as ids and sizes, comes through unchanged.
 */
import type { Place } from '../countries/place.ts';
import type { StockedProduct } from './stock.ts';
import { bundleNames } from './units.ts';

/** The product as the country that is played sells it. */
export function localProduct(product: StockedProduct, place: Place): StockedProduct {
  const { price, word } = place;
  // "Crate of 24" is looked up as "Crate of {}" with "24" beside it, so one phrase serves each
  // size. Only the first number is taken out.
  const numbered = (text = '') => {
    const [number] = /\d+/.exec(text) ?? [];
    return number ? word(text.replace(number, '{}'), number) : word(text);
  };
  // The name of an empty has no brand in front; localName would leave its first word untranslated.
  const name = product.isReturnableEmpty ? numbered(product.name) : localName(product.name, place);
  const unitName = product.unitName && localPart(product.unitName, place);
  // The lookup needs the text as seeded, so the names are exchanged only afterwards. Without a
  // unit name the second replacement puts nothing in place of nothing.
  const describe = (text: string) =>
    word(text)
      .replace(product.name, name)
      .replace(product.unitName ?? '', unitName ?? '');
  return {
    ...product,
    name,
    unitName,
    type: product.type && word(product.type),
    unitType: product.unitType && word(product.unitType),
    packageName: numbered(product.packageName),
    promoCatalogDescriptions: product.promoCatalogDescriptions?.map(numbered),
    description: product.description?.replace(/(?<=<p>).*?(?=<\/p>)/, describe),
    listPrice: price(product.listPrice),
    salePrice: price(product.salePrice),
    emptiesDeposit: product.emptiesDeposit && price(product.emptiesDeposit),
    emptiesReturn: product.emptiesReturn && price(product.emptiesReturn),
    shelf: {
      ...product.shelf,
      packageLabel: product.packageType && word(product.packageType),
      bundleNames: bundleNames(place),
    },
  };
}

/** "Halden Wheat, keg" begins with the brand, which is the same everywhere. */
export function localName(name: string, place: Place): string {
  // "Halden Wheat, keg" gives "Halden", then "Wheat" and "keg", which are looked up one by one.
  const [, brand = '', others = ''] = /^(\S+) (.*)$/.exec(name) ?? [];
  const words = others.split(', ').map((part) => localPart(part, place));
  return `${brand} ${words.join(', ')}`;
}

function localPart(text: string, { say, word }: Place): string {
  // "0.5 l" passes 0.5 as a number under "{} l"; "six-pack" is looked up as a word.
  const [, litres] = /^([\d.]+) l$/.exec(text) ?? [];
  return litres ? say('{} l', Number(litres)) : word(text);
}
