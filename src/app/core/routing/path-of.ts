/** The address of a page without its query and fragment. */
export const pathOf = (url: string): string => url.split(/[?#]/)[0] ?? '';
