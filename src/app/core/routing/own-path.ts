import { readUrl } from '#app/core/routing/read-url';

/**
 * A page of this client, or nothing. Addresses that come from links or storage must not lead to another host. They
 * are read as browsers do, which take "/./orders" and "/x/../orders" for "/orders".
 */
export function ownPath(address: unknown): string | undefined {
  const url = String(address).startsWith('/') ? readUrl(address, location.origin) : null;
  if (url?.origin !== location.origin || url.pathname.startsWith('//')) return undefined;
  return url.pathname + url.search + url.hash;
}
