/*
 * Checks the shop at phone size: that text and controls fit, stay in place under a finger and can
 * be reached by keyboard. Position checks compare bounding boxes taken before and after an action,
 * so the page has to be settled before the first box is read. The window is set to 375 by 740 and
 * a customer signs in before a test begins; a test that needs another size sets it itself.
 */
import { expect, lookAround, stepBack, test } from './fixtures.ts';

const pages = ['/home', '/cart', '/checkout', '/orders', '/order-summary', '/promotions', '/trends'];

test.beforeEach(async ({ page, signIn }) => {
  await page.setViewportSize({ width: 375, height: 740 });
  await signIn('customer');
});

test('letters twice as large fit on a phone', async ({ page }) => {
  const cutOff: string[] = [];
  for (const path of pages) {
    await page.goto(path);
    // Doubling the root size enlarges whatever is measured in rem. The style is lost with the next
    // navigation, so it is set again for each path.
    await page.evaluate(() => document.documentElement.style.setProperty('font-size', '200%'));
    await page.getByRole('main').getByRole('heading').first().waitFor();
    await page.waitForLoadState('networkidle');
    const isCutOff = await page.evaluate(() => {
      // Content wider than the window makes the scroll width exceed the visible one: a page 390
      // wide in a window of 375 would be noted.
      const { clientWidth, scrollWidth } = document.documentElement;
      return scrollWidth > clientWidth;
    });
    if (isCutOff) cutOff.push(path);
  }
  expect(cutOff).toEqual([]);
});

test('cart and checkout say which outlet orders, from whom, and what is to pay', async ({
  page,
  sandbox,
}) => {
  const names = page.locator('kav-ordered-for');
  for (const path of ['/cart', '/checkout']) {
    await page.goto(path);
    await expect(names).toHaveText('Bar One • North Depot');
  }
  // No delivery day is known.
  await expect(page.locator('.order-total__sum')).toHaveText(/Delivery\s*To pay\s*540,00/);
  // The part on delivery is opened by keyboard, and the phone number has to be the very next stop.
  await page.getByRole('button', { name: 'Delivery' }).press('Enter');
  await page.keyboard.press('Tab');
  await expect(page.getByRole('link', { name: '+420777300400' })).toBeFocused();
  // Wide windows name both in their header.
  await page.setViewportSize({ width: 1280, height: 740 });
  await expect(names).toBeHidden();

  // Back to phone width, because wide windows hide the names and the checks below depend on seeing
  // them.
  await page.setViewportSize({ width: 375, height: 740 });
  await sandbox.control('PATCH features', { SplitOrdersBySuppliersWhenCheckout: true });
  // Who looks after the accounts of others orders as well.
  await sandbox.control('PATCH users/customer', { contact: { isParentContact: true } });
  await page.goto('/cart');
  await expect(names).toHaveText('Bar One');
  await sandbox.control('PATCH users/customer', { contact: { outlets: [{ id: 'out-1', name: 'Bar One' }] } });
  await page.reload();
  // The heading shows that the page has loaded; without it, hidden names would also pass on an
  // empty page.
  await expect(page.getByRole('heading', { name: 'Basket', exact: true })).toBeVisible();
  await expect(names).toBeHidden();
  // Who has one outlet chooses between distributors all the same.
  await sandbox.control('PATCH features', { SplitOrdersBySuppliersWhenCheckout: false });
  await sandbox.control('PATCH state', { offeredCenterIds: ['ffc-1', 'ffc-2'] });
  await page.reload();
  await expect(names).toHaveText('Bar One • North Depot');
});

test('all brands stay within reach, however far along the row one was chosen', async ({ page, sandbox }) => {
  await sandbox.control('PATCH features', { BrandsFilter: true, BrandsCarouselClickable: true });
  await page.goto('/brands/all');
  const last = page.getByRole('button', { name: 'Marren', exact: true });
  await last.click();
  await expect(page).toHaveURL('/brands/Marren');
  await expect(last).toBeInViewport({ ratio: 1 });
  await expect(page.getByRole('button', { name: 'All brands' })).toBeInViewport({ ratio: 1 });
});

