/*
 * Drives the order lists of the distributor portal in a browser: dispatching, exporting,
 * confirming, searching, sorting, refreshing and opening orders from links and notifications.
 * Before each test the features and the store setting are switched on through the sandbox and the
 * distributor is signed in, so the first page a test opens already finds them. The tests act on
 * the page and judge by what it shows, several of them also by the requests the sandbox has
 * recorded. Where the page has to meet a failure, a slow answer or somebody else's order, the test
 * arranges that in the sandbox before the step that meets it.
 */
import type { Page } from '@playwright/test';
import type { Order } from '#app/api/orders/types';
import { expect, lookAround, test } from './fixtures.ts';

/**
 * The pattern wants "Select order" at the start, so the box named "Select all" is left out of
 * counts and positions. The locator is evaluated anew at each use: once orders leave the list,
 * nth(1) is another order.
 */
const boxes = (page: Page) => page.getByRole('checkbox', { name: /^Select order/ });

test.beforeEach(async ({ sandbox, signIn }) => {
  await sandbox.control('PATCH features', {
    AllowConfirmingMultipleOrdersAtOnce: true,
    AllowDispatchingMultipleOrders: true,
    DeliveredOrdersStatisticsForDistributor: true,
    ManageOrdersOnDistributorPortalByDistributor: true,
  });
  await sandbox.control('PATCH store-settings', { distributorPortalExportOrdersToExcel: true });
  await signIn('distributor');
});

test('a distributor dispatches five orders, and tries again with the two that failed', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  await page.goto('/distributor/confirmed-orders');
  await expect(boxes(page).first()).toBeVisible();
  await noSeriousViolations();
  for (const row of [0, 1, 2, 3, 4]) await boxes(page).nth(row).check();
  // Ticking a box must not open a dialog as well.
  await expect(page.getByRole('dialog')).toBeHidden();

  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  // Read in the order of the list, so the first five numbers belong to the five rows just ticked.
  // The ids exist only in the state of the sandbox, hence the translation by number; a number that
  // is not found there would give undefined.
  const numbers = await page.getByRole('row').getByRole('cell', { name: /^CO/ }).allInnerTexts();
  const ids = numbers.slice(0, 5).map((number) => orders.find((order) => order.number === number)?.id);
  // The second and the fourth of the five will fail. So three orders leave the list and two stay
  // ticked, which is what the counts below rest on.
  await sandbox.control('PATCH state', { stuckOrderIds: [ids[1], ids[3]] });
  // Forgets the searches made while the page was loading. Without this the checks for exactly one
  // request would count them too.
  await sandbox.control('DELETE requests');
  const dispatch = page.getByRole('button', { name: 'Dispatch orders' });
  // Two quick clicks must send one dispatch. The list of requests to "ship" near the end proves
  // it, since a second one from here would stand in it as an extra entry.
  await dispatch.dblclick();
  await expect(page.getByRole('dialog')).toContainText('Some orders could not be dispatched');
  await page.getByRole('dialog').getByRole('button', { name: 'Done' }).click();
  // This expectation waits until the list has been drawn anew. The counts of requests in the loop
  // below do not wait, so they have to come after it.
  await expect(boxes(page)).toHaveCount(numbers.length - 3);
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(2);
  for (const path of ['distributor/orders/search/confirmed', 'distributor/orders/statistics/delivered']) {
    expect(await sandbox.requests(path), path).toHaveLength(1);
  }

  // With nothing stuck any more, the two orders that are still ticked can go out at the next
  // press, without being chosen again.
  await sandbox.control('PATCH state', { stuckOrderIds: [] });
  await dispatch.click();
  await expect(page.getByRole('dialog')).toContainText('The orders are on their way');
  // Compares number, order and content of the dispatches: first the five ids as they were ticked,
  // then just the two that had failed. Sending the three finished ones again would break it.
  expect((await sandbox.requests('distributor/orders/ship')).map(({ body }) => body)).toEqual([
    ids,
    [ids[1], ids[3]],
  ]);
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(0);
  await page.getByRole('dialog').getByRole('link', { name: 'Dispatched orders' }).click();
  await expect(page).toHaveURL('/distributor/dispatched-orders');
  await expect(page.getByRole('heading', { name: 'Dispatched orders' })).toBeVisible();
  // The first order was not among the stuck ones, so it went out at the first try and has to stand
  // in this list.
  await expect(page.getByRole('cell', { name: numbers[0] })).toBeVisible();
});

