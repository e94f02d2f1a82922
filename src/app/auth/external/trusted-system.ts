import { environment } from '#app/core/config/environment';

/** Whether an address may receive the customer's access token: anybody can send a customer a link. */
export function isTrustedSystem(address: unknown): address is string {
  const url = typeof address === 'string' ? URL.parse(address) : null;
  const trusted: string[] = [location.origin, ...environment.outsideSystems];
  return url !== null && /^https?:$/.test(url.protocol) && trusted.includes(url.origin);
}
