/*
 * Tries the tools that fill a cart for customer-one: templates saved from a cart or ordered from,
 * and spreadsheets that are uploaded. The tests watch above all what is sent to the cart and in
 * which order, because a failed or abandoned step must not cost the customer his goods. Failures
 * are planted with sandbox.answer just ahead of the request they are meant for, and a second
 * caller changes data behind the page. The workbooks are built in memory from arrays of rows, with
 * the column names first.
 */
import writeSheet from 'write-excel-file/node';
import type { Cart } from '#app/api/carts/types';
import { expect, test } from './fixtures.ts';

test.beforeEach(({ signIn }) => signIn('customer-one'));

test('a cart becomes a template once the server has kept it', async ({ page, sandbox }) => {
  // Planted at the start, yet it is Friday that meets it. The taken name in between is therefore
  // refused without a request that would use it up.
  await sandbox.answer('cart/template', { status: 500 });
  await page.goto('/checkout');
  await page.getByRole('button', { name: 'Save as template' }).click({ timeout: 20_000 });
  const dialog = page.getByRole('dialog');
  const name = dialog.getByRole('textbox', { name: 'Name of the template' });
  const save = dialog.getByRole('button', { name: 'Save template' });
  await name.fill('  ');
  await expect(save).toBeDisabled();
  // The space at the end must not make this a new name: it still counts as the existing Weekly
  // order.
  await name.fill('Weekly order ');
  await save.click();
  await expect(dialog).toContainText('You have a template of this name');
  await name.fill('Friday');
  await save.click();
  await expect(dialog.getByText('That did not work')).toBeVisible();
  await expect(name).toHaveValue('Friday');
  // The server has kept it, and only its answer is lost.
  await sandbox.answer('cart/template', { status: 504, isDone: true });
  // The page is told of a failure by status 504 and has to find out that the template exists,
  // instead of reporting an error or a name already taken.
  await save.click();
  await expect(dialog).toContainText('Template saved');
  await dialog.getByRole('button', { name: 'Done' }).click();

  await page.getByRole('link', { name: 'Templates' }).first().click();
  await expect(page.locator('.template').first()).toContainText('Friday');
  await page.getByRole('button', { name: 'Rename this template' }).click();
  await name.fill('Weekly order');
  await dialog.getByRole('button', { name: 'Save name' }).click();
  await expect(dialog).toContainText('You have a template of this name');
  // The rename to a taken name is refused in the page too, so no request for a single template has
  // left.
  expect(await sandbox.requests('order-templates/*')).toEqual([]);
  await page.keyboard.press('Escape');

  await page.getByRole('button', { name: 'Delete template' }).first().click();
  // Bound to DELETE, so that another request under the same path does not use it up. The template
  // is gone although the answer reports a failure, and the page must treat that as success.
  await sandbox.answer('order-templates/*', { method: 'DELETE', status: 504, isDone: true });
  await dialog.getByRole('button', { name: 'Delete template' }).click();
  await expect(dialog).toHaveCount(0);
  await expect(page.locator('.template').filter({ hasText: 'Friday' })).toHaveCount(0);
});

test('a template joins the cart or takes its place, and the checkout shows it', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  test.slow();
  // Leaves out the reading of the cart and keeps what changes it. The record grows through the
  // whole test, which is why the second check skips the first entry.
  const changes = async () =>
    (await sandbox.requests('cart/items'))
      .filter(({ method }) => method !== 'GET')
      .map(({ method, body }) => ({ method, body }));
  const lines = [
    expect.objectContaining({ productId: 'p-4', quantity: 12 }),
    expect.objectContaining({ productId: 'p-20', quantity: 48 }),
  ];
  const choose = async (answer: string) => {
    await page.goto('/order-templates');
    await page.getByRole('button', { name: 'Half a crate' }).click({ timeout: 20_000 });
    await page.getByRole('button', { name: 'Checkout' }).click();
    // The double click must add or replace once. A second request would show as an extra entry in
    // the changes checked below.
    await page.getByRole('dialog').getByRole('button', { name: answer }).dblclick();
    await expect(page).toHaveURL(/\/checkout$/);
  };
  await choose('Add to basket');
  await expect(page.getByText('Brevanto Lager 0.5')).toBeVisible();
  await expect(page.getByText('Saltmark Lager')).toBeVisible();
  expect(await changes()).toEqual([{ method: 'POST', body: lines }]);
  await choose('Replace basket');
  await expect(page.getByText('Saltmark Lager')).toBeVisible();
  await expect(page.getByText('Brevanto Lager 0.5')).toBeHidden();
  // Replacing is one PUT with the lines of the template, not a deletion followed by an addition,
  // so the cart is not left empty between two requests.
  expect((await changes()).slice(1)).toEqual([{ method: 'PUT', body: lines }]);
  await page.goto('/order-templates');
  await expect(page.getByRole('button', { name: 'Half a crate' })).toBeVisible({ timeout: 20_000 });
  await noSeriousViolations();
});

