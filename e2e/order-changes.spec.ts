/*
 * Opens orders of a signed-in customer in a browser and changes, cancels or downloads from them,
 * while the sandbox plays the slow server, the colleague or the distributor. Most changes are made
 * to CO1100, which the server knows as o-1100 and which starts with 80 of p-2 (4 crates of 20) and
 * 48 of p-20 (2 crates of 24). A change to a line goes to the edit address with `saveOrder:
 * false`, and saving sends `true`, so the recorded requests tell a trial from a save. What was
 * really kept is read from the sandbox's state or from the page after it is opened again.
 */
import type { Order } from '#app/api/orders/types';
import { expect, lookAround, sendPassword, stepBack, test } from './fixtures.ts';

// Runs ahead of each test's own steps, so the tests can open an order at once.
test.beforeEach(({ signIn }) => signIn('customer'));

test('an order is changed line by line, and only saving keeps it', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  // Triples the time limit, as this test goes through several rounds of changes and a reload.
  test.slow();
  // Reads the recorded bodies afresh at each call, oldest first, so it can be polled and `at(-1)`
  // is the latest.
  const edits = async () =>
    (await sandbox.requests('orders/o-1100/edit')).map(
      ({ body }) => body as { saveOrder: boolean; items: object[] },
    );
  // Has to be called again before each press whose answer should wait, as `release` lets the held
  // ones go.
  const answerLate = () => sandbox.hold('orders/o-1100/edit');
  await page.goto('/orders/CO1100');
  const details = page.getByRole('dialog', { name: 'Order CO1100' });
  const lager = details.locator('kav-product').filter({ hasText: 'Brevanto Pilsner' });
  const orange = details.locator('kav-product').filter({ hasText: 'Pomba Orange' });
  const save = details.getByRole('button', { name: 'Save changes' });
  // `exact` is needed because a name otherwise matches any part of a label in any case, and
  // "Change" is also in "Save changes" and "Discard changes".
  await details.getByRole('button', { name: 'Change', exact: true }).click({ timeout: 20_000 });
  await expect(save).toBeDisabled();
  await noSeriousViolations();

  // The second change comes while the first is on its way.
  await answerLate();
  await lager.getByRole('button', { name: 'One more' }).click();
  // Makes sure that the first change is on its way before the second one is made.
  await expect.poll(edits).toHaveLength(1);
  await orange.getByRole('button', { name: 'One more' }).click();
  await sandbox.release();
  await expect(save).toBeEnabled();
  // The last request carries both changes: 80 + 20 = 100 and 48 + 24 = 72. Had the second started
  // from the order as saved, p-2 would be back at 80.
  expect((await edits()).at(-1)).toEqual({
    saveOrder: false,
    items: [
      { productId: 'p-2', quantity: 100 },
      { productId: 'p-20', quantity: 72 },
    ],
  });

  // What was asked before the customer thought better of it changes nothing.
  await answerLate();
  await lager.getByRole('button', { name: 'One more' }).click();
  // Two trials went out above, so the third one is this press.
  await expect.poll(edits).toHaveLength(3);
  // Listens before the press on "Discard changes", because the request is cut off by that very
  // press.
  const isCutOff = page.waitForEvent('requestfailed', (request) => request.url().endsWith('o-1100/edit'));
  await details.getByRole('button', { name: 'Discard changes' }).click();
  await isCutOff;
  await sandbox.release();
  // Back at the 4 crates of the saved order. A late answer to the discarded change would show 5.
  await expect(lager).toContainText('4 ×');

  await details.getByRole('button', { name: 'Change', exact: true }).click();
  await lager.getByRole('button', { name: 'Remove' }).press('Enter');
  await expect(lager).toHaveCount(0);
  // The button that had the focus went away with its line, so the focus moves to the product that
  // is left and the keyboard does not lose its place.
  await expect(orange.locator('.product')).toBeFocused();
  await expect(save).toBeEnabled();
  // The first attempt to save fails. The removal must still stand on the page, so that a second
  // press can save it.
  await sandbox.answer('orders/o-1100/edit', { status: 500 });
  await save.click();
  await expect(details.getByText('That did not work')).toBeVisible();
  await expect(lager).toHaveCount(0);
  await save.click();
  await expect(save).toBeHidden();
  await page.reload();
  await expect(details).toContainText('Products: 1', { timeout: 20_000 });
  // Changing an order leaves the cart alone.
  expect((await sandbox.requests('cart/items')).length).toBe(0);
});

