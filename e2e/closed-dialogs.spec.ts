/*
 * Cuts off, delays or refuses the answers to saves, cancellations and ratings, then mostly closes
 * the dialog and checks where the outcome is reported. Losing an answer happens in the browser,
 * while holding or preparing one happens in the sandbox. The trap has to stand before the click
 * that sends the request, and where an answer is lost the test waits for the request before
 * closing, since otherwise nothing might have been sent at all.
 */
import type { Page } from '@playwright/test';
import { expect, lookAround, test } from './fixtures.ts';

/** What becomes of an order or a price whose dialog is closed while the server still works on it. */

/** Loses the answers to what is sent to this address. Gives the number of tries. */
async function lose(
  page: Page,
  address: string,
  isMeant = (_: string | null) => true,
): Promise<() => number> {
  let tries = 0;
  // A request that is not meant falls through to other handlers or the network. One that is meant
  // is aborted unsent, so the backend does not learn of it. The returned function reads the
  // counter at the time of the call, which lets a test poll it.
  await page.route(address, (route) => {
    if (!isMeant(route.request().postData())) return route.fallback();
    tries++;
    return route.abort();
  });
  return () => tries;
}

/** Else the client only asks what the order would cost. */
const isSave = (body: string | null) => body?.includes('"saveOrder":true') ?? false;

/**
 * A locator is resolved at each use, so it can be made before the dialog opens and still fits
 * after closing and opening again.
 */
const dialogOf = (page: Page, number: string) => page.getByRole('dialog', { name: `Order ${number}` });

