/*
 * Checks the order list and the opened order as customer sees them: searching, filtering by days
 * and status, cancelling, ordering again, and keeping up with changes made elsewhere. placeMany
 * swaps the orders of the sandbox for a long list with predictable numbers, scrollTo loads pages
 * until one of them is there, and pick sets the range of days. The data has to be in place before
 * the page opens. Tests about staleness install a clock before loading, let another user act, then
 * move the time and look for the change. Requests are counted where the page should manage with
 * what it has.
 */
import type { Cart } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import type { Locator, Page } from '@playwright/test';
import { addDays, endOfToday, startOfToday, subMinutes, subMonths } from 'date-fns';
import { expect, type Sandbox, test } from './fixtures.ts';

/** Places the order CO5000 and 139 before it, an hour apart. */
async function placeMany(sandbox: Sandbox, all: Partial<Order> = {}): Promise<void> {
  // The first order of the sandbox serves as the pattern, so its items and outlet recur in the
  // copies.
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  // Index 0 is CO5000 and index 139 is CO4861. With 50 to a page, CO4970 (index 30) is on the
  // first, CO4930 (index 70) on the second and CO4880 (index 120) on the third. The values in all
  // are spread last and so override even the number or the date.
  const many = Array.from({ length: 140 }, (_, index) => ({
    ...orders[0],
    id: `many-${index}`,
    number: `CO${5000 - index}`,
    createdDate: new Date(Date.now() - index * 3_600_000).toISOString(),
    ...all,
  }));
  await sandbox.control('PATCH state', { orders: many });
}

/** Scrolls through as many pages of the list as it takes. */
const scrollTo = (order: Locator) =>
  expect(async () => {
    // One pass scrolls to the present end of the list, which may bring another page and move the
    // end. The short limit of 100 ms makes a pass fail quickly, and toPass repeats it until the
    // order is attached.
    const list = order.page().locator('kav-order-list');
    await list.evaluate((element) => element.scrollIntoView({ block: 'end' }));
    await expect(order).toBeAttached({ timeout: 100 });
  }).toPass();

/** A day of last month. */
const earlier = (day: number) => new Date(new Date().getFullYear(), new Date().getMonth() - 1, day);

/**
 * Chooses days of last month in the order given and relies on the calendar closing by itself after
 * the final one. The picker of a hidden layout is passed over, as the filters may exist for wide
 * and narrow windows.
 */
async function pick(page: Page, ...days: number[]): Promise<void> {
  await page.locator('kav-nx-calendar:visible').getByRole('textbox').click();
  const calendar = page.getByRole('dialog', { name: 'Date' });
  // In January the month index becomes -1, which Date turns into December of the year before, so
  // the name is right there too.
  const month = earlier(1).toLocaleString('en', { month: 'long' });
  // The calendar may open at last month already, for instance when a range is changed. Another
  // press would then lead one month too far.
  if (!(await calendar.getByText(month).isVisible())) {
    await calendar.getByRole('button', { name: 'Earlier month' }).click();
  }
  for (const day of days) {
    // The space before the day and the comma after it keep 5 from matching 15 or 25.
    await calendar.getByRole('button', { name: new RegExp(`, ${month} ${day}, `) }).click();
  }
  await expect(calendar).toBeHidden();
}

test.beforeEach(({ signIn }) => signIn('customer'));

