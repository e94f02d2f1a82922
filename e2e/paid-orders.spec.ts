/*
 * Checks that a customer hears of money already paid when an order changes while he is looking at
 * it or paying. The change comes from the test, which alters the order in the sandbox between two
 * steps of the user, so the page works with what it knew before. Amounts in the state are
 * hundredths, while the page and the payment requests use whole units: 54_900 is shown as 549,00
 * and sent as 549.
 */
import { type Order, OrderStatus } from '#app/api/orders/types';
import { expect, type Sandbox, test } from './fixtures.ts';

/**
 * Reads all orders and writes the whole list back, with the changes laid over CO1100 and the
 * others as they were. Fields that are not named keep their values. It has to be awaited before
 * the next step, since the page might otherwise still be given the old order.
 */
async function change(sandbox: Sandbox, changes: Partial<Order>): Promise<void> {
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  await sandbox.control('PATCH state', {
    orders: orders.map((order) => (order.number === 'CO1100' ? { ...order, ...changes } : order)),
  });
}

test('who cancels an order that was paid in part meanwhile hears of the money first', async ({
  page,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH store-settings', {
    addReasonsByCustomerWhenCancelOrder: false,
    partialPaymentsEnabled: true,
  });
  // He has looked at the provider's page.
  await change(sandbox, { hasUnfinishedPayments: true, payments: [{ status: 'New' }] });
  await signIn('customer-one');
  await page.goto('/orders/CO1100');
  await page.getByRole('button', { name: 'Cancel order' }).click();
  const question = page.getByRole('dialog', { name: 'Cancel this order?' });
  await expect(question.getByText('If you have been charged, ask your distributor')).toBeVisible();
  // The payment arrives while the question is open, so the text on the page is out of date at the
  // moment of the click.
  await change(sandbox, {
    hasUnfinishedPayments: false,
    paidTotal: 10_000,
    payments: [{ status: 'Paid' }],
  });
  const cancel = question.getByRole('button', { name: 'Cancel the order' });
  await cancel.click();
  await expect(question.getByText('Ask your distributor how you get your money back')).toBeVisible();
  // The first click may change only the text. The order is cancelled by the second one, after the
  // customer could read about his money.
  expect(await sandbox.requests('orders/o-1100/canceled')).toEqual([]);
  await cancel.click();
  await expect(question).toHaveCount(0);
  expect(await sandbox.requests('orders/o-1100/canceled')).toHaveLength(1);
});

test('who takes out more than is left to pay hears of the money before he saves, and nothing moves by it', async ({
  page,
  sandbox,
  signIn,
}) => {
  await change(sandbox, { paidTotal: 250_000, payments: [{ status: 'Pending' }, { status: 'Paid' }] });
  // He had begun to transfer a part here, and has paid it in another way since.
  await page.addInitScript(
    (started) => (localStorage['started-amounts'] = started),
    JSON.stringify([{ number: 'CO1100', amounts: { 0: 150_000 } }]),
  );
  await page.setViewportSize({ width: 375, height: 900 });
  await signIn('customer-one');
  await page.goto('/orders/CO1100');
  const order = page.getByRole('dialog', { name: 'Order CO1100' });
  await order.getByRole('button', { name: 'Change', exact: true }).click();
  const less = order.getByRole('button', { name: 'One less' }).first();
  // Measures the button and the scrolling content together, before and after the click. Equal
  // boxes mean that the note found room without pushing anything away from under the finger.
  const places = async () => [await less.boundingBox(), await order.locator('.modal__content').boundingBox()];
  const before = await places();
  const note = order.getByText('If you have been charged, ask your distributor');
  await expect(note).toBeHidden();
  await less.click();
  await expect(note).toBeVisible();
  expect(await places()).toEqual(before);
});

// Before the change the order costs 312_800, shown as 3 128,00. With one more crate it is 367_700,
// and the difference of 54_900 is the 549,00 still open. The cancelled order has no new total, and
// there the whole sum paid is named instead.
for (const [how, what, changes, told] of [
  ['Pay', 'adds a crate', { total: 367_700 }, '549,00\u00a0Kč is still to be paid'],
  ['By bank transfer', 'adds a crate', { total: 367_700 }, '549,00\u00a0Kč is still to be paid'],
  [
    'Pay',
    'cancels it',
    { status: OrderStatus.Cancelled },
    'Paid: 3\u00a0128,00\u00a0Kč. Ask your distributor',
  ],
] as const) {
  test(`"${how}" for an order while a colleague ${what}: the money stays in sight`, async ({
    page,
    sandbox,
    signIn,
  }) => {
    await signIn('customer-one');
    await page.goto('/orders');
    const payNow = page.getByRole('button', { name: 'Pay now: CO1100' });
    await payNow.click();
    await expect(page).toHaveURL(/\/gateway\//);
    // The customer is at the gateway by now, so he pays the amount from before the change.
    await change(sandbox, changes);
    await page.getByRole('link', { name: how, exact: true }).click();
    await expect(page.getByRole('main')).toContainText(told);
    // Nothing can be paid for the cancelled order any more, so the rest concerns the raised one.
    if (!('total' in changes)) return;
    await page.goto('/orders');
    // A transfer does not count as paid yet, so this line is expected just after a payment by
    // "Pay".
    if (how === 'Pay') await expect(page.getByText('paid, 549,00\u00a0Kč open')).toBeVisible();
    await payNow.click();
    // A transfer may never come.
    const question = page.getByRole('dialog', { name: 'A payment is still open' });
    if (how !== 'Pay') await question.getByRole('button', { name: 'Pay now' }).click();
    await expect(page).toHaveURL(/\/gateway\//);
    // The first payment has used the same path, so the last request is the one for the rest.
    const last = (await sandbox.requests('orders/payments/process')).at(-1);
    expect(last?.query['amount']).toBe('549');
  });
}