test('a changed order that was not saved says so beside another one, and shows its changes again', async ({
  page,
  sandbox,
  signIn,
}) => {
  // Triples the time limit of this test, which waits several times for the page to look again by
  // itself.
  test.slow();
  await page.setViewportSize({ width: 375, height: 740 });
  await signIn('customer');
  await page.goto('/orders');
  const [order, other] = [dialogOf(page, 'CO1100'), dialogOf(page, 'CO1098')];
  const save = order.getByRole('button', { name: 'Save changes' });
  await page.getByText('Order CO1100').click({ timeout: 20_000 });
  await lookAround(order);
  await order.getByRole('button', { name: 'Change', exact: true }).click();
  await order.getByRole('button', { name: 'One more' }).first().click();
  await expect(save).toBeEnabled();
  // Only the save is lost; requests for the price alone still get their answers, so the form keeps
  // working.
  const tries = await lose(page, '**/orders/o-1100/edit', isSave);
  await save.click();
  await expect.poll(tries).toBe(1);
  await page.keyboard.press('Escape');
  await expect(order).toBeHidden();

  // Nobody knows yet how it stands.
  await page.getByText('Order CO1100').click();
  // Whether the save arrived is unknown, so steps that depend on the state of this order are
  // barred. Ordering again remains possible.
  await expect(order.getByRole('button', { name: 'Change', exact: true })).toBeDisabled();
  await expect(order.getByRole('button', { name: 'Cancel order' })).toBeDisabled();
  await expect(order.getByRole('button', { name: 'Pay now' })).toBeDisabled();
  await expect(order.getByRole('button', { name: 'Order again' })).toBeEnabled();
  await expect(order).toContainText('We are still waiting for the answer to your last step.');
  await page.keyboard.press('Escape');
  await page.getByText('Order CO1098').click();
  await expect(other).toBeVisible();
  // From now on the page's look at the first order is refused, which ends the waiting. The failure
  // has to name its order, since it appears in the dialog of another one, and it must still be
  // there after that dialog closes.
  await sandbox.answer('orders/CO1100', { status: 403 });
  const failure = 'Order CO1100: ';
  await expect(other).toContainText(failure, { timeout: 15_000 });
  await page.keyboard.press('Escape');
  await expect(other).toBeHidden();
  await expect(page.getByText(failure)).toBeVisible();

  // The changes wait until the order can be read.
  const row = page.getByText('Order CO1100', { exact: true });
  const looks = await lose(page, '**/orders/CO1100');
  await row.click();
  await expect.poll(looks).toBe(1);
  await expect(order.getByText('That did not work')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(order).toBeHidden();
  await page.unroute('**/orders/CO1100');
  await row.click();
  // The 5 comes from the unsaved "One more". The save did not reach the backend, so this value can
  // only come from what the page kept.
  await expect(order.getByRole('textbox', { name: 'Quantity' }).first()).toHaveValue('5');
  await expect(save).toBeEnabled();
});

test('changes that have arrived unheard before a reload are not to be saved again', async ({
  page,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/orders');
  const order = dialogOf(page, 'CO1100');
  await page.getByText('Order CO1100').click({ timeout: 20_000 });
  await lookAround(order);
  await order.getByRole('button', { name: 'Change', exact: true }).click();
  await order.getByRole('button', { name: 'One more' }).first().click();
  const save = order.getByRole('button', { name: 'Save changes' });
  await expect(save).toBeEnabled();
  let looks = () => 0;
  // Here the save does reach the backend and only its answer is lost. The looks at the order are
  // cut off before the save goes through, so that the page cannot learn of the success before the
  // reload.
  await page.route('**/orders/o-1100/edit', async (route) => {
    if (!isSave(route.request().postData())) return route.fallback();
    looks = await lose(page, '**/orders/CO1100');
    await route.fetch();
    await route.abort();
  });
  await save.click();
  // The wrapper is needed because the handler replaces the function later; passing it directly
  // would go on polling the first one, which gives 0.
  await expect.poll(() => looks()).toBe(1);
  await page.keyboard.press('Escape');
  await expect(order).toBeHidden();
  // With the traps gone, the reloaded page can read the order. It must see the 5 as saved and
  // offer "Change" again, not the old edits.
  await page.unrouteAll();
  await page.reload();
  await page.getByText('Order CO1100').click({ timeout: 20_000 });
  await expect(order).toContainText('5 ×');
  await expect(order.getByRole('button', { name: 'Change', exact: true })).toBeEnabled();
});

test('a price that was not saved says so by name beside the next product', async ({
  page,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH features', { AllowPriceManagementOnDistributorPortal: true });
  await signIn('distributor');
  await page.goto('/distributor/catalog');
  const dialog = page.getByRole('dialog', { name: 'Prices' });
  const setPrice = async (product: string) => {
    // The exact name keeps a product apart from others whose names begin alike.
    await page.getByRole('button', { name: `Show prices: ${product}`, exact: true }).click();
    await dialog.getByRole('button', { name: 'Set price: Outlets' }).click();
    await page.keyboard.type('1.849,00');
    await page.keyboard.press('Enter');
    await dialog.getByRole('button', { name: 'Save changes' }).click();
  };
  const tries = await lose(page, '**/distributor/prices');
  await setPrice('Brevanto Pilsner');
  await expect.poll(tries).toBe(1);
  await dialog.getByRole('button', { name: 'Close' }).click();
  await expect(dialog).toBeHidden();
  // Lets later saves through, so that the second product can succeed while the first is still
  // unsettled.
  await page.unroute('**/distributor/prices');
  await page.getByRole('button', { name: 'Show prices: Brevanto Lager 0.5', exact: true }).click();
  // Refuses the page's look at the prices, after which the failure must name the first product
  // although the dialog belongs to the second.
  await sandbox.answer('distributor/product-availabilities', { method: 'GET', status: 403 });
  await expect(dialog.getByText('Brevanto Pilsner: ')).toBeVisible({ timeout: 15_000 });
  await page.keyboard.press('Escape');
  await setPrice('Brevanto Lager 0.5');
  await expect(page.getByRole('dialog')).toContainText('Prices saved');
  await page.getByRole('button', { name: 'Done' }).click();
  // Saving the second product must not clear the message about the first.
  await expect(page.getByText('Brevanto Pilsner: ')).toBeVisible();
});

test('a van sales man who has left two orders unsaved finds the quantities of both', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('van-sales');
  await page.goto('/vsm');
  const numbers = ['CO1098', 'CO980'];
  const quantity = (number: string) =>
    dialogOf(page, number).getByRole('textbox', { name: 'Quantity' }).first();
  const save = page.getByRole('dialog').getByRole('button', { name: 'Save changes' });
  for (const number of numbers) {
    await page.getByRole('row', { name: number }).click();
    await quantity(number).fill('1');
    // Leaving the field completes the entry; the test then waits for the button before it saves.
    await quantity(number).blur();
    await expect(save).toBeEnabled();
    // The address uses another form of the number: CO1098 becomes o-1098. The answer is held first
    // and turns into a 500 on release, after the dialog has gone.
    await sandbox.hold(`vsm/orders/${number.replace('CO', 'o-')}`, { status: 500 });
    await save.click();
    await page.keyboard.press('Escape');
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await sandbox.release();
    await expect(page.getByText(`Order ${number}: That did not work`)).toBeVisible();
  }
  // The failure of the second order must not have replaced that of the first.
  await expect(page.getByText(`Order ${numbers[0]}: That did not work`)).toBeVisible();
  // Nothing is held in this round. The quantity typed earlier must come back for each order, and
  // the saves now succeed.
  for (const number of numbers) {
    await page.getByRole('row', { name: number }).click();
    await expect(quantity(number)).toHaveValue('1');
    await save.click();
    await expect(page.getByText(`Your changes to order ${number} are saved.`)).toBeVisible();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  }
});

test('who taps on "Save changes" again and again neither orders the same again nor pays', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 375, height: 740 });
  await signIn('customer');
  await page.goto('/orders/CO1100');
  const order = dialogOf(page, 'CO1100');
  await order.getByRole('button', { name: 'Change', exact: true }).click({ timeout: 20_000 });
  await order.getByRole('button', { name: 'One more' }).first().click();
  const save = order.getByRole('button', { name: 'Save changes' });
  await expect(save).toBeEnabled();
  // Measured while the button is there. The taps go to this point and hit whatever takes its place
  // once the save is done.
  const { x, y, width, height } = (await save.boundingBox())!;
  for (let taps = 0; taps < 5; taps++) {
    await page.mouse.click(x + width / 2, y + height / 2);
    await page.waitForTimeout(250);
  }
  await expect(save).toBeHidden();
  await lookAround(page);
  // It would ask about the cart, which holds something.
  await expect(page.getByRole('dialog')).toHaveCount(1);
  // The same spot now closes the dialog and leads back to the list, so a tap too many does no harm
  // to the order.
  await page.mouse.click(x + width / 2, y + height / 2);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page).toHaveURL('/orders');
});