test('a free product that joins an order pushes no line away from who presses there', async ({ page }) => {
  // The order leaves room above it.
  await page.setViewportSize({ width: 1280, height: 1200 });
  await page.goto('/orders/CO1100');
  const order = page.getByRole('dialog', { name: 'Order CO1100' });
  await order.getByRole('button', { name: 'Change', exact: true }).click();
  const quantity = order.getByRole('textbox', { name: 'Quantity' }).first();
  // The position is taken before the change and compared as a whole afterwards, so a shift of a
  // single pixel counts.
  const place = await quantity.boundingBox();
  await quantity.fill('10');
  await quantity.press('Enter');
  // Measured only once the free product is there, since before that nothing could have moved.
  await expect(order.getByText('Free').first()).toBeVisible();
  expect(await quantity.boundingBox()).toEqual(place);
});

test('the product that joins an order is the one that its field names', async ({ page, sandbox }) => {
  await page.goto('/orders/CO1100');
  const details = page.getByRole('dialog', { name: 'Order CO1100' });
  await details.getByRole('button', { name: 'Change', exact: true }).click({ timeout: 20_000 });
  const adding = details.locator('kav-add-product');
  const name = adding.getByRole('textbox', { name: 'Add a product' });
  const add = adding.getByRole('button', { name: 'Add', exact: true });
  await name.fill('porter');
  // Who hears the page read learns that there is something to choose.
  await expect(adding.getByRole('status')).toHaveText('Products: 1');
  await adding.getByRole('button', { name: 'Quillon Porter' }).click();
  await adding.getByRole('textbox', { name: 'Quantity' }).fill('3');
  await expect(add).toBeEnabled();
  // A product that is chosen but not yet added is easily taken for part of the order, so the
  // dialog says what is still to do.
  await expect(details.getByText('Add the chosen product first')).toBeVisible();

  // Typing another name gives up the porter chosen before. Otherwise "Add" would put in a product
  // that the field no longer names.
  await name.fill('pretzels');
  await expect(adding.getByText('No product is called “pretzels”')).toBeVisible();
  await expect(add).toBeDisabled();
  await expect(details.getByText('Choose the product from the list first')).toBeVisible();
  // The next search fails, and Enter in the same field repeats it.
  await sandbox.answer('catalog/products/search-light', { status: 500 });
  await name.fill('tonic');
  await expect(adding.getByText('The search did not work')).toBeVisible();
  await name.press('Enter');
  await adding.getByRole('button', { name: 'Pomba Tonic' }).click();
  await adding.getByRole('textbox', { name: 'Quantity' }).fill('2');
  await add.click();
  const tonic = details.locator('kav-product').filter({ hasText: 'Pomba Tonic' });
  await expect(tonic.getByRole('textbox', { name: 'Quantity' })).toHaveValue('2');
  // The porter was chosen and even given a quantity, but must not have slipped in with the tonic.
  await expect(details.locator('kav-product').filter({ hasText: 'Quillon Porter' })).toHaveCount(0);
});

