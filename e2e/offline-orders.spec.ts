/*
 * Follows orders from the checkout through the queue on the device to the server, and checks that
 * they arrive once, unchanged and for the right user. A common start chooses pick-up and cash at
 * the checkout, so a test can order at once. The tests then cut the client's offline mode, the
 * browser's connection or both, order, and come back, often with a scripted failure, a held answer
 * or a lapsed session in between. The outcome is read from the server: new orders, the cart and
 * the recorded requests. Scripted answers have to be in place before the client goes online,
 * because the queue is sent from then on without a click.
 */
import type { Cart } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import { expect, lookAround, type Sandbox, sendPassword, test } from './fixtures.ts';
import {
  goOffline,
  goOnline,
  isWaiting,
  letTimePass,
  openWithoutNetwork,
  order,
  turnSwitch,
  watchBaskets,
} from './without-network.ts';

// Several tests reload the page while the connection is cut, which works only if a worker in the
// browser answers for the server.
test.use({ backgroundWorker: true });

/**
 * The address to which waiting orders are sent. Tests use it both to script the answer and to
 * count how often the client sent them.
 */
const queuePath = 'cart/items/offline-order-queue';

/** The orders that came since the test began. */
async function newOrders(sandbox: Sandbox): Promise<Order[]> {
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  // The sandbox holds older orders too, so they are told apart by time. The order of the state is
  // kept, newest first.
  return orders.filter(({ createdDate }) => new Date(createdDate) > begin);
}

/**
 * Signs in afresh on each call, so it reads the server's cart even when the page is offline or its
 * session has run out.
 */
const cartOf = async (sandbox: Sandbox, user = 'customer') =>
  (await (await (await sandbox.signIn(user))('cart')).json()) as Cart;

let begin = new Date();

test.beforeEach(async ({ page, sandbox, signIn }) => {
  // Taken before anything else, so that no order of this test can be older than it.
  begin = new Date();
  await sandbox.control('PATCH features', {
    EnableCustomerPickUp: true,
    EnableOfflineOrder: true,
    SelectDeliveryDate: true,
  });
  await sandbox.control('PATCH store-settings', {
    paymentMethodSelectionEnabled: true,
    setPreferredDeliveryDateOnCheckoutPage: true,
  });
  await signIn('customer');
  await page.goto('/checkout');
  await page.getByRole('radio', { name: 'Pick up' }).check();
  const cash = page.getByRole('radio', { name: 'Cash on delivery' });
  // A click followed by a retried check gives the page time to show the choice; check() fails if
  // the box has not changed right after its click.
  await cash.click();
  await expect(cash).toBeChecked();
});

test('two orders without the network arrive once each, as they were chosen', async ({
  page,
  context,
  sandbox,
}) => {
  await goOffline(page);
  await context.setOffline(true);
  await order(page);
  // The first order must outlive a reload with no connection, so it cannot be held in the page's
  // memory alone.
  await page.reload();
  await page.getByRole('link', { name: 'New order' }).last().click();
  await page.getByRole('link', { name: 'All brands' }).click();
  await page.getByRole('button', { name: 'One more' }).first().click();
  await page.getByRole('link', { name: /^Basket/ }).click();
  await page.getByRole('button', { name: 'Checkout' }).last().click();
  // The second order is delivered while the first is picked up, so that mixing up their choices
  // would show.
  await page.getByRole('radio', { name: /^Delivery/ }).check();
  await order(page);
  await expect(isWaiting(page)).toContainText('2');
  expect(await newOrders(sandbox)).toEqual([]);

  await context.setOffline(false);
  await goOnline(page);
  await expect(isWaiting(page)).toBeHidden();
  const orders = await newOrders(sandbox);
  // Newest first: the delivery was ordered after the pick-up. The length is compared as well, so
  // an order sent twice would fail.
  expect(orders.map(({ shipments }) => shipments?.[0]?.shipmentMethodCode)).toEqual([
    'FixedRate',
    'CustomerPickUp',
  ]);
  const [request] = await sandbox.requests(queuePath);
  // Arrays have to match in length, so the first request carries a single order even though two
  // were waiting.
  expect(request?.body).toMatchObject([
    {
      orders: [{ fulfillmentCenterId: 'ffc-1', storeId: 'store-1', orderRequests: { paymentMethod: '02' } }],
    },
  ]);
  await expect.poll(async () => (await cartOf(sandbox)).items).toEqual([]);
});

