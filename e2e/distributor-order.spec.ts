/*
 * Takes a distributor through the life of an order: changing, confirming, sending, delivering or
 * turning it down. The tests work on order CO2998, whose id is o-2998, and press on the moments
 * when page and server disagree. sandbox.hold keeps a request waiting until sandbox.release,
 * sandbox.answer makes one fail, an aborted route loses one, and sandbox.caller or a patch of the
 * state changes the order from elsewhere. The record of requests then tells what was really sent.
 * The last tests deal with small screens and touch, where a stray tap must not decide anything.
 */
import type { Order } from '#app/api/orders/types';
import { expect, lookAround, sendPassword, test } from './fixtures.ts';

// A day must stay the same day on the way to the server.
test.use({ timezoneId: 'America/New_York', viewport: { width: 900, height: 800 } });

test.beforeEach(async ({ sandbox, signIn }) => {
  await sandbox.control('PATCH features', {
    AddReasonsByDistributorWhenChangeItems: true,
    AllowDistributorsToCancelOrdersAfterConfirmation: true,
    ManageOrdersOnDistributorPortalByDistributor: true,
    ShipOrderByDistributor: true,
  });
  await sandbox.control('PATCH store-settings', {
    distributorPortalSelectDeliveryDate: true,
    distributorDeliveryIntervalDays: 14,
  });
  await signIn('distributor');
});

test('an order is changed, confirmed for a day, sent on its way and delivered in part', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  test.slow();
  const sent = async (path: string) => (await sandbox.requests(path)).map(({ body }) => body);
  await page.goto('/distributor/new-orders/CO2998');
  const order = page.getByRole('dialog', { name: 'Order CO2998' });
  const confirm = order.getByRole('button', { name: 'Confirm', exact: true });
  await expect(confirm).toBeEnabled();
  await noSeriousViolations();
  const day = order.locator('kav-nx-calendar').getByRole('textbox');
  await expect(day).not.toHaveValue('');
  await day.click();
  await page.locator('.nx-calendar__container td button:not([aria-disabled="true"])').last().click();
  await expect(confirm).toBeEnabled();

  const quantity = order.getByRole('textbox', { name: 'Quantity' }).first();
  const before = Number(await quantity.inputValue());
  // The recalculation is held back to look at the moment between typing and its answer. The click
  // takes the focus from the field but must not confirm; force sends it without waiting for the
  // button to be ready. Until the answer is released, the button stays locked.
  await sandbox.hold('distributor/orders/o-2998/recalculate');
  await quantity.fill(String(before + 5));
  await confirm.click({ force: true });
  const confirmChanged = order.getByRole('button', { name: 'Confirm with changes' });
  await expect(confirmChanged).toBeDisabled();
  await sandbox.release();
  await expect(confirmChanged).toBeEnabled();
  await order.getByRole('button', { name: 'Discard changes' }).click();
  await expect(quantity).toHaveValue(String(before));

  await quantity.fill(String(before + 1));
  await quantity.blur();
  await confirmChanged.click();
  const why = page.getByRole('dialog', { name: 'Why did you change this order?' });
  await why.getByText('The promotion is over').click();
  await why.getByText('Another reason').click();
  await why.getByRole('textbox').fill('bigger crates');
  await why.getByRole('button', { name: 'Confirm the order' }).click();
  await expect(page.getByRole('dialog', { name: 'The order is confirmed' })).toBeVisible();
  // A changed order does not use the path of a plain confirmation; the changes go to the order's
  // own path, together with the day and the reason.
  expect(await sent('distributor/orders/o-2998/confirm')).toHaveLength(0);
  // The browser runs on New York time, where local midnight is 04:00 or 05:00 in UTC, so the
  // pattern proves that the day is sent as midnight in UTC. The reasons are joined by a bar, and
  // the typed text follows the last one.
  expect((await sent('distributor/orders/o-2998')).at(-1)).toMatchObject({
    deliveryDate: expect.stringMatching(/T00:00:00\.000Z$/) as unknown,
    distributorAdjustmentReason: 'The promotion is over|Another reason: bigger crates',
  });

  await page.goto('/distributor/confirmed-orders/CO2998');
  // Two quick clicks must send the order only once.
  await order.getByRole('button', { name: 'Send on its way' }).dblclick();
  await expect(order).toBeHidden();
  expect(await sent('distributor/orders/o-2998/ship')).toHaveLength(1);

  await page.goto('/distributor/dispatched-orders/CO2998');
  await order.getByRole('button', { name: 'It has arrived' }).click();
  const arrival = page.getByRole('dialog', { name: 'Has the order arrived?' });
  await arrival.getByText('Only a part').click();
  const confirmArrival = arrival.getByRole('button', { name: 'Confirm the delivery' });
  // A part means less than everything, so nothing can be confirmed until a quantity has been
  // lowered.
  await expect(confirmArrival).toBeDisabled();
  await arrival.getByRole('button', { name: 'One less' }).first().click();
  await sandbox.answer('distributor/confirm-delivery', { status: 500 });
  // The first round meets the prepared failure and has to leave the dialog open with its entries;
  // the second succeeds.
  for (const isTaken of [false, true]) {
    await confirmArrival.click();
    const missing = page.getByRole('dialog', { name: 'What was missing?' });
    // The second try finds it ticked.
    if (!isTaken) await missing.getByText('Products missing').click();
    await missing.getByRole('button', { name: 'Confirm' }).click();
    if (!isTaken) await expect(arrival).toContainText('That did not work');
  }
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // One was added before confirming and one is taken off here, so the quantity is back at its
  // first value, for instance 5, 6, 5. The empty object accepts any second item, but there have to
  // be exactly two.
  expect((await sent('distributor/confirm-delivery')).at(-1)).toMatchObject({
    isDeliveredInFull: false,
    items: [{ quantity: before }, {}],
    reason: 'Products missing',
  });
});

