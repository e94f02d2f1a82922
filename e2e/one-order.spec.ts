/*
 * Drives the checkout in a browser against a sandbox server and checks that what the customer
 * ordered is ordered once, and that the cart then gives up what the order took. The tests steer
 * the server by holding requests, setting answers in advance or patching its state, and afterwards
 * compare what the page says with what `read` reports. The customer starts with order 1100 as the
 * last one and 48 of p-1 in the cart, so `[1101, {}]` means one new order and an empty cart. A
 * hold or a prepared answer has to be in place before the press that it is meant to meet.
 */
import type { Page } from '@playwright/test';
import type { CartState } from '../sandbox/areas/cart.ts';
import { chooseOutlet, expect, outletChooser, type Sandbox, sendPassword, test } from './fixtures.ts';

test.use({ backgroundWorker: true });

interface State extends Pick<CartState, 'carts'> {
  placedOrders: number;
}

/** What the server has: the number of the last order, and the lines of the cart. */
async function read(sandbox: Sandbox): Promise<[number, Record<string, number>]> {
  // `placedOrders` is compared as the number of the last order, not as a count: 1101 after one
  // order, 1102 after two.
  const { carts, placedOrders } = await sandbox.control<State>('GET state');
  // An outlet without a cart and a cart without lines both come out as an empty record.
  const { lines = [] } = carts['out-1/store-1'] ?? {};
  // Keyed by product, so the comparisons do not depend on the order of the lines.
  return [placedOrders, Object.fromEntries(lines.map(({ productId, quantity }) => [productId, quantity]))];
}

/** Replaces the lines of the cart, as a colleague does on another device. */
async function put(sandbox: Sandbox, quantities: Record<string, number>): Promise<void> {
  // Signs in apart from the page, so the page has to find out about the change by itself. The
  // cookie names the store whose cart `read` looks up.
  const call = await sandbox.signIn('customer');
  await call('cart/items', {
    method: 'PUT',
    headers: { 'Content-Type': 'application/json', Cookie: 'KAV-Current-Store=store-1' },
    body: JSON.stringify(
      Object.entries(quantities).map(([productId, quantity]) => ({ productId, quantity })),
    ),
  });
}

/**
 * A locator is looked up anew at each use, so this also works after a reload, and for a second
 * tab.
 */
const placeOrder = (page: Page) => page.getByRole('button', { name: 'Place order' });

/** The order arrives when its page has gone on to this address, and no list shows it. */
async function leaveOnItsWay(page: Page, sandbox: Sandbox, next: string): Promise<void> {
  await sandbox.hold('cart/order', { method: 'POST' });
  await page.goto('/checkout');
  await placeOrder(page).click();
  // Leaving before the request has been recorded could take the press away with the page, and
  // there would be no order on its way.
  await expect.poll(() => sandbox.requests('cart/order')).toHaveLength(1);
  // Asking for the latest order fails from here on, until a test sends `DELETE answers`.
  await sandbox.answer('orders/latest', { status: 503, times: 1000 });
  await page.goto(next);
  // Released only after the page has gone, so the page that sent the order does not get to handle
  // the answer.
  await sandbox.release();
}

/** After a while the server can no longer be at work on an order. Answers how many had been lost by now. */
const loseForGood = (page: Page) =>
  page.evaluate(() => {
    // Needs a stored record: without one, `JSON.parse` throws.
    const stored = JSON.parse(localStorage['order-records'] as string) as { records: { lostAt?: number }[] };
    const lost = stored.records.filter(({ lostAt }) => lostAt);
    // The time is moved back instead of waited for: a `lostAt` of 500,000 becomes 380,000. Records
    // that are not marked as lost stay as they are, and a further call moves the marked ones
    // again.
    for (const record of lost) record.lostAt! -= 120_000;
    localStorage['order-records'] = JSON.stringify(stored);
    return lost.length;
  });

