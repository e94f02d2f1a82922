import type { Page } from '@playwright/test';
import type { TokenResponse } from '#app/api/security/types';
import { expect, type Sandbox, test } from './fixtures.ts';

// Its cached replies would answer instead of the stand-in.
test.use({ serviceWorkers: 'block' });

/** Leaves a customer's tokens where the client keeps them; its first request then finds them expired. */
async function comeBackLater(page: Page, sandbox: Sandbox): Promise<void> {
  const body = new URLSearchParams({ grant_type: 'password', username: 'customer', password: 'Passw0rd!' });
  const url = `${sandbox.url}/storefrontapi/kav/security/tokens`;
  const tokens = (await (await fetch(url, { method: 'POST', body })).json()) as TokenResponse;
  await page.goto('/favicon.svg');
  await page.evaluate((text) => localStorage.setItem('bearer_token', text), JSON.stringify(tokens));
  await sandbox.control('DELETE requests');
  await sandbox.answer('settings', { status: 401 });
}

const storedToken = (page: Page) => page.evaluate(() => localStorage.getItem('bearer_token'));

test('an expired token is renewed without the user noticing', async ({ page, sandbox }) => {
  await comeBackLater(page, sandbox);
  await page.goto('/version');
  await expect(page.getByText('Storefront version')).toBeVisible();
  expect((await sandbox.requests('security/tokens')).map(({ body }) => body)).toEqual([
    'grant_type=refresh_token&scope=offline_access&refresh_token=rt-1',
  ]);
  const sent = await sandbox.requests('settings');
  expect(sent.map(({ headers }) => headers['authorization'])).toEqual(['Bearer at-1', 'Bearer at-2']);
});

for (const status of [400, 401]) {
  test(`a renewal that is refused with ${status} ends on the sign-in page, and in silence`, async ({
    page,
    sandbox,
  }) => {
    await comeBackLater(page, sandbox);
    await sandbox.answer('security/tokens', { status, times: 9 });
    await page.goto('/version');
    await page.waitForURL('**/account/sign-in');
    await page.waitForLoadState('networkidle');
    expect(await storedToken(page)).toBeNull();
    expect(await sandbox.requests('security/tokens')).toHaveLength(1);
    expect(page.url()).toContain('/account/sign-in');
  });
}

test('a renewal without an answer leaves the user signed in, and where he is', async ({ page, sandbox }) => {
  await comeBackLater(page, sandbox);
  await sandbox.answer('security/tokens', { drop: true, times: 9 });
  await page.goto('/version');
  await expect(page.getByText('Storefront version')).toBeVisible();
  expect(await storedToken(page)).toContain('at-1');
});