test('a row of filters begins with the first one, though others were there before it', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { EnableAdvancedFilters: true });
  await page.goto('/brands/all');
  await expect(page.getByRole('button', { name: 'Package type' })).toBeInViewport({ ratio: 1 });
});

test('a dialog leaves room for what it asks where a window is low', async ({ page }) => {
  // What is left of a small screen at four times its size.
  await page.setViewportSize({ width: 320, height: 200 });
  await page.goto('/orders/CO1100');
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel order' }).click();
  await expect(page.getByRole('combobox', { name: 'Reason' })).toBeInViewport({ ratio: 1 });
});

test('a question stays readable while the server takes long over its answer', async ({ page, sandbox }) => {
  await page.goto('/orders/CO1100');
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel order' }).click();
  const question = page.getByRole('dialog', { name: 'Why do you cancel this order?' });
  await question.getByRole('combobox', { name: 'Reason' }).click();
  await question.getByRole('option', { name: 'Wrong address' }).click();
  // Held before the button is pressed, so the change of the order stays unanswered and the waiting
  // message has time to appear.
  await sandbox.hold('orders/*', { method: 'PUT' });
  await lookAround(question);
  await question.getByRole('button', { name: 'Cancel the order' }).click();
  const { y, height } = (await page.getByText('Still working on it…').boundingBox())!;
  // The lower edge of the message has to lie above the heading of the question, so the two do not
  // overlap.
  expect(y + height).toBeLessThan((await question.getByRole('heading').boundingBox())!.y);
  await sandbox.release();
});

test('what the keyboard reaches comes into view above the bar', async ({ page }) => {
  await page.goto('/brands/all');
  const bar = page.locator('.layout__total');
  await bar.getByRole('button').waitFor();
  await page.getByRole('button', { name: 'Brevanto Lager 0.5' }).focus();
  const focused = page.locator(':focus');
  // Boxes are measured from the top of the window, so y plus height is the lower edge: a link at
  // 600 with a height of 40 ends at 640, and the bar has to begin there or lower.
  const bottomOf = async (what: typeof bar) => {
    const { y = 0, height = 0 } = (await what.boundingBox()) ?? {};
    return y + height;
  };
  const barTop = (await bar.boundingBox())?.y;
  for (let step = 0; step < 20; step++) {
    await page.keyboard.press('Tab');
    expect(await bottomOf(focused)).toBeLessThanOrEqual(barTop ?? 0);
  }
});

test('the foot of an order stays as high as it is while a finger changes the lines above, and once they are saved', async ({
  page,
}) => {
  await page.goto('/orders/CO1100');
  const details = page.getByRole('dialog', { name: 'Order CO1100' });
  const foot = details.locator('.modal__foot');
  await expect(foot.getByRole('button', { name: 'Pay now' })).toBeVisible();
  // Two positions are kept: this one for the order as opened, the later one for editing. A change
  // of quantity must keep the second, and saving must bring back the first.
  const opened = await foot.boundingBox();
  await details.getByRole('button', { name: 'Change', exact: true }).click();
  await expect(foot).toContainText('Nothing is changed yet.');
  const place = await foot.boundingBox();
  await details.getByRole('button', { name: 'One more' }).first().click();
  const save = details.getByRole('button', { name: 'Save changes' });
  await expect(save).toBeEnabled();
  expect(await foot.boundingBox()).toEqual(place);
  await save.click();
  await expect(foot.getByRole('button', { name: 'Close' })).toBeVisible();
  expect(await foot.boundingBox()).toEqual(opened);
});