test('a list is exported once for a double click, and orders are confirmed also when the answer is lost', async ({
  page,
  sandbox,
}) => {
  await page.goto('/distributor/new-orders');
  // Keeps the export unanswered, so that the second click falls into the time when the first
  // request is still under way.
  await sandbox.hold('distributor/orders/export/new');
  // The wait begins before the click, because an event that has already passed is not seen. It is
  // awaited only after the release; awaited here, it would block the click that causes it.
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Export all' }).dblclick();
  await sandbox.release();
  await download;
  expect(await sandbox.requests('distributor/orders/export/new')).toHaveLength(1);

  // The gateway gives up, and the server does it all the same.
  const lost = { status: 504, isDone: true };
  // A 504 tells the client nothing about what became of the orders. The page must nevertheless
  // report them as confirmed, so it cannot take the failed answer as the outcome.
  await sandbox.answer('distributor/orders/confirm', lost);
  await boxes(page).first().check();
  await boxes(page).nth(1).check();
  await page.getByRole('button', { name: 'Confirm orders' }).click();
  await expect(page.getByRole('dialog')).toContainText('The orders are confirmed');
  await expect(page.getByRole('dialog')).toContainText(/Delivery: .*20\d\d/);
  await page.getByRole('dialog').getByRole('button', { name: 'Done' }).click();
  // An order confirmed from its own dialog goes to a path with its id, not to the one for many
  // orders, so the lost answer has to be arranged again for that path.
  await sandbox.answer('distributor/orders/o-2998/confirm', lost);
  await page.getByRole('button', { name: 'Number Nine' }).first().click();
  await page.getByRole('dialog', { name: 'Order CO2998' }).getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByRole('dialog', { name: 'The order is confirmed' })).toBeVisible();
});

test('a search finds the customer who phones also on the pages to come, and ticks none of the others there', async ({
  page,
  sandbox,
}) => {
  await page.goto('/distributor/new-orders');
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  // Picks the order that a list with the newest first shows last, beyond what is loaded at the
  // start. The dates are compared as they stand, and reduce has no initial value, so the state
  // must hold at least one order of this status.
  const oldest = orders
    .filter(({ status }) => status === 'Sent to distributor')
    .reduce((one, other) => (one.createdDate < other.createdDate ? one : other));
  const all = page.getByRole('checkbox', { name: 'Select all' });
  await all.check();
  // The search brings in an order that was not loaded when "Select all" was ticked. The count must
  // stay at 50: the new row does not inherit the tick, and the 50 out of sight do not lose theirs.
  await page.getByPlaceholder('Number or outlet').fill(oldest.number);
  await expect(page.getByRole('cell', { name: oldest.number, exact: true })).toBeVisible();
  await expect(page.getByText('Selected orders: 50')).toBeVisible();
  // Ticked anew, what is in sight takes the place of the others.
  await page.getByPlaceholder('Number or outlet').fill('CO2998');
  await lookAround(all);
  // Taking the tick away empties the whole selection, also the orders that the search hides.
  // Ticking again takes what is in sight, which is one order, so the count goes from 50 to none to
  // 1.
  await all.uncheck();
  await expect(page.getByText('Selected orders')).toBeHidden();
  await all.check();
  // Without exact, "Selected orders: 1" would also be found within "Selected orders: 10".
  await expect(page.getByText('Selected orders: 1', { exact: true })).toBeVisible();
  await page.getByPlaceholder('Number or outlet').fill('Nobody');
  await expect(page.getByText('No order fits')).toBeVisible();
});

test('a link opens an order, and the keyboard goes on from there to the next one', async ({
  page,
  sandbox,
}) => {
  await page.goto('/distributor/new-orders/CO2998');
  const order = page.getByRole('dialog', { name: 'Order CO2998' });
  await order.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByRole('dialog')).toContainText('The order is confirmed');
  expect(await sandbox.requests('distributor/orders/o-2998/confirm')).toHaveLength(1);
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toBeHidden();
  // The confirmed order has left the list of new ones, and closing its dialog has turned the
  // address of the order into that of the list.
  await expect(page.getByRole('cell', { name: 'CO2998' })).toBeHidden();
  await expect(page).toHaveURL('/distributor/new-orders');

  // Names a place in the list, not an order. CO2997 stands there first; once it is confirmed and
  // gone, CO2996 moves up, and the same locator finds that one.
  const place = page.getByRole('row').nth(5).getByRole('button');
  await expect(place).toHaveAccessibleDescription('CO2997');
  await place.focus();
  await page.keyboard.press('Enter');
  await page.getByRole('dialog', { name: 'Order CO2997' }).getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByRole('dialog')).toContainText('The order is confirmed');
  await page.keyboard.press('Escape');
  // The button that had the focus went away with its order. The focus has to land on the one that
  // took its place, so that the next Enter opens CO2996 without a mouse.
  await expect(place).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog', { name: 'Order CO2996' })).toBeVisible();
});

