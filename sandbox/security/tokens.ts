/*
 * Answers sign-in requests with a pair of access and refresh tokens. The grant type picks a
 * function that turns the form into an account, impersonation may then swap that account for
 * another, and only then are tokens issued, so a refused request gets none. Refusals are thrown,
 * not returned, and leave as the status and body of a Refusal. Wrong-password counts, locks and
 * tokens live in the shared state, so one request affects the next.
 */
import { GrantType, type TokenRefusal, type TokenResponse } from '#app/api/security/types';
import { FeatureName } from '#app/core/config/feature-name';
import { isFeatureOn } from '../context.ts';
import { Refusal } from '../routes.ts';
import type { State } from '../state.ts';
import { type Account, accountOf, accountOfPhone, accountOfUser } from './accounts.ts';
import { checkCode } from './one-time-codes.ts';

export interface TokensState {
  /** Token → user name. */
  accessTokens: Record<string, string>;
  /**
   * Entries leave this map when they are used, unlike access tokens, which nothing here removes.
   */
  refreshTokens: Record<string, string>;
  issuedTokens: number;
  /** Tokens of the identity provider and of other systems → user name. */
  outsideTokens: Record<string, string>;
  /** Origins that may receive a customer's access token. */
  outsideSystems: string[];
}

export const seedTokens = (): TokensState => ({
  accessTokens: {},
  refreshTokens: {},
  issuedTokens: 0,
  outsideTokens: { 'outside-customer': 'customer', 'outside-unknown': 'nobody' },
  outsideSystems: ['https://games.example.test'],
});

const passwordsBeforeLock = 3;

/** Wrong credentials are refused with 400: a 401 would make the client renew its token. */
const refuse = (refusal: TokenRefusal): never => {
  // An expired password is told apart by status 409. Because the function never returns, it can
  // stand behind ?? and leave an Account as the type.
  throw new Refusal(refusal.error === 'password_expired' ? 409 : 400, refusal);
};

function issueTokens(state: TokensState, { user: { userName } }: Account): TokenResponse {
  // The counter is raised before use, so a fresh state starts with at-1 and rt-1. It must not be
  // set back while old tokens remain, or a new token would overwrite the user name of an old one.
  const number = ++state.issuedTokens;
  const tokens = { access_token: `at-${number}`, refresh_token: `rt-${number}`, expires_in: 3600 };
  state.accessTokens[tokens.access_token] = userName;
  state.refreshTokens[tokens.refresh_token] = userName;
  return tokens;
}

/** The account behind a user name and its password. Three wrong ones lock it. */
export function checkPassword(state: State, userName: string | null, password: string | null): Account {
  const account = accountOf(state, userName ?? '') ?? refuse({ error: 'unknown_user' });
  // A refusal already on the account comes before the password check, so even the right password
  // does not get past a lock.
  if (account.refusal) return refuse(account.refusal);
  if (account.password === password) {
    // A right password clears the count, so only wrong ones in a row add up to a lock.
    account.wrongPasswords = 0;
    return account;
  }
  // Starting from no count, the first wrong password leaves 3 - 1 = 2 attempts and the second
  // leaves 1. The third leaves 0 and stores the refusal on the account, which later calls meet
  // above.
  account.wrongPasswords = (account.wrongPasswords ?? 0) + 1;
  const remainingLoginAttempts = passwordsBeforeLock - account.wrongPasswords;
  if (remainingLoginAttempts === 0) {
    account.refusal = { error: 'access_denied', lockOutInterval: '00:15:00' };
    return refuse(account.refusal);
  }
  return refuse({ error: 'invalid_grant', remainingLoginAttempts, defaultLockOutTime: '00:15:00' });
}

type Grant = (state: State, form: URLSearchParams) => Account;

const fromOutside: Grant = (state, form) =>
  accountOf(state, state.outsideTokens[form.get('token') ?? '']) ?? refuse({ error: 'unknown_user' });

const grants: Partial<Record<string, Grant>> = {
  [GrantType.Password]: (state, form) => {
    const account = checkPassword(state, form.get('username'), form.get('password'));
    // With the feature on, a right password alone is still refused and the client has to come back
    // with the two-factor grant. A form that names a user to impersonate passes here, but then has
    // to come from an administrator.
    const needsCode = isFeatureOn(state, FeatureName.EnableTwoFactorAuthentification);
    // Without the refusal a client could leave the second step out.
    if (needsCode && !form.get('impersonateUserId')) return refuse({ error: 'two_factor_required' });
    return account;
  },
  [GrantType.TwoFactorAuthentication]: (state, form) => {
    const account = accountOf(state, form.get('username') ?? '') ?? refuse({ error: 'unknown_user' });
    // checkCode gives a refusal for a wrong code and nothing for a right one. The prefix keeps
    // sign-in codes apart from those sent to a phone.
    const wrongCode = checkCode(state, `sign-in ${account.user.id}`, form.get('token'));
    return wrongCode ? refuse(wrongCode) : account;
  },
  [GrantType.SmsToken]: (state, form) => {
    const phone = form.get('username') ?? '';
    // The code is checked before the account is looked up, so an unknown phone number is only
    // reported to someone with a valid code.
    const wrongCode = checkCode(state, `phone ${phone}`, form.get('token'));
    if (wrongCode) return refuse(wrongCode);
    return accountOfPhone(state, phone) ?? refuse({ error: 'unknown_user' });
  },
  [GrantType.ExternalAuthentication]: fromOutside,
  [GrantType.IdToken]: fromOutside,
  /** Each refresh token serves once. */
  [GrantType.RefreshToken]: (state, form) => {
    const token = form.get('refresh_token') ?? '';
    // The name must be read before the entry is deleted. The token is spent even if the request is
    // refused afterwards, for example by a failed impersonation.
    const account = accountOf(state, state.refreshTokens[token]);
    delete state.refreshTokens[token];
    return account ?? refuse({ error: 'invalid_grant' });
  },
};

export function answerTokenRequest(state: State, form: URLSearchParams): TokenResponse {
  const grantType = form.get('grant_type') ?? '';
  const grant = grants[grantType] ?? refuse({ error: 'unsupported_grant_type' });
  const account = impersonated(state, grant(state, form), form.get('impersonateUserId'));
  const tokens = issueTokens(state, account);
  return grantType === GrantType.ExternalAuthentication ? { ...tokens, redirect_url: '/promotions' } : tokens;
}

function impersonated(state: State, account: Account, userId: string | null): Account {
  if (!userId) return account;
  // Someone who is no administrator gets the same refusal as an administrator who names an unknown
  // user.
  const other = account.isAdministrator ? accountOfUser(state, userId) : undefined;
  return other ?? refuse({ error: 'invalid_portal' });
}
