import type { Page } from '@playwright/test';
import type { Cart } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import { expect, type Sandbox, sendPassword, stepBack, test } from './fixtures.ts';

test.use({ backgroundWorker: true });

const started = (sandbox: Sandbox) => sandbox.requests('orders/payments/process');
const findOrder = async (sandbox: Sandbox, number = ''): Promise<Order | undefined> =>
  (await sandbox.control<{ orders: Order[] }>('GET state')).orders.find((order) => order.number === number);
const lines = async (call: Awaited<ReturnType<Sandbox['signIn']>>) =>
  ((await (await call('cart')).json()) as Cart).items.map(({ productId, quantity }) => [productId, quantity]);

/** Places the order of the open checkout, whose customer decides only then to pay online. */
async function orderToPay(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Place order' }).click();
  await page.getByText('Pay online').click();
  await page
    .getByRole('button', { name: /Place order|Pay/ })
    .last()
    .click();
}

/** Orders what the cart holds, and reaches the page on which it is paid. */
async function orderAtProvider(page: Page): Promise<void> {
  await page.goto('/checkout');
  await orderToPay(page);
  await expect(page).toHaveURL(/\/gateway\/CO1101/);
}

test.beforeEach(async ({ sandbox, signIn }) => {
  await sandbox.control('PATCH features', { OrderPaymentsProcessing: true });
  await sandbox.control('PATCH store-settings', { paymentMethodSelectionEnabled: true });
  await signIn('customer-one');
});