test('a customer finds an order, looks into it and takes it back', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  test.slow();
  await page.goto('/orders');
  const rows = page.locator('kav-order-list li');
  await expect(rows.first()).toBeVisible({ timeout: 20_000 });
  // Taken before anything is typed, so this is the search that the page sends by itself: the
  // newest orders first.
  const [search] = await sandbox.requests('orders/search');
  expect(search?.body).toMatchObject({ pageNumber: 1, pageSize: 50, sort: 'CreatedDate:desc' });
  await noSeriousViolations();

  await page.getByRole('textbox', { name: 'Order number' }).fill('1100');
  await expect(rows).toHaveCount(1);
  await rows.getByRole('button', { name: 'Order CO1100' }).click();
  const details = page.getByRole('dialog', { name: 'Order CO1100' });
  await expect(details).toContainText('Brevanto Pilsner');
  await expect(page).toHaveURL(/\/orders\/CO1100$/);
  // Typing the number and opening the order needed no second search, because CO1100 was among the
  // orders already loaded.
  expect(await sandbox.requests('orders/search')).toHaveLength(1);

  await details.getByRole('button', { name: 'Cancel order' }).click();
  const question = page.getByRole('dialog', { name: 'Why do you cancel this order?' });
  await expect(question.getByRole('button', { name: 'Cancel the order' })).toBeDisabled();
  await question.getByRole('combobox', { name: 'Reason' }).click();
  await question.getByRole('option', { name: 'Wrong address' }).click();
  await question.getByRole('button', { name: 'Cancel the order' }).click();
  await expect(rows).toContainText(['Cancelled']);
  await expect(page).toHaveURL(/\/orders$/);
  // The pattern brings other requests for single orders as well, so the cancellation is picked out
  // by the end of its path. Its reason travels in the query.
  const sent = await sandbox.requests('orders/*');
  const cancellation = sent.find(({ path }) => path.endsWith('/canceled'));
  expect(cancellation?.query).toEqual({ cancelReason: 'Wrong address' });
});

test('a customer picks two days and reads the orders between them, also on a phone', async ({
  page,
  sandbox,
}) => {
  await page.goto('/orders');
  const asked = async () => (await sandbox.requests('orders/search')).at(-1)?.body;
  // Both days are included. For 5 and 11 the range starts at local midnight of the 5th and ends
  // one millisecond before midnight of the 12th, so at 23:59:59.999 on the 11th. Both ends are
  // then written in UTC.
  const between = (first: number, last: number) => ({
    startDate: earlier(first).toISOString(),
    endDate: new Date(earlier(last + 1).getTime() - 1).toISOString(),
  });

  await pick(page, 5, 11);
  await expect.poll(asked).toMatchObject(between(5, 11));
  await page.getByRole('link', { name: 'Templates' }).click();
  await expect(page).toHaveURL('/order-templates');
  await page.goBack();
  // One search came on opening, one after the days were picked and one on the return. Waiting for
  // the third makes sure that the next check does not read the second.
  await expect.poll(async () => (await sandbox.requests('orders/search')).length).toBe(3);
  expect(await asked()).toMatchObject(between(5, 11));

  await page.setViewportSize({ width: 375, height: 700 });
  await page.getByRole('button', { name: 'Filter' }).click();
  // The range is picked afresh in the panel of the narrow window and has to replace the one from
  // the wide layout once it is applied.
  await pick(page, 8, 9);
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect.poll(asked).toMatchObject(between(8, 9));
});

test('an order is found on a later page, by its invoice, and by its number where it is another outlet’s', async ({
  page,
  sandbox,
}) => {
  await placeMany(sandbox, {});
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  // Spreading false adds nothing, so the orders apart from the two named ones stay as they are.
  const changed = orders.map((order) => ({
    ...order,
    ...(order.number === 'CO4870' && { invoiceNumber: 'INV-77' }),
    ...(order.number === 'CO4990' && { outletId: 'out-2', outletName: 'Bar Two' }),
  }));
  await sandbox.control('PATCH state', { orders: changed });
  await page.goto('/orders');
  const search = page.getByRole('textbox', { name: 'Order number' });
  const rows = page.locator('kav-order-list li');
  // CO4865 and CO4870 are at index 135 and 130, on the third page, so a search through the first
  // page would miss them. The invoice is typed in small letters although it is stored in capitals.
  for (const [typed, found] of [
    ['4865', 'CO4865'],
    ['inv-77', 'CO4870'],
  ] as const) {
    await search.fill(typed);
    await expect(rows).toHaveCount(1);
    await expect(rows).toContainText(found);
  }
  await search.fill('4990');
  // The order now belongs to another outlet, so it is offered as a link to its own address and not
  // as a row of this list.
  await page.getByRole('link', { name: 'Open order CO4990' }).click();
  await expect(page.getByRole('dialog', { name: 'Order CO4990' })).toContainText('Bar Two');
  await expect(page).toHaveURL('/orders/CO4990');
});

