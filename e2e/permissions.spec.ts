/*
 * Signs in as one customer, takes permissions away through the sandbox and checks what the pages
 * then leave out or refuse. A permission list replaces the former one, so a test names all that it
 * grants and anything else is missing. Permissions are set before a page is opened, so that it
 * loads with them.
 */
import type { Order } from '#app/api/orders/types';
import { expect, test } from './fixtures.ts';

const pages = [
  '/home',
  '/brands/all',
  '/cart',
  '/checkout',
  '/orders',
  '/orders/CO1100',
  '/group-account-orders',
  '/order-summary',
  '/pay-on-delivery-orders',
  '/order-templates',
  '/performance',
];

test.beforeEach(async ({ sandbox, signIn }) => {
  await sandbox.control('PATCH features', { CustomerPermissions: true, OrderPaymentsProcessing: true });
  await signIn('customer');
});

test('no page shows an amount of money, or speaks of one, to who may not see prices', async ({
  page,
  sandbox,
}) => {
  // Fourteen page loads, each waiting for the network to go quiet, need the tripled time limit.
  test.slow();
  await sandbox.control('PATCH users/customer', { kavPermissions: ['kav-customers:order:create'] });
  const find = async (address: string) => {
    await page.goto(address, { waitUntil: 'networkidle' });
    await expect(page.getByRole('contentinfo')).toBeVisible();
    // The dot stops at line breaks, so a hit returns the whole line around the price and a failure
    // shows the text in question. No hit gives an empty string, which is filtered out at the end.
    return /.*(Kč|this total).*/.exec(await page.locator('body').innerText())?.[0] ?? '';
  };
  const found: string[] = [];
  for (const address of pages) found.push(await find(address));
  await page.setViewportSize({ width: 375, height: 740 });
  for (const address of ['/brands/all', '/cart', '/checkout']) found.push(await find(address));
  expect(found.filter(Boolean)).toEqual([]);
});

test('who may not order reads so beside each step to an order, and pays nothing', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH users/customer', { kavPermissions: ['kav-customers:pricing:read'] });
  for (const [address, step] of [
    ['/brands/all', 'Checkout'],
    ['/cart', 'Checkout'],
    ['/checkout', 'Place order'],
    ['/order-templates', 'Checkout'],
  ]) {
    await page.goto(address ?? '');
    await expect(page.getByText('Your account may not place orders.')).toBeVisible();
    await expect(page.getByRole('button', { name: step, exact: true }).first()).toBeDisabled();
  }
  await page.goto('/orders');
  // Waiting for an order first keeps the count of zero below from passing on a list that is still
  // loading.
  await expect(page.getByRole('button', { name: 'Order CO1098' }).first()).toBeVisible();
  await expect(page.getByRole('button', { name: /^Pay now/ })).toHaveCount(0);
  // The payment page is opened by its address, since a missing button alone would not keep anyone
  // from it.
  await page.goto('/payment-process/CO1098');
  await expect(page).toHaveURL('/orders');
  await expect(page.getByText('Your account may not pay for orders.')).toBeVisible();
  expect(await sandbox.requests('orders/payments/process')).toEqual([]);
});

test('who may not see prices saves no paper with them, and who may not order changes no order', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { EditOrder: true });
  const { orders } = await sandbox.control<{ orders: [Order] }>('GET state');
  const [{ number }] = orders;
  orders[0].orderRelatedDocuments = [{ name: 'invoice.pdf', url: 'invoices/1.pdf' }];
  await sandbox.control('PATCH state', { orders });
  const dialog = page.getByRole('dialog');
  const tools = ['Export', 'Documents', 'Change'];
  const offered = async (...kavPermissions: string[]) => {
    await sandbox.control('PATCH users/customer', { kavPermissions });
    await page.goto(`/orders/${number}`);
    await expect(dialog.getByRole('heading', { name: number })).toBeVisible();
    // The texts are read at once without waiting, hence the check of the heading above. The result
    // keeps the order of the tools, so it can be compared with that list directly.
    const buttons = await dialog.getByRole('button').allInnerTexts();
    return tools.filter((tool) => buttons.some((button) => button.trim() === tool));
  };
  expect(await offered('kav-customers:order:create', 'kav-customers:pricing:read')).toEqual(tools);
  expect(await offered('kav-customers:order:create')).toEqual(['Change']);
  await page.goto('/billing-document');
  await expect(page).toHaveURL('/home');
  expect(await offered('kav-customers:pricing:read')).toEqual(['Export', 'Documents']);
});
