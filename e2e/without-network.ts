import type { Page } from '@playwright/test';
import { expect, placeOrder } from './fixtures.ts';

export async function turnSwitch(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('switch', { name: 'Work online' }).press('Space');
}

export async function goOffline(page: Page): Promise<void> {
  await turnSwitch(page);
  await page
    .getByRole('dialog', { name: 'Ready to work offline' })
    .getByRole('button', { name: 'OK' })
    .click();
}

/**
 * Opens a page that has no network from its start, and gives the way back. Some browsers tell only open pages that the
 * driver has taken it away.
 */
export async function openWithoutNetwork(page: Page, url: string): Promise<() => Promise<void>> {
  await page.addInitScript(() => {
    let hasNetwork = false;
    Object.defineProperty(navigator, 'onLine', { get: () => hasNetwork });
    addEventListener('online', () => (hasNetwork = true), { capture: true });
  });
  await page.context().setOffline(true);
  await page.goto(url);
  return async () => {
    await page.context().setOffline(false);
    await page.evaluate(() => dispatchEvent(new Event('online')));
  };
}

export const goOnline = (page: Page) => page.getByRole('button', { name: /Go online|Send it now/ }).click();

export async function order(page: Page): Promise<void> {
  await placeOrder(page);
  await page.getByRole('button', { name: 'Save until I go online' }).click();
  await expect(page.getByText('Your order is saved on this device')).toBeVisible();
}

/** What of the carts without the network a page writes from now on. They belong to all tabs. */
export async function watchBaskets(page: Page): Promise<() => Promise<string[]>> {
  await page.evaluate(() => {
    const { setItem } = Storage.prototype;
    const written: string[] = [];
    Storage.prototype.setItem = function (key, value) {
      if (['left-baskets', 'offline_cart', 'products_buffer'].includes(key)) written.push(key);
      setItem.call(this, key, value);
    };
    Object.assign(window, { written });
  });
  return () => page.evaluate(() => (window as unknown as { written: string[] }).written);
}

export const isWaiting = (page: Page) => page.getByText('Orders waiting to be sent');

/** The background worker keeps some replies for hours only, and the others for days. */
export async function letTimePass(page: Page, time: 'hours' | 'days'): Promise<void> {
  const left = await page.evaluate(async (passed) => {
    const ended = passed === 'days' ? /:data:.*:cache$/ : /:data:(performance|freshness1).*:cache$/;
    const names = (await caches.keys()).filter((name) => ended.test(name));
    const kept = await Promise.all(names.map((name) => caches.open(name)));
    for (const cache of kept) for (const request of await cache.keys()) await cache.delete(request);
    return names.length;
  }, time);
  expect(left).toBeGreaterThan(0);
}
