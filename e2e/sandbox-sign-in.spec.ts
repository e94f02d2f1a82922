/*
 * Signs in at the sandbox over plain HTTP, without a page. One test spends the attempts at a
 * two-factor code; the other locks an account and opens it again with a new password. The sandbox
 * counts attempts from one request to the next, so each step relies on those before it.
 */
import type { AccountReply, TokenRefusal, TokenResponse } from '#app/api/security/types';
import { expect, type Sandbox, test } from './fixtures.ts';

/**
 * A form goes out without a header of its own, because `fetch` sets the content type for
 * URLSearchParams; JSON has to be declared. The status is handed back unchecked, since many
 * callers expect a refusal.
 */
const call = async <Reply>(sandbox: Sandbox, path: string, body: URLSearchParams | object) => {
  const isForm = body instanceof URLSearchParams;
  const response = await fetch(`${sandbox.url}/storefrontapi/kav/security/${path}`, {
    method: 'POST',
    body: isForm ? body : JSON.stringify(body),
    headers: isForm ? {} : { 'Content-Type': 'application/json' },
  });
  return { status: response.status, body: (await response.json()) as Reply };
};

/**
 * The joined type lets a caller read the fields of a success or of a refusal without telling them
 * apart first. Those that don't apply are simply absent.
 */
const tokens = (sandbox: Sandbox, form: Record<string, string>) =>
  call<TokenResponse & TokenRefusal>(sandbox, 'tokens', new URLSearchParams(form));

test('the server asks a two-factor user for a code, and blocks new ones after too many wrong ones', async ({
  sandbox,
}) => {
  await sandbox.control('PATCH features', { EnableTwoFactorAuthentification: true });
  const username = 'customer';
  const password = 'Passw0rd!';
  const withPassword = await tokens(sandbox, { grant_type: 'password', username, password });
  expect([withPassword.status, withPassword.body.error]).toEqual([400, 'two_factor_required']);

  const askForCode = () => call(sandbox, 'twofactor-authentication', { username, password, flowType: 'SMS' });
  const withCode = (token: string) =>
    tokens(sandbox, { grant_type: 'twofactor_authentication', username, password: token, token });
  await askForCode();
  expect((await withCode('123456')).body.access_token).toBe('at-1');
  // The first code was used up by signing in, so the wrong attempts are made against a new one.
  // They run one after another and count down from 3 to 0, after which no further code can be
  // requested.
  await askForCode();
  const left = [];
  for (let attempt = 0; attempt < 4; attempt++) {
    left.push((await withCode('111111')).body.totalVerificationAttemptsLeft);
  }
  expect(left).toEqual([3, 2, 1, 0]);
  expect(await askForCode()).toMatchObject({
    status: 400,
    body: {
      errors: ['Invalid_Generation_OTP_Attempt'],
      otpResponse: { totalAttemptsLeftForOtpGeneration: 0 },
    },
  });
});

test('a locked account opens again with a new password, for which a code entitles', async ({ sandbox }) => {
  const signIn = (username: string, password: string) =>
    tokens(sandbox, { grant_type: 'password', username, password });
  const refusals = [];
  for (let attempt = 0; attempt < 3; attempt++) {
    const { error, remainingLoginAttempts } = (await signIn('customer', 'wrong')).body;
    refusals.push([error, remainingLoginAttempts]);
  }
  // The third wrong password locks the account, and that answer no longer carries a count.
  expect(refusals).toEqual([
    ['invalid_grant', 2],
    ['invalid_grant', 1],
    ['access_denied', undefined],
  ]);
  // While the account is locked, even the right password is refused.
  expect((await signIn('customer', 'Passw0rd!')).status).toBe(400);

  await call(sandbox, 'forgot-password', { userName: 'customer' });
  const code = { userName: 'customer', token: '123456' };
  const { body: accepted } = await call<AccountReply>(sandbox, 'validate-phone-token', code);
  // The code isn't what resets the password: checking it yields a user id and another token, and
  // these two entitle to the change.
  const reset = { userId: accepted.userId, token: accepted.token, newPassword: 'N3wPassword' };
  expect((await call<AccountReply>(sandbox, 'reset-password', reset)).body.succeeded).toBe(true);
  expect((await signIn('customer', 'N3wPassword')).status).toBe(200);
  // The same token must not work a second time.
  expect((await call<AccountReply>(sandbox, 'reset-password', reset)).body.succeeded).toBe(false);
});
