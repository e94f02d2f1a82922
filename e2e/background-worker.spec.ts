import { globSync, readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { expect, sendPassword, test } from './fixtures.ts';

test.use({ backgroundWorker: true });

/** The addresses that each group of replies holds. */
const cachedReplies = (page: Page) =>
  page.evaluate(async () => {
    const groups: Record<string, string[]> = {};
    for (const name of await caches.keys()) {
      const group = /:data:(\w+):cache$/.exec(name)?.[1];
      if (!group) continue;
      const requests = await (await caches.open(name)).keys();
      groups[group] = requests
        .map(({ url }) => new URL(url).pathname.replace('/storefrontapi/kav/', ''))
        .sort();
    }
    return groups;
  });

test('replies are cached by group, and a new server version clears those that may be stale', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/orders');
  await expect
    .poll(() => cachedReplies(page))
    .toMatchObject({
      performance: expect.arrayContaining(['security/user']),
      performance2d: expect.arrayContaining(['settings']),
      performance8h: expect.arrayContaining(['cms/images']),
      freshness: expect.arrayContaining(['account/settings']),
    });

  await sandbox.control('DELETE requests');
  // In one go, or the page that is still open notices the difference itself.
  await page.evaluate(() => {
    localStorage['storeFrontVersion'] = '3.0.0';
    location.reload();
  });
  await expect.poll(async () => (await sandbox.requests('security/user')).length).toBe(1);
  await expect(page).toHaveURL('/orders');
  expect(await page.evaluate(() => localStorage['storeFrontVersion'])).toBe('3.1.0');
});

test('own settings are not kept as they were before a change', async ({ page, signIn }) => {
  await signIn('customer');
  await page.goto('/profile?section=notifications');
  const isKept = async () => (await cachedReplies(page))['freshness']?.includes('account/settings');
  await expect.poll(isKept).toBe(true);
  await page.getByRole('switch', { name: 'Email' }).click();
  await expect.poll(isKept).toBe(false);
});

for (const [what, body] of [
  ['a refusal', { succeeded: false }],
  ['a maintenance page', '<!doctype html><title>Back soon</title>'],
  ['nothing', ''],
] as const) {
  test(`${what} in place of an answer holds up no later start`, async ({ page, sandbox, signIn }) => {
    await signIn('customer');
    for (const path of ['settings', 'security/user', 'fulfillment-centers']) {
      await sandbox.answer(path, { status: 200, body, times: 99 });
      await page.goto('/orders');
      await expect.poll(() => sandbox.requests(path)).not.toHaveLength(0);
      await sandbox.control('DELETE answers');
    }
    await page.goto('/orders');
    await expect(page.getByRole('banner')).toContainText('Bar One');
  });

  test(`the next request gets past ${what} in place of an answer`, async ({ page, sandbox }) => {
    await page.goto('/account/sign-in');
    // The page asks for the same itself.
    await page.waitForLoadState('networkidle');
    const ask = () =>
      page.evaluate(() => fetch('/storefrontapi/kav/azure-ad-settings?again').then((reply) => reply.text()));
    await sandbox.answer('azure-ad-settings', { status: 200, body });
    const answers = [await ask(), await ask()];
    expect(answers[0]).toBe(typeof body === 'string' ? body : JSON.stringify(body));
    expect(answers[1]).not.toBe(answers[0]);
  });
}

test('the home page shows what products cost now', async ({ page, sandbox, signIn }) => {
  await signIn('customer');
  const strip = page.locator('kav-product-strip');
  for (const [salePrice, shown] of [
    [54321, /543.21/],
    [65432, /654.32/],
  ] as const) {
    await sandbox.control('PATCH state', { products: { 'p-2': { salePrice } } });
    await page.goto('/home');
    await expect(strip.getByText(shown).first()).toBeVisible();
  }
});

