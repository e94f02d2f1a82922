/*
 * Follows placed orders through a browser, signed in as customer-busy: the list with its filters
 * and export, an opened order, cancelling, confirming a delivery and tracking the truck. Many
 * tests compare two sides, what the page shows and what sandbox.requests has recorded on its way
 * to the server. Other sandbox calls prepare the scene: control reads or patches the state, answer
 * plants a reply for a path, and caller acts as a named user beside the page. A reply has to be
 * planted before the press that meets it. Locators are looked up afresh at each use, so one
 * constant serves before and after a page has changed.
 */
import { readFile } from 'node:fs/promises';
import type { CreateOrderResponse } from '#app/api/carts/types';
import type { Order, OrderSearchResult } from '#app/api/orders/types';
import type { SecurityState } from '../sandbox/areas/security.ts';
import { expect, lookAround, stepBack, test } from './fixtures.ts';

// The promise of signIn is returned, so that a test body starts after the sign-in is done. The
// hook also runs for the test inside the describe block further down.
test.beforeEach(({ signIn }) => signIn('customer-busy'));

test('a long history comes page by page, is filtered by the server and searched at once', async ({
  page,
  sandbox,
}) => {
  // Triples the time limit, as this test loads a long list, saves two files and waits for several
  // searches.
  test.slow();
  // Reads the record anew at each call. Index 0 is therefore the search that the page sent on
  // opening, and at(-1) inside a poll is the latest one at that moment.
  const searches = async () =>
    (await sandbox.requests('orders/search')).map(({ body }) => body as Record<string, unknown>);
  await page.goto('/orders');
  const rows = page.locator('kav-order-list li');
  await expect(rows).toHaveCount(50, { timeout: 20_000 });
  // The wait for the download starts before the click, because an event that fires earlier would
  // be missed. Trimming drops a closing line break, which would otherwise count as one more, empty
  // line when the text is split.
  const save = async () => {
    const saved = page.waitForEvent('download');
    await page.getByRole('button', { name: 'Export all' }).click();
    const file = await saved;
    expect(file.suggestedFilename()).toBe('Orders.csv');
    return (await readFile(await file.path(), 'utf8')).trim().split('\n');
  };
  const call = await sandbox.caller('customer-busy');
  // Repeats the first search of the page with the same filters. The page size stands after the
  // spread and so overrides the 50 of the page, which brings the whole history in one answer to
  // measure the list and the export against.
  const found = await call<OrderSearchResult>('POST orders/search', {
    ...(await searches())[0],
    pageSize: 10_000,
  });
  expect(found.orders.length).toBeGreaterThan(50);
  // The export has one line for an item, not for an order, and a head. Orders with 2, 1 and 4
  // items make 7 lines and the head, so 8.
  expect(await save()).toHaveLength(found.orders.flatMap(({ items }) => items).length + 1);
  const search = page.getByPlaceholder('Order number');
  await search.fill('994');
  await expect(rows).toHaveCount(1);
  const pages = Math.ceil(found.orders.length / 50);
  // A search by number has to reach the end of the history, even after its one match shows. With
  // 120 orders, Math.ceil(120 / 50) gives 3, so the last request must ask for page 3.
  await expect.poll(async () => (await searches()).at(-1)).toMatchObject({ pageNumber: pages, pageSize: 50 });
  await search.clear();
  await expect(rows).toHaveCount(50);

  // The list has columns, also after the styles were minified.
  const startOf = async (column: string) => (await rows.first().locator(column).boundingBox())?.x ?? 0;
  // Without their styles the fields would stand below one another and start at about the same x. A
  // status without a box counts as 0 and fails here too.
  expect(await startOf('.status')).toBeGreaterThan((await startOf('.number')) + 100);
  // Bringing the last row into view makes the list ask for its next page. The count may pass 100
  // if further pages follow, hence the comparison with at least 100.
  await rows.last().scrollIntoViewIfNeeded();
  await expect.poll(() => rows.count()).toBeGreaterThanOrEqual(100);
  const numbers = await rows.locator('.number').allInnerTexts();
  // A set drops repeated numbers. If the second page brought the first 50 orders again, 100 rows
  // would leave a set of 50.
  expect(new Set(numbers).size).toBe(numbers.length);

  // The choice of a status must start a new search at page 1, since the pages loaded so far belong
  // to the unfiltered list.
  await page.getByRole('combobox', { name: 'Status' }).click();
  await page.getByRole('option', { name: 'Delivered', exact: true }).click();
  await expect
    .poll(async () => (await searches()).at(-1))
    .toMatchObject({
      pageNumber: 1,
      statuses: ['delivered.distributor.default'],
    });
  await search.fill('994');
  await expect(rows).toHaveCount(1);
  const lines = await save();
  // The head is skipped. As every() is also true for an empty list, the count of lines that
  // follows is needed to show that the order was exported.
  expect(lines.slice(1).every((line) => line.startsWith('Grand Hall,'))).toBe(true);
  // The expected number comes from the unfiltered answer above: an order with 3 items gives 3
  // lines and the head, so 4. If no number held 994, the fallback of 0 would leave the head alone.
  expect(lines).toHaveLength(
    (found.orders.find(({ number }) => number.includes('994'))?.items.length ?? 0) + 1,
  );
});

