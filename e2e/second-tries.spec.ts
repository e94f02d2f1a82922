/*
 * Checks that what a failed request left out can still be fetched, by a button or by the network's
 * return. The tests sign in and set the fault before the step that runs into it, then wait for the
 * page to show the failure. Only after that do they try again, for a retry made too early would
 * prove nothing. Faults come from the sandbox as set or held answers, from the browser going
 * offline, or from scripts that no longer load.
 */
import { cutScripts, expect, test } from './fixtures.ts';

const lists = [
  { user: 'customer', path: '/orders', search: 'orders/search', count: 'orders/statistics/delivered' },
  {
    user: 'van-sales',
    path: '/vsm',
    search: 'vsm/orders/search',
    count: 'vsm/orders/statistics/delivered',
  },
];

// The loop registers one test per list while the file loads. Playwright refuses equal titles
// within a file, so the path has to stay in the title.
for (const { user, path, search, count } of lists) {
  test(`the second try at ${path} brings the figures above the orders too`, async ({
    page,
    sandbox,
    signIn,
  }) => {
    await signIn(user);
    // An answer set without times serves one request: the same path works again after the single
    // click below.
    await sandbox.answer(search, { status: 500 });
    await sandbox.answer(count, { status: 500 });
    await page.goto(path);
    const figures = page.locator('kav-order-delivered');
    // The dash shows that the failure has reached the page, so the Kč below can only come from the
    // second try.
    await expect(figures).toContainText('–');
    await page.getByRole('button', { name: 'Try again' }).click();
    await expect(page.getByRole('button', { name: /CO1099|Bar One/ }).first()).toBeVisible();
    await expect(figures).toContainText('Kč');
  });
}

test('figures that got lost with the network come back with it', async ({
  context,
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  // 99 drops outlast what the page retries by itself, so the figures stay away until the answers
  // are deleted.
  await sandbox.answer('orders/statistics/delivered', { drop: true, times: 99 });
  await page.goto('/orders');
  const figures = page.locator('kav-order-delivered');
  await expect(figures).toContainText('–');
  await context.setOffline(true);
  // Deleted while the browser is still offline, so that the first request after the return already
  // succeeds. Nothing is clicked: the page has to notice the network itself.
  await sandbox.control('DELETE answers');
  await context.setOffline(false);
  await expect(figures).toContainText('Kč');
});

test('a number typed after a failure hides neither that nor the way to try again', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  // The clock must be in place before the page opens, or the page's timers would not obey runFor.
  await page.clock.install();
  await sandbox.answer('billingDocument/search', { status: 500 });
  await page.goto('/billing-document');
  const again = page.getByRole('button', { name: 'Try again' });
  await expect(again).toBeVisible();
  await page.getByRole('textbox', { name: 'Document number' }).fill('8999');
  // The list follows after a pause.
  await page.clock.runFor(1000);
  await again.click();
  await expect(page.locator('tbody tr')).toHaveCount(1);
});

test('a catalogue that has not arrived is not said to be empty', async ({ page, sandbox, signIn }) => {
  await signIn('distributor');
  // While the answers are held the title must stand without a number; the 500 arrives only on
  // release and brings the button.
  await sandbox.hold('distributor/*', { status: 500 });
  await page.goto('/distributor/catalog');
  const title = page.getByRole('heading', { level: 1 });
  await expect(title).toHaveText('My catalogue');
  await sandbox.release();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(title).toHaveText('My catalogue (65)');
});

test('the page of thanks asks again for the details that it lacks', async ({ page, sandbox, signIn }) => {
  await signIn('customer');
  await sandbox.answer('orders/CO1100', { status: 500 });
  await page.goto('/thank-you/CO1100');
  await expect(page.getByText('The details of your order did not load.')).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('main')).toContainText('North Depot');
});

test('an order that was placed says so, though the network was away when its page was to open', async ({
  page,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/checkout');
  const place = page.getByRole('button', { name: 'Place order' });
  await expect(place).toBeEnabled();
  // Cut only once the button is enabled: the checkout has loaded by then, and just the scripts of
  // the page to come are missing.
  const reconnect = await cutScripts(page);
  await place.click();
  await expect(page.getByText('We cannot reach the server')).toBeVisible();
  // This absence means something only after the message above is visible; checked earlier, it
  // would pass on a page that had not reacted yet.
  await expect(page.getByText('Your order was not sent')).toHaveCount(0);
  await reconnect(page.getByRole('heading', { name: 'your order is placed' }));
});
