/** A page of this client, or nothing. Addresses that come from links or storage must not lead to another host. */
export const ownPath = (address: unknown): string | undefined =>
  typeof address === 'string' && /^\/(?![/\\])/.test(address) ? address : undefined;
