/*
 * These tests walk through the shop with the user agent, screen size and touch of an iPhone, from
 * sign-in to a changed order, and check the text fields against autocorrection. Leaving and
 * returning are imitated with pagehide and pageshow events on a page that in fact stays open, so
 * leave has to come before comeBack or comeBackAnew. The long test is one chain: each stage builds
 * on the basket, order or history entries of the stage before.
 */
import { devices, type Page } from '@playwright/test';
import { expect, sendPassword, stepBack, test } from './fixtures.ts';

const { userAgent, viewport } = devices['iPhone 13'];
// Only these traits are taken over; the descriptor's browser type, pixel ratio and isMobile are
// left out, so the engine remains the one the project runs with.
test.use({ hasTouch: true, userAgent, viewport });

const leave = (page: Page): Promise<boolean> =>
  page.evaluate(() => dispatchEvent(new PageTransitionEvent('pagehide', { persisted: true })));

/** Safari has kept the left page in memory, and empties its fields without autocompletion. */
const comeBack = (page: Page): Promise<void> =>
  page.evaluate(() => {
    // The handlers of pageshow run to their end inside dispatchEvent, so the fields are emptied
    // after them. Setting value by script fires no input event, and the page is not told that its
    // text has gone.
    dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
    const fields = document.querySelectorAll<HTMLInputElement>('input[autocomplete=off]');
    for (const field of fields) field.value = field.defaultValue;
  });

/**
 * For returns after which the page is expected to load again. The listener is set before the
 * events, or a quick load would slip by; if the page does not reload, the wait times out.
 */
async function comeBackAnew(page: Page): Promise<void> {
  const load = page.waitForEvent('load');
  await comeBack(page);
  await load;
}

test('the daily road on an iPhone: sign in, browse, order, follow it up', async ({ page, sandbox }) => {
  test.slow();
  await sandbox.control('PATCH features', { SelectDeliveryDate: true });
  await sandbox.control('PATCH store-settings', { setPreferredDeliveryDateOnCheckoutPage: true });
  // An init script runs before the page's own scripts at every load, reloads included, so the
  // client never finds these browser interfaces and has to do without them.
  await page.addInitScript(() => {
    for (const name of ['navigation', 'CloseWatcher', 'chrome']) delete (window as never)[name];
    delete (Intl as never)['v8BreakIterator'];
  });
  const dialog = page.getByRole('dialog');
  const menu = page.getByRole('button', { name: 'Menu' });
  const navigation = page.getByRole('navigation');

  await page.goto('/account/sign-in');
  await sendPassword(page, 'customer');
  await expect(page).toHaveURL('/home');
  await menu.click();
  await navigation.getByRole('link', { name: 'New order' }).click();
  await page.getByRole('link', { name: 'All brands' }).click();

  const quantity = page.getByRole('textbox', { name: 'Quantity, Brevanto Lager 0.5' });
  await expect(quantity).toHaveValue('2');
  await page.getByRole('button', { name: 'Brevanto Lager 0.5' }).first().click();
  const quantityInDetails = dialog.getByRole('textbox', { name: 'Quantity' });
  await expect(dialog.getByRole('button', { name: 'Close' })).toBeFocused();
  await expect(quantityInDetails).toHaveValue('2');
  await dialog.getByRole('button', { name: 'One more' }).click();
  await expect(quantityInDetails).toHaveValue('3');
  await dialog.getByRole('button', { name: 'Close' }).click();

  await menu.click();
  await expect(menu).toHaveAttribute('aria-expanded', 'true');
  // One step back both leaves the list and closes the menu; the open menu does not use up a step
  // of its own.
  await stepBack(page);
  await expect(page).toHaveURL('/brands');
  await expect(menu).toHaveAttribute('aria-expanded', 'false');
  await page.goForward();
  await expect(quantity).toHaveValue('3');
  // The quantity went from 2 to 3 in the dialog, and must still be 3 after a full reload.
  await leave(page);
  await comeBackAnew(page);
  await expect(quantity).toHaveValue('3');

  await page.getByRole('link', { name: 'Basket, 1' }).click();
  await page.getByRole('button', { name: 'Checkout' }).click();
  const message = page.getByLabel('Message to the distributor');
  await message.fill('Ring twice');
  await leave(page);
  await comeBackAnew(page);
  await expect(message).toHaveValue('Ring twice');
  await page.getByRole('button', { name: 'Place order' }).click();
  await expect(page).toHaveURL(/\/thank-you\/\w+$/);
  // The last part of the path is the order number: /thank-you/AB12 gives AB12, which then names
  // the dialog.
  const number = page.url().split('/').at(-1) ?? '';

  await page.getByRole('link', { name: 'See the order' }).click();
  const details = page.getByRole('dialog', { name: `Order ${number}` });
  await expect(details).toContainText('Ring twice');
  await details.getByRole('button', { name: 'Cancel order' }).click();
  // The order and the question about cancelling are open together, and a single step back has to
  // remove both.
  await expect(dialog).toHaveCount(2);
  await stepBack(page);
  await expect(page).toHaveURL(`/thank-you/${number}`);
  await expect(dialog).toHaveCount(0);
  await page.goForward();
  await expect(details).toBeVisible();
  await details.getByRole('button', { name: 'Change', exact: true }).click();
  await details.getByRole('button', { name: 'One more' }).first().click();
  const changed = details.getByRole('textbox', { name: 'Quantity' }).first();
  await expect(changed).toHaveValue('4');
  await leave(page);
  // Here no load is awaited: the unsaved 4 in the open order has to outlive the emptying of the
  // fields.
  await comeBack(page);
  await expect(changed).toHaveValue('4');

  await leave(page);
  // The token vanishes while the page is away, as after signing out elsewhere, so the return has
  // to end at sign-in.
  await page.evaluate(() => localStorage.removeItem('bearer_token'));
  await comeBackAnew(page);
  await expect(page).toHaveURL(/\/account\/sign-in/);
});

test('a phone mends no username, shown password or coupon to a word that it knows', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { Coupons: true });
  await page.goto('/account/sign-in');
  const password = page.getByLabel('Password', { exact: true });
  // Showing the password turns its field into a plain text field, the type in which a phone may
  // correct words.
  await page.getByRole('button', { name: 'Show password' }).click();
  await expect(password).toHaveAttribute('type', 'text');
  for (const field of [page.getByLabel('Username'), password]) {
    await expect(field).toHaveJSProperty('autocorrect', false);
  }
  await sendPassword(page, 'customer');
  await expect(page).toHaveURL('/home');
  await page.goto('/cart');
  await expect(page.getByPlaceholder('Coupon code')).toHaveJSProperty('autocorrect', false);
});