test('an older order that a search has missed is among all orders', async ({ page, sandbox }) => {
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  // Five months back lies outside what the search looks through at first, which is why the test
  // goes on by the button for all orders.
  const old = {
    ...orders[0],
    id: 'old',
    number: 'CO0042',
    createdDate: subMonths(new Date(), 5).toISOString(),
  };
  await sandbox.control('PATCH state', { orders: [...orders, old] });
  await page.goto('/orders');
  await page.getByRole('textbox', { name: 'Order number' }).fill('0042');
  await page.getByRole('button', { name: 'Show all orders' }).click();
  await expect(page.getByRole('button', { name: 'Order CO0042' })).toBeVisible();
  await page.getByRole('link', { name: 'Templates' }).click();
  await expect(page).toHaveURL('/order-templates');
  await page.goBack();
  // After the step back the old order is still there, so both the typed number and the choice of
  // all orders have been kept.
  await expect(page.getByRole('button', { name: 'Order CO0042' })).toBeVisible();

  // Those of more than two months ago are kept elsewhere.
  await sandbox.control('PATCH store-settings', {
    enableOrdersDatabaseArchival: true,
    defaultMonthsForDatabaseArchival: 2,
  });
  await page.reload();
  await page.getByRole('textbox', { name: 'Order number' }).fill('0042');
  await page.getByRole('button', { name: 'Show all orders' }).click();
  // With the archive on, all orders reach back two months, to the start of that day: on 15 May the
  // search starts at midnight of 15 March, local time.
  await expect
    .poll(async () => (await sandbox.requests('orders/search')).at(-1)?.body)
    .toMatchObject({ startDate: subMonths(startOfToday(), 2).toISOString() });
});

test('an amount can be marked in the list, whose rows open at a press', async ({ page }) => {
  await page.goto('/orders');
  const row = page.locator('kav-order-list li').filter({ hasText: 'CO1100' });
  // Anchored at both ends, so that it finds the element whose whole text is an amount and not the
  // row around it.
  const amount = row.getByText(/^[\d.,\s]+Kč$/);
  const { x, y, width, height } = (await amount.boundingBox())!;
  // The drag starts 5 px before the text and ends 5 px after it, so that the first and last
  // characters are marked too.
  await page.mouse.move(x - 5, y + height / 2);
  await page.mouse.down();
  await page.mouse.move(x + width + 5, y + height / 2, { steps: 5 });
  await page.mouse.up();
  expect(await page.evaluate(() => getSelection()?.toString())).toContain(await amount.textContent());
  await expect(page).toHaveURL('/orders');
  // The amount stays marked.
  await row.getByRole('button', { name: 'Order CO1100' }).click();
  // A selection left over from before must not block the click on the button, or the order could
  // not be opened until the mark was gone.
  const dialog = page.getByRole('dialog', { name: 'Order CO1100' });
  await expect(dialog).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(dialog).toBeHidden();
  // This press falls on plain text of the row, after the button was tried, since both have to open
  // the order.
  await row.getByText('North Depot').click();
  await expect(dialog).toBeVisible();
});