test('a link opens an order that the list has not reached yet', async ({ page }) => {
  await page.goto('/orders/CO900');
  const details = page.getByRole('dialog', { name: 'Order CO900' });
  await expect(details).toBeVisible({ timeout: 20_000 });
  await page.keyboard.press('Escape');
  await expect(details).toBeHidden();
  // The end anchor matters: without it, the address of the open order, /orders/CO900, would match
  // as well.
  await expect(page).toHaveURL(/\/orders$/);
});

test('a link to an order of somebody else leads to the list, and says why', async ({ page }) => {
  // Three routes lead to an order by its number. Each goto loads the page anew, so an alert of the
  // round before cannot satisfy the pattern, though that accepts any of the three numbers.
  for (const link of ['/orders/CO1', '/orders/CO2/track-order', '/retry-payment/CO3']) {
    await page.goto(link);
    await expect(page.getByRole('alert')).toContainText(/Order CO[123] is not among your orders\./);
    await expect(page).toHaveURL(/\/orders$/);
  }
});

test('an order for another outlet says so', async ({ page }) => {
  const outlet = page.getByRole('dialog').getByText('Outlet', { exact: true });
  await page.goto('/orders/CO1099');
  await expect(page.getByRole('dialog', { name: 'Order CO1099' })).toContainText('Bar One');
  await expect(outlet).toBeVisible();
  await page.goto('/orders/CO999');
  await expect(page.getByRole('dialog', { name: 'Order CO999' })).toContainText('Distributor');
  // A label that is missing counts as hidden, so this check means something only after the dialog
  // of CO999 has been seen with its text.
  await expect(outlet).toBeHidden();
});

test('on a phone the way back closes an order and keeps the list', async ({ page }) => {
  await page.setViewportSize({ width: 375, height: 740 });
  await page.goto('/orders');
  await page.getByRole('button', { name: 'Order CO998' }).click({ timeout: 20_000 });
  const details = page.getByRole('dialog', { name: 'Order CO998' });
  await expect(details).toBeVisible();
  await expect(page).toHaveURL(/\/orders\/CO998$/);
  await stepBack(page);
  await expect(details).toBeHidden();
  await expect(page).toHaveURL(/\/orders$/);
  // The step back has to close the dialog over the list and leave the first page of 50 rows in
  // place.
  await expect(page.locator('kav-order-list li')).toHaveCount(50);
});

test('a fresh order is taken back where it is confirmed, unless the distributor was faster', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  test.slow();
  // Starts from the confirmation page at each call, which also clears away the dialog that the
  // first, refused attempt has left open.
  const cancel = async () => {
    await page.goto('/thank-you/CO1000');
    await page.getByRole('button', { name: 'Cancel the order' }).click({ timeout: 20_000 });
    const question = page.getByRole('dialog');
    await question.getByRole('combobox', { name: 'Reason' }).click();
    await question.getByRole('option', { name: 'Wrong address' }).click();
    await question.getByRole('button', { name: 'Cancel the order' }).click();
  };
  const errors = ['Order delivery cannot be confirmed in current order status'];
  // The refusal comes with status 200 and is told by the body alone, so the page has to look at
  // succeeded. The second cancel goes through with nothing reset in between: the planted reply
  // serves one request.
  await sandbox.answer('orders/o-1000/canceled', { status: 200, body: { succeeded: false, errors } });
  await cancel();
  await expect(page.getByRole('dialog')).toContainText('already moved on with this order');
  await expect(page).toHaveURL(/\/thank-you\/CO1000$/);
  await noSeriousViolations();

  await cancel();
  await expect(page).toHaveURL(/\/orders\/CO1000$/);
  await expect(page.getByRole('dialog', { name: 'Order CO1000' })).toContainText('Cancelled');
});