test('the cart is empty before the customer is led to the payment', async ({ page, sandbox, signIn }) => {
  await sandbox.control('PATCH features', { OrderPaymentsProcessing: true });
  await signIn('customer-pilot');
  await page.goto('/checkout');
  await page.getByText('Phone wallet').click();
  // Listens before the press, as the request could otherwise pass unnoticed.
  const payment = page.waitForRequest('**/orders/payments/process*');
  await placeOrder(page).click();
  await payment;
  // Read once, without polling: the cart has to be empty already when the request for the payment
  // goes out.
  expect(await read(sandbox)).toEqual([1101, {}]);
  // A browser that is still being led there closes slowly.
  await expect(page).toHaveURL(/\/gateway\//);
});

test('a cart that cannot be emptied at once is emptied later, without a word', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/checkout');
  await expect(placeOrder(page)).toBeEnabled();
  // Three attempts to empty the cart fail, which is enough to leave the lines on the server when
  // the window closes.
  await sandbox.answer('cart/items', { method: 'PUT', status: 503, times: 3 });
  await placeOrder(page).click();
  await expect(page).toHaveURL('/thank-you/CO1101');
  await expect(page.getByRole('link', { name: 'Basket, 0' })).toBeVisible();
  // The window is closed here, and the next visit finishes.
  await page.goto('about:blank');
  // The basket has just shown 0 while the server still holds all 48. The page already counts the
  // order as done.
  expect(await read(sandbox)).toEqual([1101, { 'p-1': 48 }]);
  await page.goto('/checkout');
  await expect.poll(() => read(sandbox)).toEqual([1101, {}]);
  await expect(page.getByText('That did not work')).toHaveCount(0);
  await expect(page.getByText('Nothing in your basket yet')).toBeVisible();
});

test('an order that was on its way takes its own lines only, however long it cannot be found', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  await leaveOnItsWay(page, sandbox, '/home');
  // The order has arrived, but the page that would have emptied the cart is gone, so its 48 are
  // still there.
  await expect.poll(() => read(sandbox)).toEqual([1101, { 'p-1': 48 }]);
  // The cart grows while the order is unresolved: 72 - 48 leaves 24 of p-1, and the 20 of p-2 were
  // never part of the order.
  await put(sandbox, { 'p-1': 72, 'p-2': 20 });
  await page.goto('/checkout');
  await expect(page.getByRole('button', { name: 'Placing your order' })).toBeDisabled();
  // Now the latest order can be found, and the waiting checkout can go on to its thanks.
  await sandbox.control('DELETE answers');
  await expect(page).toHaveURL('/thank-you/CO1101', { timeout: 60_000 });
  await expect.poll(() => read(sandbox)).toEqual([1101, { 'p-1': 24, 'p-2': 20 }]);
});

test('an order whose gateway has given up is asked for, while the customer goes on, and counts once', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/checkout');
  await expect(placeOrder(page)).toBeEnabled();
  await sandbox.answer('cart/order', { method: 'POST', status: 504 });
  await placeOrder(page).click();
  await expect(page.getByText('We are checking whether we got your order')).toBeVisible();
  await page.getByRole('link', { name: 'New order' }).click();
  await page.getByRole('link', { name: 'All brands' }).click();
  await expect(page.locator('main kav-product').first()).toBeVisible();

  // The server behind it comes to the end of its work.
  const server = await sandbox.signIn('customer');
  const headers = { 'Content-Type': 'application/json', Cookie: 'KAV-Current-Store=store-1' };
  // The prepared 504 was used up by the press, so this request goes through and creates the order
  // that the page is asking about.
  await server('cart/order', { method: 'POST', headers, body: '{}' });
  await expect(page.getByText('We have your order: CO1101')).toBeVisible();
  await expect.poll(() => read(sandbox)).toEqual([1101, {}]);
});

test('what has become of a lost order stands there until it is read, also after a visit to another outlet', async ({
  page,
  sandbox,
  signIn,
}) => {
  const choose = async (name: string) => {
    await chooseOutlet(page, name);
    // Waits until the outlet has really changed, or the next step could still run under the
    // previous one.
    await expect(outletChooser(page)).toContainText(name);
  };
  const note = page.getByText('We did not get your order');
  await signIn('customer');
  await page.goto('/checkout');
  await sandbox.answer('cart/order', { method: 'POST', status: 504 });
  await placeOrder(page).click();
  await expect(page.getByText('We are checking whether we got your order')).toBeVisible();
  await page.goto('/orders');
  await choose('Bar Two');
  // The order is lost for good while the other outlet is chosen. The note must not appear there,
  // but wait for the outlet that the order belongs to.
  await loseForGood(page);
  await expect(note).toBeHidden();
  await choose('Bar One');
  await expect(note).toBeVisible();
  // A fresh load does not count as reading the note; closing it does.
  await page.goto('/orders');
  await note.getByRole('button', { name: 'Close' }).click();
  await expect(note).toBeHidden();
});

