/** No country shows the account view yet, and one the order suggestions. The build for browser tests has both: it takes
 * rare-pages.shown.ts in the place of this file. */
export const showRarePages = false;
