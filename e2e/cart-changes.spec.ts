import type { Page } from '@playwright/test';
import type { CartLineUpdate } from '#app/api/carts/types';
import { expect, type Sandbox, test } from './fixtures.ts';

type Change = Pick<CartLineUpdate, 'productId' | 'quantity'>;

const emptyBuffer = { processing: [], pending: [], changedItems: [] };

/** Changes that were made just before the page is opened. */
const leave = (page: Page, buffer: { processing?: Change[]; pending?: Change[] }) =>
  page.addInitScript(
    (left) => {
      if (sessionStorage['isLeft']) return;
      sessionStorage['isLeft'] = 'once';
      localStorage['products_buffer'] = JSON.stringify(left);
    },
    {
      ...emptyBuffer,
      ...buffer,
    },
  );

const stored = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem('products_buffer') ?? 'null') as unknown);

async function sentCarts(sandbox: Sandbox): Promise<string[]> {
  const requests = await sandbox.requests('cart/items');
  return requests.map(({ body }) =>
    (body as Change[])
      .map(({ productId, quantity }) => `${productId}:${quantity}`)
      .sort()
      .join(' '),
  );
}

/** What the server's cart holds of the lager, in crates. */
async function cratesInCart(sandbox: Sandbox): Promise<number> {
  const { carts } = await sandbox.control<{ carts: Record<string, { lines: Change[] }> }>('GET state');
  const line = carts['out-1/store-1']?.lines.find(({ productId }) => productId === 'p-1');
  return (line?.quantity ?? 0) / 24;
}

const lager = (page: Page) =>
  page.locator('main kav-product').filter({ hasText: 'Brevanto Lager 0.5' }).first();

async function type(page: Page, crates: number): Promise<void> {
  const quantity = lager(page).getByRole('textbox');
  await quantity.click();
  await quantity.pressSequentially(String(crates));
  await quantity.press('Enter');
}

test.beforeEach(({ signIn }) => signIn('customer'));

test('changes that an earlier page has left reach the server once, beside the lines that are there', async ({
  page,
  sandbox,
}) => {
  await sandbox.answer('cart', { method: 'GET', delay: 2000 });
  await leave(page, {
    processing: [{ productId: 'p-2', quantity: 40 }],
    pending: [
      { productId: 'p-3', quantity: 1 },
      { productId: 'p-2', quantity: 60 },
    ],
  });
  await page.goto('/orders');
  await expect.poll(() => sentCarts(sandbox)).toEqual(['p-1:48 p-2:60 p-3:1']);
  await expect.poll(() => stored(page)).toEqual(emptyBuffer);
});

test('a change that the server could not take arrives without a reload', async ({ page, sandbox }) => {
  await sandbox.answer('cart/items', { method: 'PUT', status: 503 });
  await leave(page, { pending: [{ productId: 'p-1', quantity: 72 }] });
  await page.goto('/orders');
  await expect.poll(() => sentCarts(sandbox)).toEqual(['p-1:72', 'p-1:72']);
  await expect.poll(() => stored(page)).toEqual(emptyBuffer);
});

test('a number that is being typed counts also when the page is loaded anew', async ({ page, sandbox }) => {
  await page.goto('/cart');
  await page.locator('main kav-product').getByRole('textbox').first().click();
  await page.keyboard.type('7');
  await page.reload();
  await expect.poll(() => sentCarts(sandbox)).toEqual(['p-1:168']);
});

test('a change without an answer is sent again by the next page, once', async ({ page, sandbox }) => {
  await sandbox.answer('cart/items', { method: 'PUT', delay: 60_000 });
  await leave(page, { pending: [{ productId: 'p-1', quantity: 72 }] });
  await page.goto('/orders');
  await expect.poll(() => sentCarts(sandbox)).toHaveLength(1);
  await page.reload();
  await expect.poll(() => stored(page)).toEqual(emptyBuffer);
  expect(await sentCarts(sandbox)).toEqual(['p-1:72', 'p-1:72']);
});

test('a user who leaves is asked about a change that waits, and then it reaches nobody’s cart', async ({
  page,
  sandbox,
}) => {
  await sandbox.hold('cart', { method: 'GET' });
  await leave(page, { pending: [{ productId: 'p-1', quantity: 72 }] });
  await page.goto('/orders');
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await page.getByRole('button', { name: 'Go on without them' }).click();
  await expect(page).toHaveURL('/account/sign-in');
  await sandbox.release();
  expect(await stored(page)).toBeNull();

  const tokens = JSON.stringify(await sandbox.tokensOf('customer-one'));
  await page.evaluate((value) => (localStorage['bearer_token'] = value), tokens);
  await page.goto('/orders');
  await expect(page.getByRole('link', { name: 'Basket' })).toBeVisible();
  await page.waitForLoadState('networkidle');
  expect(await sentCarts(sandbox)).toEqual([]);
  expect(await stored(page)).toBeNull();
});

test('a product that was added by mistake leaves again before the server has answered', async ({
  page,
  sandbox,
}) => {
  await page.goto('/brands/all');
  const quantity = page
    .locator('main kav-product')
    .filter({ hasText: 'Pilsner' })
    .first()
    .getByRole('textbox');
  const type = async (number: string) => {
    await quantity.click();
    await quantity.pressSequentially(number);
    await quantity.press('Enter');
  };
  await sandbox.answer('cart/items', { method: 'PUT', delay: 1500 });
  await type('5');
  await expect.poll(() => sentCarts(sandbox)).toEqual([expect.stringContaining('p-1:48 ')]);
  await quantity.click();
  await quantity.press('Enter');
  await expect(quantity).toHaveValue('5');
  await type('0');
  await expect.poll(async () => (await sentCarts(sandbox)).at(-1)).toBe('p-1:48');
  await expect.poll(() => stored(page)).toEqual(emptyBuffer);
  await expect(quantity).toHaveValue('0');
});

