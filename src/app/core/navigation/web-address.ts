import { readUrl } from '#app/core/routing/read-url';

/** The address, if a browser may go there: outside pages are on the web, or on this very server. */
export function webAddress(address: string | undefined, base = document.baseURI): string | null {
  const url = address ? readUrl(address, base) : null;
  return url && /^https?:$/.test(url.protocol) ? url.href : null;
}