test('several orders of one press are all confirmed', async ({ page, sandbox }) => {
  // The path names one order, and the fragment lists those of the same press. Both must be shown,
  // in the order of the fragment.
  await page.goto('/thank-you/CO1000#CO1000,CO999');
  await expect(page.getByRole('main').getByRole('link', { name: 'See the order' })).toHaveCount(2, {
    timeout: 20_000,
  });
  // Each comes on a day of its own.
  await expect(page.locator('kav-thank-you-delivery section')).toHaveText([/CO1000/, /CO999/]);
  // The numbers travel together in one request. The empty record for orders/CO1000 shows that the
  // page does not also ask for that order singly.
  expect((await sandbox.requests('orders/search-by-number'))[0]?.body).toEqual(['CO1000', 'CO999']);
  expect(await sandbox.requests('orders/CO1000')).toEqual([]);
});

test('the truck is followed from the order, but only by the customer who has ordered', async ({
  page,
  sandbox,
}) => {
  const { accounts, orders } = await sandbox.control<SecurityState & { orders: Order[] }>('GET state');
  // It brings one of two deliveries.
  const withOther = ({ deliveries = [], ...order }: Order) => ({
    ...order,
    deliveries: [...deliveries, ...deliveries.map((delivery) => ({ ...delivery, number: 'DN2' }))],
  });
  // The patch carries the full list with CO999 exchanged. Its deliveries are followed by copies
  // with the number DN2, so one delivery becomes two that differ in nothing else.
  await sandbox.control('PATCH state', {
    orders: orders.map((order) => (order.number === 'CO999' ? withOther(order) : order)),
  });
  const user = accounts.find((account) => account.user.userName === 'customer-busy')?.user;
  // Most customers have one outlet.
  await sandbox.control('PATCH users/customer-busy', {
    contact: { outlets: user?.contact?.outlets?.slice(0, 1) },
  });
  await page.goto('/orders/CO999');
  const follow = page.getByRole('link', { name: 'See where it is' });
  await expect(follow).toBeVisible({ timeout: 20_000 });
  await page.getByRole('button', { name: 'Deliveries', exact: true }).click();
  await expect(page.getByRole('table', { name: 'Deliveries' })).toContainText('DN2');
  // The distributor has no phone.
  await expect(page.getByText('Questions about the delivery')).toHaveCount(0);
  await follow.click();
  // The map is a document of its own in a frame, which locators of the page do not look into.
  await expect(page.frameLocator('#trackMap').getByRole('heading')).toContainText('Your truck', {
    timeout: 20_000,
  });
  await expect(page.getByRole('link', { name: /Call/ })).toHaveAttribute('href', 'tel:+420777000222');
  // The account may open CO1099, as an earlier test does, but following its truck leads back to
  // the list.
  await page.goto('/orders/CO1099/track-order');
  await expect(page).toHaveURL(/\/orders$/);
});

