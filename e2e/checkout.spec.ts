/*
 * Drives the checkout page in a browser against a sandbox backend and checks both sides: what the
 * customer reads, and what the backend received or counted. The shared setup switches on delivery
 * days and signs the customer in; a test then adds its own settings, cart or prepared answers. The
 * order of steps matters. What should hold from the start is set before the page opens, what
 * should change behind the customer's back only after the order button is enabled, and a held or
 * prepared answer must be in place before the press that asks for it.
 */
import { addDays, addHours, format } from 'date-fns';
import type { Cart, CreateOrderRequest } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import { expect, lookAround, type Sandbox, test } from './fixtures.ts';

/**
 * Reads the backend's own counter, not the page. Tests compare it before and after a press, so
 * they do not depend on how many orders the sandbox starts with.
 */
const countOrders = async (sandbox: Sandbox): Promise<number> =>
  (await sandbox.control<{ placedOrders: number }>('GET state')).placedOrders;

// Applies to the phone tests further down as well. A test that needs other features patches them
// after this.
test.beforeEach(async ({ signIn, sandbox }) => {
  await sandbox.control('PATCH features', { SelectDeliveryDate: true });
  await sandbox.control('PATCH store-settings', { setPreferredDeliveryDateOnCheckoutPage: true });
  await signIn('customer');
});

test('one press places one order, with what the customer wrote last', async ({ page, sandbox }) => {
  // With the answer held back, the button has to stay in its waiting state until the release
  // below; otherwise the thank-you page could replace it before the assertion looks.
  await sandbox.hold('cart/order', { method: 'POST' });
  await page.goto('/checkout');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Check and place your order', {
    timeout: 15_000,
  });
  await page.getByLabel('Purchase order number').fill('PO-77');
  await page.getByLabel('Message to the distributor').fill('Ring twice');
  // Writing and then clearing the message checks that the order carries the last state, an empty
  // comment, and not the earlier "Ring twice".
  await page.getByLabel('Message to the distributor').fill('');
  const press = page.getByRole('button', { name: 'Place order' });
  await expect(press).toBeEnabled();
  // Both clicks run in one go inside the page, so no answer from the network can come between
  // them. Two clicks by Playwright would not do: it waits for a button to be enabled before it
  // clicks, so the second would come too late to test a double press.
  await press.evaluate((button: HTMLButtonElement) => {
    button.click();
    button.click();
  });
  await expect(page.getByRole('button', { name: 'Placing your order' })).toBeDisabled();
  await sandbox.release();

  await expect(page).toHaveURL(/\/thank-you\/\w+$/);
  const number = page.url().split('/').at(-1) ?? '';
  await expect(page.getByText(number).first()).toBeVisible();
  // Comparing the whole list checks the number as well as the content: a second request would make
  // it longer than the one expected entry. The delivery day has to go out as midnight UTC,
  // whatever the time zone of the browser.
  const orders = await sandbox.requests('cart/order');
  expect(orders.map(({ body }) => body as CreateOrderRequest)).toEqual([
    expect.objectContaining({
      purchaseOrderNumber: 'PO-77',
      comment: '',
      preferredDeliveryDate: expect.stringMatching(/T00:00:00\.000Z$/) as unknown,
      cartValidationMessages: [],
    }),
  ]);
  await page.getByRole('link', { name: 'My orders' }).last().click();
  await expect(page).toHaveURL(/\/orders/);
});

test('delivery days that did not arrive can be asked for again', async ({ page, sandbox }) => {
  // Only three failures are prepared, so a later request gets real days. The click below waits up
  // to 30 seconds, which leaves the page time to run into the failures before it offers the
  // button.
  await sandbox.answer('cart/delivery-dates', { status: 500, times: 3 });
  await page.goto('/checkout');
  const again = page.getByRole('button', { name: 'Ask for the days again' });
  await again.click({ timeout: 30_000 });
  await expect(again).toBeHidden();
  await expect(page.getByRole('textbox', { name: 'Day you want it' })).toBeVisible();
});