test('a step back on a phone asks first what becomes of the changes', async ({ page }) => {
  await page.setViewportSize({ width: 375, height: 740 });
  await page.goto('/orders');
  await page.getByRole('button', { name: 'Order CO1100' }).click({ timeout: 20_000 });
  const details = page.getByRole('dialog', { name: 'Order CO1100' });
  await lookAround(details);
  await details.getByRole('button', { name: 'Change', exact: true }).click();
  await details.getByRole('button', { name: 'One more' }).first().click();
  await expect(details.getByRole('button', { name: 'Save changes' })).toBeEnabled();

  const question = page.getByRole('dialog').filter({ hasText: 'Leave without saving' });
  await stepBack(page);
  await expect(question).toBeVisible();
  // Escape answers the question with staying: the question closes, while the order, its changes
  // and its address remain.
  await page.keyboard.press('Escape');
  await expect(question).toBeHidden();
  await expect(details).toBeVisible();
  await expect(page).toHaveURL(/\/orders\/CO1100$/);

  // The question comes again at the next step back, and this time the customer leaves.
  await stepBack(page);
  await question.getByRole('button', { name: 'Leave without saving' }).click();
  await expect(details).toBeHidden();
  await expect(page).toHaveURL(/\/orders$/);
});

test('a step back from an order that a link has opened asks first too, and so does a reload', async ({
  page,
}) => {
  await page.setViewportSize({ width: 375, height: 740 });
  await page.goto('/home');
  await page.getByRole('link', { name: 'Order CO1100' }).first().click({ timeout: 20_000 });
  await expect(page).toHaveURL('/orders/CO1100');
  const details = page.getByRole('dialog', { name: 'Order CO1100' });
  await details.getByRole('button', { name: 'Change', exact: true }).click();
  await details.getByRole('button', { name: 'One more' }).first().click();
  await expect(details.getByRole('button', { name: 'Save changes' })).toBeEnabled();

  // Listens before the reload, which waits for an answer to the browser's own warning.
  const warning = page.waitForEvent('dialog');
  // The timeout lets `evaluate` return first. A reload straight away could destroy the page's
  // context while the call is still running.
  await page.evaluate(() => setTimeout(() => location.reload()));
  // Dismissing the warning means staying, so the page and its changes survive the reload.
  await (await warning).dismiss();

  const question = page.getByRole('dialog').filter({ hasText: 'Leave without saving' });
  await page.evaluate(() => history.back());
  await expect(question).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(question).toBeHidden();
  await expect(page).toHaveURL('/orders/CO1100');
  // The change has outlived both the refused reload and the step back.
  await expect(details.getByRole('button', { name: 'Save changes' })).toBeEnabled();
});

test('a change keeps what a colleague has changed since the order was opened', async ({ page, sandbox }) => {
  await page.goto('/orders/CO1100');
  const details = page.getByRole('dialog', { name: 'Order CO1100' });
  const change = details.getByRole('button', { name: 'Change', exact: true });
  // The page must have loaded the order before the colleague saves, or there would be nothing
  // outdated to change.
  await expect(change).toBeVisible({ timeout: 20_000 });
  const call = await sandbox.signIn('customer');
  // The colleague raises p-2 from 80 to 120 and leaves p-20 at 48.
  const lines = { 'p-2': 120, 'p-20': 48 };
  const items = Object.entries(lines).map(([productId, quantity]) => ({ productId, quantity }));
  await call('orders/o-1100/edit', {
    method: 'PUT',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ saveOrder: true, items }),
  });
  await change.click();
  await details
    .locator('kav-product')
    .filter({ hasText: 'Pomba Orange' })
    .getByRole('button', { name: 'One more' })
    .click();
  await details.getByRole('button', { name: 'Save changes' }).click();
  await expect(change).toBeVisible();
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  const saved = orders.find(({ number }) => number === 'CO1100')?.items ?? [];
  // The customer added one crate of 24 to p-20, which makes 72. Sending p-2 as the page first
  // loaded it would have put it back to 80.
  expect(saved.map(({ productId, quantity }) => `${productId}:${quantity}`)).toEqual(['p-2:120', 'p-20:72']);
});

