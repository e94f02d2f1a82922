/*
 * Follows a signed-in session through renewal, expiry and sign-out. The tests begin signed in as
 * customer with an empty request log, then expire tokens on the server or move the browser's clock
 * and see how the page takes it. Expiring only the access token leaves one to renew with, while
 * expiring them all makes the renewal fail as well. Results are read from both sides: what the
 * page shows and stores, and what the sandbox received or still holds.
 */
import type { TokenResponse } from '#app/api/security/types';
import type { TokensState } from '../sandbox/security/tokens.ts';
import { expect, sendPassword, test } from './fixtures.ts';

// The log is emptied after the sign-in, not before, since the tests compare exact lists and counts
// of requests, and those of the sign-in would spoil them.
test.beforeEach(async ({ sandbox, signIn }) => {
  await signIn('customer');
  await sandbox.control('DELETE requests');
});

test('many refused requests lead to one renewal, and each is sent once more with the new token', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('POST tokens', { expire: 'access' });
  // Gives a second refusal beside that of security/user, so that two requests need the one
  // renewal.
  await sandbox.answer('cms/images', { status: 401 });
  await page.goto('/version');
  await expect(page.getByText('Storefront version')).toBeVisible();
  // The whole list is compared: a renewal for each refused request would show up as a second
  // entry.
  expect((await sandbox.requests('security/tokens')).map(({ body }) => body)).toEqual([
    'grant_type=refresh_token&scope=offline_access&refresh_token=rt-1',
  ]);
  for (const path of ['security/user', 'cms/images']) {
    const sent = await sandbox.requests(path);
    // Two entries for each path: the refused request with at-1 and its repeat with at-2. A third
    // try, or a repeat with the old token, would fail here.
    expect(sent.map(({ headers }) => headers['authorization'])).toEqual(['Bearer at-1', 'Bearer at-2']);
  }
});

test('a renewal that is refused ends on the sign-in page, which says why', async ({ page, sandbox }) => {
  await sandbox.control('POST tokens', { expire: 'all' });
  await page.goto('/version');
  await page.waitForURL('**/account/sign-in?returnUrl=/version');
  await expect(page.getByRole('button', { name: 'Login', exact: true })).toBeVisible();
  await expect(page.getByText('You were signed out because your session had run out')).toBeVisible();
  // Gives a late second renewal or redirect the time to happen, because the three checks below
  // look once and do not wait.
  await page.waitForLoadState('networkidle');
  expect(await page.evaluate(() => localStorage['bearer_token'])).toBeUndefined();
  expect(await sandbox.requests('security/tokens')).toHaveLength(1);
  expect(page.url()).toContain('/account/sign-in');
});

test('whoever signs in again comes back to the page where the session ended', async ({ page, sandbox }) => {
  await sandbox.control('POST tokens', { expire: 'all' });
  await page.goto('/orders');
  await page.waitForURL('**/account/sign-in?returnUrl=/orders');
  await sendPassword(page, 'customer');
  await expect(page).toHaveURL('/orders');
});

test('whoever was signed out overnight goes on with the order that he was writing', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH store-settings', { inactiveSessionTimeout: 30 });
  await page.clock.install();
  await page.goto('/checkout');
  await expect(page.getByRole('button', { name: 'Place order' })).toBeEnabled();
  await page.getByLabel('Purchase order number').fill('PO-77');
  await page.getByLabel('Message to the distributor').fill('Ring twice');
  // fastForward leaps ahead and fires each due timer at most once, like a device that wakes up,
  // whereas runFor would go through all the ticks between.
  await page.clock.fastForward('10:00:00');
  await expect(page.getByText('You were signed out because your session had run out')).toBeVisible();

  await sendPassword(page, 'customer');
  await expect(page).toHaveURL('/checkout');
  // Both fields were filled before the session ended and never sent, so the page must have kept
  // them across the sign-in.
  await expect(page.getByLabel('Purchase order number')).toHaveValue('PO-77');
  await expect(page.getByLabel('Message to the distributor')).toHaveValue('Ring twice');
});

test('a quantity typed before the device slept reaches the cart after the next sign-in', async ({
  page,
  sandbox,
}) => {
  const call = await sandbox.caller('customer');
  // Asks the server instead of the page, which may show a quantity that was not saved yet. An
  // empty cart gives undefined.
  const quantity = async () => (await call<{ items: { quantity: number }[] }>('GET cart')).items[0]?.quantity;
  await sandbox.control('PATCH store-settings', { inactiveSessionTimeout: 30 });
  await page.clock.install();
  await page.goto('/cart');
  // Keeps the change from being saved before the session ends; 99 times covers repeated tries as
  // well.
  await sandbox.answer('cart/items', { status: 503, times: 99 });
  await page.getByRole('button', { name: 'One more' }).first().click();
  await page.clock.fastForward('10:00:00');
  await expect(page.getByText('You were signed out because your session had run out')).toBeVisible();
  // One click stands for 24 pieces: the server still has 48 here and gets 72 after the next
  // sign-in.
  expect(await quantity()).toBe(48);
  // Must come before the sign-in, or the kept quantity would go on meeting the 503.
  await sandbox.control('DELETE answers');
  await sendPassword(page, 'customer');
  await expect(page).toHaveURL('/cart');
  // Runs the timers of the next five seconds at once, so that a delayed save does not have to be
  // waited for.
  await page.clock.runFor(5000);
  await expect.poll(quantity).toBe(72);
});

test('a sign-out ends the session on the server and takes the user’s data along', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { GoogleAnalytics: true });
  // Other makers' page scripts read the user there.
  const reportedUser = () =>
    page.evaluate(() => (window as unknown as { digitalData?: { user?: object } }).digitalData?.user);
  await page.goto('/orders');
  await expect(page.getByRole('banner')).toContainText('Bar One');
  await page.getByRole('navigation').getByRole('link', { name: 'Promotions' }).click();
  await expect(page).toHaveURL('/promotions');
  await expect.poll(reportedUser).toMatchObject({ companyType: 'Bar One' });
  // Read before the sign-out, which clears the storage; the values are needed below to look the
  // tokens up on the server.
  const tokens = await page.evaluate(() => JSON.parse(localStorage['bearer_token']) as TokenResponse);
  // Planted by hand so that there is a mark whose removal can be seen after the sign-out.
  await page.evaluate(() => (localStorage['change_language'] = '1'));
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL('/account/sign-in');
  expect(await page.evaluate(() => localStorage['change_language'])).toBeUndefined();
  await expect.poll(reportedUser).toBeUndefined();
  // The state lists tokens by their value, so undefined means that the server no longer knows
  // them. Emptying the browser's storage alone would not pass.
  const { accessTokens, refreshTokens } = await sandbox.control<TokensState>('GET state');
  expect(accessTokens[tokens.access_token]).toBeUndefined();
  expect(refreshTokens[tokens.refresh_token ?? '']).toBeUndefined();
});

test('a renewal without an answer leaves the user signed in, and where he is', async ({ page, sandbox }) => {
  await sandbox.control('POST tokens', { expire: 'access' });
  // A dropped answer is no refusal: with a refused renewal the user ends on the sign-in page, here
  // he must stay and be able to try again.
  await sandbox.answer('security/tokens', { drop: true, times: 9 });
  await page.goto('/version');
  const tryAgain = page.getByRole('button', { name: 'Try again' });
  await expect(tryAgain).toBeVisible();
  expect(page.url()).toContain('/version');

  await sandbox.control('DELETE answers');
  await tryAgain.click();
  await expect(page.getByText('Storefront version')).toBeVisible();
});