test('a day that has gone while the checkout stood open is chosen anew', async ({ page, sandbox }) => {
  await page.goto('/checkout');
  const press = page.getByRole('button', { name: 'Place order' });
  await expect(press).toBeEnabled();
  // The new list holds tomorrow only, and it is put in place after the page has loaded its days
  // and become ready. Set any earlier, the page would open with this list and no chosen day could
  // have gone. The test also relies on the day first proposed not being tomorrow.
  const offered = format(addDays(new Date(), 1), 'yyyy-MM-dd');
  await sandbox.answer('cart/delivery-dates', { status: 200, body: [offered], times: 9 });
  await press.click();
  await expect(page.getByText('is no longer possible')).toBeVisible();
  await expect(press).toBeDisabled();
  // The press must find out about the lost day before anything is sent, so there is no order
  // request yet.
  expect(await sandbox.requests('cart/order')).toEqual([]);

  await page.getByRole('textbox', { name: 'Day you want it' }).click();
  // A Playwright click fails if its locator matches several elements, so this also checks that
  // exactly one day can be chosen.
  await page.locator('.nx-calendar__container td button:not([aria-disabled="true"])').click();
  await expect(page.getByText('is no longer possible')).toBeHidden();
  await press.click();
  await expect(page).toHaveURL(/\/thank-you\//);
  const [order] = await sandbox.requests('cart/order');
  // The request carries a full timestamp, hence the partial match: 2031-05-02 is contained in
  // 2031-05-02T00:00:00.000Z.
  expect((order?.body as CreateOrderRequest).preferredDeliveryDate).toContain(offered);
});

test('an order is found also where the look at the list of orders gets no answer either', async ({
  page,
}) => {
  let isLost = false;
  // The fetch lets the order reach the backend, and the abort then makes the browser see a failed
  // request. The flag is raised before the abort, because the page may look for its order as soon
  // as it learns of the failure.
  await page.route('**/cart/order', async (route) => {
    await route.fetch();
    isLost = true;
    await route.abort();
  });
  // The first look after the loss is neither continued nor aborted, so it stays open without an
  // answer. Lowering the flag lets the next look through, and the page has to make that second
  // attempt by itself to reach the thank-you page.
  await page.route('**/orders/latest?*', async (route) => {
    if (isLost) isLost = false;
    else await route.continue();
  });
  await page.goto('/checkout');
  await page.getByRole('button', { name: 'Place order' }).click();
  await expect(page).toHaveURL(/\/thank-you\//);
});

test('an order whose answer is lost is found again and counts once', async ({ page, sandbox }) => {
  const before = await countOrders(sandbox);
  // The handler serves one request only. Should the page send the order again, that request would
  // reach the backend undisturbed and show up in the counter as a second order.
  await page.route(
    '**/cart/order',
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await page.goto('/checkout');
  await page.getByRole('button', { name: 'Place order' }).click();
  await expect(page).toHaveURL(/\/thank-you\//, { timeout: 30_000 });
  const number = page.url().split('/').at(-1) ?? '';
  await expect(page.getByText(`We have your order: ${number}`)).toBeVisible();
  const placedOrders = await countOrders(sandbox);
  // The number ends in the counter: if 1100 orders stood before, the counter is now 1101 and the
  // address must name CO1101.
  expect(number).toContain(String(placedOrders));
  expect(placedOrders).toBe(before + 1);
  // After a reload the page has to build the basket count anew, so a zero here does not merely
  // come from what the page remembered.
  await page.reload();
  await expect(page.getByRole('link', { name: 'Basket, 0' })).toBeVisible();
});

test('the chosen delivery week outlasts a reload', async ({ page, sandbox }) => {
  await sandbox.control('PATCH store-settings', { preferredDeliveryDateAsWeekOnCheckoutPage: true });
  await page.goto('/checkout');
  const week = page.getByRole('textbox', { name: 'Week you want it' });
  const proposed = await week.inputValue();
  await week.click();
  await page.getByRole('button', { name: 'Later month' }).click();
  await page.locator('.nx-calendar__container td button:not(:disabled)').last().click();
  // Waits until the choice has reached the field, and makes sure that it differs from the
  // proposal. If both were the same week, the check after the reload would pass even with the
  // choice forgotten.
  await expect(week).not.toHaveValue(proposed);
  const chosen = await week.inputValue();
  await page.reload();
  await expect(week).toHaveValue(chosen);
});

test('a reload while the order is on its way leads to that order, not to a second one', async ({
  page,
  sandbox,
}) => {
  const before = await countOrders(sandbox);
  await sandbox.hold('cart/order', { method: 'POST' });
  await page.goto('/checkout');
  // The wait is set up before the click, since a request sent before anyone listens would be
  // missed. Awaiting it before the reload makes sure that the order has left the browser.
  const sent = page.waitForRequest('**/cart/order');
  await page.getByRole('button', { name: 'Place order' }).click();
  await sent;
  await page.reload();
  // The reloaded page has not pressed anything itself, yet must show the order as still under way,
  // because the backend holds its answer until the release.
  await expect(page.getByRole('button', { name: 'Placing your order' })).toBeDisabled();
  await sandbox.release();
  // The number is worked out from the counter: with 1100 before, the page must arrive at
  // /thank-you/CO1101. A second order would carry a higher number and fail the count below too.
  await expect(page).toHaveURL(`/thank-you/CO${before + 1}`, { timeout: 15_000 });
  await expect(page.getByRole('link', { name: 'Basket, 0' })).toBeVisible();
  expect(await countOrders(sandbox)).toBe(before + 1);
});

test('warnings of the distributor leave the choice, errors do not, and nobody is checked twice', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { ExternalCartValidation: true });
  // Both rounds use the same description and differ only in hasError, so that flag alone decides
  // whether the customer may go on.
  const refuse = (hasError: boolean) => {
    const newErrors = [{ hasError, description: 'Low stock' }];
    const body = { succeeded: false, errorCodes: ['CartValidationError'], errors: ['Low stock'], newErrors };
    return sandbox.answer('cart/validate', { method: 'POST', status: 200, body });
  };
  await refuse(true);
  await page.goto('/checkout');
  const press = page.getByRole('button', { name: 'Place order' });
  await press.click();
  // A locator looks the dialog up anew at each use, so this one serves both rounds.
  const dialog = page.getByRole('dialog', { name: 'Before you order' });
  await expect(dialog).toContainText('Low stock');
  // Checked after the text has appeared; before that, a count of zero would only mean that the
  // dialog is not open yet.
  await expect(dialog.getByRole('button', { name: 'Order all the same' })).toHaveCount(0);
  await page.keyboard.press('Escape');

  await refuse(false);
  await press.click();
  await dialog.getByRole('button', { name: 'Order all the same' }).click();
  await expect(page).toHaveURL(/\/thank-you\//);
  // Two presses of the order button make two checks. Confirming the warning must not cause a
  // third.
  expect(await sandbox.requests('cart/validate')).toHaveLength(2);
  const [order] = await sandbox.requests('cart/order');
  // The warning that the customer accepted travels with the order.
  expect((order?.body as CreateOrderRequest).cartValidationMessages).toEqual(['Low stock']);
});

test('of an uploaded cart, what can be had is ordered and the rest says why', async ({ page, sandbox }) => {
  await sandbox.control('PATCH features', {
    EnableMassOrderUpload: true,
    ExternalCartValidation: true,
    SelectDeliveryDate: true,
  });
  await sandbox.control('PATCH store-settings', { preferredDeliveryDateAsWeekOnCheckoutPage: true });
  const call = await sandbox.signIn('customer');
  // Four lines under three purchase order numbers: A takes p-1 and p-2, B takes p-2, C takes p-3.
  // That is why the button below speaks of 3 orders.
  const lines = ['A', 'A', 'B', 'C'].map((purchaseOrderNumber, index) => ({
    productId: ['p-1', 'p-2', 'p-2', 'p-3'][index],
    quantity: 1,
    purchaseOrderNumber,
  }));
  await call('cart/items', {
    method: 'PUT',
    body: JSON.stringify(lines),
    headers: { 'Content-Type': 'application/json', Cookie: 'KAV-Current-Store=store-1' },
  });
  // The description contains markup, and the alert must show it literally. Were it parsed as HTML,
  // the tag would not be part of the text and the match below would fail.
  const late = '<img src=x onerror=alert(1)> Too late';
  // Only B is refused, so A and C are the two orders that get a link.
  const body = ['A', 'B', 'C'].map((purchaseOrderNumber) => ({
    purchaseOrderNumber,
    succeeded: purchaseOrderNumber !== 'B',
    newErrors: purchaseOrderNumber === 'B' ? [{ hasError: true, description: late }] : [],
  }));
  await sandbox.answer('v2/cart/validate', { method: 'POST', status: 200, body });

  await page.goto('/checkout');
  await expect(page.getByRole('button', { name: /^Delivery: Week \d+/ })).toBeVisible();
  await page.getByRole('button', { name: 'Place 3 orders' }).click();
  const failures = page.getByRole('alert').filter({ hasText: 'Not ordered' });
  await expect(failures).toContainText(late);
  await expect(
    page.getByRole('status').filter({ hasText: 'Your distributor has these orders' }).getByRole('link'),
  ).toHaveCount(2);
  // The order for A has been placed, and its section must still tell the week.
  await expect(page.getByRole('region', { name: 'A' }).getByText(/Week \d+/)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Place 1 order' })).toBeEnabled();
  // One request carries all three purchase orders, the refused one included; orderStatus tells
  // them apart, in the order A, B, C.
  const [placement] = await sandbox.requests('cart/orders');
  expect((placement?.body as CreateOrderRequest).purchaseOrders?.map((entry) => entry.orderStatus)).toEqual([
    true,
    false,
    true,
  ]);

  // Of the four lines, two went with A and one with C, so the basket keeps the single line of B.
  await page.getByRole('link', { name: 'Edit' }).click();
  await expect(page.getByRole('link', { name: 'Basket, 1' })).toBeVisible();
});

test.describe('on a phone', () => {
  test.use({ viewport: { width: 375, height: 740 } });

  test('who orders for more than his credit reads so beside the press', async ({ page, sandbox }) => {
    await sandbox.control('PATCH features', { OutletCreditLimit: true });
    await sandbox.control('PATCH store-settings', { showCreditLimit: true });
    // With a credit of 1, the customer's cart goes over the limit.
    await sandbox.control('PATCH users/customer', { contact: { outlet: { creditAmount: 1 } } });
    await page.goto('/checkout');
    // A ratio of 1 asks for the whole message within the small window, without scrolling. The
    // limit only warns: the button stays enabled.
    await expect(page.getByText('This order is above your credit limit.')).toBeInViewport({ ratio: 1 });
    await expect(page.getByRole('button', { name: 'Place order' })).toBeEnabled();
  });

  test('the bar leads from the products to the order, and keeps the choice when the window widens', async ({
    page,
    sandbox,
  }) => {
    await sandbox.control('PATCH features', { EnableCustomerPickUp: true, ReturnEmpties: true });
    await page.goto('/brands/all');
    await page.getByRole('button', { name: 'To basket' }).click();
    await expect(page).toHaveURL('/cart');
    await lookAround(page);
    await page.getByRole('button', { name: 'Checkout' }).click();
    const question = page.getByRole('dialog', { name: 'Any empties to return?' });
    await lookAround(question);
    await question.getByRole('button', { name: 'To the checkout' }).click();
    const press = page.getByRole('button', { name: 'Place order' });
    // Neither delivery nor pick up is chosen yet, so this press must lead to the question and send
    // nothing. The list of requests at the end would show an extra order.
    await press.click();
    await expect(page.getByText('Choose delivery or pick up.')).toBeInViewport();
    await page.getByRole('radio', { name: 'Delivery' }).check();
    await expect(page.getByText('Main Street 1, Courtyard, Praha, Česko')).toBeVisible();
    await page.getByRole('radio', { name: 'Pick up' }).check();
    // The choice is made in the narrow layout and has to survive the change to the wide one, up to
    // the order itself.
    await page.setViewportSize({ width: 1000, height: 740 });
    await expect(page.getByRole('radio', { name: 'Pick up' })).toBeChecked();
    await press.click();
    await expect(page).toHaveURL(/\/thank-you\//);
    const orders = await sandbox.requests('cart/order');
    expect(orders.map(({ body }) => (body as CreateOrderRequest).shipmentMethodCode)).toEqual([
      'CustomerPickUp',
    ]);
  });
});

test('what sells out while the checkout stands open stays in the cart until the customer takes it out', async ({
  page,
  sandbox,
}) => {
  // Gives a way to call the backend as the same customer without the page, which is how carts
  // change behind an open checkout.
  const call = await sandbox.caller('customer');
  await call('PUT cart/items', [
    { productId: 'p-2', storeId: 'store-1', quantity: 60 },
    { productId: 'p-3', storeId: 'store-1', quantity: 1 },
  ]);
  await page.goto('/checkout');
  const place = page.getByRole('button', { name: 'Place order' });
  await expect(place).toBeEnabled();
  const before = await countOrders(sandbox);
  // The stock drops only once the page is ready, so the page learns of it through the press.
  await sandbox.control('PATCH state', { products: { 'p-3': { shelf: { stock: 0 } } } });
  await place.click();
  await expect(page.getByText('Not available any more: Brevanto Pilsner, keg')).toBeVisible();
  await expect(place).toBeDisabled();
  // Asks the backend, not the page: the keg must not have been removed without the customer's
  // doing.
  expect((await call<Cart>('GET cart')).items).toHaveLength(2);
  expect(await countOrders(sandbox)).toBe(before);
  await page.getByRole('button', { name: 'Take out of the basket' }).click();
  await place.click();
  await page.waitForURL('**/thank-you/*');
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  // The first entry is taken as the order just placed, so this relies on the state listing the
  // newest order first.
  expect(orders[0]?.items.map(({ productId }) => productId)).toEqual(['p-2']);
});

test('an order that has become dearer stops once, and names both totals', async ({ page, sandbox }) => {
  const call = await sandbox.caller('customer');
  await call('PUT cart/items', [{ productId: 'p-2', storeId: 'store-1', quantity: 60 }]);
  await call('PUT cart/coupons/WELCOME');
  await page.goto('/checkout');
  const place = page.getByRole('button', { name: 'Place order' });
  await expect(place).toBeEnabled();
  const before = await countOrders(sandbox);
  // Removing the coupon behind the page raises the total without touching the lines. The first
  // press must stop and name both amounts, the second goes through with the new one.
  await call('DELETE cart/coupons');
  await place.click();
  await expect(page.getByText(/the total [\d ,]+.* \(was [\d ,]+/)).toBeVisible();
  expect(await countOrders(sandbox)).toBe(before);
  await place.click();
  await page.waitForURL('**/thank-you/*');
});

test('what another device has ordered a moment ago is ordered again only by those who want it', async ({
  page,
  sandbox,
}) => {
  await page.setViewportSize({ width: 375, height: 740 });
  // Set by hand, in the wrong time zone.
  await page.clock.install({ time: addHours(new Date(), 3) });
  const call = await sandbox.caller('customer');
  // Keeps the lines so that the same cart can be put back after the page has seen an empty basket.
  const { items } = await call<Cart>('GET cart');
  await call('DELETE cart/items');
  await page.goto('/cart');
  await expect(page.getByText('Nothing in your basket yet')).toBeVisible();
  await call('PUT cart/items', items);
  await page.goto('/checkout');
  const place = page.getByRole('button', { name: 'Place order' });
  await expect(place).toBeEnabled();
  // A phone that has lost its network before it could empty the cart.
  await call('POST cart/order', {});
  // Counted after the other device's order, so this is also that order's number: with 1101 here,
  // the question must name CO1101.
  const before = await countOrders(sandbox);
  const question = page.getByRole('dialog', { name: 'Order it again?' });
  // Measured before the press, because the second tap goes to bare coordinates and must hit
  // whatever then lies where the button was.
  const { x, y, width, height } = (await place.boundingBox())!;
  await place.click();
  await expect(question).toContainText(new RegExp(`already ordered at .*: CO${before}`));
  await lookAround(question);
  // Another tap in the same place finds "Not now".
  await page.mouse.click(x + width / 2, y + height / 2);
  await expect(question).toBeHidden();
  await lookAround(page);
  expect(await countOrders(sandbox)).toBe(before);
  await place.click();
  await question.getByRole('button', { name: 'Order again' }).click();
  await page.waitForURL('**/thank-you/*');
  expect(await countOrders(sandbox)).toBe(before + 1);
  // Takes the time from the page, whose clock runs three hours ahead of the test's. The minute may
  // turn between the page showing its text and this line, so two are accepted: for an end at
  // 14:31, either 14:30 or 14:31.
  const end = await page.evaluate(() => Date.now() + 30 * 60_000);
  const times = [end - 60_000, end].map((time) => format(time, 'HH:mm'));
  await expect(page.getByText(new RegExp(`until (${times.join('|')})`))).toBeVisible();
});

test('a price that comes with the cart while the checkout stands open is named, and accepted where it bars the order', async ({
  page,
  sandbox,
}) => {
  // Moves the page's clock on by twenty minutes and sends the event that a browser fires when a
  // tab is shown again. Playwright would not cause it here by itself, as the tab stays visible.
  const comeBack = async () => {
    await page.clock.fastForward('20:00');
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  };
  const call = await sandbox.caller('customer');
  const cart = await call<Cart>('PUT cart/items', [{ productId: 'p-2', storeId: 'store-1', quantity: 80 }]);
  // The clock is replaced before the page opens, so that the page's timers run on it and can be
  // moved forward.
  await page.clock.install();
  await page.goto('/checkout');
  await expect(page.getByRole('button', { name: 'Place order' })).toBeEnabled();
  // Prices are in hundredths: 9900 is shown as 99,00 and 11100 as 111,00.
  await sandbox.control('PATCH state', { products: { 'p-2': { salePrice: 9900 } } });
  // A colleague has accepted the new price.
  await call('PUT cart/items/bulk', [cart.items[0]?.id]);
  await comeBack();
  await expect(page.getByText(/New prices: .* 99,00.* \(was /)).toBeVisible();
  // This time nobody accepts the price elsewhere, so the page has to offer that step itself. The
  // former price it names is 99,00, the one from the last return, not the one from the start.
  await sandbox.control('PATCH state', { products: { 'p-2': { salePrice: 11100 } } });
  await comeBack();
  const foot = page.locator('kav-place-order');
  await foot.getByRole('button', { name: 'Accept' }).click();
  await expect(page.getByText(/New prices: .* 111,00.* \(was 99,00/)).toBeVisible();
  await expect(foot.getByRole('button', { name: 'Place order' })).toBeEnabled();
});

test('whoever comes back to the checkout hears what colleagues have done to the cart', async ({
  page,
  sandbox,
}) => {
  const call = await sandbox.caller('customer');
  const put = (quantity: number) =>
    call('PUT cart/items', [{ productId: 'p-2', storeId: 'store-1', quantity }]);
  const comeBack = async () => {
    await page.clock.fastForward('20:00');
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  };
  await put(80);
  await page.clock.install();
  await page.goto('/checkout');
  await expect(page.getByRole('button', { name: 'Place order' })).toBeEnabled();
  await put(100);
  await comeBack();
  await expect(page.getByText(/Your basket has changed: .+\./)).toBeVisible();
  // Ordering and then emptying the cart leaves what a colleague's finished order would: a new
  // order and no lines.
  await call('POST cart/order', {});
  await call('DELETE cart/items');
  await comeBack();
  await expect(page.getByText('A colleague may have ordered it already')).toBeVisible();
});

test('whoever has changed the cart in another tab hears it once', async ({ context, page, sandbox }) => {
  const call = await sandbox.caller('customer');
  await call('PUT cart/items', [{ productId: 'p-2', storeId: 'store-1', quantity: 80 }]);
  await page.goto('/checkout');
  await expect(page.getByText(/^4\s×/)).toBeVisible();
  // A page of the same context shares cookies and storage with the first, so the backend and the
  // browser take both as one customer's tabs.
  const other = await context.newPage();
  await other.goto('/cart');
  await other.getByRole('main').getByRole('textbox').first().fill('120');
  await other.keyboard.press('Enter');
  // The 80 set by the call appears as 4 ×, twenty to a unit, while the 120 typed into the field
  // appears as 120 ×: the field counts in the units shown.
  await expect(page.getByText(/^120\s×/)).toBeVisible();
  await expect(page.getByText('You changed it in another tab')).toBeVisible();
  // Comes after the other message has appeared, so the general notice had its chance to show.
  await expect(page.getByText('Your basket has changed:')).toHaveCount(0);
});

test('the tools beside the title stay in one row where they do not all fit beside it', async ({ page }) => {
  await page.setViewportSize({ width: 1024, height: 740 });
  await page.goto('/checkout');
  // Gives the upper edge of a tool. Equal edges mean one row; a wrapped tool would lie lower.
  const top = async (name: string) =>
    (await page.getByRole('main').getByText(name, { exact: true }).boundingBox())!.y;
  await expect(page.getByText('Save as template')).toBeVisible();
  expect(await top('Edit')).toBe(await top('Save as template'));
});