for (const how of ['the answer is lost', 'an earlier press has done it']) {
  test(`an order is cancelled also when ${how}`, async ({ page, sandbox, signIn }) => {
    // Replaces the sign-in of the hook, because this test needs the account whose cart is ready to
    // be ordered.
    await signIn('customer-one');
    await page.goto('/checkout');
    await page.getByRole('button', { name: 'Place order' }).click();
    await page.getByRole('button', { name: 'Cancel the order' }).click();
    const dialog = page.getByRole('dialog');
    await dialog.getByRole('combobox').click();
    await page.getByRole('option', { name: 'Ordered by mistake' }).click();
    // Either way the order is cancelled on the server while the page has no proof of it. In one
    // case the reply to its own request is dropped, in the other a second session has cancelled
    // before the press. This comes after the order is placed, as o-1101 does not exist earlier.
    if (how === 'the answer is lost') await sandbox.answer('orders/*', { method: 'PUT', drop: 'answer' });
    else await (await sandbox.signIn('customer-one'))('orders/o-1101/canceled', { method: 'PUT' });
    await dialog.getByRole('button', { name: 'Cancel the order' }).click();
    await expect(page).toHaveURL('/orders/CO1101');
    // An absent text satisfies this at once, so it stands after the address has changed, when the
    // outcome is known.
    await expect(page.getByText('The order was not cancelled')).toHaveCount(0);
  });
}

test('an order is ordered again once the customer agrees to replace the cart', async ({ page, sandbox }) => {
  await page.goto('/orders/CO1100');
  await page.getByRole('button', { name: 'Order again' }).click({ timeout: 20_000 });
  await page.getByRole('button', { name: 'Replace it' }).click();
  await expect(page).toHaveURL(/\/cart$/);
  await expect(page.locator('.product-list')).toContainText('Brevanto Pilsner');
  // The requests that put the products of an order into the cart end in /cart. One is expected, so
  // the question about replacing does not lead to a second addition.
  const additions = (await sandbox.requests('orders/*')).filter(({ path }) => path.endsWith('/cart'));
  expect(additions).toHaveLength(1);
});

test('the next page comes by itself while the list does not fill the window', async ({ page, sandbox }) => {
  const call = await sandbox.signIn('customer');
  const [latest] = (await (await call('orders/latest')).json()) as object[];
  // The copy of a real order keeps the fields that the page needs, under a number of its own.
  const orders = [{ ...latest, id: 'first', number: 'CO1' }];
  // One row cannot fill the window, and a total of 60 says that more exist. The page has to ask
  // for page 2 without being scrolled.
  await sandbox.answer('orders/search', { status: 200, body: { orders, statuses: [], totalCount: 60 } });
  await page.goto('/orders');
  // The exact name is needed, since Order CO1 is also the beginning of Order CO1100.
  await expect(page.getByRole('button', { name: 'Order CO1', exact: true })).toBeVisible({ timeout: 20_000 });
  const pages = async () =>
    (await sandbox.requests('orders/search')).map(({ body }) => (body as { pageNumber: number }).pageNumber);
  // An empty page is asked for once more: another device may have turned the server to its outlet.
  await expect.poll(async () => [...new Set(await pages())]).toEqual([1, 2]);
});

test('a customer who comes back to his orders sees what the distributor has done meanwhile', async ({
  page,
  sandbox,
}) => {
  await page.clock.install();
  await page.goto('/orders');
  const order = page.locator('kav-order-list li').filter({ hasText: 'CO1100' });
  await expect(order).toContainText('Received');
  const distributor = await sandbox.caller('distributor');
  // The change is made after the page has shown Received, so that Confirmed can come only from a
  // new request.
  await distributor('PATCH distributor/orders/confirm', ['o-1100']);
  await page.clock.fastForward('20:00');
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(order).toContainText('Confirmed');
});

test('a list that is filtered by status alone goes on with the days', async ({ page, sandbox }) => {
  const midnight = endOfToday();
  // The day ends at 23:59:59.999 and the clock starts ten minutes earlier. Going forward by 20
  // minutes leads to about 00:10 of the next day.
  await page.clock.install({ time: subMinutes(midnight, 10) });
  await page.goto('/orders');
  await page.getByRole('combobox', { name: 'Status' }).click();
  await page.getByRole('option', { name: 'Received' }).click();
  await expect(page.locator('kav-order-list li')).toHaveCount(1);
  await page.clock.fastForward('20:00');
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  const last = async () => (await sandbox.requests('orders/search')).at(-1)?.body;
  // No range was picked, so the end of the search moves to the end of the new day, while the
  // chosen status stays. With yesterday's end, orders placed after midnight would be missing.
  await expect.poll(last).toMatchObject({
    endDate: addDays(midnight, 1).toISOString(),
    statuses: ['received.distributor.default'],
  });
});

