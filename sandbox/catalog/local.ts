import type { Place } from '../countries/place.ts';
import type { StockedProduct } from './stock.ts';
import { bundleNames } from './units.ts';

/** The product as the country that is played sells it. */
export function localProduct(product: StockedProduct, place: Place): StockedProduct {
  const { price, word } = place;
  const numbered = (text = '') => {
    const [number] = /\d+/.exec(text) ?? [];
    return number ? word(text.replace(number, '{}'), number) : word(text);
  };
  const name = product.isReturnableEmpty ? numbered(product.name) : nameOf(product.name, word);
  return {
    ...product,
    name,
    type: product.type && word(product.type),
    unitType: product.unitType && word(product.unitType),
    packageName: numbered(product.packageName),
    description: product.description?.replace(product.name, name),
    listPrice: price(product.listPrice),
    salePrice: price(product.salePrice),
    emptiesDeposit: product.emptiesDeposit && price(product.emptiesDeposit),
    emptiesReturn: product.emptiesReturn && price(product.emptiesReturn),
    shelf: { ...product.shelf, bundleNames: bundleNames(place) },
  };
}

/** "Halden Wheat, keg" begins with the brand, which is the same everywhere. */
function nameOf(name: string, word: Place['word']): string {
  const [, brand = '', others = ''] = /^(\S+) (.*)$/.exec(name) ?? [];
  const words = others.split(', ').map((part) => word(part));
  return `${brand} ${words.join(', ')}`;
}