test('the cart’s page says that a product is on its way into it', async ({ page, sandbox }) => {
  await page.goto('/brands/all');
  const keg = page.getByRole('listitem').filter({ hasText: 'Brevanto Pilsner, keg' });
  await expect(keg).toBeVisible();
  await sandbox.hold('cart/items', { method: 'PUT' });
  await keg.getByRole('button', { name: 'One more' }).click();
  await page.getByRole('link', { name: /^Basket/ }).click();
  const main = page.getByRole('main');
  await expect(main.getByText('Saving your changes')).toBeVisible();
  await expect(main.locator('kav-product')).toHaveCount(1);
  await sandbox.release();
  await expect(main.locator('kav-product')).toHaveCount(2);
  await expect(main.getByText('Saving your changes')).toBeHidden();
});

test('a number that is typed before the cart has loaded stands, and is not added to what it holds', async ({
  page,
  sandbox,
}) => {
  const call = await sandbox.caller('customer');
  await call('PUT cart/items', [{ productId: 'p-2', storeId: 'store-1', quantity: 80 }]);
  await sandbox.hold('cart', { method: 'GET' });
  await page.goto('/home');
  const pilsner = page.locator('main kav-product').filter({ hasText: 'Brevanto Pilsner' }).first();
  const quantity = pilsner.getByRole('textbox');
  await quantity.click();
  await quantity.pressSequentially('5');
  await pilsner.getByRole('button', { name: 'One more' }).click();
  await expect(quantity).toHaveValue('6');
  await expect.poll(() => sandbox.requests('cart')).toHaveLength(1);
  await sandbox.release();
  await expect.poll(async () => (await sentCarts(sandbox)).at(-1)).toBe('p-2:120');
  await expect.poll(() => stored(page)).toEqual(emptyBuffer);
  await expect(quantity).toHaveValue('6');
});

test('a press on an old quantity leaves what a colleague has ordered, and the next one counts from there', async ({
  page,
  sandbox,
}) => {
  await page.goto('/brands/all');
  const quantity = lager(page).getByRole('textbox');
  await expect(quantity).toHaveValue('2');
  const ask = await sandbox.signIn('customer');
  const body = JSON.stringify([{ productId: 'p-1', storeId: 'store-1', quantity: 96 }]);
  await ask('cart/items', { method: 'PUT', body, headers: { 'Content-Type': 'application/json' } });
  const more = lager(page).getByRole('button', { name: 'One more' });
  await more.click();
  await expect(lager(page)).toContainText('Changed elsewhere');
  await expect(quantity).toHaveValue('4');
  expect(await cratesInCart(sandbox)).toBe(4);
  await more.click();
  await expect.poll(() => cratesInCart(sandbox)).toBe(5);
  await expect(lager(page)).not.toContainText('Changed elsewhere');
});

test('whoever goes on to the checkout at once hears there what a colleague has made of a line', async ({
  page,
  sandbox,
}) => {
  const call = await sandbox.caller('customer');
  const put = (crates: number) =>
    call('PUT cart/items', [
      { productId: 'p-1', storeId: 'store-1', quantity: crates * 24 },
      { productId: 'p-2', storeId: 'store-1', quantity: 80 },
    ]);
  await put(2);
  await page.goto('/cart');
  const lines = page.getByRole('main').getByRole('listitem');
  const more = (name: string) => lines.filter({ hasText: name }).getByRole('button', { name: 'One more' });
  await expect(more('Brevanto Lager')).toBeVisible();
  // The page reads its basket twice.
  await page.waitForLoadState('networkidle');
  await put(4);
  await sandbox.hold('cart/items', { method: 'PUT' });
  await more('Brevanto Lager').click();
  await more('Brevanto Pilsner').click();
  await expect.poll(async () => (await sentCarts(sandbox)).at(-1)).toBe('p-1:96 p-2:100');
  await page.getByRole('button', { name: 'Checkout' }).click();
  await expect(page).toHaveURL('/checkout');
  await sandbox.release();
  await expect(page.getByText(/^4\s×/)).toBeVisible();
  await expect(page.getByText('Your basket was changed elsewhere')).toBeVisible();
});

test('a quantity from a tab that was closed at once is sent by the one that stays', async ({
  page,
  context,
  sandbox,
}) => {
  await page.goto('/cart');
  await expect(lager(page).getByRole('textbox')).toHaveValue('2');
  const other = await context.newPage();
  await other.goto('/cart');
  await type(other, 7);
  await other.close();
  await expect.poll(() => cratesInCart(sandbox)).toBe(7);
  await expect(lager(page).getByRole('textbox')).toHaveValue('7');
});

test('a save that arrives after newer ones, which a reload has cut off, does not undo them', async ({
  page,
  sandbox,
}) => {
  await page.goto('/cart');
  await sandbox.hold('cart/items', { method: 'PUT' });
  await type(page, 3);
  await expect.poll(() => sentCarts(sandbox)).toHaveLength(1);
  await page.reload();
  await type(page, 5);
  await expect.poll(() => cratesInCart(sandbox)).toBe(5);
  await sandbox.release();
  // What was undone is sent again.
  const latest = async () => (await sentCarts(sandbox)).slice(-2);
  await expect.poll(latest, { timeout: 40_000 }).toEqual(['p-1:120', 'p-1:120']);
  await expect.poll(() => cratesInCart(sandbox)).toBe(5);
  await expect(lager(page).getByRole('textbox')).toHaveValue('5');
});
