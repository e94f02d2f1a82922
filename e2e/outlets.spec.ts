import type { Page } from '@playwright/test';
import type { CartState } from '../sandbox/areas/cart.ts';
import type { Cart } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import { type Call, expect, type Sandbox, sendPassword, test } from './fixtures.ts';

/** What the server's baskets hold. */
async function baskets(sandbox: Sandbox): Promise<Record<string, string[]>> {
  const { carts } = await sandbox.control<Pick<CartState, 'carts'>>('GET state');
  const written = Object.entries(carts).map(([outlet, { lines }]) => [
    outlet.replace('/store-1', ''),
    lines.map(({ productId, quantity }) => `${productId}: ${quantity}`),
  ]);
  return Object.fromEntries(written) as Record<string, string[]>;
}

const chooser = (page: Page) => page.getByRole('button', { name: 'Ordering for' });

async function choose(page: Page, name: string): Promise<void> {
  await chooser(page).click();
  await page.getByRole('button', { name }).click();
}

const placeOrder = (page: Page) => page.getByRole('button', { name: 'Place order' });

test.describe('two devices of one user, at work for two outlets', () => {
  let phone: Page;

  test.beforeEach(async ({ browser, page, sandbox, signIn }) => {
    await signIn('customer');
    await page.goto('/checkout');
    await expect(chooser(page)).toContainText('Bar One');
    const device = await browser.newContext({ serviceWorkers: 'block' });
    phone = await device.newPage();
    await phone.goto(`${sandbox.url}/account/sign-in`);
    await sendPassword(phone, 'customer');
    await choose(phone, 'Bar Two');
    await expect(chooser(phone)).toContainText('Bar Two');
    await phone.waitForLoadState('networkidle');
  });

  /**
   * Then both baskets are alike, and nothing but the outlet tells one from the other. What the phone still read would turn
   * the server back in the middle of the next step, and so may the page before it.
   */
  async function fillAndPutAwayPhone(call: Call): Promise<void> {
    await phone.goto('about:blank');
    await expect(async () => {
      await call('GET outlets/current/out-2');
      const filled = await call<Cart>('PUT cart/items', [{ productId: 'p-1', quantity: 48 }]);
      expect(filled.outletId).toBe('out-2');
    }).toPass();
  }

  test.afterEach(() => phone.context().close());

  test('each orders for the outlet that it names, from its basket', async ({ page, sandbox }) => {
    const call = await sandbox.caller('customer');
    await fillAndPutAwayPhone(call);
    await placeOrder(page).click();
    await expect(page).toHaveURL('/thank-you/CO1101');
    expect(await call<Order>('GET orders/CO1101')).toMatchObject({ outletId: 'out-1' });
    expect(await baskets(sandbox)).toEqual({ 'out-1': [], 'out-2': ['p-1: 48'] });

    await phone.goto(`${sandbox.url}/checkout`);
    await expect(chooser(phone)).toContainText('Bar Two');
    await placeOrder(phone).click();
    await expect(phone).toHaveURL(/thank-you.CO1102/);
    expect(await call<Order>('GET orders/CO1102')).toMatchObject({ outletId: 'out-2' });
    expect(await baskets(sandbox)).toEqual({ 'out-1': [], 'out-2': [] });
  });

  test('what is changed is the basket that the page shows', async ({ page, sandbox }) => {
    const call = await sandbox.caller('customer');
    await fillAndPutAwayPhone(call);
    await page.goto('/cart');
    const basket = page.locator('main');
    await basket.getByRole('button', { name: 'One more' }).click();
    await expect.poll(() => baskets(sandbox)).toEqual({ 'out-1': ['p-1: 72'], 'out-2': ['p-1: 48'] });

    await call('GET outlets/current/out-2');
    await basket.getByRole('button', { name: /^Remove/ }).click();
    await page.getByRole('dialog').getByRole('button', { name: 'Remove' }).click();
    await expect.poll(() => baskets(sandbox)).toEqual({ 'out-1': [], 'out-2': ['p-1: 48'] });
  });

  test('what is offered to order again is what the named outlet has ordered', async ({ page }) => {
    const main = page.locator('main');
    await page.getByRole('link', { name: 'Home' }).first().click();
    await expect(main.getByRole('link', { name: 'Order CO1100' })).toBeVisible();
    await choose(phone, 'Bar One');
    await choose(phone, 'Bar Two');
    await expect(chooser(phone)).toContainText('Bar Two');
    await phone.waitForLoadState('networkidle');
    await page.getByRole('link', { name: 'My orders' }).first().click();
    await expect(main).toContainText('CO1100');
    await expect(main).not.toContainText('CO1080');
  });
});

test('a reload goes on with a choice that the server is slow about', async ({ page, sandbox, signIn }) => {
  await signIn('customer');
  await page.goto('/orders');
  await expect(chooser(page)).toContainText('Bar One');
  await page.waitForLoadState('networkidle');
  await sandbox.hold('outlets/current/out-2');
  await choose(page, 'Bar Two');
  await expect.poll(() => sandbox.requests('outlets/current/out-2')).toHaveLength(1);
  await page.reload();
  await expect(chooser(page)).toContainText('Bar Two');
  await sandbox.release();
  const call = await sandbox.caller('customer');
  expect(await call('GET cart')).toMatchObject({ outletId: 'out-2' });
});