test('whoever turns an order down sees first that it was paid meanwhile, and at last what has become of it', async ({
  page,
  sandbox,
}) => {
  await page.goto('/distributor/new-orders/CO2998');
  const order = page.getByRole('dialog', { name: 'Order CO2998', exact: true });
  // Patches the state with the full list of orders, in which only this one gets new fields, as if
  // somebody else had changed it.
  const change = async (changes: Partial<Order>) => {
    const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
    await sandbox.control('PATCH state', {
      orders: orders.map((one) => (one.id === 'o-2998' ? { ...one, ...changes } : one)),
    });
  };
  await order.getByRole('button', { name: 'Turn down' }).click();
  const why = page.getByRole('dialog', { name: 'Turn this order down?' });
  await why.getByRole('combobox').click();
  await page.getByRole('option', { name: 'Another reason' }).click();
  await why.getByRole('textbox').fill('late, sorry');
  // The payment comes in after the dialog was opened and before the refusal is sent, so the page
  // works from an outdated order.
  await change({ isPaid: true });
  const turnDown = why.getByRole('button', { name: 'Turn it down' });
  await turnDown.click();
  const notice = page.getByRole('dialog', { name: 'That was not possible' });
  await expect(notice).toContainText('Somebody has changed or paid this order since you opened it.');
  await lookAround(notice);
  await notice.getByRole('button').last().click();
  await expect(why).toBeHidden();
  await lookAround(order);
  await order.getByRole('button', { name: 'Turn down' }).click();
  await expect(why.getByRole('textbox')).toHaveValue('late, sorry');
  // The customer cancels it at the same moment.
  const reject = 'distributor/orders/o-2998/reject';
  // Held so that the customer's cancellation lands while the refusal is on its way. The state has
  // to change before the release, or the refusal could be handled first.
  await sandbox.hold(reject);
  await lookAround(turnDown);
  await turnDown.click();
  // The comma of "late, sorry" arrives as a space, which makes two together with the one after it.
  await expect
    .poll(() => sandbox.requests(reject))
    .toMatchObject([{ body: { rejectionReason: 'late  sorry' } }]);
  await change({ status: 'Cancelled', extendedStatus: 'cancelled.customer.default' });
  await sandbox.release();
  await expect(notice).toContainText('already moved on with this order. It is now: Cancelled');
});

test('whoever closes an order whose confirmation was lost hears of it beside another one', async ({
  page,
  sandbox,
}) => {
  await page.goto('/distributor/new-orders');
  const row = (number: string) => page.getByRole('row').filter({ hasText: number });
  const order = (number: string) => page.getByRole('dialog', { name: `Order ${number}` });
  const lost: unknown[] = [];
  // Drops the confirmation in the browser and keeps its body, which another caller sends later as
  // if it had been delayed.
  await page.route('**/orders/o-2998/confirm', (route) => {
    lost.push(route.request().postDataJSON());
    return route.abort();
  });
  await row('CO2998').click();
  await order('CO2998').getByRole('button', { name: 'Confirm', exact: true }).click();
  await expect.poll(() => lost).toHaveLength(1);
  await order('CO2998').getByRole('button', { name: 'Close' }).click();
  await row('CO2999').click();
  await expect(order('CO2999')).toContainText('Order CO2998: The connection broke off');
  // It arrives after all.
  const distributor = await sandbox.caller('distributor');
  await distributor('PUT distributor/orders/o-2998/confirm', lost[0]);
  await expect(page.getByText('Order CO2998 is confirmed.')).toBeVisible({ timeout: 15_000 });
  await order('CO2999').getByRole('button', { name: 'Close' }).click();
  // A visible row proves that the list is there; only then does the absence of CO2998 mean that it
  // has left the new orders.
  await expect(row('CO2999')).toBeVisible();
  await expect(row('CO2998')).toHaveCount(0);
});