test('whoever changes a line that a colleague changes too reads both numbers before anything is saved', async ({
  page,
  sandbox,
}) => {
  await page.goto('/orders/CO1100');
  const details = page.getByRole('dialog', { name: 'Order CO1100' });
  await details.getByRole('button', { name: 'Change', exact: true }).click({ timeout: 20_000 });
  const more = (name: string) =>
    details.locator('kav-product').filter({ hasText: name }).getByRole('button', { name: 'One more' });
  await more('Brevanto Pilsner').click();
  await more('Pomba Orange').click();
  const save = details.getByRole('button', { name: 'Save changes' });
  await expect(save).toBeEnabled();
  const call = await sandbox.caller('customer');
  // Both have now changed p-2: the customer to 100, which is 5 crates, the colleague to 160, which
  // is 8. The 48 of p-20 is the old number, so only the customer has changed that line.
  const items = [
    { productId: 'p-2', quantity: 160 },
    { productId: 'p-20', quantity: 48 },
  ];
  await call('PUT orders/o-1100/edit', { saveOrder: true, items });
  // Counted after the colleague's save, so that `slice` leaves just what the page sends from the
  // press on.
  const edits = (await sandbox.requests('orders/o-1100/edit')).length;
  await save.click();
  await expect(details.getByText('Somebody has changed or paid this order')).toContainText(
    'Brevanto Pilsner now stands at 8 crates, not at your 5 crates.',
  );
  const sent = (await sandbox.requests('orders/o-1100/edit')).slice(edits);
  // The press may ask the server for the current order, but must not save while the customer has
  // not read about the difference.
  expect(sent.map(({ body }) => (body as { saveOrder: boolean }).saveOrder)).not.toContain(true);
  await lookAround(save);
  await save.click();
  await expect(save).toBeHidden();
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  const saved = orders.find(({ number }) => number === 'CO1100')?.items ?? [];
  // The second press agrees to what the message said: the colleague's 160 stands for the line that
  // both changed, the customer's 72 for the other one.
  expect(saved.map(({ productId, quantity }) => `${productId}:${quantity}`)).toEqual(['p-2:160', 'p-20:72']);
});

test('a change whose answer never comes can be sent again after a minute', async ({ page, sandbox }) => {
  // Installed before the page loads, so that the page's timers run on this clock.
  await page.clock.install();
  await page.goto('/orders/CO1100');
  const details = page.getByRole('dialog', { name: 'Order CO1100' });
  await details.getByRole('button', { name: 'Change', exact: true }).click({ timeout: 20_000 });
  await sandbox.hold('orders/o-1100/edit');
  await details.getByRole('button', { name: 'One more' }).first().click();
  await expect.poll(() => sandbox.requests('orders/o-1100/edit')).toHaveLength(1);
  // Seventy seconds of the page's time, just past the minute, without the test waiting that long.
  await page.clock.runFor('01:10');
  await details.getByRole('button', { name: 'Try again' }).click();
  await expect(details.getByRole('button', { name: 'Save changes' })).toBeEnabled();
});

test('the keyboard stays at a press that has failed, and can repeat it', async ({ page, sandbox }) => {
  await page.goto('/orders/CO1100');
  await page.getByRole('button', { name: 'Cancel order' }).click();
  const question = page.getByRole('dialog', { name: 'Why do you cancel this order?' });
  await question.getByRole('combobox', { name: 'Reason' }).click();
  await page.getByRole('option', { name: 'I changed my mind' }).click();
  const cancel = question.getByRole('button', { name: 'Cancel the order' });
  // Held first and answered with 500 on release, so the button can be seen both while it waits and
  // after it has failed.
  await sandbox.hold('orders/o-1100/canceled', { status: 500 });
  await lookAround(cancel);
  await cancel.press('Enter');
  await expect(cancel).toBeDisabled();
  await sandbox.release();
  await expect(question.getByRole('alert')).toContainText('That did not work');
  // The button was disabled meanwhile, and a disabled button cannot be worked by keyboard. The
  // focus has to be on it again for another Enter.
  await expect(cancel).toBeFocused();
});