test('what the bin takes out without the network is not ordered', async ({ page, context, sandbox }) => {
  await page.goto('/brands/all');
  const more = page.getByRole('button', { name: 'One more' });
  // Added with the network and awaited on the server. Together with the line added offline below,
  // the basket then has one kind of line the server knows and one it has never seen.
  await more.nth(1).click();
  await expect.poll(async () => (await cartOf(sandbox)).items.length).toBe(2);
  await goOffline(page);
  await context.setOffline(true);
  await more.nth(2).click();
  await page.getByRole('link', { name: /^Basket/ }).click();
  const lines = page.locator('main kav-product');
  await expect(lines).toHaveCount(3);
  // Removes p-1, which the server still has, and p-3, which was added offline. Just p-2 may be
  // ordered, and p-1 must not come back from the server's cart.
  for (const name of ['Brevanto Lager 0.5', 'Brevanto Pilsner, keg']) {
    await lines
      .filter({ hasText: name })
      .getByRole('button', { name: /^Remove/ })
      .click();
    await page.getByRole('dialog').getByRole('button', { name: 'Remove' }).click();
    await expect(lines.filter({ hasText: name })).toHaveCount(0);
  }
  await page.getByRole('button', { name: 'Checkout' }).last().click();
  await page.getByRole('radio', { name: 'Pick up' }).check();
  await order(page);
  await context.setOffline(false);
  await goOnline(page);
  await expect(isWaiting(page)).toBeHidden();
  const [placed] = await newOrders(sandbox);
  // Gifts are left out, as they are not among the products the customer chose.
  expect(placed?.items.filter(({ isGift }) => !isGift).map(({ productId }) => productId)).toEqual(['p-2']);
  await expect.poll(async () => (await cartOf(sandbox)).items).toEqual([]);
});

test('the client opens without the network on a later day too', async ({ page, context }) => {
  await goOffline(page);
  await context.setOffline(true);
  // Time moves on after the connection is cut, so the client has to start from what it kept and
  // cannot renew anything before the order.
  await letTimePass(page, 'hours');
  await page.reload();
  await order(page);
  await expect(isWaiting(page)).toBeVisible();
});

test('a client that was opened without the network catches up with its return', async ({ page, sandbox }) => {
  await letTimePass(page, 'days');
  // Returns the function that brings the network back, so the test can change things on the server
  // in between.
  const reconnect = await openWithoutNetwork(page, '/cart');
  await expect(page.getByText('Your basket could not be loaded')).toBeVisible();
  const call = await sandbox.signIn('customer');
  // On another device.
  await call('outlets/current/out-2');
  await reconnect();
  await expect(page.getByRole('link', { name: 'Basket, 1' })).toBeVisible();
  await expect(page.getByText('There is no network.')).toBeHidden();
  // The outlet on this device wins over the one chosen elsewhere in the meantime: the server's
  // cart is back at out-1.
  expect((await cartOf(sandbox)).outletId).toBe('out-1');
});

