/** Set by the question before the checkout, where the country adds empties by itself. */
export const autoAddEmptiesKey = 'auto-add-empties';