test('a page that stays in view on the counter shows what comes in, and keeps what somebody has begun', async ({
  page,
  sandbox,
}) => {
  // Must come before the page is opened, so that its timers run on this clock and can be pushed
  // forward by minutes.
  await page.clock.install();
  await page.goto('/distributor/new-orders');
  await expect(boxes(page).first()).toBeVisible();
  const shown = page.getByRole('row').getByRole('cell', { name: /^CO/ });
  const first = await shown.first().innerText();
  // The order comes in from another session, behind the back of the page. The items have to be in
  // the cart before it is ordered.
  const customer = await sandbox.caller('customer');
  await customer('PUT cart/items', [{ productId: 'p-2', storeId: 'store-1', quantity: 80 }]);
  await customer('POST cart/order', {});

  // A ticked row counts as something begun. As long as it is ticked, even fifteen minutes must not
  // change the top of the list.
  await boxes(page).nth(1).check();
  await page.clock.runFor('15:00');
  await expect(shown.first()).toHaveText(first);
  await boxes(page).nth(1).uncheck();
  // Held back so that the refresh stays under way while the test looks for a glass over the page.
  // The record is cleared next, so the one request counted below comes from the minute after the
  // tick is gone.
  await sandbox.hold('distributor/orders/search/new');
  await sandbox.control('DELETE requests');
  await page.clock.runFor('01:00');
  await expect.poll(() => sandbox.requests('distributor/orders/search/new')).toHaveLength(1);
  // Nobody waits for the new list, so nothing covers the page.
  await page.clock.runFor(1000);
  await expect(page.locator('kav-waiting-glass')).toHaveCount(0);
  await sandbox.release();
  await expect(shown.first()).not.toHaveText(first);
});

test('a notification opens its order wherever that stands by now, and says when it is nowhere', async ({
  page,
  sandbox,
}) => {
  const about = (orderNumber: string) => ({
    id: orderNumber,
    messageType: 'OrderCreatedDistributorEventNotification',
    isRead: true,
    createdDate: new Date().toISOString(),
    orderNumber,
    orderStatus: 'Received',
  });
  // Three cases: CO1101 does not exist until the customer orders below, CO949 lies far back among
  // the completed orders, and CO1 is nowhere.
  await sandbox.control('PATCH state', {
    notifications: { distributor: ['CO1101', 'CO949', 'CO1'].map(about) },
  });
  await page.goto('/distributor/new-orders');
  // Waits for the list as it is before the new order. Otherwise CO1101 might already be in it, and
  // its notification would have nothing to fetch.
  await expect(page.getByRole('cell', { name: 'CO1100', exact: true })).toBeVisible();
  const customer = await sandbox.caller('customer');
  await customer('PUT cart/items', [{ productId: 'p-2', storeId: 'store-1', quantity: 80 }]);
  await customer('POST cart/order', {});

  const follow = async (number: string) => {
    await page.getByRole('button', { name: 'Notifications' }).click();
    await page.getByRole('link', { name: `New order ${number} has arrived.` }).click();
  };
  await follow('CO1101');
  await expect(page.getByRole('dialog', { name: 'Order CO1101' })).toBeVisible();
  await page.keyboard.press('Escape');
  // A search that fails must not be reported as an order that does not exist: here the alert asks
  // to try again, and the same link then works. For CO1, where the searches succeed, it says "not
  // found".
  await sandbox.answer('distributor/orders/search/completed', { status: 500 });
  await follow('CO949');
  await expect(page.getByRole('alert')).toContainText('That did not work. Please try again.');
  // On the second page of the completed ones.
  await follow('CO949');
  await page
    .getByRole('dialog', { name: 'Order CO949' })
    .getByRole('button', { name: 'Save as a table' })
    .click();
  await expect.poll(() => sandbox.requests('distributor/orders/export/completed')).toHaveLength(1);
  await page.keyboard.press('Escape');
  await follow('CO1');
  await expect(page.getByRole('alert')).toContainText('Order CO1 was not found.');
  await expect(page).toHaveURL('/distributor/new-orders');
});

test('the way back into a list that was sorted begins at its top, since the newest come first again', async ({
  page,
}) => {
  await page.goto('/distributor/new-orders');
  await page.getByRole('combobox', { name: 'Order of the list' }).click();
  await page.getByRole('option', { name: 'Highest total' }).click();
  const last = page.getByRole('row').last();
  // Leaves the page far down, so that there is a scroll position which the way back could wrongly
  // restore.
  await last.scrollIntoViewIfNeeded();
  await expect(last).toBeInViewport();
  // Clicks through the DOM, because Playwright's own click would first scroll the link into view
  // and so move the page away from the end of the list.
  await page.evaluate(() => document.querySelector<HTMLElement>('a[href="/distributor"]')?.click());
  await expect(page).toHaveURL('/distributor');
  await page.goBack();
  await expect(page.getByRole('combobox', { name: 'Order of the list' })).toHaveText('Newest first');
  await expect(page.getByRole('row').nth(1)).toBeVisible();
  // Asked repeatedly, since the browser may restore or change the scroll position a moment after
  // the page is shown.
  await expect.poll(() => page.evaluate(() => window.scrollY)).toBe(0);
});
