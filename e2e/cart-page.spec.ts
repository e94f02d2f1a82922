/*
 * Drives the cart in a browser, as a page, a sidebar and a phone's sheet, and compares what is
 * shown with what reaches the sandbox server. The page and the sandbox calls sign in as the same
 * customer, so fill can set the starting cart or play a colleague behind the page's back. It also
 * clears the request record, from which sentLines then reads what the page sent. Quantities travel
 * in pieces but are displayed in packages: 48 of p-1 are 2 packages of 24. Tests that start
 * without fill rely on the sandbox's own cart, 48 of p-1.
 */
import type { Page } from '@playwright/test';
import type { Cart, CartLineUpdate } from '#app/api/carts/types';
import { expect, type Sandbox, test } from './fixtures.ts';
import { goOffline, goOnline } from './without-network.ts';

/** Of each request that replaced the lines: what the cart should hold. */
async function sentLines(sandbox: Sandbox): Promise<string[]> {
  // Gives one string per PUT, such as p-1:120 p-3:1, so the length of the list is the number of
  // requests. Sorting within a string makes the order of the lines irrelevant, and purchase order
  // numbers are left out.
  const requests = await sandbox.requests('cart/items');
  return requests
    .filter(({ method }) => method === 'PUT')
    .map(({ body }) =>
      (body as CartLineUpdate[])
        .map(({ productId, quantity }) => `${productId}:${quantity}`)
        .sort()
        .join(' '),
    );
}

/**
 * Replaces the whole cart through the sandbox, past the page. The cookie names the store because
 * each store can hold a cart of its own.
 */
const fill = async (sandbox: Sandbox, lines: Partial<CartLineUpdate>[]) => {
  const call = await sandbox.signIn('customer');
  await call('cart/items', {
    method: 'PUT',
    body: JSON.stringify(lines),
    headers: { 'Content-Type': 'application/json', Cookie: 'KAV-Current-Store=store-1' },
  });
  // Must follow the PUT: it wipes the record, so tests that count requests do not count this one.
  await sandbox.control('DELETE requests');
};

const line = (page: Page, name: string) => page.locator('main kav-product').filter({ hasText: name }).first();
const moreOf = (page: Page, name: string) => line(page, name).getByRole('button', { name: 'One more' });
const quantityOf = (page: Page, name: string) => line(page, name).getByRole('textbox');

test.beforeEach(({ signIn }) => signIn('customer'));

test('lines keep their places while a colleague fills the same cart', async ({ page, sandbox }) => {
  const lines = [
    { productId: 'p-1', quantity: 48 },
    { productId: 'p-3', quantity: 1 },
  ];
  await fill(sandbox, lines);
  await page.goto('/cart');
  const names = page.getByRole('main').getByRole('listitem').getByRole('heading');
  await expect(names).toHaveText(['Brevanto Lager 0.5', 'Brevanto Pilsner, keg']);
  // The new line is sent in front, and the server lists lines in the order sent, yet the page must
  // put it at the end so that the rows already drawn do not move.
  await fill(sandbox, [{ productId: 'p-4', quantity: 24 }, ...lines]);
  await moreOf(page, 'Brevanto Lager 0.5').click();
  await expect(names).toHaveText(['Brevanto Lager 0.5', 'Brevanto Pilsner, keg', 'Saltmark Lager']);
});

test('a burst is one request, and the next change waits for its answer', async ({ page, sandbox }) => {
  await fill(sandbox, [
    { productId: 'p-1', quantity: 48 },
    { productId: 'p-3', quantity: 1 },
  ]);
  await page.goto('/cart');
  // Holding back the answer for 1.5 seconds leaves time to press on the keg while the first
  // request is still open.
  await sandbox.answer('cart/items', { method: 'PUT', delay: 1500 });
  // On a busy machine, the driver's own clicks may be too far apart for a burst.
  await moreOf(page, 'Brevanto Lager 0.5').evaluate((button: HTMLButtonElement) => {
    // Three presses of 24 pieces take the 48 to 120; sent one by one, they would be recorded as
    // 72, 96 and 120.
    for (let press = 0; press < 3; press++) button.click();
  });
  await expect.poll(() => sentLines(sandbox)).toEqual(['p-1:120 p-3:1']);
  await moreOf(page, 'Brevanto Pilsner, keg').click();
  await expect(quantityOf(page, 'Brevanto Lager 0.5')).toHaveValue('5');
  // The second request repeats the 120, since a PUT carries the whole cart and a line left out
  // would be removed.
  await expect.poll(() => sentLines(sandbox)).toEqual(['p-1:120 p-3:1', 'p-1:120 p-3:2']);
  await expect(quantityOf(page, 'Brevanto Pilsner, keg')).toHaveValue('2');
  // 5 packages at 270,00 make 1 350,00 and 2 kegs at 2 749,00 make 5 498,00, together 6 848,00.
  await expect(page.getByRole('row', { name: /^Total/ })).toContainText('6 848,00');
});

