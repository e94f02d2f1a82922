/*
 * Lets a user replace a password, after proof by a one-time code or while signed in.
 * `forgotPassword` sends the code, `acceptCode` trades it for a password token, and `setPassword`
 * spends that token. The tokens live in `passwordTokens` and are bound to a user id. The
 * activation routes use the same functions, so a change here affects them too.
 */
import { securityOperations } from '#app/api/security/operations';
import type {
  AccountReply,
  ForgotPasswordRequest,
  NewPassword,
  OtpGenerationResponse,
} from '#app/api/security/types';
import { FeatureName } from '#app/core/config/feature-name';
import { isFeatureOn } from '../context.ts';
import { type ApiRoute, on, onPublic } from '../routes.ts';
import type { State } from '../state.ts';
import { type Account, accountOf, accountOfUser } from './accounts.ts';
import { checkCode, sendCode } from './one-time-codes.ts';

export interface PasswordsState {
  /** What a link or a right code entitles to: a new password for this user. Token → user id. */
  passwordTokens: Record<string, string>;
}

/**
 * The user ids must match those that `writeAccount` makes, `u-` and the user name. The child
 * contact's token also appears in that account's refusal and in its activation link.
 */
export const seedPasswords = (): PasswordsState => ({
  passwordTokens: {
    'activate-not-activated': 'u-not-activated',
    'activate-child-contact': 'u-child-contact',
    'activate-dora': 'u-dora',
    'outdated-dora': 'u-dora',
  },
});

/**
 * One shared object, returned as it is or spread into a larger reply. Changing it in place would
 * change later replies.
 */
export const done: AccountReply = { succeeded: true, errors: [], errorCodes: [] };
export const failed = (error: string): AccountReply => ({
  succeeded: false,
  errors: [error],
  errorCodes: [],
});

/**
 * Unknown names and missing contacts go into `errorCodes`, while reasons why no code can be sent
 * go into `errors`.
 */
export const refusedCode = (errorCodes: string[], errors: string[] = []): OtpGenerationResponse => ({
  succeeded: false,
  errorCodes,
  errors,
});

export function issuePasswordToken(state: PasswordsState, { user }: Account): string {
  const token = `password-${Object.keys(state.passwordTokens).length + 1}`;
  state.passwordTokens[token] = user.id;
  return token;
}

/** A new password also opens an account that was locked or not activated yet. */
export function setPassword(state: State, { userId, newPassword, token }: NewPassword): AccountReply {
  const account = accountOfUser(state, userId);
  // The token must belong to this very user; a token issued for somebody else fails like an
  // unknown one.
  if (!account || state.passwordTokens[token] !== userId) return failed('Invalid token');
  // Checked before anything changes, so the token survives and the user can try another password
  // with it.
  if (account.earlierPasswords.includes(newPassword)) return failed('The password was used before');
  delete state.passwordTokens[token];
  // The current password is in the list as well, so it cannot be set again.
  account.earlierPasswords.push(newPassword);
  account.password = newPassword;
  account.wrongPasswords = 0;
  delete account.refusal;
  return done;
}

export function acceptCode(state: State, purpose: string, userName: string, code: string): AccountReply {
  const account = accountOf(state, userName);
  // Runs even for an unknown user, where no code is on record. The reply then looks like the one
  // for a known user who has not asked for a code.
  const wrongCode = checkCode(state, `${purpose} ${account?.user.id}`, code);
  if (!account || wrongCode) return { ...failed('Invalid_Token'), ...wrongCode };
  return { ...done, userId: account.user.id, token: issuePasswordToken(state, account) };
}

/** The contacts that the country uses for codes and that the account does not have. */
function missingContacts(state: State, { user }: Account): string[] {
  // A contact counts as missing only if its feature is on, so a country without text messages does
  // not complain about a missing phone.
  const sms = isFeatureOn(state, FeatureName.SmsResetPassword) && !user.phones?.length;
  const email = isFeatureOn(state, FeatureName.EmailResetPassword) && !user.email;
  return [...(sms ? ['PHONE_NUMBER_NOT_MAPPED'] : []), ...(email ? ['EMAIL_NOT_MAPPED'] : [])];
}

/** Anybody can ask, so a code goes to no other contact than those of the account. */
const isOnFile = ({ user }: Account, { phoneNumber, emailId }: ForgotPasswordRequest): boolean =>
  (!phoneNumber || Boolean(user.phones?.includes(phoneNumber))) &&
  (!emailId?.trim() || emailId === user.email);

export const passwordRoutes: ApiRoute[] = [
  onPublic(securityOperations.forgotPassword, ({ state, body }) => {
    const account = accountOf(state, body.userName);
    if (!account) return refusedCode(['UserNameIsNotRegistered']);
    if (account.codeRefusal) return refusedCode([], [account.codeRefusal]);
    if (!isOnFile(account, body)) return refusedCode([], ['cannot_send_otp']);
    const contacts = { phoneNumber: account.user.phones?.[0], emailId: account.user.email };
    const errorCodes = missingContacts(state, account);
    // The user chooses between the contacts first; the code goes out with the next request.
    if (body.retrieveUserInfo) return { succeeded: true, errors: [], errorCodes, ...contacts };
    // A missing contact stops the request only until the user picks one. With both features on,
    // the account without a phone is first told so, and gets its code once the request names its
    // email.
    const isChosen = Boolean(body.phoneNumber || body.emailId?.trim());
    if (errorCodes.length && !isChosen) return { ...refusedCode(errorCodes), ...contacts };
    // `acceptCode` looks the code up under this same owner string, with the purpose `password`.
    return { ...sendCode(state, `password ${account.user.id}`), ...contacts };
  }),
  onPublic(securityOperations.validatePhoneToken, ({ state, body }) =>
    acceptCode(state, 'password', body.userName, body.token),
  ),
  on(securityOperations.requestPasswordResetToken, ({ state, account }) => ({
    userId: account.user.id,
    token: issuePasswordToken(state, account),
  })),
  onPublic(securityOperations.resetPassword, ({ state, body }) => setPassword(state, body)),
];
