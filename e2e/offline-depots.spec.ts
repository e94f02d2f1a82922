/*
 * Checks that goods of two depots stay apart while the customer works without the network. The
 * tests change the basket in the page, switch depots, and then ask the server through a separate
 * caller what each store's cart holds. Two things are switched independently: the client's own
 * offline mode and the browser's connection. Lines are compared as short texts of quantity,
 * product and store, so a product held at two depots counts as two lines.
 */
import type { Page } from '@playwright/test';
import type { Cart } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import { expect, type Sandbox, test } from './fixtures.ts';
import { goOffline, goOnline, isWaiting, order, watchBaskets } from './without-network.ts';

test.use({ backgroundWorker: true });

test.beforeEach(async ({ sandbox, signIn }) => {
  // Features and the two offered centers are set before the sign-in, so that they hold from the
  // customer's first page on.
  await sandbox.control('PATCH features', {
    BuildFulfillmentCentersUsingOutletStores: true,
    EnableOfflineOrder: true,
  });
  await sandbox.control('PATCH state', { offeredCenterIds: ['ffc-1', 'ffc-2'] });
  await signIn('customer');
});

/**
 * Works for carts and orders alike, giving texts such as "24 p-4 of store-1". Sorting makes the
 * comparison independent of the server's order, but it sorts as text: "1 p-3" comes before "48
 * p-1".
 */
const linesOf = ({ items }: Cart | Order) =>
  items.map(({ productId, quantity, storeId }) => `${quantity} ${productId} of ${storeId}`).sort();

/**
 * Asks the server, not the page, so it proves what really arrived. Without a store the request
 * names none.
 */
async function basketOf(sandbox: Sandbox, store?: string): Promise<string[]> {
  const call = await sandbox.caller('customer');
  return linesOf(await call<Cart>('GET cart', undefined, store));
}

/**
 * Includes the confirmation, so it fits a change that the client asks about. Where no such
 * question comes, the last click would wait in vain.
 */
const choose = async (page: Page, name: string) => {
  await page.getByRole('button', { name: 'Delivered by' }).click();
  await page.getByRole('button', { name, exact: true }).click();
  await page.getByRole('button', { name: 'Change distributor' }).click();
};

const addOne = (page: Page, name: string) =>
  page
    .getByRole('listitem')
    .filter({ hasText: name })
    .first()
    .getByRole('button', { name: 'One more' })
    .click();

test('each depot whose goods the cart holds gets its own order, of what is ticked', async ({
  page,
  context,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { SplitOrdersBySuppliersWhenCheckout: true });
  const call = await sandbox.caller('customer');
  // The cart starts with one line at each store. Adding p-4 at the North Depot later must make a
  // third line of 24, not raise the 120 at store-2, hence "Basket, 3".
  await call('PUT cart/items', [
    { productId: 'p-4', quantity: 120, storeId: 'store-2' },
    { productId: 'p-2', quantity: 40, storeId: 'store-1' },
  ]);
  await page.goto('/brands/all');
  await page.getByRole('radiogroup').getByText('North Depot').click();
  await page.getByRole('button', { name: 'Next' }).click();
  await goOffline(page);
  await context.setOffline(true);
  // The line of the other depot holds this product already.
  await addOne(page, 'Saltmark Lager');
  await page.getByRole('link', { name: 'Basket, 3' }).click();
  // The unticked p-2 must be left out of the orders and still be in the cart at the end.
  await page.locator('main kav-product').filter({ hasText: 'Pilsner' }).getByRole('checkbox').uncheck();
  await page.getByRole('button', { name: 'Checkout' }).last().click();
  await expect(page.getByText('Sold by North Store')).toBeVisible();
  await order(page);
  await context.setOffline(false);
  await goOnline(page);
  await expect(isWaiting(page)).toBeHidden();
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  // The state lists the newest orders first, so the first two are those just placed.
  const placed = orders.slice(0, 2).map((one) => [one.fulfillmentCenterName, ...linesOf(one)]);
  expect(placed).toEqual([
    ['North Depot', '24 p-4 of store-1'],
    ['South Depot', '120 p-4 of store-2'],
  ]);
  await expect.poll(() => basketOf(sandbox)).toEqual(['40 p-2 of store-1']);
});

test('what was chosen without the network at two depots is in the cart of each', async ({
  page,
  context,
  sandbox,
}) => {
  await page.goto('/brands/all');
  const other = await context.newPage();
  await other.goto('/brands/all');
  // The new tab took the front, and the next steps are done in the first one.
  await page.bringToFront();
  await goOffline(page);
  await expect(other.getByText('You are working offline.')).toBeVisible();
  await context.setOffline(true);
  // Records what the second tab writes to the baskets. It should follow the first tab without
  // writing anything itself, or two tabs could overwrite each other.
  const written = await watchBaskets(other);
  await addOne(page, 'Brevanto Pilsner, keg');
  await choose(page, 'South Depot');
  // The count belongs to the chosen depot: the goods of the first one are kept but not shown at
  // the second.
  for (const tab of [page, other]) await expect(tab.getByRole('link', { name: 'Basket, 0' })).toBeVisible();
  await addOne(page, 'Saltmark Lager');
  expect(await written()).toEqual([]);
  await context.setOffline(false);
  await goOnline(page);
  // On the return of the network the chosen depot's cart is sent. The keg of the other depot
  // arrives after that depot is chosen again, next to the 48 of p-1 already there.
  await expect.poll(() => basketOf(sandbox, 'store-2')).toEqual(['24 p-4 of store-2']);
  await choose(page, 'North Depot');
  await expect.poll(() => basketOf(sandbox, 'store-1')).toEqual(['1 p-3 of store-1', '48 p-1 of store-1']);
});

test('a distributor whose products never came says so without the network, and shows them with it', async ({
  page,
  context,
}) => {
  await page.goto('/brands/all');
  await expect(page.locator('main kav-product').first()).toBeVisible();
  // The South Depot was never opened with the network, so the device has nothing to show for it.
  // Once the connection returns, its products must appear without a further click.
  await context.setOffline(true);
  await addOne(page, 'Brevanto Pilsner, keg');
  await page.getByRole('button', { name: 'Work offline' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await choose(page, 'South Depot');
  await expect(page.getByText('This distributor’s products are not on this device')).toBeVisible();
  await context.setOffline(false);
  await expect(page.locator('main kav-product').first()).toBeVisible();
});

test('who signs out hears that what he chose without the network still waits for its distributor to be chosen again', async ({
  page,
  sandbox,
}) => {
  const signOut = async () => {
    await page.getByRole('button', { name: 'Settings' }).click();
    await page.getByRole('button', { name: 'Sign out' }).click();
  };
  await page.goto('/brands/all');
  await goOffline(page);
  await addOne(page, 'Brevanto Pilsner, keg');
  await choose(page, 'South Depot');
  await goOnline(page);
  await signOut();
  const question = page.getByRole('dialog', { name: 'Products wait at another distributor' });
  await question.getByRole('button', { name: 'Stay' }).click();
  await expect(question).toHaveCount(0);
  await page.keyboard.press('Escape');
  // These are the first two steps of choose without its confirmation.
  await page.getByRole('button', { name: 'Delivered by' }).click();
  await page.getByRole('button', { name: 'North Depot', exact: true }).click();
  // Waits for the keg to reach its cart before signing out again; until then the client would have
  // a reason to ask once more.
  await expect.poll(() => basketOf(sandbox, 'store-1')).toEqual(['1 p-3 of store-1', '48 p-1 of store-1']);
  await signOut();
  await expect(page).toHaveURL('/account/sign-in');
});
