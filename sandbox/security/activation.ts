/*
 * Opens accounts that cannot sign in yet, by a texted code or by a link. Either way ends in a
 * password token, which `setPassword` spends when the user picks a password; that also removes the
 * account's `refusal`. The handlers therefore read a missing `refusal` as a sign that the account
 * is already active.
 */
import { childContactOperations } from '#app/api/child-contacts/operations';
import { securityOperations } from '#app/api/security/operations';
import { type ApiRoute, onPublic, Refusal } from '../routes.ts';
import { accountOf, accountOfUser } from './accounts.ts';
import { sendCode } from './one-time-codes.ts';
import { acceptCode, done, failed, issuePasswordToken, refusedCode, setPassword } from './passwords.ts';

/** What becomes of the links that child contacts get, by the id in the link. */
const childContactRequests: Record<string, object> = {
  'request-1': {
    description: 'activate_child_account',
    userId: 'u-child-contact',
    token: 'activate-child-contact',
  },
  'request-used': { description: 'user already activated' },
  'request-expired': { description: 'Link Expired' },
};

export const activationRoutes: ApiRoute[] = [
  onPublic(securityOperations.requestPhoneActivationToken, ({ state, body }) => {
    const account = accountOf(state, body.userName);
    if (!account) return refusedCode(['UserNameIsNotRegistered']);
    if (!account.refusal) return { succeeded: false, errors: [], errorCodes: [], isAlreadyActivated: true };
    // The owner string must match the one that `acceptCode` builds from the purpose `activation`
    // and the user id, or the code would not be found.
    return { ...sendCode(state, `activation ${account.user.id}`), phoneNumber: account.user.phones?.[0] };
  }),
  onPublic(securityOperations.validateActivationToken, ({ state, body }) => {
    const { userId, token, userName } = body;
    // Someone with a texted code knows no user id yet. The reply of `acceptCode` supplies it, with
    // the token for the next step.
    if (body.isSms && !userId) return acceptCode(state, 'activation', userName ?? '', token);
    const account = accountOfUser(state, userId);
    // Has to come before the token check. Activation deletes the token, so a link opened twice
    // would otherwise be reported as merely invalid.
    if (account && !account.refusal) return { ...failed('Invalid token'), isAlreadyActivated: true };
    if (!account || state.passwordTokens[token] !== userId) return failed('Invalid token');
    if (token.startsWith('outdated')) return { ...failed('Invalid token'), isOutdated: true };
    // A missing date parses to NaN, and NaN is not less than the current time, so such a link does
    // not count as expired.
    const isExpired = Date.parse(body.expirationDate ?? '') < Date.now();
    if (isExpired) return { ...failed('Invalid token'), isExpired };
    // The token is checked here but not used up, since the activation that follows still needs it.
    return { ...done, userId, token, userName: account.user.userName };
  }),
  onPublic(securityOperations.activate, ({ state, body }) => {
    const reply = setPassword(state, body);
    const userName = accountOfUser(state, body.userId)?.user.userName ?? '';
    return reply.succeeded ? { ...reply, isAutoLogin: true, user: { userName }, redirectUrl: '/' } : reply;
  }),
  onPublic(securityOperations.sendInvitation, ({ state, body }) => {
    const account = accountOfUser(state, body.userId);
    // The reply is empty whether or not the user exists.
    if (account) issuePasswordToken(state, account);
    return {};
  }),
  // The good answer is an error, too.
  onPublic(childContactOperations.activateChildAccount, ({ path }) => {
    throw new Refusal(400, childContactRequests[path['requestId'] ?? ''] ?? {});
  }),
  onPublic(childContactOperations.activate, ({ state, body }) => {
    const reply = setPassword(state, body);
    return reply.succeeded ? reply : { ...reply, errorCodes: ['CannotActivateContact'] };
  }),
];