test('a reply that is late for one user reaches neither the next one nor what is kept for him', async ({
  page,
  context,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/promotions');
  await expect(page.getByRole('banner')).toContainText('Bar One');
  const other = await context.newPage();
  await other.goto('/orders');
  await expect(other.getByRole('banner')).toContainText('Bar One');
  const openTemplates = (tab: Page) =>
    tab.getByRole('navigation').getByRole('link', { name: 'Templates' }).click();
  const delay = 4000;
  await sandbox.answer('order-templates', { delay });
  await openTemplates(page);
  await expect.poll(() => sandbox.requests('order-templates')).toHaveLength(1);
  await other.getByRole('button', { name: 'Settings' }).click();
  await other.getByRole('button', { name: 'Sign out' }).click();
  await sendPassword(other, 'customer-busy');
  await expect(page.getByRole('banner')).toContainText('Grand Hall');
  // Nothing shall come of it, so there is nothing to wait for.
  await other.waitForTimeout(delay);

  for (const tab of [other, page]) {
    await openTemplates(tab);
    await expect(tab.getByText('No templates yet')).toBeVisible();
  }
});

test('a reply that is out of date before it arrives is not kept', async ({ page, sandbox, signIn }) => {
  await signIn('customer');
  await page.goto('/orders');
  await expect(page.getByRole('banner')).toContainText('Bar One');
  await sandbox.answer('order-templates*', { delay: 3000 });
  const isKept = await page.evaluate(async () => {
    const path = '/storefrontapi/kav/order-templates?late=1';
    const { access_token } = JSON.parse(localStorage['bearer_token'] as string) as { access_token: string };
    const reply = fetch(path, { headers: { Authorization: `Bearer ${access_token}` } });
    await new Promise((done) => setTimeout(done, 1000));
    new BroadcastChannel('forgotten-replies').postMessage(['order-templates']);
    await reply;
    // Nothing shall come of it, so there is nothing to wait for.
    await new Promise((done) => setTimeout(done, 2000));
    return Boolean(await caches.match(path, { ignoreVary: true }));
  });
  expect(isKept).toBe(false);
});

/** Tells the page that a newer client is ready, and answers how that was noted. */
const announceNewClient = (page: Page) =>
  page.evaluate(() => {
    const message = new MessageEvent('message', { data: { type: 'VERSION_READY' } });
    navigator.serviceWorker.dispatchEvent(message);
    return localStorage['New_Version_Update'] as unknown;
  });

test('a new version of the client is noted for the next page load', async ({ page }) => {
  await page.goto('/account/sign-in');
  await expect.poll(() => announceNewClient(page)).toBe('AVAILABLE');
});

test('a part is paid with a new client as it was chosen with the one before', async ({
  page,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH features', {
    EnableMultiplePaymentProvider: true,
    OrderPaymentsProcessing: true,
  });
  await sandbox.control('PATCH store-settings', { partialPaymentsEnabled: true });
  await signIn('customer-one');
  await page.goto('/orders');
  const payFirst = page.getByRole('button', { name: 'Pay now' }).first();
  await expect(payFirst).toBeVisible();
  await expect.poll(() => announceNewClient(page)).toBe('AVAILABLE');
  await payFirst.click();
  await page.getByRole('textbox', { name: 'Amount' }).fill('100,50');
  await page.getByRole('button', { name: 'Go on to payment' }).click();
  const dialog = page.getByRole('dialog', { name: 'Payment' });
  await dialog.getByText('Pay online').click();
  await dialog.getByRole('button').last().click();
  await expect(page).toHaveURL(/\/gateway\//);
  const started = await sandbox.requests('orders/payments/process');
  expect(started).toMatchObject([{ query: { amount: '100.5', selectedPaymentCode: 'ONLINE' } }]);
});

test('no file that browsers keep for good has the name from before the build changed it', () => {
  const { outputs } = JSON.parse(readFileSync('dist-stats.json', 'utf8')) as { outputs: object };
  const kept = globSync('{main,chunk,styles}-*.{js,css}', { cwd: 'dist' });
  expect(kept.length).toBeGreaterThan(2);
  expect(kept.filter((file) => file in outputs)).toEqual([]);
});

/** How many files of texts the browser holds in the language of the page, which shall be all that it holds. */
const keptTexts = (page: Page) =>
  page.evaluate(async () => {
    const opened = await Promise.all((await caches.keys()).map((name) => caches.open(name)));
    const requests = (await Promise.all(opened.map((cache) => cache.keys()))).flat();
    const languages = requests.flatMap(({ url }) => /localizations\/(\w+-\w+)/.exec(url)?.[1] ?? []);
    return languages.every((language) => language === 'en-US') ? languages.length : NaN;
  });

test('the client opens without a network', async ({ page, context, signIn }) => {
  await signIn('customer');
  const menu = page.getByRole('navigation', { name: 'Main pages' });
  await page.goto('/orders');
  await expect(menu).toContainText('My orders', { timeout: 15_000 });
  await expect.poll(() => keptTexts(page), { timeout: 15_000 }).toBeGreaterThan(20);
  await context.setOffline(true);
  // The browser forgets to tell a new page that its network is only switched off for the test.
  await page.addInitScript(() => Object.defineProperty(navigator, 'onLine', { value: false }));
  for (const path of ['/order-templates', '/brands/Radler 0.0']) {
    await page.goto(path);
    await expect(menu).toContainText('My orders', { timeout: 15_000 });
  }
  // The placeholder stands for each picture that is missing.
  const placeholder = () => fetch('/assets/static/images/product-placeholder.svg').then(({ ok }) => ok);
  expect(await page.evaluate(placeholder)).toBe(true);
});

test('pages open, and changes are sent, also on a device that is full', async ({
  page,
  context,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/home');
  const device = await context.newCDPSession(page);
  await device.send('Storage.overrideQuotaForOrigin', { origin: sandbox.url, quotaSize: 1 });
  await page.goto('/profile?section=notifications');
  await page.getByRole('switch', { name: 'Email' }).click();
  await expect
    .poll(() => sandbox.requests('account/settings'))
    .toContainEqual(expect.objectContaining({ method: 'PUT' }));
});

test('offers in view are read from the server again, though the background worker keeps them for an hour', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer-one');
  await page.clock.install();
  await page.goto('/promotions');
  const offers = page.locator('kav-promotion-card');
  await expect(offers.first()).toBeVisible();
  await sandbox.control('DELETE requests');
  await page.clock.runFor('11:00');
  await expect.poll(() => sandbox.requests('marketing/promotions'), { timeout: 8000 }).toHaveLength(1);
  await expect(offers.first()).toBeVisible();
});
