import { injectCodeTexts } from '#app/core/language/texts';

/** Names a kind of package, or several of it. One that has no text here is called what the server calls it. */
export function injectPackageNames(): (type?: string, isPlural?: boolean) => string {
  const textOf = injectCodeTexts();
  return (type = '', isPlural = false) => {
    if (!type) return '';
    return textOf(`shared.product.${isPlural ? 'unit' : 'package'}-types.${type.toLowerCase()}`, type);
  };
}
