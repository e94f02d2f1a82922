/*
 * Browser tests play sign-in through an outside identity provider, with Playwright routes
 * answering in the provider's place. Provider serves discovery, authorisation, token and logout
 * below one address, and start must finish before the page opens /signin-oidc. A visit for
 * authorisation leaves its query in signIns, and the token answer takes its nonce from the newest
 * one, so the redirect has to come before the token call. The sandbox learns both the settings and
 * the issued token, which ties that token to a user name.
 */
import type { Page, Route } from '@playwright/test';
import { expect, type Sandbox, test } from './fixtures.ts';

const authority = 'https://idp.test/tenant-1';
const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString('base64url');

/**
 * The script replaces the provider's page in the history, so a step back does not land on it.
 * JSON.stringify turns the address into a quoted script literal.
 */
const sendTo = (route: Route, address: string | null) =>
  route.fulfill({
    contentType: 'text/html',
    body: `<script>location.replace(${JSON.stringify(address)})</script>`,
  });

/** An identity provider where this user is signed in already, so that it sends the browser back at once. */
class Provider {
  readonly signIns: URLSearchParams[] = [];
  private readonly page: Page;
  private readonly sandbox: Sandbox;
  private readonly userName: string;

  constructor(page: Page, sandbox: Sandbox, userName: string) {
    this.page = page;
    this.sandbox = sandbox;
    this.userName = userName;
  }

  async start(): Promise<void> {
    // instance followed by tenantId gives the same address as authority, which the route below
    // covers. clientId has to equal the aud claim in giveTokens.
    const azureAdSettings = {
      enabled: true,
      authMode: 'B2B',
      instance: 'https://idp.test/',
      tenantId: 'tenant-1',
      clientId: 'c-1',
    };
    await this.sandbox.control('PATCH azure-ad-settings', azureAdSettings);
    await this.page.route(`${authority}/**`, (route) => {
      const url = new URL(route.request().url());
      // Sign-in is the fall-through: a path with none of these three endings counts as one and
      // adds to signIns, which the first test expects to hold one entry.
      if (url.pathname.endsWith('/openid-configuration')) return this.describeItself(route);
      if (url.pathname.endsWith('/token')) return this.giveTokens(route);
      if (url.pathname.endsWith('/logout'))
        return sendTo(route, url.searchParams.get('post_logout_redirect_uri'));
      return this.signIn(route, url.searchParams);
    });
  }

  private describeItself(route: Route): Promise<void> {
    const json = {
      issuer: authority,
      authorization_endpoint: `${authority}/authorize`,
      token_endpoint: `${authority}/token`,
      end_session_endpoint: `${authority}/logout`,
      jwks_uri: `${authority}/keys`,
    };
    return route.fulfill({ json });
  }

  /**
   * Code and state return in the fragment, as in /signin-oidc#code=code-1&state=abc. The state
   * goes back unchanged, because an OpenID client compares it with the one it sent.
   */
  private signIn(route: Route, query: URLSearchParams): Promise<void> {
    this.signIns.push(query);
    const answer = new URLSearchParams({ code: 'code-1', state: query.get('state') ?? '' });
    return sendTo(route, `${query.get('redirect_uri')}#${answer}`);
  }

  private async giveTokens(route: Route): Promise<void> {
    const now = Math.floor(Date.now() / 1000);
    const user = { sub: this.userName, oid: this.userName, tid: 'tenant-1' };
    // Without an earlier sign-in the nonce is undefined, and JSON.stringify then leaves the claim
    // out.
    const nonce = this.signIns.at(-1)?.get('nonce');
    const claims = { ...user, iss: authority, aud: 'c-1', nonce, iat: now, exp: now + 3600 };
    const id_token = `${encode({ alg: 'none' })}.${encode(claims)}.`;
    // The sandbox has to know the token before the browser receives it, since the page may pass it
    // on at once.
    await this.sandbox.control('PATCH state', { outsideTokens: { [id_token]: this.userName } });
    const json = {
      token_type: 'Bearer',
      scope: 'openid profile',
      expires_in: 3600,
      access_token: 'idp-1',
      id_token,
      client_info: encode({ uid: this.userName, utid: 'tenant-1' }),
    };
    await route.fulfill({ json });
  }
}

const glass = (page: Page) => page.getByRole('status').filter({ hasText: 'Loading' });

test('a user of the identity provider ends on the home page, and signs out there too', async ({
  page,
  sandbox,
}) => {
  const provider = new Provider(page, sandbox, 'customer');
  await provider.start();
  // Holding the exchange keeps the loading status on screen long enough to be seen; release then
  // lets the sign-in go on.
  await sandbox.hold('security/tokens');
  await page.goto('/signin-oidc');
  await expect(glass(page)).toBeVisible();
  await sandbox.release();
  await page.waitForURL('**/home');
  await expect(glass(page)).toBeHidden();
  expect(provider.signIns).toHaveLength(1);
  const [exchange] = await sandbox.requests('security/tokens');
  expect(exchange?.body).toMatch(/^grant_type=id_token&scope=offline_access&token=/);

  await page.goto('/login-failed');
  // The wait starts before the click, as a request sent earlier than the listener would be missed.
  const signOut = page.waitForRequest(`${authority}/logout?*`);
  await page.getByRole('button', { name: 'Back to sign-in' }).click();
  await signOut;
  await page.waitForURL('**/account/sign-in');
});

test('one whom the backend does not know ends on the sign-in page, which says so', async ({
  page,
  sandbox,
}) => {
  // The provider signs this user in as usual; it is the exchange with the backend that has to
  // fail.
  const provider = new Provider(page, sandbox, 'nobody');
  await provider.start();
  await page.goto('/signin-oidc');
  await page.waitForURL('**/account/sign-in');
  await expect(glass(page)).toBeHidden();
  await expect(page.getByRole('alert')).toContainText('Unknown User');
});

test('without an answer of the provider the user learns that nobody is signed in', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH azure-ad-settings', {
    enabled: true,
    authMode: 'B2B',
    instance: 'https://idp.test/',
  });
  // Even the discovery request is aborted, so the browser never leaves for the provider and the
  // page itself has to report the outcome.
  await page.route('https://idp.test/**', (route) => route.abort());
  await page.goto('/signin-oidc');
  await expect(page.getByRole('heading', { name: 'You are not signed in' })).toBeVisible();
});
