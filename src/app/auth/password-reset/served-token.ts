import type { AccountReply } from '#app/api/security/types';

/**
 * A token serves once. When it is refused, the password may be set all the same: browsers send a request again by
 * themselves when the connection breaks before its answer, and nobody hears of the first.
 */
export function hasServed({ errors = [], errorCodes = [] }: AccountReply): boolean {
  const reasons = errors.length ? errors : errorCodes;
  return reasons.some((reason) => /token|CannotActivateContact/i.test(reason));
}
