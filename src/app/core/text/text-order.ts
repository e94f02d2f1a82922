/** Compares texts as the page's language sorts them, and numbers in them by their size: 5 l before 10 l. */
export const textOrder = (): ((one: string, other: string) => number) =>
  new Intl.Collator(document.documentElement.lang || undefined, { numeric: true }).compare;

const isWholeNumber = (text: string): boolean => /^(0|[1-9]\d*)$/.test(text);

/** Numbers go up, and names follow in the order in which they come. */
export const numbersFirst = (texts: readonly string[]): string[] => [
  ...texts.filter(isWholeNumber).sort((one, other) => Number(one) - Number(other)),
  ...texts.filter((text) => !isWholeNumber(text)),
];