test('a double click cancels no order that a colleague has changed meanwhile', async ({ page, sandbox }) => {
  await page.goto('/orders/CO1100');
  await page.getByRole('button', { name: 'Cancel order' }).click();
  const question = page.getByRole('dialog', { name: 'Why do you cancel this order?' });
  await question.getByRole('combobox', { name: 'Reason' }).click();
  await page.getByRole('option', { name: 'I changed my mind' }).click();
  const call = await sandbox.caller('customer');
  const items = [{ productId: 'p-2', quantity: 160 }];
  // Saved after the question was opened, so the customer is about to cancel an order that differs
  // from the one he has seen.
  await call('PUT orders/o-1100/edit', { saveOrder: true, items });
  const cancel = question.getByRole('button', { name: 'Cancel the order' });
  await lookAround(cancel);
  // Each of the two clicks is held down for 150 milliseconds, so the second comes clearly later
  // than the first. It must not pass for a consent to the message that the first one brings up.
  await cancel.dblclick({ delay: 150 });
  await expect(question.getByText('Somebody has changed or paid this order')).toBeVisible();
  await expect(cancel).toBeEnabled();
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  // The page alone could not prove this: the order on the server must still be open.
  expect(orders.find(({ number }) => number === 'CO1100')?.status).toBe('Received');
});

test('changes that come after the distributor has confirmed are explained', async ({ page, sandbox }) => {
  await page.goto('/orders/CO1100');
  const details = page.getByRole('dialog', { name: 'Order CO1100' });
  await details.getByRole('button', { name: 'Change', exact: true }).click({ timeout: 20_000 });
  await details.getByRole('button', { name: 'One more' }).first().click();
  await expect(details.getByRole('button', { name: 'Save changes' })).toBeEnabled();
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  // The status changes on the server only, after the page has had its trial accepted, so the
  // refusal comes with the save.
  const confirmed = orders.map((order) =>
    order.number === 'CO1100' ? { ...order, status: 'Confirmed' } : order,
  );
  await sandbox.control('PATCH state', { orders: confirmed });
  await details.getByRole('button', { name: 'Save changes' }).click();
  const notice = page.getByRole('dialog', { name: 'Your changes were not saved' });
  await expect(notice).toContainText('Somebody has already moved on with this order');
  await notice.getByRole('button').last().click();
  // Closing the notice closes the order too, as there is nothing left to change in it.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // The customer gets the particular reason, and not the general message on top of it.
  await expect(page.getByText('That did not work')).toHaveCount(0);
});

test('a paid order from which the distributor has taken a product says so, and what was paid', async ({
  page,
  sandbox,
}) => {
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  const order = orders.find(({ number }) => number === 'CO1100');
  const [first, second] = order?.items ?? [];
  // The total is kept as it was before the distributor takes anything away, so the page can show
  // what was paid even though the order has shrunk.
  const payment = { isPaid: true, payments: [{ status: 'Paid' }], paidTotal: order?.total };
  const sent = { status: 'Sent to distributor', ...payment };
  // Both come from the same answer, so comparing the objects themselves finds the order. It is
  // marked as paid before the distributor changes it.
  await sandbox.control('PATCH state', {
    orders: orders.map((other) => (other === order ? { ...order, ...sent } : other)),
  });
  // The distributor's address counts in crates: 80 / 20 = 4. The second product is left out of the
  // list, and that takes it from the order.
  const kept = { lineItemId: first?.id, sku: first?.sku, quantity: (first?.quantity ?? 0) / 20 };
  await (
    await sandbox.signIn('distributor')
  )('distributor/orders/o-1100', {
    method: 'PUT',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ items: [kept] }),
  });
  await page.goto('/orders/CO1100');
  const details = page.getByRole('dialog', { name: 'Order CO1100' });
  // The line that was removed is named with its old quantity, 48 or 2 crates.
  await expect(details.getByText('No longer in the order')).toContainText(`${second?.name}: 2 crates`);
  await expect(details.getByText(/^Paid: 3.128,00/)).toBeVisible();
});

