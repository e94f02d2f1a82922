/** Nobody reads sooner what he orders, or what has changed in it, in milliseconds. */
export const readingTime = 1000;
