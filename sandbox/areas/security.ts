/*
 * Brings together the parts of signing in: accounts, codes, passwords and tokens each seed their
 * share of one state, and their helpers do the work behind the routes. A password or a phone
 * number leads to an account, a code may be sent for it, and the token route hands its form on to
 * answerTokenRequest. Once signed in, a user can read the profile, set popup flags, get an outside
 * address that carries the token, or sign out.
 */
import { customerAccessTokenOperations } from '#app/api/customer-access-token/operations';
import { securityOperations, securityTokensOperations } from '#app/api/security/operations';
import type { TokenRefusal, TwoFactorReply } from '#app/api/security/types';
import type { Place } from '../countries/place.ts';
import { type ApiRoute, on, onPublic, Refusal } from '../routes.ts';
import {
  type Account,
  accountOf,
  accountOfPhone,
  type AccountsState,
  seedAccounts,
} from '../security/accounts.ts';
import { activationRoutes } from '../security/activation.ts';
import { type NewCustomersState, seedNewCustomers } from '../security/new-customers.ts';
import { type CodesState, seedCodes, sendCode } from '../security/one-time-codes.ts';
import { passwordRoutes, type PasswordsState, seedPasswords } from '../security/passwords.ts';
import { answerTokenRequest, checkPassword, seedTokens, type TokensState } from '../security/tokens.ts';

export { type Account, accountOf };

export interface SecurityState
  extends AccountsState, CodesState, NewCustomersState, PasswordsState, TokensState {}

/**
 * All parts are spread into one flat object, so their field names must differ; where two were
 * equal, the later seed would win.
 */
export const seedSecurity = (place: Place): SecurityState => ({
  ...seedAccounts(place),
  ...seedCodes(),
  ...seedNewCustomers(place),
  ...seedPasswords(),
  ...seedTokens(),
});

/** The endpoint that sends codes describes its refusals in words. */
const twoFactorErrors: Record<string, string> = {
  unknown_user: 'Unknown user.',
  invalid_grant: 'The username/password couple is invalid.',
};

/**
 * Throws instead of returning. The never type lets it stand in a return where an account or a
 * reply is expected.
 */
const refuseCode = (reply: TwoFactorReply): never => {
  throw new Refusal(400, reply);
};

export const securityRoutes: ApiRoute[] = [
  onPublic(securityTokensOperations.generateTokens, ({ state, body }) =>
    answerTokenRequest(state, new URLSearchParams(String(body ?? ''))),
  ),
  onPublic(securityTokensOperations.twoFactorAuthentication, ({ state, body }) => {
    // The password is checked first, so a wrong one is refused before a phone number is looked at
    // or a code is sent.
    const account = withWords(() => checkPassword(state, body.username, body.password));
    const [phoneNumber] = account.user.phones ?? [];
    // The code goes with the first number on the account. Without one the call ends as a 400 and
    // no code is made.
    if (!phoneNumber) return refuseCode({ errors: ['missing_phone_number'] });
    // The purpose is part of the key, which keeps this code apart from the one for signing in by
    // phone, filed under the number itself.
    const sent = sendCode(state, `sign-in ${account.user.id}`);
    const reply: TwoFactorReply = {
      status: sent.succeeded,
      errors: sent.errors,
      phoneNumber,
      otpResponse: {
        otpExpiryTime: sent.otpValidity ?? '',
        totalAttemptsLeftForOtpGeneration: sent.totalGenerationAttemptsLeft ?? 0,
        nextPossibleTimeToGenerateOtp: sent.nextPossibleGenerationAttempt ?? '',
      },
    };
    // A failed sending carries the same details, such as attempts left and the next possible time,
    // but as the body of a 400.
    return sent.succeeded ? reply : refuseCode(reply);
  }),
  onPublic(securityTokensOperations.sendOtpLoginRequest, ({ state, body }) => {
    const account = accountOfPhone(state, body.phoneNumber);
    if (!account) return { succeeded: false, errorCodes: ['invalid_phone_number'] };
    // An account may carry a prepared refusal. If that has a description it is returned in place
    // of a code; the empty object covers accounts without one.
    const { description, userId, token } = account.refusal ?? {};
    if (description) return { succeeded: false, errorCodes: [], error: { description, userId, token } };
    return sendCode(state, `phone ${body.phoneNumber}`);
  }),
  on(securityOperations.getCurrentUser, ({ account }) => {
    // A fixed user name serves to bring about the answer for a user with no store.
    if (account.user.userName === 'nostore') throw new Refusal(403, 'Missing store mapping');
    return { user: account.user, homePageUrl: account.homePageUrl };
  }),
  on(securityOperations.signOut, ({ state, account, headers }) => {
    // Tokens are stored without the Bearer prefix, so it is cut off before the lookup.
    delete state.accessTokens[String(headers['authorization']).replace('Bearer ', '')];
    // Refresh tokens are kept with the user name as value, so the whole table is searched and each
    // one of this user goes, including those from other sign-ins.
    for (const [token, userName] of Object.entries(state.refreshTokens)) {
      if (userName === account.user.userName) delete state.refreshTokens[token];
    }
    return {};
  }),
  on(customerAccessTokenOperations.getRedirectUrlWithToken, ({ state, body, headers }) => {
    // URL.parse gives null for an unreadable address where the constructor would throw, so this
    // case joins the unlisted ones below.
    const address = URL.parse(body.redirectUrl);
    // The origin is compared as a whole, meaning scheme, host and port. For others the reply holds
    // null and no token is added.
    if (!address || !state.outsideSystems.includes(address.origin)) return { redirectUrl: null };
    // Setting the parameter replaces an access_token already in the address and lets the rest of
    // the query stand.
    address.searchParams.set('access_token', String(headers['authorization']).replace('Bearer ', ''));
    return { redirectUrl: address.href };
  }),
  on(securityOperations.updateflag, ({ account, query }) => {
    account.user.appDownloadPopup = query.get('flag') === 'true';
    return true;
  }),
  on(securityOperations.updateTutorialPopup, ({ account }) => {
    // The contact is copied with its other fields kept, which also works for a user who has none
    // yet.
    account.user.contact = { ...account.user.contact, isTutorialHide: true };
    return true;
  }),
  ...activationRoutes,
  ...passwordRoutes,
];

/**
 * Takes the check as a function so that its refusal is thrown inside the try. A 400 is rewritten
 * from a token error into the form of the code endpoint, so invalid_grant becomes its sentence,
 * and a code without a sentence is passed on as it is. Other errors go through untouched.
 */
function withWords(check: () => Account): Account {
  try {
    return check();
  } catch (refusal) {
    if (!(refusal instanceof Refusal) || refusal.status !== 400) throw refusal;
    const { error } = refusal.body as TokenRefusal;
    return refuseCode({ errors: [twoFactorErrors[error] ?? error] });
  }
}
