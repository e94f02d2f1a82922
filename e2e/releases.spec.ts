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

/** Has the background worker look for a release now. */
const hasFetchedRelease = (page: Page) =>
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
    expect(await hasFetchedRelease(page)).toBe(false);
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

  test('a portal opens the next one while nobody is at work in it', async ({ page }) => {
    const { server, port } = await startSandbox(0, { client, firstLanguage: 'en-US' });
    await page.clock.install();
    await page.goto(`http://localhost:${port}`);
    await sendPassword(page, 'distributor');
    await page.getByRole('link', { name: 'New orders' }).first().click();
    await page.evaluate(() => navigator.serviceWorker.ready);
    await page.reload();
    const search = page.getByRole('search').getByRole('textbox').first();
    await search.fill('CO');
    release(client);
    expect(await hasFetchedRelease(page)).toBe(true);
    await page.clock.runFor('12:00');
    await expect(search).toHaveValue('CO');

    await search.fill('');
    await page.clock.runFor('09:00');
    const openedRelease = page.locator('meta[name=release]');
    await expect(openedRelease).not.toHaveAttribute('content', /next/);
    await page.clock.runFor('02:00');
    await expect(openedRelease).toHaveAttribute('content', /next/);
    await expect(search).toBeVisible();
    server.closeAllConnections();
    server.close();
  });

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
