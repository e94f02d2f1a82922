/*
 * Tests how a customer chooses the distributor who delivers, and how that choice reaches the
 * server, outlasts a reload and decides whether the catalogue opens. The sandbox offers three
 * depots, and each test starts signed in as a customer. The choice shows in several places, namely
 * the page, the cookies sent with requests and the local storage, and the tests compare them.
 * Failures are set as answers for a path and cleared again where the client should recover.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';

const depots = 'fulfillment-centers';
/**
 * Joins the values of the cookies for depot and store, sorted by value, so that the result does
 * not depend on the order in which the browser lists them, for example "ffc-1,store-1".
 */
const cookiesOf = async (page: Page) =>
  (await page.context().cookies())
    .filter(({ name }) => /Center|Store/.test(name))
    .map(({ value }) => value)
    .toSorted()
    .join();

test.beforeEach(async ({ sandbox, signIn }) => {
  await sandbox.control('PATCH state', { offeredCenterIds: ['ffc-1', 'ffc-2', 'ffc-3'] });
  await signIn('customer');
});

test('a customer chooses who delivers, and the server hears of it', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  await page.goto('/warehouses');
  await expect(page.getByText('There are 3 distributors in total')).toBeVisible();
  await page.getByRole('button', { name: 'See more' }).click();
  await expect(page.getByText('Monday')).toBeVisible();
  await noSeriousViolations();

  await page.getByRole('combobox', { name: 'Search distributor' }).fill('sou');
  await page.getByRole('button', { name: 'Search distributor' }).click();
  await expect(page.getByText('There is 1 distributor in total')).toBeVisible();
  const next = page.getByRole('button', { name: 'Next' });
  // The search leaves one depot, but finding is not choosing: "Next" stays disabled until it is
  // clicked.
  await expect(next).toBeDisabled();
  await page.getByText('South Depot').click();
  await next.click();
  await expect(page).toHaveURL('/home');

  // Looks at the latest request, since earlier ones may still carry the former depot. The query
  // and both cookies must agree on South Depot and its store.
  await expect
    .poll(async () => (await sandbox.requests('marketing/insights')).at(-1))
    .toMatchObject({
      query: { fulfillmentCenterId: 'ffc-2' },
      cookies: { 'KAV-Current-Fulfillment-Center': 'ffc-2', 'KAV-Current-Store': 'store-2' },
    });

  // The cookies end with the browser, and the choice does not.
  await page.context().clearCookies();
  // Cleared after the cookies and before the reload, so the cart request seen below comes from the
  // new page. It has to carry store-2 at the first attempt: the cookies must be restored before
  // the cart is asked for.
  await sandbox.control('DELETE requests');
  await page.reload();
  await expect
    .poll(async () => (await sandbox.requests('cart')).map(({ cookies }) => cookies['KAV-Current-Store']))
    .toEqual(['store-2']);
});

test('a failed list is not mistaken for an empty one, and can be asked for again', async ({
  page,
  sandbox,
}) => {
  // Nine failures leave room for repeated attempts, so the error stays in view until the remaining
  // ones are deleted below.
  await sandbox.answer(depots, { status: 500, times: 9 });
  await page.goto('/warehouses');
  await expect(page.getByText('The distributors could not be loaded')).toBeVisible();
  await expect(page.getByText('There is no distributor assigned')).toBeHidden();
  await sandbox.control('DELETE answers');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('There are 3 distributors in total')).toBeVisible();
});

test('the catalogue asks an empty cart for a distributor, offers the last one, and opens', async ({
  page,
  sandbox,
}) => {
  const { orders } = await sandbox.control<{ orders: object[] }>('GET state');
  // The cart is emptied, and the orders all go to ffc-2, so that South Depot is the last
  // distributor whichever order is the newest.
  await sandbox.control('PATCH state', {
    carts: { 'out-1/store-1': { lines: [] } },
    orders: orders.map((order) => ({ ...order, fulfillmentCenterId: 'ffc-2' })),
  });
  // Opening the orders first gives the browser a page to go back to, and by the time of the check
  // below the last distributor is in the local storage.
  await page.goto('/orders');
  await page.goto('/brands/all');
  await expect(page).toHaveURL('/warehouses');
  await expect(page.getByRole('radio', { name: 'South Depot' })).toBeChecked();
  expect(await page.evaluate(() => localStorage.getItem('last_ordered_distributor'))).toBe('ffc-2');
  await page.getByRole('radiogroup').getByText('North Depot').click();
  await page.getByTestId('warehousesProceedButton').getByRole('button').click();
  await expect(page).toHaveURL('/brands/all');
  expect(await cookiesOf(page)).toBe('ffc-1,store-1');
  // The way back leads to the orders and not to the choice of a distributor, so the detour leaves
  // no page of its own in the history.
  await page.goBack();
  await expect(page).toHaveURL('/orders');

  await page.goto('/brands/all');
  await expect(page).toHaveURL('/warehouses');
  // Just before, the catalogue asked again although a depot had been chosen. With this feature the
  // choice made next is enough, and the reload below stays in the catalogue.
  await sandbox.control('PATCH features', { SkipDistributorSelectionAfterSelectedDistributor: true });
  await page.getByRole('radiogroup').getByText('North Depot').click();
  await page.getByTestId('warehousesProceedButton').getByRole('button').click();
  await expect(page).toHaveURL('/brands/all');
  await page.reload();
  await expect(page.getByText('North Depot')).toBeVisible();
  await expect(page).toHaveURL('/brands/all');
});

