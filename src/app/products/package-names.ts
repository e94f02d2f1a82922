import { injectCodeTexts } from '#app/core/language/texts';

/** Names a kind of package, or several of it. One that has no text here is called what the server calls it. */
export function injectPackageNames(): (type?: string, isPlural?: boolean) => string {
  const textOf = injectCodeTexts();
  return (type = '', isPlural = false) => {
    if (!type) return '';
    return textOf(`shared.product.${isPlural ? 'unit' : 'package'}-types.${type.toLowerCase()}`, type);
  };
}

/** The server's short names. */
const longNames: Partial<Record<string, string>> = { cs: 'case', lay: 'layer', pal: 'pallet' };

/** How many of a kind: "1 crate", "57 crates". */
export function injectPackageCounts(): (count: number | string, type?: string) => string {
  const textOf = injectCodeTexts();
  return (count, type = '') => {
    const name = type.toLowerCase();
    const otherwise = type ? `${count} × ${type}` : String(count);
    return textOf(`products.quantity.${longNames[name] ?? name.replace(/s$/, '')}`, otherwise, { count });
  };
}
