/*
 * Opens the addresses that a link from elsewhere may carry and checks what becomes of the token,
 * outlet or target address in them. The tests prepare the sandbox and the page's routes first,
 * then open the address, and at the end compare what the page shows with the requests that the
 * sandbox has noted. That order matters: an answer held or replaced after the page has opened may
 * come too late for the request it is meant for. The bearer token in localStorage tells whose
 * session is running, and the count of sign-outs and token requests tells how it came about.
 */
import { expect, sendPassword, test } from './fixtures.ts';

test('a link with a token signs its user in and leaves no trace of the token', async ({ page, sandbox }) => {
  // Held, so that the page has to wait for its answer. Otherwise it might move on before the
  // loading status and the shortened address have been seen.
  await sandbox.hold('security/tokens');
  await page.goto('/external-authentication?TOKEN=outside-customer&UrlClicked=/orders');
  await expect(page.getByRole('status').filter({ hasText: 'Loading' })).toBeVisible();
  await expect(page).toHaveURL(`${sandbox.url}/external-authentication`);
  await sandbox.release();
  await page.waitForURL((url) => url.pathname !== '/external-authentication');
  const [grant] = await sandbox.requests('security/tokens');
  // The body is compared as text, so the order of the fields counts. The missing user name and
  // password are sent as the word null, and /orders from UrlClicked arrives encoded as %2Forders.
  expect(grant?.body).toBe(
    'grant_type=external_authentication&scope=offline_access&username=null&password=null&token=outside-customer&redirect_uri=%2Forders',
  );
  expect(await page.evaluate(() => localStorage['bearer_token'])).toContain('at-1');
});

for (const query of ['', '?token=too-old']) {
  test(`a link that signs nobody in leads to the sign-in page: "${query}"`, async ({
    page,
    sandbox,
    noSeriousViolations,
  }) => {
    await page.goto(`/external-authentication${query}`);
    await expect(page.getByRole('heading', { name: 'This link did not sign you in' })).toBeVisible();
    // A query has to lead to exactly one token request that is refused, and no query to none at
    // all.
    expect(await sandbox.requests('security/tokens')).toHaveLength(query ? 1 : 0);
    await noSeriousViolations();
    await page.getByRole('link', { name: 'Go to sign-in' }).click();
    await page.waitForURL('**/account/sign-in');
  });
}

test('a link replaces a running session only when the user says so', async ({
  page,
  sandbox,
  signIn,
  noSeriousViolations,
}) => {
  // Reads the storage anew at each call, since a value taken once would not show a session that
  // was replaced later.
  const token = () => page.evaluate(() => localStorage['bearer_token'] as string);
  await signIn('customer-one');
  await page.goto('/external-authentication?token=outside-customer');
  await expect(page.getByText('You are signed in as customer-one.')).toBeVisible();
  await noSeriousViolations();
  await page.getByRole('button', { name: 'Stay signed in as customer-one' }).click();
  await expect(page).toHaveURL('/home');
  expect(await token()).toContain('at-1');

  await page.goto('/external-authentication?token=outside-customer');
  // Without exact, the name would also match a longer one that contains it, such as one that ends
  // in customer-one.
  await page.getByRole('button', { name: 'Sign in as customer', exact: true }).click();
  await expect(page).toHaveURL('/promotions');
  // One sign-out, for the session that gave way. Staying signed in before must not have added
  // another.
  expect(await sandbox.requests('security/sign-out')).toHaveLength(1);
});

test('a sign-in does not go on to a link that signs somebody else in', async ({ page, sandbox }) => {
  // Encoded as a whole, so that the link with its own query stays inside returnUrl.
  const link = encodeURIComponent('/external-authentication?token=outside-customer');
  await page.goto(`/account/sign-in?returnUrl=${link}`);
  await sendPassword(page, 'customer-one');
  await expect(page).toHaveURL('/home');
  // The one request belongs to the password. A second would mean that the link had been followed
  // after all.
  expect(await sandbox.requests('security/tokens')).toHaveLength(1);
});