test('a group account sees the orders of all its outlets, or of one', async ({ page, sandbox }) => {
  await page.goto('/group-account-orders');
  const rows = page.locator('kav-group-account-order-list tbody tr');
  await expect(rows).toHaveCount(50, { timeout: 20_000 });
  // The head of the page has another list of outlets.
  const filters = page.getByRole('main');
  await filters.getByRole('button', { name: 'All outlets' }).click();
  await filters.getByRole('button', { name: 'Bar One' }).click();
  // The request leaves some time after the press, so the record is polled. The choice of an outlet
  // must send its id and begin again at page 1.
  await expect
    .poll(async () => (await sandbox.requests('group-account/orders/search')).at(-1)?.body)
    .toMatchObject({ outletIds: ['out-1'], statuses: [], pageNumber: 1 });
  await expect(rows.first()).toContainText('Bar One');

  // Whoever draws the pointer over an amount wants to copy it.
  const amount = await rows.first().locator('td').last().boundingBox();
  // The zeros satisfy the type when the cell has no box. The drag would then mark nothing, and the
  // check of the selection fails.
  const { x, y, width, height } = amount ?? { x: 0, y: 0, width: 0, height: 0 };
  // The drag runs from the middle of the cell to 2 px before its right edge, so it stays inside.
  // For a cell at x 900 that is 100 wide, it goes from 950 to 998, with steps between as a hand
  // would make.
  await page.mouse.move(x + width / 2, y + height / 2);
  await page.mouse.down();
  await page.mouse.move(x + width - 2, y + height / 2, { steps: 5 });
  await page.mouse.up();
  expect(await page.evaluate(() => String(getSelection()))).not.toBe('');
  // Letting go of the button ends a click on the row, which must not open the order while text is
  // marked. The Enter key afterwards shows that the row still opens.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await rows.first().getByRole('button').press('Enter');
  await page.getByRole('link', { name: 'Documents and more' }).click();
  await expect(page).toHaveURL(/\/orders\/CO\d+$/);
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Export' })).toBeVisible();
});

test.describe('west of Greenwich', () => {
  // The date sent below is midnight in UTC, which is 20:00 on 13 May in New York. A page that
  // formatted it in local time would show the day before.
  test.use({ timezoneId: 'America/New_York' });

  test('an order comes on the day that the server names, and says where it is fetched', async ({
    page,
    sandbox,
  }) => {
    await sandbox.control('PATCH features', { EnableCustomerPickUp: true });
    const send = await sandbox.signIn('customer-busy');
    const headers = { 'Content-Type': 'application/json', Cookie: 'KAV-Current-Store=store-1' };
    const body = { preferredDeliveryDate: '2030-05-14T00:00:00.000Z', shipmentMethodCode: 'CustomerPickUp' };
    // The cart must hold something before cart/order is called. Both calls go past the page, which
    // is opened once the order exists.
    await send('cart/items', {
      method: 'POST',
      headers,
      body: JSON.stringify([{ productId: 'p-1', quantity: 24 }]),
    });
    const reply = await send('cart/order', { method: 'POST', headers, body: JSON.stringify(body) });
    const { order } = (await reply.json()) as CreateOrderResponse;
    await page.goto(`/orders/${order?.number}`);
    const details = page.getByRole('dialog', { name: `Order ${order?.number}` });
    await expect(details).toContainText('Tue, 14.05.2030', { timeout: 20_000 });
    await expect(details).toContainText('Skladová 12');
  });
});

test('a double click confirms a delivery once, and opens nothing behind the dialog', async ({
  page,
  sandbox,
}) => {
  await page.goto('/orders/CO999');
  const delivered = page.locator('kav-order-delivered dd').first();
  // Waits for a digit, because innerText below is read once and an empty text would turn into 0.
  await expect(delivered).toHaveText(/\d/);
  const before = Number(await delivered.innerText());
  // The second click falls when the dialog may already be opening, and must neither confirm it nor
  // reach what lies behind. The next double click tries the same while the dialog closes.
  await page.getByRole('button', { name: 'It has arrived' }).dblclick({ delay: 80, timeout: 20_000 });
  const delivery = page.getByRole('dialog', { name: 'Has the order arrived?' });
  await delivery.getByRole('button', { name: 'Confirm the delivery' }).dblclick({ delay: 80 });
  await expect(page.locator('kav-order-list li').filter({ hasText: 'CO999' })).toContainText('confirmed');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(await sandbox.requests('orders/confirm-delivery')).toHaveLength(1);
  // The figure in the open page has to follow the confirmation: 7 before means 8 now, and 9 if the
  // second click had counted.
  await expect(delivered).toHaveText(String(before + 1));
});