test('orders in view all day are renewed behind what the customer searches for, and stay where that fails', async ({
  page,
  sandbox,
}) => {
  await placeMany(sandbox);
  await page.clock.install();
  await page.goto('/orders');
  const order = page.locator('kav-order-list li').filter({ hasText: 'CO4930' });
  // CO4930 is on the second page, so a renewal has to cover more than the first page to reach it.
  await scrollTo(order);
  await page.getByRole('textbox', { name: 'Order number' }).fill('CO4930');
  // With the clock installed, this runs the timers due within a second, so that a delayed search
  // takes effect.
  await page.clock.runFor(1000);
  await expect(page.locator('kav-order-list li')).toHaveCount(1);

  const distributor = await sandbox.caller('distributor');
  // The id many-70 is that of CO4930, as 5000 - 70 is 4930.
  await distributor('PATCH distributor/orders/confirm', ['many-70']);
  // Runs through the timers of 11 minutes, unlike the leap of fastForward used elsewhere. No
  // return to the tab is signalled here, so the renewal has to come from the timers of the page.
  await page.clock.runFor('11:00');
  await expect(order).toContainText('Confirmed');
  await sandbox.answer('orders/search', { status: 500, times: 9 });
  await page.clock.runFor('11:00');
  // Waits until several searches have failed. Otherwise the next check might pass before the
  // renewal was tried at all.
  await expect.poll(async () => (await sandbox.requests('orders/search')).length).toBeGreaterThan(5);
  await expect(order).toContainText('Confirmed');
});

test('an order that was left open tells how it stands now, and the list behind it does too', async ({
  page,
  sandbox,
}) => {
  await page.clock.install();
  await page.goto('/orders/CO1100');
  const opened = page.getByRole('dialog', { name: 'Order CO1100' });
  await expect(opened).toContainText('Received');
  const distributor = await sandbox.caller('distributor');
  await distributor('PATCH distributor/orders/confirm', ['o-1100']);
  const colleague = await sandbox.caller('customer-one');
  // This adds CO1101 while CO1100 is open. The dialog has to show the new status, and the list
  // behind it the new order.
  await colleague('POST cart/order', {});
  await page.clock.fastForward('20:00');
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(opened).toContainText('Confirmed');
  await page.keyboard.press('Escape');
  await expect(page.getByRole('button', { name: 'Order CO1101', exact: true })).toBeVisible();
});

test('whoever comes back to his orders finds them where he left them', async ({ page, sandbox }) => {
  // The given date replaces the hourly ones, so the 140 orders fall on the 8th and within the
  // range picked below.
  await placeMany(sandbox, { createdDate: earlier(8).toISOString(), deliveryTrackingLink: '/truck' });
  await page.goto('/orders');
  await pick(page, 5, 11);
  const order = page.getByRole('button', { name: 'Order CO4880', exact: true });
  await scrollTo(order);
  // In the middle of the window the row can be clicked without further scrolling, which would
  // spoil the position measured next.
  await order.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  const top = () => order.evaluate((element) => element.getBoundingClientRect().top);
  await expect(order).toBeInViewport();
  const before = await top();
  // Less than 5 px of difference counts as the same place. It is polled, since the list has to
  // load its pages again before it can scroll there.
  const isBack = () => expect.poll(async () => Math.abs((await top()) - before)).toBeLessThan(5);

  await order.click();
  await page.getByRole('dialog').getByRole('button', { name: 'Order again' }).click();
  await page.getByRole('button', { name: 'Replace it' }).click();
  // Until its page is gone, an open order takes the step back for itself.
  await expect(page.getByRole('heading', { name: 'Basket', exact: true })).toBeVisible();
  await page.goBack();
  // CO4880 is at index 120. Coming back with the first page alone would not be enough to show it,
  // so the three pages and the range of days must return as well.
  await isBack();

  await order.click();
  await page.getByRole('link', { name: 'See where it is' }).click();
  await expect(page).toHaveURL('/orders/CO4880/track-order');
  // The button of the page has to restore the place just as the step back of the browser does.
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await isBack();

  await order.click();
  await page.getByRole('link', { name: 'See where it is' }).click();
  await expect(page.getByRole('heading', { name: 'Follow your order' })).toBeVisible();
  await page.goBack();
  // The address opens the order again, above the list.
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
  await expect(page).toHaveURL('/orders');
  await isBack();
});

