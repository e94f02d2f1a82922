/*
 * Drives a distributor's catalogue on a phone-sized screen, where stock, activity and prices are
 * changed in the page first and go to the server when saved. The tests follow a change up to its
 * request, or check that none is sent, and see what becomes of it when the save fails, the session
 * ends, a colleague is faster or the answer is lost. sandbox.requests gives the recorded requests,
 * and sandbox.caller changes data behind the page's back. Prices travel in hundredths: 1.849,00
 * becomes 184900.
 */
import type { ProductAvailability } from '#app/api/distributor/types';
import { expect, sendPassword, test } from './fixtures.ts';

const path = 'distributor/product-availabilities';

test.use({ viewport: { width: 375, height: 740 } });

test.beforeEach(async ({ page, sandbox, signIn }) => {
  await sandbox.control('PATCH features', {
    AllowPriceManagementOnDistributorPortal: true,
    ProductActivationFlow: true,
    StockControl: true,
  });
  await sandbox.control('PATCH store-settings', { checkProductsAvailability: true });
  await signIn('distributor');
  await page.goto('/distributor/catalog');
});

test('a distributor changes his catalogue, and is asked before he leaves it', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  const sent = async () => (await sandbox.requests(path)).filter(({ method }) => method === 'POST');
  const stock = page.getByRole('combobox', { name: 'Availability: Brevanto Lager 0.5' });
  const choose = async (option: string) => {
    await stock.click();
    await page.getByRole('option', { name: option, exact: true }).click();
  };
  const save = page.getByRole('button', { name: 'Save changes' });
  const reminder = page.getByText('Save your changes before you leave');
  const reason = page.getByText('Nothing is changed yet.');
  await expect(save).toBeDisabled();
  await expect(reason).toBeVisible();
  await noSeriousViolations();

  await choose('Out of stock');
  await expect(save).toBeEnabled();
  await expect(reason).toBeHidden();
  await expect(reminder).toBeVisible();
  // Going back to the value it started with leaves nothing to save: the button locks again, the
  // reminder goes and no request is sent.
  await choose('In stock');
  await expect(save).toBeDisabled();
  await expect(reminder).toBeHidden();
  expect(await sent()).toHaveLength(0);

  await choose('Out of stock');
  await page.getByRole('switch', { name: 'Active: Brevanto Pilsner', exact: true }).click();
  // Tries to go to another page and expects to be held back: the question comes up while the
  // address is still the catalogue's.
  const leave = async () => {
    await page.getByRole('button', { name: 'Menu' }).click();
    await page.getByRole('link', { name: 'New orders' }).click();
    await expect(page.getByRole('dialog')).toContainText('Save your changes?');
    await expect(page).toHaveURL('/distributor/catalog');
  };
  await leave();
  // The failed save must neither leave the page nor drop the changes, which the button that is
  // still enabled shows.
  await sandbox.answer(path, { method: 'POST', status: 500 });
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(page.getByRole('alert').first()).toBeVisible();
  await expect(page).toHaveURL('/distributor/catalog');
  await expect(save).toBeEnabled();

  // Forgets the failed attempt, so that the records below come from the second one alone.
  await sandbox.control('DELETE requests');
  await leave();
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(page.getByRole('dialog')).toContainText('Your changes are saved');
  const [request, ...others] = await sent();
  const records = request?.body as ProductAvailability[];
  expect(others).toHaveLength(0);
  // Both changes travel in one request. The first row is the lager, out of stock but active; the
  // second is the pilsner, in stock but switched off.
  expect(records.map(({ isActive, isAvailable, sku }) => [sku, isAvailable, isActive])).toEqual([
    ['SKU1', false, true],
    ['SKU2', true, false],
  ]);
  expect(records[0]?.priceForAllCustomers).toBe(30000);
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(page).toHaveURL('/distributor/new-orders');
});

test('a sign-out asks about unsaved changes first, and a session that has ended keeps them', async ({
  page,
  sandbox,
}) => {
  await page.getByRole('switch', { name: 'Active: Brevanto Pilsner', exact: true }).click();
  await page.getByRole('button', { name: 'Menu' }).click();
  // He has no work without the network.
  await expect(page.getByRole('switch', { name: 'Work online' })).toHaveCount(0);
  await page.getByRole('button', { name: 'Sign out' }).click();
  // Closing the question is no consent to signing out, so the page stays.
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
  await expect(page).toHaveURL('/distributor/catalog');

  // The tokens end on the server without the page knowing. The save runs into that and leads to
  // the sign-in, and the enabled button afterwards shows that the change is still there.
  await sandbox.control('POST tokens', { expire: 'all' });
  const save = page.getByRole('button', { name: 'Save changes' });
  await save.click();
  await expect(page).toHaveURL(/sign-in/);
  await sendPassword(page, 'distributor');
  await expect(save).toBeEnabled();
});