test('a customer says once why a part is missing, though he goes back to the quantities and the server fails', async ({
  page,
  sandbox,
}) => {
  await page.goto('/orders/CO999');
  await page.getByRole('button', { name: 'Report a problem' }).click({ timeout: 20_000 });
  await page.getByText('Report this item').first().click();
  // This unfinished text is what the page asks about below, before it lets the customer leave the
  // report for the confirmation.
  await page.getByPlaceholder('What was wrong?').first().fill('Two bottles are bro');
  await page.getByRole('button', { name: 'Go back' }).click();
  await lookAround(page);
  await page.getByRole('button', { name: 'It has arrived' }).click();
  await page
    .getByRole('dialog', { name: 'Leave without sending?' })
    .getByText('Leave', { exact: true })
    .click();
  const delivery = page.getByRole('dialog', { name: 'Has the order arrived?' });
  // The server counts bottles.
  await expect(delivery).toContainText('· 15 packages');
  await delivery.getByText('Only a part').click();
  const confirm = delivery.getByRole('button', { name: 'Confirm the delivery' });
  await expect(confirm).toBeDisabled();
  // One quantity is changed and the other fields stay as offered, which is why the expected answer
  // below names a value for the first item alone.
  await delivery.getByRole('textbox', { name: 'Quantity' }).first().fill('5');
  await confirm.click();
  const reasons = page.getByRole('dialog', { name: 'What was missing?' });
  await reasons.getByText('Some goods damaged').click();
  await reasons.getByText('Another reason').click();
  await reasons.getByRole('textbox').fill('one crate fell');
  // The ticked reasons and the typed text must outlive this step back, since send does not enter
  // them again.
  await reasons.getByRole('button', { name: 'Go back' }).click();
  // Passes through both dialogs without filling in anything. What it sends is thus what the page
  // has remembered, the first time after going back and the second time after a failure.
  const send = async () => {
    await lookAround(page);
    await confirm.click();
    await reasons.getByRole('button', { name: 'Confirm' }).click();
  };
  await sandbox.answer('orders/confirm-delivery', { status: 400 });
  await send();
  await expect(page.getByText('That did not work')).toBeVisible();
  const row = page.locator('kav-order-list li').filter({ hasText: 'CO999' });
  await row.click();
  await page.getByRole('button', { name: 'It has arrived' }).click();
  // The order was closed and opened again after the failure, yet the quantity of 5 must still be
  // there.
  await expect(delivery.getByRole('textbox', { name: 'Quantity' }).first()).toHaveValue('5');
  await send();

  await expect(row).toContainText('Delivery confirmed');
  const answer = {
    orderId: 'o-999',
    isDeliveredInFull: false,
    items: [{ productId: 'p-2', quantity: 5 }, {}, {}, {}],
    reason: 'Some goods damaged|Other: one crate fell',
  };
  const sent = await sandbox.requests('orders/confirm-delivery');
  // Two requests must have gone out with the same content, the failed one and the repeat. An empty
  // object matches any item, so the four entries fix the number of items but the values of the
  // first alone.
  expect(sent.map(({ body }) => body)).toMatchObject([answer, answer]);
  // The row came to show the confirmation without a second search for the list.
  expect(await sandbox.requests('orders/search')).toHaveLength(1);
});

test('what the distributor has said about a delivery is not undone by a customer who answers later', async ({
  page,
  sandbox,
}) => {
  await page.goto('/orders/CO999');
  // The dialog is opened before the distributor answers, so the page still holds the older state
  // of the order when the customer confirms.
  await page.getByRole('button', { name: 'It has arrived' }).click({ timeout: 20_000 });
  const distributor = await sandbox.caller('distributor');
  const items = [{ productId: 'p-2', isGift: false, quantity: 1 }];
  await distributor('PUT distributor/confirm-delivery', {
    orderId: 'o-999',
    isDeliveredInFull: false,
    items,
  });
  await page.getByRole('button', { name: 'Confirm the delivery' }).click();
  await expect(page.getByRole('dialog', { name: 'Your answer was not sent' })).toBeVisible();
  await expect(page.locator('kav-order-list li').filter({ hasText: 'CO999' })).toContainText('Delivered');
  // The conflict has to be noticed before sending: the page warns, and no confirmation by the
  // customer reaches the server.
  expect(await sandbox.requests('orders/confirm-delivery')).toHaveLength(0);
});