test('whose session runs out while he changes an order finds it open again, as he has changed it', async ({
  page,
  sandbox,
}) => {
  await page.goto('/distributor/new-orders');
  await page.getByRole('row').filter({ hasText: 'CO2998' }).click();
  const order = page.getByRole('dialog', { name: 'Order CO2998' });
  const quantity = order.getByRole('textbox', { name: 'Quantity' }).first();
  await quantity.fill('17');
  await quantity.blur();
  const confirm = order.getByRole('button', { name: 'Confirm with changes' });
  // Waits until the change to 17 is accepted, so that the next click is the one to meet the ended
  // session.
  await expect(confirm).toBeEnabled();
  await sandbox.control('POST tokens', { expire: 'all' });
  await order.getByRole('button', { name: 'One more' }).first().click();
  await expect(page).toHaveURL(/sign-in/);
  await sendPassword(page, 'distributor');
  // 17 plus the click on "One more" that ran into the sign-in: the last change is kept as well.
  await expect(quantity).toHaveValue('18');
  await expect(confirm).toBeEnabled();
  await expect(page).toHaveURL('/distributor/new-orders');
});

test('on a phone, long names are offered whole, and "Add" stays in sight once a product is chosen', async ({
  page,
}) => {
  await page.setViewportSize({ width: 375, height: 667 });
  await page.goto('/distributor/new-orders/CO2998');
  const order = page.getByRole('dialog', { name: 'Order CO2998' });
  const adding = order.locator('kav-add-product');
  const add = adding.getByRole('button', { name: 'Add', exact: true });
  const name = adding.getByRole('textbox', { name: 'Add a product' });
  await name.fill('stout');
  await expect(adding.getByRole('button', { name: 'Winter Night' })).toBeInViewport({ ratio: 1 });
  await name.fill('porter');
  await expect(adding.getByRole('button', { name: 'Quillon Porter' })).toBeVisible();
  // Puts the name field at the lower edge, so that "Add" lies below the screen. The check after it
  // confirms this starting point; without it, the button could have been in sight all along.
  await name.evaluate((field) => field.scrollIntoView({ block: 'end' }));
  await expect(add).not.toBeInViewport();
  await name.press('Enter');
  await expect(add).toBeInViewport({ ratio: 1 });
  await adding.getByRole('textbox', { name: 'Quantity' }).fill('3');
  await expect(order.getByText('Add the chosen product first')).toBeVisible();
  await expect(add).toBeInViewport({ ratio: 1 });
  await add.click();
  const porter = order.locator('kav-product').filter({ hasText: 'Quillon Porter' });
  await expect(porter.getByRole('textbox', { name: 'Quantity' })).toHaveValue('3');
});

test('on a phone, a late second tap on "It has arrived" confirms no delivery', async ({ page, sandbox }) => {
  const distributor = await sandbox.caller('distributor');
  await distributor('PUT distributor/orders/o-2998/confirm', {});
  await distributor('PUT distributor/orders/o-2998/ship');
  await page.setViewportSize({ width: 375, height: 667 });
  await page.goto('/distributor/dispatched-orders/CO2998');
  const hasArrived = page.getByRole('button', { name: 'It has arrived' });
  await lookAround(hasArrived);
  // Measured once, before the dialog opens, so both taps hit the same point of the screen. The
  // second lands on whatever lies there by then; it may close the dialog but not report a
  // delivery.
  const { x, y, width, height } = (await hasArrived.boundingBox())!;
  const tap = () => page.mouse.click(x + width / 2, y + height / 2);
  await tap();
  const arrival = page.getByRole('dialog', { name: 'Has the order arrived?' });
  await lookAround(arrival);
  await tap();
  await expect(arrival).toBeHidden();
  await expect(hasArrived).toBeVisible();
  expect(await sandbox.requests('distributor/confirm-delivery')).toEqual([]);
});

test.describe('on a touch screen', () => {
  // Playwright's tap needs a context with touch.
  test.use({ hasTouch: true });

  test('a tap on "Turn down" that leaves the field of a new quantity only keeps that quantity', async ({
    page,
  }) => {
    await page.goto('/distributor/new-orders/CO2998');
    const order = page.getByRole('dialog', { name: 'Order CO2998' });
    const quantity = order.getByRole('textbox', { name: 'Quantity' }).first();
    await quantity.fill('17');
    // The tap ends the typing, and that is all it may do: the one dialog left at the end is the
    // order itself, not the question about turning it down.
    await order.getByRole('button', { name: 'Turn down' }).tap();
    await expect(order.getByRole('button', { name: 'Confirm with changes' })).toBeVisible();
    await expect(quantity).toHaveValue('17');
    await expect(page.getByRole('dialog')).toHaveCount(1);
  });
});