test('a link leaves its token neither in the address nor in a request', async ({ page, sandbox }) => {
  const addresses: string[] = [];
  // Listens before the page opens, to hear the first request too. That one carries the token in
  // its own address, so everything from "token=" on is cut off there, and what can still trip the
  // check below is the referer added behind it. A request without a referer adds the word
  // undefined, which does no harm.
  page.on('request', (request) =>
    addresses.push(request.url().replace(/token=.*/, '') + request.headers()['referer']),
  );
  await page.goto('/external-authentication?token=outside-customer');
  await page.waitForURL('**/promotions');
  expect(addresses.filter((address) => address.includes('token='))).toEqual([]);
  const [settings] = await sandbox.requests('settings');
  // Just the origin and a slash: neither the query nor the path of the link is passed on.
  expect(settings?.headers['referer']).toBe(`${sandbox.url}/`);
});

test('the page scripts of other makers never see the token of a link', async ({ page, sandbox }) => {
  await sandbox.control('PATCH features', { GoogleAnalytics: true });
  // The replaced script writes down the address at the moment it runs. The attribute keeps that
  // value even if the address changes afterwards, so a token seen too early would stay visible.
  await page.route('**/scripts/googleAnalytics.js', (route) =>
    route.fulfill({ contentType: 'text/javascript', body: 'document.body.dataset.seen = location.href' }),
  );
  await page.goto('/external-authentication?token=too-old');
  await expect(page.locator('body')).toHaveAttribute('data-seen', `${sandbox.url}/external-authentication`);
});

test("another system gets the customer's access token only when it is known", async ({
  page,
  sandbox,
  signIn,
}) => {
  const path = 'customer/access-token/redirect-url';
  const open = (address: string) =>
    page.goto(`/authentication-for-external-system?redirectUrl=${encodeURIComponent(address)}`);
  await signIn('customer');
  // Answered by the test itself, so no outside host is needed, and any path there shows the same
  // text.
  await page.route('https://games.example.test/**', (route) =>
    route.fulfill({ contentType: 'text/html', body: 'Games' }),
  );
  await open('https://evil.test/play');
  await expect(page.getByRole('heading', { name: 'This page cannot be opened' })).toBeVisible();
  // A page of the client itself opens as such: its scripts have no business with the token.
  await open(`${sandbox.url}/version`);
  await expect(page).toHaveURL('/version');
  await expect(page.getByText('Storefront version')).toBeVisible();
  // Asked before the known address is opened, because that one does send this request. The empty
  // list thus covers both addresses tried so far.
  expect(await sandbox.requests(path)).toEqual([]);

  await open('https://games.example.test/play');
  // Finding the frame by its referrer policy makes the policy part of the check: a frame without
  // it would not be found.
  const frame = page.frameLocator('iframe[referrerpolicy=no-referrer]');
  await expect(frame.getByText('Games')).toBeVisible();
  await expect(page.locator('iframe')).toHaveAttribute(
    'src',
    'https://games.example.test/play?access_token=at-1',
  );

  // The address opened next has just been accepted, so this time the refusal has to come from the
  // answer, which leads to an unknown host.
  await sandbox.answer(path, { status: 200, body: { redirectUrl: 'https://evil.test/' } });
  await open('https://games.example.test/play');
  await expect(page.getByRole('heading', { name: 'This page cannot be opened' })).toBeVisible();
});

for (const [screen, width] of [
  ['computer', 1400],
  ['phone', 390],
]) {
  test(`a link to the home page can name the outlet: ${screen}`, async ({ page, sandbox, signIn }) => {
    // In the table above strings and numbers share one type, hence the conversion.
    await page.setViewportSize({ width: Number(width), height: 800 });
    await signIn('customer');
    await page.goto('/?semId=1002');
    await expect(page.locator('.outlets__name')).toHaveText('Bar Two');
    await expect(page).toHaveURL('/home');
    // The last request decides, since the sign-in may have asked for another outlet before. The
    // address says 1002, the request out-2.
    expect((await sandbox.requests('outlets/current/*')).at(-1)?.path).toMatch(/out-2$/);
  });
}