for (const width of [375, 1280]) {
  test(`an order that is cancelled at ${width} px keeps its place in the list, and promises nothing more`, async ({
    page,
    sandbox,
  }) => {
    await page.setViewportSize({ width, height: 740 });
    await placeMany(sandbox, { deliveryTrackingLink: '/truck' });
    await page.goto('/orders');
    const order = page.getByRole('button', { name: 'Order CO4970', exact: true });
    await scrollTo(order);
    await order.evaluate((element) => element.scrollIntoView({ block: 'center' }));
    const top = () => order.evaluate((element) => element.getBoundingClientRect().top);
    // Measured before the order is opened, as closing the dialog and redrawing the cancelled row
    // could both shift the list.
    const before = await top();
    await order.click();
    const details = page.getByRole('dialog', { name: 'Order CO4970' });
    await expect(details.getByText('Expected')).toBeVisible();
    await details.getByRole('button', { name: 'Cancel order' }).click();
    const question = page.getByRole('dialog', { name: 'Why do you cancel this order?' });
    await question.getByRole('combobox', { name: 'Reason' }).click();
    await question.getByRole('option', { name: 'Wrong address' }).click();
    await question.getByRole('button', { name: 'Cancel the order' }).click();
    await expect(details).toHaveCount(0);
    await expect(page).toHaveURL('/orders');
    // Whoever cannot look hears it.
    await expect(page.locator('.cdk-live-announcer-element')).toHaveText(
      'Order CO4970: This order was cancelled',
    );
    await expect.poll(async () => Math.abs((await top()) - before)).toBeLessThan(5);

    await order.click();
    await expect(details.getByText('Cancelled')).toBeVisible();
    // The cancelled state is awaited first, because a dialog that is still empty would also lack
    // the expected date and the link.
    await expect(details.getByText('Expected')).toHaveCount(0);
    await expect(details.getByRole('link', { name: 'See where it is' })).toHaveCount(0);
  });
}

test('an order takes the place of the cart, also where its page is closed halfway', async ({
  page,
  sandbox,
}) => {
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  const call = await sandbox.caller('customer');
  // Asks the server and not the page, so it works while the browser is on a blank page and shows
  // what was really stored.
  const inBasket = async () => (await call<Cart>('GET cart')).items.map(({ productId }) => productId);
  await page.goto(`/orders/${orders[0]?.number}`);
  await page.getByRole('dialog').getByRole('button', { name: 'Order again' }).click();
  // The request for the products of the order never leaves.
  await page.route('**/orders/*/cart', () => undefined);
  // The route handler neither continues nor aborts the request, so it hangs. The cart is emptied
  // by then, and the products are still to come.
  await page.getByRole('button', { name: 'Replace it' }).click();
  await expect.poll(inBasket).toEqual([]);
  await page.goto('about:blank');
  await page.unrouteAll();
  // Leaving the page must not have let the held request through: the cart is still empty before
  // the shop is opened again.
  expect(await inBasket()).toEqual([]);

  await page.goto('/cart');
  const ordered = orders[0]?.items.filter(({ isGift }) => !isGift).map(({ productId }) => productId);
  // Opening the cart finishes what was broken off. The ids must match in their order and number,
  // with gifts left out, so the products have been added once and not twice.
  await expect.poll(inBasket).toEqual(ordered);
  await expect(page.getByRole('link', { name: `Basket, ${ordered?.length}` })).toBeVisible();
});