test('an order that was given up while the network was away does not leave the browser later', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/checkout');
  await expect(placeOrder(page)).toBeEnabled();
  await sandbox.hold('cart/order', { method: 'POST', drop: true });
  await placeOrder(page).click();
  await expect.poll(() => sandbox.requests('cart/order')).toHaveLength(1);
  await page.goto('/orders');
  await sandbox.release();
  // Answers 0 until the page has marked the order as lost. The call that answers 1 has also moved
  // its time back, and polling ends there.
  await expect.poll(() => loseForGood(page)).toBe(1);
  await page.reload();
  await expect(page.getByText('We did not get your order')).toBeVisible();
  await page.goto('/checkout');
  await placeOrder(page).click();
  await expect(page).toHaveURL('/thank-you/CO1101');
  // Two presses, one order: had the first one still gone out, the number would be 1102.
  expect(await read(sandbox)).toEqual([1101, {}]);
});

test('of several orders, those that have arrived are named, and the others can be ordered again', async ({
  page,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH features', { SplitAlcoholicAndNonAlcoholicProductsWhenCreatingOrder: true });
  // One product for each of the two orders that the switch below splits the cart into.
  await put(sandbox, { 'p-1': 48, 'p-5': 24 });
  await signIn('customer');
  await page.goto('/checkout');
  await page.getByRole('switch', { name: 'Order drinks without alcohol separately' }).click();
  await sandbox.answer('cart/orders', { method: 'POST', status: 500 });
  await placeOrder(page).click();
  const refusal = page.getByText('Your order was not accepted');
  await expect(refusal).toBeVisible();
  // The server stops after the first of the two orders, so CO1101 exists and the rest is still in
  // the cart.
  await sandbox.control('PATCH state', { breaksOffAfter: 1 });
  await placeOrder(page).click();
  await expect(page.getByText('We received only part of your order: CO1101')).toBeVisible();
  await expect(refusal).toBeHidden();
  await placeOrder(page).click();
  await expect(page).toHaveURL(/thank-you/);
  // 1100 and two orders make 1102. A last press that repeated the first part as well would have
  // gone beyond that.
  expect(await read(sandbox)).toEqual([1102, {}]);
});

test('an order is named on the next page where a reload came before its own, and no longer once that was seen', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/checkout');
  await expect(placeOrder(page)).toBeEnabled();
  // The cart is being emptied when the page goes.
  await sandbox.hold('cart/items', { method: 'PUT' });
  await placeOrder(page).click();
  // Emptying starts once the order is in, so the reload falls between the order and its page of
  // thanks.
  await expect.poll(() => sandbox.requests('cart/items')).toHaveLength(1);
  await page.reload();
  await sandbox.release();
  const note = page.getByText('We have your order: CO1101');
  await expect(note).toBeVisible();
  // The order's own page tells the customer the same, and that settles the note.
  await page.goto('/thank-you/CO1101');
  await expect(page.getByRole('heading', { name: /Thank you/ })).toBeVisible();
  await expect(note).toBeHidden();
});

test('whoever waits long for his order goes on, and hears of it where he is', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/checkout');
  await expect(placeOrder(page)).toBeEnabled();
  await sandbox.hold('cart/order', { method: 'POST' });
  await placeOrder(page).click();
  // Nothing has failed here. The request is merely held, and the page speaks up because the answer
  // takes long.
  await expect(page.getByText('We are checking whether we got your order')).toBeVisible({ timeout: 20_000 });
  await page.getByRole('link', { name: 'My orders' }).first().click();
  await expect(page).toHaveURL('/orders');
  await sandbox.release();
  await expect(page.getByText('We have your order: CO1101')).toBeVisible();
  // The news must not pull the customer away to the page of thanks.
  await expect(page).toHaveURL('/orders');
  await expect.poll(() => read(sandbox)).toEqual([1101, {}]);
});

