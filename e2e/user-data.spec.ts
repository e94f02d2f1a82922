import { chooseOutlet, expect, outletChooser, test } from './fixtures.ts';

test('a sign-in loads the user for the own outlet and ends on the page asked for, without a detour', async ({
  page,
  sandbox,
}) => {
  await page.goto('/orders');
  await page.getByRole('textbox', { name: 'Username' }).fill('customer');
  await page.getByRole('textbox', { name: 'Password' }).fill('Passw0rd!');
  await sandbox.hold('outlets/current/out-1');
  const visited: string[] = [];
  page.on('framenavigated', (frame) => visited.push(new URL(frame.url()).pathname));
  await page.getByRole('button', { name: 'Login', exact: true }).click();

  await expect.poll(() => sandbox.requests('outlets/current/out-1')).toHaveLength(1);
  expect(await sandbox.requests('store-settings')).toEqual([]);
  await sandbox.release();
  await expect(page).toHaveURL('/orders');
  expect(visited).toEqual(['/orders']);
  expect(await page.evaluate(() => localStorage['company_id'])).toBe('SEM-1001');
});

test('a session left open yesterday ends before anything is loaded for it', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  await page.addInitScript(() => (localStorage['lastAction'] = String(Date.now() - 24 * 60 * 60 * 1000)));
  await page.goto('/orders');
  await expect(page).toHaveURL('/account/sign-in?returnUrl=/orders');
  await page.waitForLoadState('networkidle');
  expect(await sandbox.requests('cart')).toEqual([]);
  expect(await sandbox.requests('security/tokens')).toHaveLength(1);
});

for (const storage of ['usable', 'closed'] as const) {
  test(`another outlet brings its own data; the browser's cache storage is ${storage}`, async ({
    page,
    sandbox,
    signIn,
  }) => {
    await signIn('customer');
    await page.addInitScript((isClosed) => {
      if (isClosed) CacheStorage.prototype.keys = () => Promise.reject(new DOMException('', 'SecurityError'));
    }, storage === 'closed');
    await page.goto('/orders');
    const chooser = outletChooser(page);
    await expect(chooser).toContainText('Bar One');
    await page.waitForLoadState('networkidle');
    await page.evaluate(() => (localStorage['fulfillment_center'] = '{"id":"ffc-1","storeId":"store-1"}'));
    await sandbox.control('DELETE requests');

    await chooseOutlet(page, 'Bar Two');
    await expect(page).toHaveURL('/home');
    await expect(chooser).toContainText('Bar Two');
    await expect.poll(() => sandbox.requests('cart')).toHaveLength(1);
    // Any page also reads orders in the background, for a day without the network.
    const requests = (await sandbox.requests('*')).filter(({ query }) => !query['startDate']);
    const paths = requests.map(({ path }) => path.replace('/storefrontapi/kav/', ''));
    expect(paths.slice(0, 3)).toEqual(['outlets/current/out-2', 'settings', 'security/user']);
    expect(await page.evaluate(() => localStorage['fulfillment_center'])).toBeUndefined();
  });
}