test('a filled cart moves to another store only after a question', async ({ page, sandbox }) => {
  await sandbox.control('PATCH features', { BuildFulfillmentCentersUsingOutletStores: true });
  await page.goto('/brands/all');
  const picker = page.getByRole('button', { name: 'Delivered by' });
  // Searches with the first three letters in lower case, "eas" for East Depot, and then takes the
  // button with exactly that name.
  const choose = async (name: string) => {
    await picker.click();
    await page.getByRole('searchbox').fill(name.slice(0, 3).toLowerCase());
    await page.getByRole('button', { name, exact: true }).click();
  };
  // No question comes here: East Depot belongs to store-1, as the cookies below show, so the cart
  // can stay. South Depot belongs to store-2, which is why it asks.
  await choose('East Depot');
  await expect(picker).toContainText('East Depot');

  const question = page.getByRole('dialog');
  await choose('South Depot');
  await question.getByRole('button', { name: 'Keep distributor' }).click();
  await expect(picker).toContainText('East Depot');
  // Keeping the distributor must leave the cookies alone too, not just the name on the button.
  expect(await cookiesOf(page)).toBe('ffc-3,store-1');

  await sandbox.control('DELETE requests');
  await choose('South Depot');
  await question.getByRole('button', { name: 'Change distributor' }).click();
  await expect(picker).toContainText('South Depot');
  expect(await cookiesOf(page)).toBe('ffc-2,store-2');
  // The new store needs its own cart and settings, each fetched once and not again by several
  // parts of the page.
  for (const path of ['cart', 'store-settings']) {
    await expect.poll(() => sandbox.requests(path), path).toHaveLength(1);
  }
  await expect(page).toHaveURL('/brands/all');

  // The first product is still on its way into the cart.
  await sandbox.hold('cart/items', { method: 'PUT' });
  await page.locator('main kav-product').first().getByRole('button', { name: 'One more' }).click();
  await choose('East Depot');
  await question.getByRole('button', { name: 'Keep distributor' }).click();
  await sandbox.release();
});

test('a failing server closes the catalogue only while it fails', async ({ page, sandbox }) => {
  // The failure covers only reading the cart, and 99 times outlasts the repeated attempts.
  await sandbox.answer('cart', { method: 'GET', status: 503, times: 99 });
  await page.goto('/brands/all');
  // The cart is asked for a few times before the client gives up.
  await expect(page).toHaveURL('/home', { timeout: 15_000 });
  await expect(page.getByRole('alert')).toContainText('800-123-456');
  await sandbox.control('DELETE answers');
  await page.getByRole('link', { name: 'New order' }).first().click();
  await expect(page).toHaveURL('/brands');
  await expect(page.getByRole('alert')).toBeHidden();
});

test('a look at the list leaves the distributor as it is', async ({ page }) => {
  // Reads the choice from the local storage, which must hold it already: without the entry the
  // parsing would throw.
  const chosen = () => page.evaluate(() => JSON.parse(localStorage['fulfillment_center']).name as string);
  await page.goto('/warehouses');
  await page.getByText('East Depot').click();
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page).toHaveURL('/home');
  await page.getByRole('link', { name: 'New order' }).first().click();
  await expect(page).toHaveURL('/brands');
  await page.getByRole('banner').locator('a[href="/warehouses"]').click();
  await expect(page).toHaveURL('/warehouses');
  // Leaves the list without choosing anything, so the name stored before has to be the same.
  await page.goBack();
  await expect(page).toHaveURL('/brands');
  expect(await chosen()).toBe('East Depot');
});

test('the catalogue asks again for a list that failed in passing', async ({ page, sandbox }) => {
  await sandbox.answer(depots, { status: 503 });
  await page.goto('/home');
  // Waits until the network is quiet, so that the count of one also proves that the home page does
  // not repeat the failed request. It is the step into the catalogue that asks again.
  await page.waitForLoadState('networkidle');
  expect(await sandbox.requests(depots)).toHaveLength(1);
  await page.getByRole('link', { name: 'New order' }).first().click();
  await expect(page).toHaveURL('/brands');
  await expect(page.getByRole('alert')).toBeHidden();
  await expect(page.getByRole('banner')).toContainText('North Depot');
});
