import { expect, test } from './fixtures.ts';

test.use({ client: 'dist-all-pages' });

test('an order suggestion opens with the week that the address names, and takes the place of the cart', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer-one');
  await page.goto('/order-suggestions/12');
  await expect(page.locator('.template[aria-current="true"]')).toContainText('Week 12');
  await page.getByRole('button', { name: 'Checkout' }).first().click();
  await page.getByRole('button', { name: 'Replace basket' }).click();
  await expect(page).toHaveURL(/\/checkout/);
  const changes = (await sandbox.requests('cart/items')).filter(({ method }) => method !== 'GET');
  expect(changes.at(-1)?.body).toMatchObject([
    { productId: 'p-2', quantity: 60 },
    { productId: 'p-2-lay', quantity: 20 },
    { productId: 'p-6', quantity: 20 },
    { productId: 'p-9', quantity: 24 },
  ]);
});

test('a phone begins with all suggested orders, unless the address names one', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 375, height: 740 });
  await signIn('customer-one');
  await page.goto('/order-suggestions');
  const weeks = page.locator('.template');
  await expect(weeks).not.toHaveCount(0);
  await page.goto('/order-suggestions/12');
  await expect(page.getByRole('heading', { name: 'Week 12', level: 1 })).toBeAttached();
  await expect(weeks).toHaveCount(0);
});

test('the account shows balances and invoices, narrowed, in order, and each with its documents', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer-one');
  await page.goto('/account-view');
  const summary = page.locator('kav-account-summary');
  await expect(summary).toContainText('-2 000,00 Kč');
  await page.getByRole('combobox', { name: 'Status' }).click();
  await page.getByRole('option', { name: 'Open' }).click();
  await page.getByRole('textbox', { name: 'Search by outlet' }).fill('bar one');
  await page.keyboard.press('Enter');
  const search = () => sandbox.requests('orders/get-user-invoices');
  await expect
    .poll(async () => (await search()).at(-1)?.body)
    .toMatchObject({ status: ['open'], outletNameOrPoOrDocumentNumber: 'bar one' });
  const first = page.locator('tbody tr').first();
  const { length } = await search();
  await page.getByRole('button', { name: 'Document Number' }).click();
  await expect(first).toContainText(/F-69\d\d/);
  const lowest = await first.textContent();
  await page.getByRole('button', { name: 'Document Number' }).click();
  await expect(first).not.toHaveText(lowest ?? '');
  expect(await search()).toHaveLength(length);

  await page.getByRole('button', { name: 'Documents' }).first().click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: 'Choose all' }).click();
  await dialog.getByRole('button', { name: 'Download' }).click();
  await expect.poll(() => sandbox.requests('orders/export/attachments')).toHaveLength(2);
  await expect(dialog).toBeHidden();
});

test('a link to suggested orders first changes to the outlet that it names', async ({
  page,
  sandbox,
  signIn,
}) => {
  // Nobody has to choose between one, and the cart of that outlet is empty.
  await sandbox.control('PATCH state', { offeredCenterIds: ['ffc-1', 'ffc-2'] });
  await signIn('customer');
  await page.goto('/order-suggestions/12?outletId=out-2');
  await expect(page).toHaveURL('/warehouses');
  await expect(page.locator('.outlets__name')).toHaveText('Bar Two');
  await page.getByRole('radio').first().check({ force: true });
  await page.getByTestId('warehousesProceedButton').getByRole('button').click();
  await expect(page).toHaveURL('/order-suggestions/12');
  await expect(page.locator('.template[aria-current="true"]')).toContainText('Week 12');
});
