let last = 0;

/** An element id that no other element of the page has, to tie labels and messages to their field. */
export const uniqueId = (prefix: string): string => `${prefix}-${++last}`;
