import { readUrl } from '#app/core/routing/read-url';

/**
 * Whether an address may receive the customer's access token, which only the origins on the deployment's list do:
 * anybody can send a customer a link. The client's own pages are none of these systems, since page scripts and logs
 * would see the token there.
 */
export function isTrustedSystem(address: unknown, trusted: string[] = []): address is string {
  const url = readUrl(address);
  return url !== null && /^https?:$/.test(url.protocol) && trusted.includes(url.origin);
}