test('whoever goes on while his order is cancelled hears of it there', async ({ page, sandbox, signIn }) => {
  await signIn('customer');
  await page.goto('/orders');
  const order = dialogOf(page, 'CO1100');
  await page.getByText('Order CO1100').click({ timeout: 20_000 });
  await lookAround(order);
  await order.getByRole('button', { name: 'Cancel order' }).click();
  // Found by its button, because the order's own dialog is open at the same time.
  const question = page
    .getByRole('dialog')
    .filter({ has: page.getByRole('button', { name: 'Keep the order' }) });
  await question.getByRole('combobox').click();
  await page.getByRole('option').first().click();
  const tries = await lose(page, '**/orders/o-1100/canceled*');
  await question.getByRole('button', { name: 'Cancel the order' }).click();
  await expect.poll(tries).toBe(1);
  // The first Escape closes the question, the second the order beneath it.
  await page.keyboard.press('Escape');
  await expect(question).toBeHidden();
  await page.keyboard.press('Escape');
  await page.getByRole('link', { name: 'Promotions' }).first().click();
  await expect(page).toHaveURL('/promotions');
  // It arrives after all.
  const customer = await sandbox.caller('customer');
  await customer('PUT orders/o-1100/canceled');
  await expect(page.getByText('Order CO1100: This order was cancelled')).toBeVisible({ timeout: 15_000 });
  await expect(page).toHaveURL('/promotions');
});

test('nobody waits for a rating that he has closed, and who has given one is thanked only there', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/orders/CO1097');
  const order = dialogOf(page, 'CO1097');
  const question = page.getByRole('dialog', { name: 'How did this order go?' });
  await expect(question).toBeVisible({ timeout: 20_000 });
  await lookAround(page);
  // Closing the question sends a request to this address too, the first of the two counted below.
  // The dialog must let go at once although the answer is still held.
  await sandbox.hold('orders/adding-rating-reasons', { status: 500 });
  await page.keyboard.press('Escape');
  // Long before the waiting glass would go by itself.
  await order.getByRole('button', { name: 'Deliveries' }).click({ timeout: 5000 });
  await sandbox.release();

  // The first request ended in a 500, so the question is asked again after the reload.
  await page.reload();
  await question.getByText('Great').click({ timeout: 20_000 });
  await sandbox.hold('orders/adding-rating-reasons');
  await question.getByRole('button', { name: 'Send the rating' }).click();
  // Waits until the rating itself is on its way before the question is closed.
  await expect.poll(() => sandbox.requests('orders/adding-rating-reasons')).toHaveLength(2);
  await page.keyboard.press('Escape');
  await expect(question).toBeHidden();
  await sandbox.release();
  await expect(order).toContainText('Rated 5');
  // Only the order remains open: the thanks appear inside it, not in a dialog of their own.
  await expect(page.getByRole('dialog')).toHaveCount(1);
});