// One test for each way a server can be out of reach: requests that break off, and requests that
// stay open without an answer. The browser itself reports a connection in both, so the client
// cannot rely on that.
for (const [what, answer] of Object.entries({ fails: { drop: true }, hangs: { isHeld: true } }))
  test(`where the device says that there is a network and each request ${what}, the customer orders offline`, async ({
    page,
    sandbox,
  }) => {
    // Loaded while the server still answers, so that the products are on the device for the
    // reload.
    await page.goto('/brands/all');
    const keg = page.getByRole('listitem').filter({ hasText: 'Brevanto Pilsner, keg' });
    await expect(keg).toBeVisible();
    await sandbox.answer('*', { ...answer, times: 1000 });
    // The handler neither answers nor continues the request, so it stays open and cannot tell the
    // client that the server is back.
    await page.route('**/?ngsw-bypass', () => undefined);
    await page.reload();
    await expect(page.getByRole('alert')).toContainText('We cannot reach the server');
    await page.getByRole('button', { name: 'Work offline' }).click();
    await expect(page.getByText('You are working offline.')).toBeVisible();
    await keg.getByRole('button', { name: 'One more' }).click();
    await expect(page.getByRole('link', { name: 'Basket, 1' })).toBeVisible();
    // The scripted answers go first and the held requests after them, so that what the client asks
    // next is not caught again.
    await sandbox.control('DELETE answers');
    await sandbox.release();
    await goOnline(page);
    // p-1 was in the cart from the start, and p-3 was chosen offline. Both must be on the server,
    // so the cart was completed and not replaced.
    await expect
      .poll(async () => (await cartOf(sandbox)).items.map(({ productId }) => productId).sort())
      .toEqual(['p-1', 'p-3']);
  });

test('whose session has run out without the network signs in to his cart', async ({ page, sandbox }) => {
  await page.goto('/brands/all');
  const keg = page.getByRole('listitem').filter({ hasText: 'Brevanto Pilsner, keg' });
  await expect(keg).toBeVisible();
  await goOffline(page);
  await keg.getByRole('button', { name: 'One more' }).click();
  await expect(page.getByRole('link', { name: 'Basket, 2' })).toBeVisible();
  // The browser's connection stays up in this test. The reload can therefore meet the expired
  // session and lead to the sign-in, with the keg still unsent.
  await sandbox.control('POST tokens', { expire: 'all' });
  await letTimePass(page, 'hours');
  await page.reload();
  await sendPassword(page, 'customer');
  await expect(page.getByRole('link', { name: 'Basket, 2' })).toBeVisible();
  await expect(page.getByText('You are working offline.')).toBeHidden();
  await expect
    .poll(async () => (await cartOf(sandbox)).items.map(({ productId }) => productId).sort())
    .toEqual(['p-1', 'p-3']);
});

test('whose session has run out reads at the sign-in that an order still waits, which goes out then', async ({
  page,
  sandbox,
}) => {
  await goOffline(page);
  await order(page);
  await sandbox.control('POST tokens', { expire: 'all' });
  await letTimePass(page, 'hours');
  await page.reload();
  await expect(page.getByText('An order still waits on this device')).toBeVisible();
  await sendPassword(page, 'customer');
  // No button is pressed after the password: signing in is enough to send the order.
  await expect.poll(() => newOrders(sandbox)).toHaveLength(1);
});

test('who is asked whether he goes on without the network is asked no longer once it is back', async ({
  page,
  context,
}) => {
  await page.goto('/checkout');
  const placeOrder = page.getByRole('button', { name: 'Place order' });
  await expect(placeOrder).toBeEnabled();
  // Cuts the connection but leaves the client in its normal mode, so it notices the loss when the
  // order is placed and has to ask.
  await context.setOffline(true);
  await placeOrder.click();
  const question = page.getByRole('dialog', { name: 'There is no network' });
  await expect(question).toBeVisible();
  await context.setOffline(false);
  // The question closes by itself, as its reason is gone with the return of the network.
  await expect(question).toBeHidden();
});

