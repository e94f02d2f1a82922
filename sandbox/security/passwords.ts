import { childContactOperations } from '#app/api/child-contacts/operations';
import { securityOperations } from '#app/api/security/operations';
import type { AccountReply, NewPassword, OtpGenerationResponse } from '#app/api/security/types';
import { FeatureName } from '#app/core/config/feature-name';
import { isFeatureOn } from '../context.ts';
import { type ApiRequest, type ApiRoute, on, onPublic } from '../routes.ts';
import type { State } from '../state.ts';
import { type Account, accountOf, accountOfUser } from './accounts.ts';
import { checkCode, sendCode } from './one-time-codes.ts';

export interface PasswordsState {
  /** What a link or a right code entitles to: a new password for this user. Token → user id. */
  passwordTokens: Record<string, string>;
}

export const seedPasswords = (): PasswordsState => ({
  passwordTokens: {
    'activate-not-activated': 'u-not-activated',
    'activate-child-contact': 'u-child-contact',
  },
});

const done: AccountReply = { succeeded: true, errors: [], errorCodes: [] };
const failed = (error: string): AccountReply => ({ succeeded: false, errors: [error], errorCodes: [] });

const refusedCode = (errorCodes: string[], errors: string[] = []): OtpGenerationResponse => ({
  succeeded: false,
  errorCodes,
  errors,
});

function issuePasswordToken(state: PasswordsState, { user }: Account): string {
  const token = `password-${Object.keys(state.passwordTokens).length + 1}`;
  state.passwordTokens[token] = user.id;
  return token;
}

/** Also opens an account that was locked or not activated yet. */
function setPassword({ state, body }: ApiRequest<NewPassword>): AccountReply {
  const account = accountOfUser(state, body.userId);
  if (!account || state.passwordTokens[body.token] !== body.userId) return failed('Invalid token');
  delete state.passwordTokens[body.token];
  account.password = body.newPassword;
  account.wrongPasswords = 0;
  delete account.refusal;
  return done;
}

function acceptCode(state: State, purpose: string, userName: string, code: string): AccountReply {
  const account = accountOf(state, userName);
  const wrongCode = checkCode(state, `${purpose} ${account?.user.id}`, code);
  if (!account || wrongCode) return { ...failed('Invalid_Token'), ...wrongCode };
  return { ...done, userId: account.user.id, token: issuePasswordToken(state, account) };
}

/** The contacts that the country uses for codes and that the account does not have. */
function missingContacts(state: State, { user }: Account): string[] {
  const sms = isFeatureOn(state, FeatureName.SmsResetPassword) && !user.phones?.length;
  const email = isFeatureOn(state, FeatureName.EmailResetPassword) && !user.email;
  return [...(sms ? ['PHONE_NUMBER_NOT_MAPPED'] : []), ...(email ? ['EMAIL_NOT_MAPPED'] : [])];
}

export const passwordRoutes: ApiRoute[] = [
  onPublic(securityOperations.forgotPassword, ({ state, body }) => {
    const account = accountOf(state, body.userName);
    if (!account) return refusedCode(['UserNameIsNotRegistered']);
    if (account.codeRefusal) return refusedCode([], [account.codeRefusal]);
    const contacts = { phoneNumber: account.user.phones?.[0], emailId: account.user.email };
    const errorCodes = missingContacts(state, account);
    // The user chooses between the contacts first; the code goes out with the next request.
    if (body.retrieveUserInfo) return { succeeded: true, errors: [], errorCodes, ...contacts };
    if (errorCodes.length) return { ...refusedCode(errorCodes), ...contacts };
    return { ...sendCode(state, `password ${account.user.id}`), ...contacts };
  }),
  onPublic(securityOperations.validatePhoneToken, ({ state, body }) =>
    acceptCode(state, 'password', body.userName, body.token),
  ),
  // Also asked for by visitors, whose password has just turned out to be expired.
  onPublic(securityOperations.requestPasswordResetToken, ({ state, account }) =>
    account
      ? { userId: account.user.id, token: issuePasswordToken(state, account) }
      : { userId: '', token: '' },
  ),
  onPublic(securityOperations.resetPassword, setPassword),
  onPublic(securityOperations.activate, setPassword),
  onPublic(childContactOperations.activate, setPassword),
  onPublic(securityOperations.requestPhoneActivationToken, ({ state, body }) => {
    const account = accountOf(state, body.userName);
    if (!account) return refusedCode(['UserNameIsNotRegistered']);
    if (!account.refusal) return { succeeded: false, errors: [], errorCodes: [], isAlreadyActivated: true };
    return { ...sendCode(state, `activation ${account.user.id}`), phoneNumber: account.user.phones?.[0] };
  }),
  onPublic(securityOperations.validateActivationToken, ({ state, body }) => {
    if (body.isSms) return acceptCode(state, 'activation', body.userName, body.token);
    const account = accountOfUser(state, body.userId);
    if (account && !account.refusal) return { ...failed('Invalid token'), isAlreadyActivated: true };
    if (state.passwordTokens[body.token] !== body.userId) return failed('Invalid token');
    if (Date.parse(body.expirationDate) < Date.now()) return { ...failed('Invalid token'), isExpired: true };
    return { ...done, userId: body.userId, token: body.token, userName: body.userName };
  }),
  onPublic(securityOperations.sendInvitation, ({ state, body }) => {
    const account = accountOfUser(state, body.userId);
    if (account) issuePasswordToken(state, account);
    return {};
  }),
  on(securityOperations.updateflag, ({ account, query }) => {
    account.user.appDownloadPopup = query.get('flag') === 'true';
    return true;
  }),
  on(securityOperations.updateTutorialPopup, ({ account }) => {
    account.user.contact = { ...account.user.contact, isTutorialHide: true };
    return true;
  }),
];
