/** The address, if a browser may go there: outside pages are on the web, or on this very server. */
export function webAddress(address: string | undefined, base = document.baseURI): string | null {
  if (!address || !URL.canParse(address, base)) return null;
  const { protocol, href } = new URL(address, base);
  return protocol === 'https:' || protocol === 'http:' ? href : null;
}