test('what was just chosen is ordered too, and a colleague’s crates stay in the cart', async ({
  page,
  context,
  sandbox,
}) => {
  await page.goto('/brands/all');
  const keg = page.getByRole('listitem').filter({ hasText: 'Brevanto Pilsner, keg' });
  await expect(keg).toBeVisible();
  await context.setOffline(true);
  // Chosen when the connection was already gone, so the server does not have the keg when the
  // client changes its mode.
  await keg.getByRole('button', { name: 'One more' }).click();
  await page.getByRole('button', { name: 'Work offline' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await page.getByRole('link', { name: /^Basket/ }).click();
  await page.getByRole('button', { name: 'Checkout' }).last().click();
  await page.getByRole('radio', { name: /^Delivery/ }).check();
  await order(page);

  const call = await sandbox.signIn('customer');
  // Raises p-1 on the server from 48 to 120 while the order waits. The call goes past the page, so
  // it names the store in a cookie itself.
  await call('cart/items', {
    method: 'PUT',
    headers: { 'Content-Type': 'application/json', Cookie: 'KAV-Current-Store=store-1' },
    body: JSON.stringify([{ productId: 'p-1', quantity: 120 }]),
  });
  await context.setOffline(false);
  await goOnline(page);
  await expect(isWaiting(page)).toBeHidden();
  const [placed] = await newOrders(sandbox);
  expect(placed?.items).toMatchObject([
    { productId: 'p-1', quantity: 48 },
    { productId: 'p-3', quantity: 1 },
  ]);
  // The order takes its 48 from the 120 and leaves 72. Emptying the whole cart would lose the
  // colleague's crates, and leaving it alone would offer the ordered ones again.
  await expect
    .poll(async () => (await cartOf(sandbox)).items)
    .toMatchObject([{ productId: 'p-1', quantity: 72 }]);
});

test('an order that costs more by now goes out once its customer agrees', async ({ page, sandbox }) => {
  await goOffline(page);
  await order(page);
  // Prices are in hundredths. The order has two crates, so it now costs 2 × 54 000 = 108 000,
  // shown as 1 080,00 Kč, against the 540,00 Kč the customer saw.
  await sandbox.control('PATCH state', { products: { 'p-1': { salePrice: 54_000 } } });
  await goOnline(page);
  await lookAround(page.getByRole('button', { name: 'See why' }));
  await page.getByRole('button', { name: 'See why' }).click();
  const list = page.getByRole('dialog', { name: 'Orders waiting on this device' });
  await expect(list).toContainText('1 080,00 Kč now, not 540,00 Kč');
  // The refusal is already on the page, so an order sent without consent would be there by now.
  expect(await newOrders(sandbox)).toEqual([]);
  await list.getByRole('button', { name: 'Send it all the same' }).click();
  await expect.poll(() => newOrders(sandbox)).toMatchObject([{ total: 108_000 }]);
  await expect(isWaiting(page)).toBeHidden();
});

test('an order that the server cannot take goes back into the cart', async ({ page, sandbox }) => {
  await goOffline(page);
  await order(page);
  // Fails just the sending of the queue, and far more often than the client can repeat it during
  // the test. Other requests still work.
  await sandbox.answer(queuePath, { method: 'PUT', status: 500, times: 1000 });
  await goOnline(page);
  await isWaiting(page).click();
  const list = page.getByRole('dialog', { name: 'Orders waiting on this device' });
  await expect(list).toContainText('2 × Brevanto Lager 0.5');
  await list.getByRole('button', { name: 'Put back into basket' }).click();
  await expect(list).toBeHidden();
  await expect(isWaiting(page)).toBeHidden();
  // One line in the basket again, and none on the server's list of orders: the goods are in one
  // place, not in both.
  await expect(page.getByRole('link', { name: 'Basket, 1' })).toBeVisible();
  expect(await newOrders(sandbox)).toEqual([]);
});

test('an order goes back into the cart before it is sent, and is no longer said to be saved', async ({
  page,
}) => {
  await goOffline(page);
  await order(page);
  await isWaiting(page).click();
  // The client has not been online since the order, so taking it back needs no answer from the
  // server.
  await page.getByRole('button', { name: 'Put back into basket' }).click();
  await expect(page.getByRole('link', { name: 'Basket, 1' })).toBeVisible();
  await expect(page.getByText('Your order is saved on this device')).toBeHidden();
});

test('an order without the network is kept, or sent as soon as there is one', async ({ page, context }) => {
  await goOffline(page);
  await context.setOffline(true);
  await page.getByRole('button', { name: 'Place order' }).click();
  const dialog = page.getByRole('dialog', { name: 'You are offline' });
  // Found by its class, since its text changes while the dialog is open and a search by name would
  // lose it.
  const mainButton = dialog.locator('.button--common');
  await expect(mainButton).toHaveText('Save until I go online');
  // The connection returns under the open dialog, which must then offer to go online in place of
  // saving.
  await context.setOffline(false);
  await expect(mainButton).toHaveText('Go online');
  await expect(dialog).toContainText('then place your order');
  await lookAround(mainButton);
  // This button goes online and does no more. The order has to be placed again, so the basket
  // still counts as not ordered.
  await mainButton.click();
  await expect(page.getByText('Your basket: Not ordered yet')).toBeVisible();
});

test('another outlet is chosen only with the network', async ({ page, context, sandbox }) => {
  await goOffline(page);
  await context.setOffline(true);
  const outlet = page.getByRole('button', { name: /^Ordering for/ });
  // Goes through the same steps twice, first with the connection cut and then with it, so that the
  // network alone decides the outcome.
  const choose = async () => {
    await outlet.click();
    await page.getByRole('button', { name: /^Bar Two/ }).click();
    await page.getByRole('dialog').getByRole('button', { name: 'Go online' }).click();
  };
  await choose();
  await page.getByRole('dialog', { name: 'No network' }).getByRole('button', { name: 'OK' }).click();
  await expect(outlet).toContainText('Bar One');
  await context.setOffline(false);
  // Empties the record of requests, so that the search below cannot find one made for the former
  // outlet.
  await sandbox.control('DELETE requests');
  await choose();
  await expect(outlet).toContainText('Bar Two');
  expect((await cartOf(sandbox)).outletId).toBe('out-2');

  // The outlet's orders are at hand as well when the network goes.
  const isOfLastMonths = ({ query }: { query: Record<string, string> }) => 'startDate' in query;
  await expect.poll(async () => (await sandbox.requests('orders/latest')).some(isOfLastMonths)).toBe(true);
  // Waits for the mark in the browser's storage. A request that was sent does not yet mean that
  // its orders are kept, and cutting the connection too early would leave the list without them.
  await expect.poll(() => page.evaluate(() => localStorage['orders-kept-on'] as unknown)).toBeTruthy();
  await context.setOffline(true);
  await turnSwitch(page);
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await page.getByRole('link', { name: 'My orders' }).first().click();
  const orders = page.locator('kav-order-list');
  await expect(orders).toContainText('CO1080');
  await expect(orders).not.toContainText('CO1100');
});

test('an order whose answer is lost is found again and counts once', async ({ page, sandbox }) => {
  await goOffline(page);
  await order(page);
  // The server carries out the order but answers with an error, so to the client it looks like a
  // failure.
  await sandbox.answer(queuePath, { method: 'PUT', status: 504, isDone: true });
  await goOnline(page);
  await expect(isWaiting(page)).toBeHidden();
  // One request and one order: the client found out that the order had been taken without sending
  // it again.
  expect(await sandbox.requests(queuePath)).toHaveLength(1);
  expect(await newOrders(sandbox)).toHaveLength(1);
});

test('a reload while the order is on its way sends it no second time', async ({ page, sandbox }) => {
  await goOffline(page);
  await order(page);
  // Keeps the request open until the release below, so that the reload falls between sending and
  // answer.
  await sandbox.hold(queuePath, { method: 'PUT' });
  await goOnline(page);
  // The request must be out before the reload; otherwise the order would simply be sent afterwards
  // and the test would prove nothing.
  await expect.poll(() => sandbox.requests(queuePath)).toHaveLength(1);
  await page.reload();
  await expect(isWaiting(page)).toBeVisible();
  await sandbox.release();
  // The reloaded page never gets the first answer and has to find the order by asking, which may
  // take longer than the usual wait.
  await expect(isWaiting(page)).toBeHidden({ timeout: 45_000 });
  expect(await newOrders(sandbox)).toHaveLength(1);
});

test('all tabs leave the network and come back together, and one of them sends', async ({
  page,
  context,
  sandbox,
}) => {
  const other = await context.newPage();
  await other.goto('/checkout');
  await page.bringToFront();
  await goOffline(page);
  await expect(other.getByText('You are working offline.')).toBeVisible();
  // Set up before the order, so that anything the second tab writes when its basket empties is
  // recorded.
  const written = await watchBaskets(other);
  await order(page);
  await expect(other.getByText('Nothing in your basket yet')).toBeVisible();
  // It would put back what was ordered.
  expect(await written()).toEqual([]);
  // Goes online from the tab that did not order. Both tabs know of the waiting order, yet a single
  // request may leave.
  await goOnline(other);
  await expect(page.getByText('You are working offline.')).toBeHidden();
  await expect(isWaiting(page)).toBeHidden();
  await expect(isWaiting(other)).toBeHidden();
  expect(await newOrders(sandbox)).toHaveLength(1);
  expect(await sandbox.requests(queuePath)).toHaveLength(1);
});

test('an order waits for its own user', async ({ page, sandbox }) => {
  // A sign-out may cut the order off, and then it is asked for during a minute before it goes out again.
  test.slow();
  const signOut = async () => {
    await page.getByRole('button', { name: 'Settings' }).click();
    await page.getByRole('button', { name: 'Sign out' }).click();
  };
  await goOffline(page);
  await order(page);
  await sandbox.answer(queuePath, { method: 'PUT', status: 500, times: 1000 });
  await goOnline(page);
  // Signs out after the first attempt has gone out, which is the case where the client may not
  // know what became of the order.
  await expect.poll(() => sandbox.requests(queuePath)).toHaveLength(1);
  await signOut();
  await page
    .getByRole('dialog', { name: 'An order waits to be sent' })
    .getByRole('button', { name: 'Go on' })
    .click();
  await sendPassword(page, 'customer-busy');
  await expect(page.getByRole('banner')).toContainText('Grand Hall');
  // The order is still on the device but must not be shown to the second user, nor sent in his
  // name.
  await expect(isWaiting(page)).toBeHidden();
  await signOut();
  await sendPassword(page, 'customer');
  await expect(isWaiting(page)).toBeVisible();
  // From now on the server accepts the queue. The order must go out without a click, and the long
  // limit covers the minute of asking.
  await sandbox.control('DELETE answers');
  await expect(isWaiting(page)).toBeHidden({ timeout: 120_000 });
  // The name shows that the order was booked for the user who placed it, though another one was
  // signed in meanwhile.
  expect(await newOrders(sandbox)).toMatchObject([{ customerName: 'customer' }]);
});

test('an order whose answer never came is not ordered again without the network', async ({
  page,
  context,
  sandbox,
}) => {
  // An ordinary order with the network, which the server carries out while its answer is held
  // back.
  await sandbox.hold('cart/order', { method: 'POST', status: 504, isDone: true });
  await page.getByRole('button', { name: 'Place order' }).click();
  await expect.poll(() => sandbox.requests('cart/order')).toHaveLength(1);
  // The connection is cut before the release, so the answer cannot reach the page and the order's
  // fate stays open.
  await context.setOffline(true);
  await sandbox.release();
  await turnSwitch(page);
  await page.getByRole('dialog', { name: 'Products not saved' }).getByRole('button', { name: 'OK' }).click();
  await page.getByRole('button', { name: 'Place order' }).click();
  const dialog = page.getByRole('dialog', { name: 'You are offline' });
  await expect(dialog).toContainText('We may already have your order.');
  // The whole list of buttons is compared: one without text and "Wait". So there is no button that
  // would save a second order.
  await expect(dialog.getByRole('button')).toHaveText([/^$/, 'Wait']);
  await dialog.getByRole('button', { name: 'Wait' }).click();

  await context.setOffline(false);
  await goOnline(page);
  // Once online, the client has to learn that the order was taken and empty the cart. This
  // includes asking the server, hence the longer limit.
  await expect.poll(async () => (await cartOf(sandbox)).items, { timeout: 45_000 }).toEqual([]);
  expect(await newOrders(sandbox)).toHaveLength(1);
});
