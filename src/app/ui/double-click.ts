/** How long one can take, in milliseconds. */
export const doubleClick = 400;