test('a long cart is drawn line by line as somebody comes near', async ({ page, sandbox }) => {
  const call = await sandbox.signIn('customer');
  const headers = { Cookie: 'KAV-Current-Store=store-1' };
  const cart = (await (await call('cart', { headers })).json()) as Cart;
  // Copies of the first line become 1500 rows, each with its own id, product and name, so the
  // sandbox's cart must hold at least one line. The totals stay those of that cart, since only the
  // items are exchanged.
  const items = Array.from({ length: 1500 }, (_, index) => ({
    ...cart.items[0],
    id: `l-${index}`,
    productId: `p-${index}`,
    name: `Beer ${index}`,
  }));
  await page.route('**/storefrontapi/kav/cart', (route) => route.fulfill({ json: { ...cart, items } }));
  await page.goto('/cart');
  await expect(line(page, 'Beer 0')).toBeVisible();
  expect(await page.locator('main kav-product').count()).toBeLessThan(100);
  await page.keyboard.press('End');
  await expect(quantityOf(page, 'Beer 1499')).toBeInViewport();
});

test('a cart below the minimum says so in every view, and goes on once it is full enough', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  await sandbox.control('PATCH store-settings', { minimumOrderQuantity: 5 });
  // 72 pieces are 3 packages, 2 short of the minimum; the two presses further down reach 120
  // pieces, exactly 5, which has to be enough.
  await fill(sandbox, [{ productId: 'p-1', quantity: 72 }]);
  await page.goto('/brands/all');
  const sidebar = page.locator('kav-cart-sidebar');
  await expect(sidebar).toContainText('at least 5 packages');
  await expect(sidebar.getByRole('button', { name: 'Checkout' })).toBeDisabled();

  await page.goto('/cart');
  const checkout = page.getByRole('button', { name: 'Checkout' });
  await expect(page.getByText('at least 5 packages')).toBeVisible();
  await expect(checkout).toBeDisabled();
  await noSeriousViolations();
  await moreOf(page, 'Brevanto Lager 0.5').click();
  await moreOf(page, 'Brevanto Lager 0.5').click();
  await expect(page.getByText('at least 5 packages')).toBeHidden();
  await checkout.click();
  await expect(page).toHaveURL('/checkout');
});

test('missing empties are added once, also when the server will not have them', async ({ page, sandbox }) => {
  await sandbox.control('PATCH features', { ReturnEmpties: true });
  await sandbox.control('PATCH store-settings', { autoAddEmpties: true });
  await fill(sandbox, [{ productId: 'p-2', quantity: 40 }]);
  await page.goto('/cart');
  await page.getByRole('button', { name: 'Checkout' }).click();
  // Reads the cart before any empties are in it and makes it the answer to the next five PUTs, so
  // the server seems to accept the addition and yet returns a cart without it.
  const current = await (await (await sandbox.signIn('customer'))('cart')).json();
  await sandbox.answer('cart/items', { method: 'PUT', status: 200, body: current, times: 5 });
  await page.getByRole('button', { name: 'Choose empties' }).click();
  await expect(page).toHaveURL('/empties');
  await expect.poll(async () => (await sentLines(sandbox)).length).toBe(1);
  const [request] = await sandbox.requests('cart/items');
  // 40 pieces of p-2 fill 2 crates of 20, so 2 empties are to be returned.
  expect(request?.body).toContainEqual(expect.objectContaining({ quantity: 2, isReturnableEmpty: true }));
  // A request that must not happen cannot be polled for; the waits give a second attempt time to
  // show up, before and after the reload.
  await page.waitForTimeout(2000);
  await page.reload();
  await expect(page.getByText('Crate with 20 empty bottles')).toBeVisible();
  await page.waitForTimeout(1000);
  expect(await sentLines(sandbox)).toHaveLength(1);
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(page).toHaveURL('/cart');
  expect(await page.evaluate(() => localStorage.getItem('auto-add-empties'))).toBeNull();
});

test('what is ordered without the network outlives a reload, and joins the server’s cart later', async ({
  page,
  sandbox,
}) => {
  const work = (online: boolean) =>
    page.evaluate((mode) => (localStorage['mode'] = JSON.stringify(mode)), { online });
  await page.goto('/brands/all');
  await expect(moreOf(page, 'Saltmark Lager')).toBeVisible();
  await work(false);
  await page.reload();
  await moreOf(page, 'Saltmark Lager').click();
  await page.reload();
  await expect(page.locator('kav-cart-sidebar')).toContainText('549,00');
  expect(await sentLines(sandbox)).toEqual([]);
  await work(true);
  await page.reload();
  // The 24 of p-4 ordered offline join the 48 of p-1 that the server already had, in one request;
  // sending the offline line alone would have removed p-1.
  await expect.poll(() => sentLines(sandbox)).toEqual(['p-1:48 p-4:24']);
  await expect.poll(() => page.evaluate(() => localStorage.getItem('offline_cart'))).toBeNull();
});

