import { injectTexts } from '#app/core/language/texts';

/** Names a kind of package, or several of it. One that has no text here is called what the server calls it. */
export function injectPackageNames(): (type?: string, isPlural?: boolean) => string {
  const textOf = injectTexts();
  return (type = '', isPlural = false) => {
    if (!type) return '';
    const key = `shared.product.${isPlural ? 'unit' : 'package'}-types.${type.toLowerCase()}`;
    const name = textOf(key);
    return name === key ? type : name;
  };
}
