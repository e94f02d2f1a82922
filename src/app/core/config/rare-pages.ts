/** No country shows the account view and the order suggestions yet. The build for browser tests does: it takes
 * rare-pages.shown.ts in the place of this file. */
export const showRarePages = false;
