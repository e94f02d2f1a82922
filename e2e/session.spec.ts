import { expect, test } from './fixtures.ts';

test.beforeEach(async ({ sandbox, signIn }) => {
  await signIn('customer');
  await sandbox.control('DELETE requests');
});

test('many refused requests lead to one renewal, and each is sent once more with the new token', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('POST tokens', { expire: 'access' });
  await sandbox.answer('cms/images', { status: 401 });
  await page.goto('/version');
  await expect(page.getByText('Storefront version')).toBeVisible();
  expect((await sandbox.requests('security/tokens')).map(({ body }) => body)).toEqual([
    'grant_type=refresh_token&scope=offline_access&refresh_token=rt-1',
  ]);
  for (const path of ['security/user', 'cms/images']) {
    const sent = await sandbox.requests(path);
    expect(sent.map(({ headers }) => headers['authorization'])).toEqual(['Bearer at-1', 'Bearer at-2']);
  }
});

for (const status of [400, 401]) {
  test(`a renewal that is refused with ${status} ends on the sign-in page, and in silence`, async ({
    page,
    sandbox,
  }) => {
    await sandbox.control('POST tokens', { expire: 'all' });
    await sandbox.answer('security/tokens', { status, times: 9 });
    await page.goto('/version');
    await page.waitForURL('**/account/sign-in');
    await expect(page.getByRole('button', { name: 'Login', exact: true })).toBeVisible();
    await page.waitForLoadState('networkidle');
    expect(await page.evaluate(() => localStorage['bearer_token'])).toBeUndefined();
    expect(await sandbox.requests('security/tokens')).toHaveLength(1);
    expect(page.url()).toContain('/account/sign-in');
  });
}

test('a renewal without an answer leaves the user signed in, and where he is', async ({ page, sandbox }) => {
  await sandbox.control('POST tokens', { expire: 'access' });
  await sandbox.answer('security/tokens', { drop: true, times: 9 });
  await page.goto('/version');
  const tryAgain = page.getByRole('button', { name: 'Try again' });
  await expect(tryAgain).toBeVisible();
  expect(page.url()).toContain('/version');

  await sandbox.control('DELETE answers');
  await tryAgain.click();
  await expect(page.getByText('Storefront version')).toBeVisible();
});