test('a sign-out does not make an order forget its cart', async ({ page, sandbox, signIn }) => {
  await signIn('customer');
  await leaveOnItsWay(page, sandbox, '/orders');
  await expect.poll(() => read(sandbox)).toEqual([1101, { 'p-1': 48 }]);
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL('/account/sign-in');
  // Lifted only after the sign-out, so the order can be found no earlier than in the next session.
  await sandbox.control('DELETE answers');
  await sendPassword(page, 'customer');
  await expect(page.getByText('We have your order: CO1101')).toBeVisible({ timeout: 30_000 });
  await expect.poll(() => read(sandbox)).toEqual([1101, {}]);
});

test('the order is what the customer has seen, in each tab', async ({ context, page, sandbox, signIn }) => {
  await signIn('customer');
  await page.goto('/checkout');
  await expect(placeOrder(page)).toBeEnabled();
  const other = await context.newPage();
  await other.goto('/checkout');
  await expect(placeOrder(other)).toBeEnabled();

  await put(sandbox, { 'p-1': 48, 'p-2': 20 });
  await placeOrder(page).click();
  await expect(page.getByText('Your basket has changed')).toBeVisible();
  // The press met a cart that differs from the one on the page, so nothing was ordered and both
  // lines stay.
  expect(await read(sandbox)).toEqual([1100, { 'p-1': 48, 'p-2': 20 }]);
  // Clicks inside the page, without the checks that Playwright makes before a click of its own, so
  // that both tabs press as close together as possible.
  const press = (tab: Page) => placeOrder(tab).evaluate((button: HTMLButtonElement) => button.click());
  await Promise.all([press(page), press(other)]);
  await expect.poll(() => read(sandbox)).toEqual([1101, {}]);
  // One tab thanks for it, the other one shows that nothing is left.
  const isOver = (tab: Page) =>
    expect(tab.getByRole('heading', { name: /Thank you|Nothing in your basket yet/ })).toBeVisible();
  await Promise.all([isOver(page), isOver(other)]);
  // Read again after both tabs have come to rest, since a second order could have followed the
  // first poll.
  expect(await read(sandbox)).toEqual([1101, {}]);
});

test('a refused order says why, keeps the cart and can be tried again, also without what was free', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  const body = { succeeded: false, errorCodes: ['PromoExpired'], errors: ['Summer promo'] };
  // The refusal is in the body: the status is 200, so the page must look at `succeeded` and not at
  // the status alone.
  await sandbox.answer('cart/order', { method: 'POST', status: 200, body });
  // Ten crates bring another one.
  await put(sandbox, { 'p-2': 200 });
  await page.goto('/checkout');
  await placeOrder(page).click();
  const dialog = page.getByRole('dialog', { name: 'A promotion has ended' });
  await expect(dialog).toContainText('Summer promo');
  expect((await read(sandbox))[1]).toEqual({ 'p-2': 200 });
  // The gift is gone from the shelf before the second press, so that order has to do without it.
  await sandbox.control('PATCH state', { products: { 'p-2': { shelf: { gift: null } } } });
  await dialog.getByRole('button', { name: 'Order all the same' }).click();
  await expect(page).toHaveURL(/\/thank-you\//);
  expect(await sandbox.requests('cart/order')).toHaveLength(2);
});

test('who may no longer order reads so after the press, and at the next visit before it', async ({
  page,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH features', { CustomerPermissions: true });
  await signIn('customer');
  await page.goto('/checkout');
  await expect(placeOrder(page)).toBeEnabled();
  // Withdrawn after the page has enabled the button, so the page learns of it only through the
  // press.
  await sandbox.control('PATCH users/customer', { kavPermissions: [] });
  await placeOrder(page).click();
  const note = page.locator('kav-place-order').getByText('Your account may not place orders.');
  await expect(note).toBeVisible();
  await page.reload();
  await expect(note).toBeVisible();
  // The one request is from the press before the reload.
  expect(await sandbox.requests('cart/order')).toHaveLength(1);
});