test('a price for outlets ends the one for everybody, and is not saved before that is said', async ({
  page,
  sandbox,
}) => {
  await page.getByRole('button', { name: 'Show prices: Brevanto Pilsner', exact: true }).click();
  const dialog = page.getByRole('dialog', { name: 'Prices' });
  const forAll = dialog.getByLabel('All customers', { exact: true });
  await dialog.getByRole('button', { name: 'Set price: Sub-distributors' }).click();
  // The keys go to whatever has the focus, so the click before has to have put it into the new
  // field.
  await page.keyboard.type('1.700');
  await page.keyboard.press('Enter');
  // A price for a group empties the one for all customers, and removing the group price brings the
  // old 389,00 back.
  await expect(forAll).toHaveValue('');
  await dialog.getByRole('button', { name: 'Remove: Sub-distributors' }).click();
  await expect(forAll).toHaveValue(/^389,00/);

  const closeAndSave = async () => {
    await page.keyboard.press('Escape');
    await page.getByRole('button', { name: 'Save', exact: true }).click();
  };
  await dialog.getByRole('button', { name: 'Set price: Outlets' }).click();
  await page.keyboard.type('1.849,00');
  await closeAndSave();
  await expect(dialog).toContainText('The price for all customers ends with it.');
  await expect(dialog.getByLabel('Outlets', { exact: true })).toHaveValue(/^1.849,00/);
  // The first attempt only led back to the dialog with the warning, so it takes a second one. The
  // single request in the record shows that the first sent nothing.
  await closeAndSave();
  await expect(page.locator('kav-theme-update-price-modal')).toContainText('Prices saved');
  expect((await sandbox.requests('distributor/prices')).map(({ body }) => body)).toEqual([
    [
      {
        productId: 'p-2',
        priceForAllCustomers: null,
        userGroupPrices: [{ userGroup: 'Outlets', price: 184_900 }],
      },
    ],
  ]);
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(page.getByText('1 849,00 Kč (outlets)')).toBeVisible();
});

test('whoever is later reads the price that a colleague has set before he ends it', async ({
  page,
  sandbox,
}) => {
  await page.getByRole('button', { name: 'Show prices: Brevanto Pilsner', exact: true }).click();
  const dialog = page.getByRole('dialog', { name: 'Prices' });
  // The dialog was opened before this post, so the prices in it are out of date from here on.
  const colleague = await sandbox.caller('distributor');
  const userGroupPrices = [{ userGroup: 'Outlets', price: 35_000 }];
  await colleague('POST distributor/prices', [
    { productId: 'p-2', priceForAllCustomers: null, userGroupPrices },
  ]);
  await dialog.getByRole('button', { name: 'Change: All customers' }).click();
  await dialog.getByLabel('All customers', { exact: true }).fill('410');
  await page.keyboard.press('Enter');
  const save = dialog.getByRole('button', { name: 'Save changes' });
  await save.click();
  const notice = page.getByRole('dialog', { name: 'Brevanto Pilsner' });
  await expect(notice).toContainText('350,00 Kč (outlets)');
  expect(await sandbox.requests('distributor/prices')).toHaveLength(1);
  await page.keyboard.press('Escape');
  await expect(dialog).toContainText('350,00 Kč (outlets)');
  // The click that was stopped before goes through once the colleague's price of 350,00 has been
  // shown.
  await save.click();
  await expect(page.locator('kav-theme-update-price-modal')).toContainText('Prices saved');
});

test('a price whose answer was lost keeps nobody in its dialog', async ({ page, sandbox }) => {
  const lost: unknown[] = [];
  // The request is dropped in the browser and never reaches the server, and its body is kept for
  // later.
  await page.route('**/distributor/prices', (route) => {
    lost.push(route.request().postDataJSON());
    return route.abort();
  });
  await page.getByRole('button', { name: 'Show prices: Brevanto Pilsner', exact: true }).click();
  const dialog = page.getByRole('dialog', { name: 'Prices' });
  await dialog.getByRole('button', { name: 'Set price: Outlets' }).click();
  await page.keyboard.type('1.849,00');
  await page.keyboard.press('Enter');
  await dialog.getByRole('button', { name: 'Save changes' }).click();
  await expect.poll(() => lost).toHaveLength(1);
  await dialog.getByRole('button', { name: 'Close' }).click();
  await expect(dialog).toBeHidden();
  const distributor = await sandbox.caller('distributor');
  // The kept body is sent after all, past the page and its route, as if the request had only been
  // slow. The page has to find that out by itself, hence the longer wait.
  await distributor('POST distributor/prices', lost[0]);
  await expect(page.getByText('Brevanto Pilsner: Prices saved')).toBeVisible({ timeout: 15_000 });
  await expect(page.getByText('1 849,00 Kč (outlets)')).toBeVisible();
});
