/**
 * A page of this client, or nothing. Addresses that come from links or storage must not lead to another host. They
 * are read as browsers do, which take "/./orders" and "/x/../orders" for "/orders".
 */
export function ownPath(address: unknown): string | undefined {
  if (typeof address !== 'string' || !address.startsWith('/') || !URL.canParse(address, location.origin)) {
    return undefined;
  }
  const { origin, pathname, search, hash } = new URL(address, location.origin);
  return origin === location.origin && !pathname.startsWith('//') ? pathname + search + hash : undefined;
}
