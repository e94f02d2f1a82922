import {
  cpSync,
  globSync,
  mkdtempSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  truncateSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { basename, join } from 'node:path';
import type { Page } from '@playwright/test';
import { renewHeaders } from '../tools/headers.ts';
import { listFilesForWorker } from '../tools/worker-files.ts';
import { startSandbox } from '../sandbox/server.ts';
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

/** Gives all scripts new names, and itself one, as a release does. */
function release(client: string): void {
  const scripts = globSync(`${client}/{main,chunk,rare}-*.js`).map((script) => basename(script, '.js'));
  for (const file of [`${client}/index.html`, ...globSync(`${client}/*.js`)]) {
    const content = readFileSync(file, 'utf8');
    writeFileSync(
      file,
      content.replace(new RegExp(`${scripts.join('|')}|name="release" content="`, 'g'), '$&-next'),
    );
  }
  for (const script of scripts) renameSync(`${client}/${script}.js`, `${client}/${script}-next.js`);
  listFilesForWorker(client);
}

test.describe('after a release', () => {
  test.use({ backgroundWorker: false, serviceWorkers: 'allow' });
  let client: string;
  test.beforeEach(() => {
    client = mkdtempSync(join(tmpdir(), 'client-'));
    cpSync('dist', client, { recursive: true });
  });
  test.afterEach(() => rmSync(client, { recursive: true }));

  test('that has arrived only in part, the client before it opens with and without a network', async ({
    page,
    context,
  }) => {
    const { server, port } = await startSandbox(0, { client, firstLanguage: 'en-US' });
    const url = `http://localhost:${port}/account/sign-in`;
    await page.goto(url);
    await page.evaluate(() => navigator.serviceWorker.ready);
    await page.reload();
    await expect(page.getByLabel('Username')).toBeVisible();
    release(client);
    for (const script of globSync(`${client}/chunk-*.js`).slice(1)) rmSync(script);
    const lookForRelease = () =>
      page.evaluate(async () => {
        const { active } = await navigator.serviceWorker.ready;
        const answered = new Promise((done) =>
          navigator.serviceWorker.addEventListener('message', ({ data }) => {
            if (data.type === 'OPERATION_COMPLETED') done(data.result);
          }),
        );
        active?.postMessage({ action: 'CHECK_FOR_UPDATES', nonce: 1 });
        return answered;
      });
    expect(await lookForRelease()).toBe(false);
    await page.close();
    const openNext = async () => {
      const next = await context.newPage();
      await next.goto(url);
      await expect(next.getByLabel('Username')).toBeVisible();
      await expect(next.locator('meta[name=release]')).not.toHaveAttribute('content', /next/);
    };
    await openNext();
    server.closeAllConnections();
    server.close();
    await openNext();
  });

  test('that throws at start, the page says so, and opens the release before as soon as that is back', async ({
    page,
  }) => {
    const { server, port } = await startSandbox(0, { client, firstLanguage: 'en-US' });
    await page.addInitScript(() => (localStorage['current-language'] = 'cs-CZ'));
    await page.clock.install();
    const open = async () => {
      await page.goto(`http://localhost:${port}/account/sign-in`);
      // Nothing tells when the worker is done, which looks for releases a moment after each page.
      await page.evaluate(() => navigator.serviceWorker.ready);
    };
    await open();
    await open();
    release(client);
    const [main = ''] = globSync(`${client}/main-*.js`);
    writeFileSync(main, 'throw new Error("No customer can start this release.")');
    listFilesForWorker(client);
    const notice = page.getByRole('status');
    await expect(async () => {
      await open();
      await expect(notice).toContainText('Chyba je na naší straně', { timeout: 6000 });
    }).toPass();
    await expect(notice.getByRole('link')).toHaveAttribute('href', 'tel:800-123-456');

    cpSync('dist', client, { recursive: true });
    await expect(async () => {
      await page.clock.runFor('01:00');
      const signIn = page.getByRole('button', { name: 'Přihlásit se', exact: true });
      await expect(signIn).toBeVisible({ timeout: 3000 });
    }).toPass({ timeout: 30_000 });
    server.closeAllConnections();
    server.close();
  });

  for (const scripts of ['main', 'chunk']) {
    test(`whose ${scripts} scripts have arrived in half, the next try asks for them anew`, async ({
      page,
    }) => {
      for (const script of globSync(`${client}/${scripts}-*.js`))
        truncateSync(script, Math.floor(statSync(script).size / 2));
      const { server, port } = await startSandbox(0, { client, firstLanguage: 'en-US' });
      await page.goto(`http://localhost:${port}/account/sign-in`);
      const tryAgain = page.getByRole('button', { name: 'Try again' });
      await expect(tryAgain).toBeVisible();
      cpSync('dist', client, { recursive: true });
      const opened = page.waitForEvent('load');
      await tryAgain.click();
      await opened;
      // The last code that a visitor needs brings the worker.
      await page.evaluate(() => navigator.serviceWorker.ready);
      await expect(page.getByLabel('Username')).toBeVisible();
      await expect(tryAgain).toBeHidden();
      server.closeAllConnections();
      server.close();
    });
  }

  for (const hasWorker of [true, false]) {
    test(`a page left open ${hasWorker ? 'with' : 'without'} a worker opens the next one afresh`, async ({
      page,
    }) => {
      const { server, port } = await startSandbox(0, { client, firstLanguage: 'en-US' });
      await page.clock.install();
      if (!hasWorker) await page.route('**/sw-main.js', (route) => route.abort());
      await page.goto(`http://localhost:${port}`);
      if (hasWorker) {
        await page.evaluate(() => navigator.serviceWorker.ready);
        await page.reload();
      }
      await expect(page.getByLabel('Username')).toBeVisible();
      release(client);
      await page.clock.fastForward('01:00:00');
      await sendPassword(page, 'distributor');
      await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
      await expect(page).toHaveURL(/distributor/);
      server.closeAllConnections();
      server.close();
    });
  }

  test('the way to the checkout takes the page that lets a new payment provider through', async ({
    page,
  }) => {
    const deploy = (...paymentPages: string[]) => {
      writeFileSync(join(client, 'deployment.json'), JSON.stringify({ paymentPages }));
      renewHeaders(client);
    };
    deploy('https://old.example.test');
    const { server, port } = await startSandbox(0, { client, firstLanguage: 'en-US' });
    const url = `http://localhost:${port}`;
    const policy = async () => (await page.reload())?.headers()['content-security-policy'];
    await page.goto(url);
    await page.evaluate(() => navigator.serviceWorker.ready);
    await sendPassword(page, 'customer');
    await expect(page).toHaveURL(`${url}/home`);
    expect(await policy()).toContain("form-action 'self' https://old.example.test;");

    deploy('https://new.example.test');
    await page.reload();
    await page.getByRole('link', { name: 'Basket' }).click();
    await expect
      .poll(() => page.evaluate(() => localStorage['New_Version_Update'] as unknown), { timeout: 30_000 })
      .toMatch(/AVAILABLE|UPDATED/);
    const opened = page.waitForResponse((response) => response.request().isNavigationRequest());
    await page.getByRole('button', { name: 'Checkout' }).click();
    expect((await opened).headers()['content-security-policy']).toContain('https://new.example.test;');
    await expect(page.getByRole('button', { name: 'Place order' })).toBeVisible();
    server.closeAllConnections();
    server.close();
  });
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
