/*
 * Drives the signed-in app in a browser against a sandbox server, and judges it by what the page
 * shows or by the requests the sandbox has recorded. Whatever a test needs of the server for its
 * first page is set before that page opens, and so is the sign-in. Later answers are arranged just
 * before the press that meets them.
 */
import { expect, test } from './fixtures.ts';

test('the loads of a customer run once each', async ({ page, sandbox, signIn }) => {
  await signIn('customer');
  // The mark of yesterday's tab says nothing to a new one.
  await page.addInitScript(() => (localStorage['kav-tab-timestamp'] = '1'));
  await page.goto('/orders');
  // The network may fall idle once before the insights are asked for, so their request is awaited
  // first.
  await expect.poll(() => sandbox.requests('marketing/insights*')).not.toHaveLength(0);
  await page.waitForLoadState('networkidle');
  const asked = (await sandbox.requests('*'))
    // The server hears of the outlet again before it is asked for what names none.
    .filter(({ path }) => !path.includes('/outlets/current/'))
    .map(({ method, path, query }) => [method, path, JSON.stringify(query)].join(' '));
  // indexOf gives the first place of a request, so only repeats stay: [a, b, a] leaves [a], and a
  // failure names what was asked twice. Requests that differ in their query alone are no repeats.
  expect(asked.filter((request, index) => asked.indexOf(request) !== index)).toEqual([]);
});

test('a sub-distributor sells first, and crosses over to buy', async ({ page, signIn, sandbox }) => {
  await sandbox.control('PATCH state', { offeredCenterIds: ['ffc-1', 'ffc-2'] });
  await signIn('sub-distributor');
  await page.goto('/');
  await expect(page).toHaveURL('/distributor');
  const header = page.getByRole('banner');
  await expect(header.getByRole('link', { name: 'New orders' })).toBeVisible();
  await expect(header.getByRole('link', { name: 'Basket' })).toBeHidden();

  // This answer serves one request: the first press fails, and the second gets through.
  await sandbox.answer('distributor/user-types/current/Customer', { status: 503 });
  await page.getByRole('button', { name: 'Go to customer side' }).click();
  await expect(page.getByText('That did not work. Please try again.')).toBeVisible();
  await page.getByRole('button', { name: 'Go to customer side' }).click();
  await expect(page).toHaveURL('/home');
  await expect(header.getByRole('link', { name: 'Basket' })).toBeVisible();
  // Without exact, the name would also match "New orders" of the distributor side.
  await expect(header.getByRole('link', { name: 'New order', exact: true })).toBeVisible();

  await header.getByRole('link', { name: 'Delivered by' }).click();
  await page.getByRole('radio', { name: 'South Depot' }).check();
  await page.getByRole('button', { name: 'Next' }).click();
  const basket = header.getByRole('link', { name: 'Basket, 0' });
  await expect(basket).toBeVisible();
  await page.getByRole('button', { name: 'Go to distributor side' }).click();
  await expect(page).toHaveURL('/distributor');
  await page.getByRole('button', { name: 'Go to customer side' }).click();
  await expect(basket).toBeVisible();
  await expect(header.getByRole('link', { name: 'Delivered by' })).toContainText('South Depot');
});

test('who orders for a blocked outlet is told whom to call', async ({ page, signIn }) => {
  await signIn('customer-blocked');
  await page.goto('/orders');
  await expect(page.getByText('This outlet gets no deliveries')).toContainText('800-123-456');
});