test('"One more" stays under the finger while the price gets longer', async ({ page, sandbox }) => {
  const colleague = await sandbox.caller('customer');
  // Fills the cart through the server before the page opens, so the sum starts at 838,00. One tap
  // makes it 1 257,00, a longer text that could push the button aside.
  await colleague('PUT cart/items', [{ productId: 'p-7', quantity: 48 }]);
  await page.goto('/cart');
  const line = page.getByRole('listitem').filter({ hasText: 'Saltmark Lager, long-neck' });
  await expect(line).toContainText('838,00');
  const more = line.getByRole('button', { name: 'One more' });
  const place = await more.boundingBox();
  await more.click();
  await expect(line).toContainText('1 257,00');
  expect(await more.boundingBox()).toEqual(place);
});

test('a finger goes through the months of a calendar in one place', async ({ page }) => {
  await page.goto('/orders');
  await page.getByRole('button', { name: 'Filter' }).click();
  await page.getByRole('dialog', { name: 'Filter' }).getByRole('textbox').first().click();
  const arrow = page.getByRole('button', { name: 'Earlier month' });
  await arrow.click();
  // Taken after a first step, then compared after each of the next twelve. A year holds months
  // with different numbers of weeks, so a calendar that grows or shrinks with them would move the
  // arrow.
  const place = await arrow.boundingBox();
  for (let months = 0; months < 12; months++) {
    await arrow.click();
    expect(await arrow.boundingBox()).toEqual(place);
  }
});

test('the next step comes before the footer for whoever listens or uses the keyboard', async ({ page }) => {
  await page.goto('/cart');
  await page.getByRole('button', { name: 'Checkout' }).focus();
  await page.keyboard.press('Tab');
  await expect(page.getByRole('button', { name: 'Terms of use' })).toBeFocused();
});

test('a template opens as a page does', async ({ page }) => {
  await page.goto('/home');
  await page.getByRole('main').getByRole('link', { name: 'Templates' }).click();
  // Opened by keyboard here and by a click further down; either way focus has to move to the
  // heading, so that a screen reader begins with the new page.
  await page.getByRole('button', { name: 'Weekly order' }).press('Enter');
  await expect(page.getByRole('heading', { name: 'Weekly order', level: 1 })).toBeFocused();
  await expect(page).toHaveTitle(/^Weekly order – /);
  await page.getByRole('button', { name: 'Back', exact: true }).press('Enter');
  await expect(page.getByRole('heading', { name: 'Templates', level: 1 })).toBeFocused();

  await page.getByRole('button', { name: 'Weekly order' }).click();
  await expect(page.getByRole('heading', { name: 'Weekly order', level: 1 })).toBeFocused();
  await stepBack(page);
  await expect(page.getByRole('heading', { name: 'Templates', level: 1 })).toBeFocused();
  await expect(page).toHaveURL('/order-templates');
});

test('a late second tap agrees to nothing that a question asks', async ({ page }) => {
  await page.goto('/order-templates');
  await page.getByRole('button', { name: 'Weekly order' }).click();
  const dialogs = page.getByRole('dialog');
  // The first entry has no path and goes on with the template opened above, while the other two
  // load an order first.
  for (const [name, path] of [
    ['Checkout'],
    ['It has arrived', '/orders/CO1099'],
    ['Order again', '/orders/CO1100'],
  ]) {
    if (path) await page.goto(path);
    const opener = page.getByRole('button', { name });
    await lookAround(opener);
    const { x, y, width, height } = (await opener.boundingBox())!;
    // Clicks a point of the window and not an element: a locator would wait for a covered button
    // to come free, whereas the second tap must strike whatever now lies there.
    const tap = () => page.mouse.click(x + width / 2, y + height / 2);
    // An order is itself shown in a dialog, so the count is relative: with one open, the question
    // makes it 2 and the second tap brings it back to 1.
    const open = await dialogs.count();
    await tap();
    await expect(dialogs).toHaveCount(open + 1);
    await lookAround(page);
    await tap();
    await expect(dialogs).toHaveCount(open);
    // The opener still being there shows that the question closed without carrying out what it
    // asked.
    await expect(opener).toBeVisible();
  }
});
