/** Compares texts as the page's language sorts them, and numbers in them by their size: 5 l before 10 l. */
export const textOrder = (): ((one: string, other: string) => number) =>
  new Intl.Collator(document.documentElement.lang || undefined, { numeric: true }).compare;