test('a file takes the place of the cart, and its log names the rows that did not', async ({
  page,
  sandbox,
}) => {
  test.slow();
  await page.goto('/order-upload-template');
  // With goods in the cart the page asks before it opens the file chooser, otherwise the chooser
  // comes at once. The race goes on with whichever happens first, and the wait for the chooser
  // begins before the press so that it is not missed.
  const choose = async () => {
    const chooser = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: /^Choose (a|another) file$/ }).click({ timeout: 20_000 });
    const confirm = page.getByRole('button', { name: 'Clear basket' });
    await Promise.race([chooser, confirm.click()]);
    return chooser;
  };
  const take = async (buffer: Buffer) => {
    const chooser = await choose();
    await chooser.setFiles({ name: 'order.xlsx', mimeType: 'application/octet-stream', buffer });
  };
  // The cart must have arrived before a file is chosen, as the question about clearing it depends
  // on its content.
  await expect(page.locator('kav-cart-sidebar')).toContainText('Brevanto Lager 0.5', { timeout: 20_000 });
  // Two rows succeed and two belong in the log: 23.1 arrives in the cart as 24, 20 stays 20, 9999
  // finds no product, and SKU3 has no quantity.
  const rows = [
    ['SKUCode', 'Quantity', 'PoNumber'],
    ['SKU1', 23.1, 'PO-1'],
    ['SKU2', 20, 'PO-2'],
    ['9999', 1, 'PO-3'],
    ['SKU3', null, 'PO-4'],
  ];
  const file = await writeSheet(rows).toBuffer();
  // Who chooses no file, or one that cannot be read, keeps the cart.
  await choose();
  await take(Buffer.from('beer'));
  await expect(page.getByRole('button', { name: 'Choose another file' })).toBeEnabled();
  // Agreeing to clear the basket does not yet clear it. Nothing is sent to the cart until a file
  // has been read.
  expect(await sandbox.requests('cart/items')).toEqual([]);
  await take(file);
  await expect(page.getByText('some rows are not in your basket')).toBeVisible();
  const sent = (await sandbox.requests('cart/items')).map(({ method, body }) => ({ method, body }));
  const lineOf = (productId: string, quantity: number, purchaseOrderNumber: string) => ({
    productId,
    quantity,
    purchaseOrderNumber,
    updatePurchaseOrderNumber: '',
  });
  // The order counts: the old lines are deleted first, then the new ones are added in a single
  // request. The other way round, the deletion would take the new lines too.
  expect(sent).toEqual([
    expect.objectContaining({ method: 'DELETE' }),
    { method: 'POST', body: [lineOf('p-1', 24, 'PO-1'), lineOf('p-2', 20, 'PO-2')] },
  ]);
  const [log] = await Promise.all([
    page.waitForEvent('download'),
    page.getByRole('button', { name: 'Download error log' }).click(),
  ]);
  expect(log.suggestedFilename()).toBe('DownloadErrorLog.xlsx');

  await sandbox.answer('catalog/products/search-by-sku', { status: 500 });
  await take(file);
  await expect(page.getByText('The server did not answer')).toBeVisible();
  await take(Buffer.alloc(100 * 1024));
  await expect(page.getByText('The file is too large')).toBeVisible();
  // The two searches belong to the readable file, once answered and once failed. Neither the
  // unreadable text nor the file of 102,400 bytes gets as far as a search.
  expect(await sandbox.requests('catalog/products/search-by-sku')).toHaveLength(2);
});

test('a file asks about what a colleague has put into the empty cart since', async ({ page, sandbox }) => {
  const call = await sandbox.caller('customer-one');
  await call('DELETE cart/items');
  await page.goto('/order-upload-template');
  // Waits until the page knows the cart as empty, so that it opens the chooser without a question.
  await expect(page.getByRole('link', { name: 'Basket, 0' })).toBeVisible();
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Choose a file' }).click();
  // The cart changes while the chooser is open. The page has to look at it again once the file is
  // there, or p-4 would vanish without a question.
  await call('POST cart/items', [{ productId: 'p-4', quantity: 12 }]);
  const rows = [
    ['SKUCode', 'Quantity', 'PoNumber'],
    ['SKU1', 24, 'PO-1'],
  ];
  const buffer = await writeSheet(rows).toBuffer();
  await (await chooser).setFiles({ name: 'order.xlsx', mimeType: 'application/octet-stream', buffer });
  await page.getByRole('button', { name: 'Clear basket' }).click();
  await expect(page.getByText('all products are in your basket')).toBeVisible();
  // The array must match in length as well, so p-4 is gone and p-1 stands alone.
  expect((await call<Cart>('GET cart')).items).toMatchObject([{ productId: 'p-1' }]);
});

test('whoever comes back to the templates sees those that a colleague has saved', async ({
  page,
  sandbox,
}) => {
  // The clock is installed before the page loads, so that its timers and dates run on the
  // controlled time from the start.
  await page.clock.install();
  await page.goto('/order-templates');
  const list = page.locator('kav-template-list');
  await expect(list).toContainText('Weekly order');
  const colleague = await sandbox.caller('customer');
  await colleague('POST cart/template?name=Terrace');
  await page.clock.fastForward('20:00');
  // The tab was not really hidden, so the event that tells of a return is sent by hand. The clock
  // has moved 20 minutes first, which makes the list old enough to be fetched again.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(list).toContainText('Terrace');
});