test('changes end when the distributor closes the order', async ({ page, sandbox }) => {
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  // The time runs from here, so loading the page and pressing "Change" must fit into the 15
  // seconds. That is why the click below waits no longer than 12.
  const closing = orders.map((order) =>
    order.number === 'CO1100'
      ? { ...order, editEndDate: new Date(Date.now() + 15_000).toISOString() }
      : order,
  );
  await sandbox.control('PATCH state', { orders: closing });
  await page.goto('/orders/CO1100');
  const details = page.getByRole('dialog', { name: 'Order CO1100' });
  await details.getByRole('button', { name: 'Change', exact: true }).click({ timeout: 12_000 });
  await expect(details.getByRole('button', { name: 'Save changes' })).toBeVisible();
  // The save button goes away by itself when the time is up, without a press or a reload.
  await expect(details.getByRole('button', { name: 'Save changes' })).toBeHidden({ timeout: 20_000 });
  await expect(details.getByRole('button', { name: 'Change', exact: true })).toBeHidden();
});

test('the documents of an order arrive under their names, even when one is missing', async ({
  page,
  sandbox,
}) => {
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  // The first one is the document that will fail, so the other two show that the download goes on
  // after a failure.
  const orderRelatedDocuments = ['lost.pdf', 'invoice.pdf', 'note.pdf'].map((name) => ({
    name,
    url: `docs/${name}`,
    type: 'invoice',
  }));
  await sandbox.control('PATCH state', {
    orders: orders.map((order) =>
      order.number === 'CO1097' ? { ...order, isOrderRated: true, orderRelatedDocuments } : order,
    ),
  });
  // Meets the first of the three requests, the one for lost.pdf.
  await sandbox.answer('orders/export/attachments', { status: 404 });
  await page.goto('/orders/CO1097');
  const dialog = page.getByRole('dialog');
  const documents = dialog.getByRole('button', { name: 'Documents' });
  await documents.click({ timeout: 20_000 });
  // The choice of documents takes the place of the order's buttons in the dialog. Escape leads
  // back from it and not out of the order.
  await expect(documents).toBeHidden();
  // The order stays open.
  await page.keyboard.press('Escape');
  await lookAround(documents);
  await documents.click();
  const download = dialog.getByRole('button', { name: 'Download' });
  await expect(download).toBeDisabled();
  await dialog.getByRole('button', { name: 'Choose all' }).click();
  const files: string[] = [];
  // Set up before the press, so that no download is missed.
  page.on('download', (file) => files.push(file.suggestedFilename()));
  await download.click();
  await expect(dialog).toBeHidden();
  await expect.poll(() => files).toEqual(['invoice.pdf', 'note.pdf']);
  // Three requests but two files: each document was asked for once, and the failed one was not
  // tried again.
  expect(await sandbox.requests('orders/export/attachments')).toHaveLength(3);
});

test('a customer whose session runs out while he changes an order goes on where he was', async ({
  page,
  sandbox,
}) => {
  await page.goto('/orders/CO1100');
  const details = page.getByRole('dialog', { name: 'Order CO1100' });
  const save = details.getByRole('button', { name: 'Save changes' });
  await details.getByRole('button', { name: 'Change', exact: true }).click({ timeout: 20_000 });
  await details.getByRole('button', { name: 'One more' }).first().click();
  await expect(save).toBeEnabled();
  // The sessions end after the change was made and before it is saved, so the save runs into the
  // sign-in.
  await sandbox.control('POST tokens', { expire: 'all' });
  await save.click();
  await sendPassword(page, 'customer');
  // The change is still there after the sign-in, and a second press saves it: 4 crates and one
  // more make 5.
  await save.click();
  await expect(details).toContainText('5 ×');

  // Whoever leaves his changes behind finds the order as it was.
  await details.getByRole('button', { name: 'Change', exact: true }).click();
  // This would make 6 crates, but it is left unsaved, so the order still shows 5 when it is opened
  // again.
  await details.getByRole('button', { name: 'One more' }).first().click();
  await details.getByRole('button', { name: 'Close' }).first().click();
  await page.getByRole('button', { name: 'Leave without saving' }).click();
  await expect(details).toBeHidden();
  await page.getByText('Order CO1100').click();
  await expect(details).toContainText('5 ×');
  await expect(save).toBeHidden();
});