test('a refused coupon is explained, and an accepted one counts', async ({ page, sandbox }) => {
  await sandbox.control('PATCH features', { Coupons: true, EnableViewAllCoupons: true });
  await page.setViewportSize({ width: 375, height: 740 });
  await page.goto('/cart');
  await expect(page.getByRole('button', { name: 'Use TENOFF' })).toBeVisible();
  // What only wide screens show sends nothing of its own.
  expect(await sandbox.requests('marketing/coupons')).toHaveLength(1);
  const code = page.getByPlaceholder('Coupon code');
  await code.fill('NOTHING');
  await page.getByRole('button', { name: 'Apply' }).click();
  await page.getByRole('button', { name: 'Choose another one' }).click();
  await expect(page.getByText('This coupon cannot be used for this basket')).toBeVisible();
  await page.getByRole('button', { name: 'Use TENOFF' }).click();
  await expect(code).toHaveValue('TENOFF');
  await expect(page.getByRole('button', { name: 'In use' })).toBeDisabled();
  // The cart's 540,00 less the tenth that TENOFF takes, 54,00, leaves 486,00.
  await expect(page.getByRole('row', { name: /^Total/ })).toContainText('486,00');
});

test('an uploaded cart shows its purchase orders, and each can get another number', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { EnableMassOrderUpload: true });
  await fill(sandbox, [
    { productId: 'p-1', quantity: 48, purchaseOrderNumber: 'A' },
    { productId: 'p-3', quantity: 1, purchaseOrderNumber: 'B' },
  ]);
  await page.goto('/cart');
  const order = page.getByRole('region', { name: 'A', exact: true });
  await order.getByRole('button', { name: 'Change order number' }).click();
  // Tags in the number must come out as plain text: the region is found by the very characters
  // typed, which would fail if the browser took them as markup.
  await page.getByLabel('New order number').fill('C <b>1</b>');
  await page.getByRole('button', { name: 'Change it' }).click();
  const renamed = page.getByRole('region', { name: 'C <b>1</b>' });
  await renamed.getByRole('button', { name: 'One more' }).click();
  // Only the press shows here, 48 plus 24; the renaming adds no PUT to the record. The 3 packages
  // at 270,00 then make 810,00.
  await expect.poll(() => sentLines(sandbox)).toEqual(['p-1:72 p-3:1']);
  await expect(renamed.getByRole('row', { name: /^Total/ })).toContainText('810,00');

  await page.setViewportSize({ width: 800, height: 700 });
  await expect(page.getByText('A wider window shows them one by one')).toBeVisible();
  await page.setViewportSize({ width: 1280, height: 700 });
  await expect(renamed).toBeVisible();
});

test('nobody reads that his cart is empty before the server has shown it again', async ({
  page,
  sandbox,
}) => {
  await page.goto('/cart');
  await goOffline(page);
  await page.getByRole('button', { name: /^Remove/ }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Remove' }).click();
  const empty = page.getByText('Nothing in your basket yet');
  await expect(empty).toBeVisible();
  // The server's cart changes while the page is offline, and the next GET is held, which keeps
  // open the moment between coming back online and knowing the cart. In that moment the text about
  // the empty basket has to be gone already.
  await fill(sandbox, [{ productId: 'p-3', quantity: 20 }]);
  await sandbox.hold('cart', { method: 'GET' });
  await goOnline(page);
  await expect(empty).toBeHidden();
  await sandbox.release();
  await expect(page.locator('main kav-product')).toHaveCount(1);
});

test('what the server had against the cart does not cover the checkout of a phone without the network', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { EnableBasketOverlay: true });
  await sandbox.control('PATCH store-settings', { minimumOrderQuantity: 5 });
  // The visit while online comes first so that the page hears the server's objection: 48 pieces of
  // p-1 are 2 packages, below the minimum of 5. Offline, the checkout must open all the same.
  await page.goto('/cart');
  await goOffline(page);
  await page.setViewportSize({ width: 375, height: 740 });
  await page.goto('/orders');
  await page.getByRole('button', { name: 'Basket' }).first().click();
  const sheet = page.getByRole('dialog', { name: 'Basket' });
  await sheet.getByRole('button', { name: 'Checkout' }).click();
  await expect(page.getByRole('button', { name: 'Place order' })).toBeVisible();
  await expect(sheet).toBeHidden();
});

test('a phone shows the cart as a sheet, asks about empties and leads to the checkout', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  await page.setViewportSize({ width: 375, height: 740 });
  await sandbox.control('PATCH features', { EnableBasketOverlay: true, ReturnEmpties: true });
  await fill(sandbox, [{ productId: 'p-2', quantity: 40 }]);
  await page.goto('/orders');
  await page.getByRole('button', { name: 'Basket' }).first().click();
  const sheet = page.getByRole('dialog', { name: 'Basket' });
  await expect(sheet).toContainText('Brevanto Pilsner');
  await expect(page).toHaveURL('/orders');
  await noSeriousViolations();
  await sheet.getByRole('button', { name: 'Checkout' }).click();
  const question = page.getByRole('dialog', { name: 'Any empties to return?' });
  await expect(question).toBeVisible();
  // Escape may close the question only; the sheet under it has to stay, as its Checkout is pressed
  // again.
  await page.keyboard.press('Escape');
  await sheet.getByRole('button', { name: 'Checkout' }).click();
  await question.getByRole('button', { name: 'To the checkout' }).click();
  await expect(page).toHaveURL('/checkout');
});