test('an older order stays when its payment is given up, and so does the cart', async ({ page, sandbox }) => {
  const call = await sandbox.signIn('customer-one');
  const before = await lines(call);
  expect(before.length).toBeGreaterThan(0);
  await page.goto('/orders');
  await page.getByRole('button', { name: 'Pay now: CO1098' }).click();
  await expect(page).toHaveURL(/\/gateway\/CO1098/);
  await page.getByRole('link', { name: 'Give up' }).click();

  await expect(page).toHaveURL('/orders');
  await expect(page.getByText('The order is still there')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Pay now: CO1098' })).toBeVisible();
  expect(await findOrder(sandbox, 'CO1098')).toMatchObject({ hasUnfinishedPayments: false });
  expect(await lines(call)).toEqual(before);
});

test('a step back from the payment of a new order gives it back to the cart, and pays nothing', async ({
  page,
  sandbox,
}) => {
  const call = await sandbox.signIn('customer-one');
  const before = await lines(call);
  await page.goto('/checkout');
  const note = page.getByLabel('Message to the distributor');
  await note.fill('Ring twice');
  // The cart can be changed in between.
  await page.getByRole('link', { name: 'Edit' }).click();
  await expect(page).toHaveURL('/cart');
  await page.goBack();
  await expect(note).toHaveValue('Ring twice');
  await orderToPay(page);
  await expect(page).toHaveURL(/\/gateway\//);
  const number = page.url().split('/').at(-1);
  await page.goBack();

  await expect(page).toHaveURL('/checkout');
  await expect(page.getByRole('dialog', { name: 'The payment did not go through' })).toBeVisible();
  await expect(note).toHaveValue('Ring twice');
  expect(await findOrder(sandbox, number)).toBeUndefined();
  expect(await lines(call)).toEqual(before);
  expect(await started(sandbox)).toHaveLength(1);
});

test('who pays, and then steps back, is led to his order as soon as the server hears of the payment', async ({
  page,
  sandbox,
}) => {
  await orderAtProvider(page);
  const provider = page.url();
  const looks = async () => (await sandbox.requests('orders/CO1101')).length;
  const before = await looks();
  await page.goBack();
  await expect.poll(looks).toBeGreaterThan(before);
  await page.request.get(`${provider}?pay`, { maxRedirects: 0 });
  await expect(page).toHaveURL('/thank-you/CO1101');
  expect(await findOrder(sandbox, 'CO1101')).toMatchObject({ isPaid: true });
  expect(await sandbox.requests('orders/payments/cancel-unfinished')).toEqual([]);
});

test('who closes the page while it waits for news of his payment hears of the order at the next visit', async ({
  context,
  page,
}) => {
  await orderAtProvider(page);
  await page.goBack();
  await expect(page.getByText('Checking how your order stands')).toBeVisible();
  await page.close();
  const next = await context.newPage();
  await next.goto('/');
  await expect(next.getByText('We have your order: CO1101. See whether it is paid.')).toBeVisible();
});

test('an order that was given up, and paid after a step back to the provider, is not taken back', async ({
  page,
  sandbox,
}) => {
  await orderAtProvider(page);
  await sandbox.hold('orders/CO1101');
  await page.getByRole('link', { name: 'Give up' }).click();
  const steps = () => page.evaluate(() => localStorage['unfinished-steps'] as string | undefined);
  await expect.poll(steps).toContain('CO1101');
  await page.goBack();
  await expect(page).toHaveURL(/\/gateway\/CO1101/);
  await sandbox.release();
  // The provider leads back before it tells the server.
  await page.goto('/thank-you/CO1101/payment-successful');
  await expect(page.getByText("Please don't pay again")).toBeVisible();
  await expect.poll(steps).toBe('[]');
  expect(await findOrder(sandbox, 'CO1101')).toMatchObject({ hasUnfinishedPayments: true });
});

test('an earlier order whose payment is given up joins the next cart, and leaves it what was written there', async ({
  page,
  sandbox,
}) => {
  const call = await sandbox.signIn('customer-one');
  const before = await lines(call);
  const note = page.getByLabel('Message to the distributor');
  await page.goto('/checkout');
  await note.fill('Ring twice');
  await orderToPay(page);
  await expect(page).toHaveURL(/\/gateway\/CO1101/);
  const next = { productId: 'p-4', quantity: 24, storeId: 'store-1' };
  await (
    await sandbox.caller('customer-one')
  )('PUT cart/items', [next]);
  await page.goto('/checkout');
  await note.fill('Use the back door');
  await page.goto('/orders');
  await page.getByRole('button', { name: 'Pay now: CO1101' }).click();
  const question = page.getByRole('dialog', { name: 'A payment is still open' });
  await question.getByRole('button', { name: 'Pay now' }).click();
  await expect(page).toHaveURL(/\/gateway\/CO1101/);
  await page.getByRole('link', { name: 'Give up' }).click();

  const outcome = page.getByRole('dialog', { name: 'The payment did not go through' });
  await expect(outcome).toContainText('Its products are in your basket again');
  await expect(note).toHaveValue('Use the back door');
  expect((await lines(call)).sort()).toEqual([...before, [next.productId, next.quantity]].sort());
});

test('an order whose payment has not reached the server yet is neither taken back nor paid again', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH store-settings', { allowUnfinishedPaymentsProcessing: true });
  await page.goto('/orders');
  await page.getByRole('button', { name: 'Pay now: CO1100' }).click();
  await expect(page).toHaveURL(/\/gateway\/CO1100/);
  const confirmation = `${sandbox.url}/thank-you/CO1100/payment-successful`;
  const isAwaited = async () => {
    await expect(page).toHaveURL(confirmation);
    await expect(page.getByText("Please don't pay again")).toBeVisible();
  };
  await page.goto(confirmation);
  await isAwaited();
  // Past the provider's page, to the one that gives a payment up.
  await stepBack(page, 2);
  await isAwaited();

  await page.goto('/orders');
  const pay = page.getByRole('button', { name: 'Pay now: CO1100' });
  await pay.click();
  await isAwaited();
  expect((await sandbox.requests('orders/payments/*')).map(({ path }) => path.split('/').at(-1))).toEqual([
    'process',
  ]);

  // A paid order is not cancelled, and a sign-out makes it no unpaid one.
  await page.goto('/orders/CO1100');
  const details = page.getByRole('dialog');
  await expect(details.getByRole('button', { name: 'Order again' })).toBeVisible();
  await expect(details.getByRole('button', { name: /Cancel order|Change/ })).toHaveCount(0);
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await sendPassword(page, 'customer-one');
  await expect(page).not.toHaveURL(/sign-in/);
  await page.goto('/orders');
  await pay.click();
  await isAwaited();

  // The provider has not taken the payment after all.
  await (
    await sandbox.caller('customer-one')
  )('POST orders/payments/cancel-unfinished?orderNumber=CO1100');
  await page.getByRole('button', { name: 'Pay now' }).click();
  await expect(page).toHaveURL(/\/gateway\/CO1100/);
});

test('a payment that was left open is ended by whoever pays anew, and by nobody unasked', async ({
  page,
  sandbox,
}) => {
  const pay = page.getByRole('button', { name: 'Pay now: CO1100' });
  const asked = async () =>
    (await sandbox.requests('orders/payments/*')).map(({ path }) => path.split('/').at(-1));
  await page.goto('/orders');
  // The open list does not know of the payment that begins in another window.
  await expect(pay).toBeVisible();
  await (
    await sandbox.caller('customer-one')
  )('POST orders/payments/process?orderNumber=CO1100');
  await pay.click();
  const question = page.getByRole('dialog', { name: 'A payment is still open' });
  await question.getByRole('button', { name: 'Not now' }).click();
  expect(await asked()).toEqual(['process']);

  await page.goto('/payment-process/CO1100');
  await expect(page).toHaveURL('/orders');
  await expect(page.getByText('order CO1100 is still open, perhaps in another window')).toBeVisible();
  expect(await asked()).toEqual(['process']);
  await pay.click();
  await question.getByRole('button', { name: 'Pay now' }).click();
  await expect(page).toHaveURL(/\/gateway\/CO1100/);
  expect(await asked()).toEqual(['process', 'cancel-unfinished', 'process']);
});

test('an order that two tabs pay at the same moment is paid in one of them', async ({
  context,
  page,
  sandbox,
}) => {
  const pages = [page, await context.newPage()];
  for (const tab of pages) {
    await tab.goto('/orders');
    await expect(tab.getByRole('button', { name: 'Pay now: CO1100' })).toBeVisible();
  }
  await sandbox.hold('orders/payments/process');
  for (const tab of pages) await tab.getByRole('button', { name: 'Pay now: CO1100' }).click();
  for (const tab of pages) await expect(tab).toHaveURL('/payment-process/CO1100');
  await expect.poll(() => started(sandbox)).toHaveLength(1);
  await sandbox.release();
  await expect
    .poll(() => pages.map((tab) => new URL(tab.url()).pathname).sort())
    .toEqual(['/gateway/CO1100', '/orders']);
  expect(await started(sandbox)).toHaveLength(1);
});

test('an order whose money is on its way is paid again only by who says so', async ({ page, sandbox }) => {
  const pay = page.getByRole('button', { name: 'Pay now: CO1100' });
  await page.goto('/orders');
  await pay.click();
  await page.getByRole('link', { name: 'By bank transfer' }).click();
  await expect(page).toHaveURL(/payment-successful$/);
  await page.goto('/orders');
  await expect(page.getByText('Payment under way')).toBeVisible();
  await page.goto('/payment-process/CO1100');
  await expect(page).toHaveURL('/orders');
  await expect(page.getByText('order CO1100 is still open')).toBeVisible();
  await pay.click();
  const question = page.getByRole('dialog', { name: 'A payment is still open' });
  await expect(question.getByText('You may already have been charged')).toBeVisible();
  expect(await started(sandbox)).toHaveLength(1);
  await question.getByRole('button', { name: 'Pay now' }).click();
  await expect(page).toHaveURL(/\/gateway\/CO1100/);
});

for (const path of ['cart', 'orders/CO1101', 'orders/payments/cancel-unfinished', 'orders/CO1101/restore']) {
  test(`an order is back in the cart though the window was closed while it was given up: ${path}`, async ({
    context,
    page,
    sandbox,
  }) => {
    const call = await sandbox.signIn('customer-one');
    const before = await lines(call);
    await orderAtProvider(page);
    const asked = (await sandbox.requests(path)).length;
    await sandbox.hold(path);
    await page.getByRole('link', { name: 'Give up' }).click();
    await expect(page.getByText('Checking how your order stands')).toBeVisible();
    await expect.poll(async () => (await sandbox.requests(path)).length).toBeGreaterThan(asked);
    await page.close();
    await sandbox.release();

    const next = await context.newPage();
    await next.goto('/');
    await expect(next.getByText('Its products are in your basket again')).toBeVisible();
    expect(await lines(call)).toEqual(before);
    expect(await findOrder(sandbox, 'CO1101')).toBeUndefined();
  });
}

test('a cancelled order is paid neither from an old list nor by its address', async ({ page, sandbox }) => {
  await page.goto('/orders');
  const pay = page.getByRole('button', { name: 'Pay now: CO1100' });
  await expect(pay).toBeVisible();
  await (
    await sandbox.signIn('customer-one')
  )('orders/o-1100/canceled', { method: 'PUT' });
  await pay.click();
  await expect(page).toHaveURL('/orders/CO1100');
  await expect(page.getByText('there is nothing to pay')).toBeVisible();

  await page.goto('/payment-process/CO1096');
  await expect(page).toHaveURL('/orders/CO1096');
  expect(await started(sandbox)).toEqual([]);
});

test('nobody is thanked for an order that is not there, was cancelled or is not paid', async ({
  page,
  sandbox,
}) => {
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  await sandbox.control('PATCH state', {
    orders: orders.map((order) =>
      order.number === 'CO1100' ? { ...order, paymentHandlingOrderPhase: 'Checkout' } : order,
    ),
  });
  const title = page.getByRole('heading', { level: 1 });
  for (const [address, text] of [
    ['CO1', 'We could not find this order'],
    ['CO1/payment-failed', 'We could not find this order'],
    ['CO1096', 'This order was cancelled'],
    ['CO1096/payment-failed', 'This order was cancelled'],
    ['CO1099', 'Order CO1099 is paid'],
    ['CO1100', 'Your order is placed, but not paid yet'],
  ]) {
    await page.goto(`/thank-you/${address}`);
    await expect(title).toHaveText(text ?? '');
    await expect(page.getByText('The order is placed all the same')).toHaveCount(0);
  }
  await page.getByRole('button', { name: 'Pay now' }).click();
  await expect(page).toHaveURL(/\/gateway\/CO1100/);
});
