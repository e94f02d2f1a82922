/*
 * Checks the home page: the last order and ordering it again, the products and articles on offer,
 * the notices, and the dashboard that may stand in its place. Most tests first shape the sandbox,
 * then open the page, and compare what it shows with the log of requests or with the cart on the
 * server. Where a test changes a list of the sandbox, it reads the state, alters one part and
 * sends the whole list back. A second user or the distributor acts through the API alone, so the
 * open page learns of it only by asking.
 */
import type { Cart } from '#app/api/carts/types';
import type { HomePageWidgetSet } from '#app/api/cms/types';
import type { Order } from '#app/api/orders/types';
import { expect, lookAround, test } from './fixtures.ts';

test.beforeEach(({ signIn }) => signIn('customer'));

test('a regular sees the last order, the offers and the news, and orders the same again', async ({
  noSeriousViolations,
  page,
  sandbox,
}) => {
  await page.goto('/home');
  await expect(page.getByRole('heading', { name: 'Your last order' })).toBeVisible();
  await expect(page.getByText('6 packages')).toBeVisible();
  await expect(page.getByText('Saltmark Lager, now in cans')).toBeVisible();
  await expect(page.getByRole('link', { name: 'One guest in five asks for alcohol-free' })).toBeVisible();
  await noSeriousViolations();
  expect(await sandbox.requests('azure-ad-settings')).toHaveLength(0);

  // What the cart holds is not replaced without a question, and not twice.
  await page.getByRole('button', { name: 'Order again' }).dblclick();
  const question = page.getByRole('dialog');
  // The buttons are told apart by place alone: the last one replaces the cart. Another button
  // after it would change what this test does.
  await question.getByRole('button').last().click();
  await expect(page).toHaveURL(/\/cart$/);
  await expect(page.getByText('Pomba Orange').first()).toBeVisible();
  expect(await sandbox.requests('orders/*/cart')).toHaveLength(0);
  // Asks the server itself, past anything the page may show from memory. The exact list proves
  // that nothing of the former cart is left and that the double press has not added the order
  // twice.
  const { items } = await (await (await sandbox.signIn('customer'))('cart')).json();
  expect(items.map(({ productId, quantity }: Record<string, unknown>) => [productId, quantity])).toEqual([
    ['p-2', 80],
    ['p-20', 48],
  ]);
});

// In the first case the cart that fills up is the one the page has already seen empty. In the
// second it belongs to another store, which the page is not showing.
for (const [why, store] of [
  ['a colleague has taken it since the page was opened', 'store-1'],
  ['something was left in the basket of its distributor', 'store-2'],
] as const) {
  test(`the last order joins no cart without a question where ${why}`, async ({ page, sandbox }) => {
    const call = await sandbox.caller('customer-one');
    const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
    const [last, ...older] = orders;
    // The order must come from the center whose store gets the other cart, or pressing "Order
    // again" would not meet that cart.
    const fulfillmentCenterId = store === 'store-1' ? 'ffc-1' : 'ffc-2';
    await sandbox.control('PATCH state', {
      offeredCenterIds: ['ffc-1', 'ffc-2'],
      orders: [{ ...last, fulfillmentCenterId }, ...older],
    });
    // Without a store given, `call` means store-1, the one whose basket the page shows with 0
    // below.
    await call('DELETE cart/items');
    await page.goto('/home');
    // The page has to have read the empty basket before the colleague fills it. Otherwise it would
    // know of the lines from the start, and the test would prove nothing.
    await expect(page.getByRole('link', { name: 'Basket, 0' })).toBeVisible();
    const { items } = await call<Cart>(`POST orders/${last?.id}/cart`, undefined, store);
    await page.getByRole('button', { name: 'Order again' }).click();
    await expect(page.getByRole('button', { name: 'Replace it' })).toBeVisible();
    // While the question is open nothing may have been written, so the cart still equals what the
    // colleague's call returned.
    expect((await call<Cart>('GET cart', undefined, store)).items).toEqual(items);
    // Whoever keeps his cart orders where he did.
    await lookAround(page);
    await page.getByRole('button', { name: 'Keep my basket' }).click();
    await expect(page.getByRole('link', { name: 'Delivered by North Depot' })).toBeVisible();
  });
}

test('the last order is read once at the start, and anew with each later visit', async ({
  page,
  sandbox,
}) => {
  // Reads with a start date ask for something else than the card does, and are left out of the
  // count.
  const reads = async () =>
    (await sandbox.requests('orders/latest')).filter(({ query }) => !query['startDate']).length;
  const lastOrder = page.getByRole('heading', { name: 'Your last order' });
  await page.goto('/home');
  await expect(lastOrder).toBeVisible();
  expect(await reads()).toBe(1);
  await page.getByRole('link', { name: 'My orders' }).first().click();
  await expect(page).toHaveURL('/orders');
  await page.goBack();
  await expect(lastOrder).toBeVisible();
  // The log goes on counting from the first visit, so 2 means exactly one more read after the way
  // back.
  expect(await reads()).toBe(2);
});

test('a last order that cannot be loaded is asked for again', async ({ page, sandbox }) => {
  // A read is tried twice.
  for (const status of [500, 500]) await sandbox.answer('orders/latest', { status });
  await page.goto('/home');
  await expect(page.getByText('Your last order could not be loaded')).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  // Needs the exact name, since the message of the failure begins with the same words.
  await expect(page.getByRole('heading', { name: 'Your last order', exact: true })).toBeVisible();
});

test('an article stands before the last order where the editors want it so', async ({ page, sandbox }) => {
  const { homePageWidgets } = await sandbox.control<{ homePageWidgets: HomePageWidgetSet[] }>('GET state');
  // Turns the switch off in each widget of each set, so it does not matter which set this user
  // gets.
  const sets = homePageWidgets.map((set) => ({
    ...set,
    widgets: set.widgets.map((widget) => ({ ...widget, showLatestOrderBeforeInsight: false })),
  }));
  await sandbox.control('PATCH state', { homePageWidgets: sets });
  await page.goto('/home');
  const article = page.getByRole('link', { name: 'One guest in five asks for alcohol-free' });
  // The article must have moved, not appear in both places.
  await expect(article).toHaveCount(1);
  const headings = page.getByRole('main').getByRole('heading', { level: 2 });
  // `nth` counts from 0, so the last order has the second heading of this level and something else
  // stands before it.
  await expect(headings.nth(1)).toHaveText('Your last order');
});

test('a kind of drinks on the home page leads to its products alone', async ({ page }) => {
  await page.goto('/home');
  await page.getByRole('link', { name: 'Water', exact: true }).first().click();
  // A list of patterns asks for just as many products, in this order. A third product would fail
  // the test as much as a missing one.
  await expect(page.locator('kav-listing-results .product')).toHaveText([/Sparkling Water/, /Still Water/]);
});

test('a strip of products stays where it is while the cart changes', async ({ page, sandbox }) => {
  await page.goto('/home');
  const strip = page.locator('kav-product-strip');
  await strip.getByRole('button', { name: 'On', exact: true }).click();
  // The strip glides on after the press. A place measured during the movement would differ from
  // the later one for no fault of the cart.
  await page.waitForTimeout(600);
  const card = strip.locator('kav-product-list').nth(2);
  // Without a box the place is NaN, which is close to no number, so a card that has vanished fails
  // the comparison below.
  const placeOf = async () => (await card.boundingBox())?.x ?? NaN;
  const place = await placeOf();
  // Opening the page has already asked for the widgets, so only a rise above this count would tell
  // of a reload.
  const before = (await sandbox.requests('cms/home-page-widgets')).length;
  await card.getByRole('button', { name: 'One more' }).click();
  await expect.poll(async () => (await sandbox.requests('cart/items')).length).toBe(1);
  await expect(card.getByRole('textbox')).toHaveValue('1');
  // Gives a late redraw or a second request the time to happen, since the checks below look only
  // once.
  await page.waitForTimeout(1000);
  // A precision of -1 allows a difference of less than 5 pixels: from 312, a place of 316 passes
  // and 318 fails.
  expect(await placeOf()).toBeCloseTo(place, -1);
  expect((await sandbox.requests('cart/items')).length).toBe(1);
  expect((await sandbox.requests('cms/home-page-widgets')).length).toBe(before);
});

test('the notice of a delivery goes for good when it is closed', async ({ page, sandbox }) => {
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  const [latest, ...earlier] = orders;
  // Only the first order is changed. It needs both the status and a banner not yet closed for the
  // notice to show.
  const onItsWay = { ...latest, status: 'On the way', isInformationBannerClosed: false };
  await sandbox.control('PATCH state', { orders: [onItsWay, ...earlier] });
  await page.goto('/home');
  const notice = page.getByText('is on its way');
  await expect(notice).toBeVisible();
  await page.locator('kav-order-banner').getByRole('button', { name: 'Close' }).click();
  await expect(notice).toBeHidden();
  // The server has to know of the closing before the page is loaded again. A reload that came too
  // soon could cut the request off.
  await expect.poll(async () => (await sandbox.requests('orders/close-information-banner')).length).toBe(1);
  await page.reload();
  // Waits until the last order is drawn. Without this the notice would count as hidden merely
  // because the new page is still empty.
  await expect(page.getByRole('button', { name: 'Order again' })).toBeVisible();
  await expect(notice).toBeHidden();
});

test('the last order names the way it is paid, and keeps a mere code to itself', async ({
  page,
  sandbox,
}) => {
  const send = await sandbox.signIn('customer');
  // These headers are laid over those of `signIn`, so the token stays while the cookie names the
  // store that is ordered from.
  const headers = { 'Content-Type': 'application/json', Cookie: 'KAV-Current-Store=store-1' };
  const card = page.locator('kav-last-order');
  // The rows have to keep their order: each pass places a new order, and the numbers run on from
  // CO1100, first to CO1101 and then to CO1102.
  for (const [paymentMethod, number, text] of [
    ['ONLINE', 'CO1101', '· Pay online'],
    ['Zar.AlternatePaymentMethod', 'CO1102', 'packages'],
  ] as const) {
    await send('cart/order', { method: 'POST', headers, body: JSON.stringify({ paymentMethod }) });
    await page.goto('/home');
    await expect(card).toContainText(number);
    await expect(card).toContainText(text);
  }
  // The card has shown CO1102 by now. Asked any earlier, this could pass while the card still held
  // the order before, which has no such code.
  await expect(card).not.toContainText('Zar');
});

test('a ready order is offered once, and goes into the cart once', async ({ page, sandbox }) => {
  await sandbox.control('PATCH features', { OrderSuggestions: true });
  // The feature and the setting are both switched on before the page is opened, since the offer
  // comes with it.
  await sandbox.control('PATCH settings', { displayOrderSuggestionPopupOnHomePage: true });
  await page.goto('/home');
  const offer = page.getByRole('dialog', { name: 'Ready for the weekend?' });
  await offer.getByRole('button', { name: 'Remove Brevanto Zero' }).click();
  // Removing a product asks back in a second dialog, which comes last in the document. The offer
  // itself stays open beneath it.
  await page.getByRole('dialog').last().getByRole('button', { name: 'Remove', exact: true }).click();
  await expect(offer.getByRole('textbox')).toHaveCount(1);
  await offer.getByRole('button', { name: 'One more' }).click();
  await expect(offer.getByRole('textbox')).toHaveValue('2');
  await offer.getByRole('button', { name: 'Add all to basket' }).dblclick();
  await expect(page.getByText('Added to your basket')).toBeVisible();
  const additions = (await sandbox.requests('cart/items')).filter(({ method }) => method === 'POST');
  // The box shows 2 and the request carries 40, so the quantity sent is not the number in the box:
  // here each step stands for 20. The single entry proves that the double press added once, and
  // without the removed product.
  expect(additions.map(({ body }) => body)).toEqual([
    [expect.objectContaining({ productId: 'p-2', quantity: 40 })],
  ]);
  await page.reload();
  await expect(page.getByRole('button', { name: 'Order again' })).toBeVisible();
  // The server would still offer the order, as feature and setting stay on. It is the page that
  // must not ask again.
  await expect(offer).toBeHidden();
});

test('a failed payment leads to the next try, until the notice is closed', async ({ page, sandbox }) => {
  await sandbox.control('PATCH users/customer', { isPopPilotUser: true });
  // The answer is forced for three reads, so the failed payment can be reported again after the
  // reload. The notice then stays away because it was closed, not because the server has forgotten
  // the order.
  await sandbox.answer('orders/failed-payment', { status: 200, body: [{ number: 'CO1099' }], times: 3 });
  await page.goto('/home');
  const notice = page.getByRole('alert').filter({ hasText: 'CO1099' });
  await expect(notice.getByRole('link', { name: 'Try again' })).toHaveAttribute(
    'href',
    '/retry-payment/CO1099',
  );
  await notice.getByRole('button', { name: 'Close' }).click();
  await page.reload();
  await expect(page.getByRole('button', { name: 'Order again' })).toBeVisible();
  await expect(notice).toBeHidden();
});

test('parts of the home page that fail leave no trace, and the rest works', async ({ page, sandbox }) => {
  for (const path of ['marketing/carousel-banners', 'cms/home-page-widgets']) {
    await sandbox.answer(path, { status: 500 });
  }
  await page.goto('/home');
  await expect(page.getByRole('button', { name: 'Order again' })).toBeVisible();
  // The placeholders of parts that could not be loaded have to go as well, or the page would seem
  // to be loading for ever.
  await expect(page.locator('kav-main-page .skeleton')).toHaveCount(0);

  await page.getByRole('link', { name: 'Trends', exact: true }).click();
  await expect(page).toHaveURL(/\/trends$/);
  // The failures were forced for the next answer only, so the way back also shows that an earlier
  // failure does not stick.
  await page.goBack();
  await expect(page.getByRole('heading', { name: 'Popular with bars near you' })).toBeVisible();
});

test('products have the price of today on each visit', async ({ page, sandbox }) => {
  const strip = page.locator('kav-product-strip');
  await page.goto('/home');
  await expect(strip).toContainText('389,00');
  await page.getByRole('link', { name: 'Trends', exact: true }).click();
  await expect(page).toHaveURL(/\/trends$/);
  // Prices are kept in hundredths: 42900 shows as 429,00. The change is made while another page is
  // open, so nothing on the screen can pick it up at once.
  await sandbox.control('PATCH state', { products: { 'p-2': { listPrice: 42900, salePrice: 42900 } } });
  // Goes back by a link and not by a `goto`, so a price remembered from the first visit would
  // still show as 389,00.
  await page.getByRole('link', { name: 'Home' }).first().click();
  await expect(strip).toContainText('429,00');
});

test('a dashboard leads to ordering, and steps aside when it has nothing to offer', async ({
  noSeriousViolations,
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { DashboardHomePage: true });
  // The outlet is named in the address alone. It has to survive the dashboard and the step to
  // ordering, where Bar Two is expected.
  await page.goto('/?semId=1002');
  await noSeriousViolations();
  await page.getByRole('link', { name: 'Order' }).click();
  await expect(page).toHaveURL(/\/ordering$/);
  await expect(page.locator('.outlets__name')).toHaveText('Bar Two');
  await expect(page.getByRole('button', { name: 'Order again' })).toBeVisible();

  // Without its widgets the dashboard has nothing to show, so the home address must lead straight
  // on to ordering, with no press.
  await sandbox.answer('cms/dashboard-page-widgets', { status: 500 });
  await page.goto('/home');
  await expect(page).toHaveURL(/\/ordering$/);
});

test('the home page invites to the sister product, also under an address with marks of a mailing', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { OvaroEnabledOpco: true });
  await page.goto('/?utm_source=mail');
  await expect(page.getByText('Orders from other brewers too')).toBeVisible();
});

test('whoever comes back to the home page sees what has become of his last order', async ({
  page,
  sandbox,
}) => {
  // The clock has to be replaced before the page opens, so that its timers and times all follow
  // the one that is moved below.
  await page.clock.install();
  await page.goto('/home');
  const order = page.locator('kav-last-order');
  await expect(order).toContainText('Received');
  const distributor = await sandbox.caller('distributor');
  // The confirmation goes past the open page, which still shows the order as received.
  await distributor('PATCH distributor/orders/confirm', ['o-1100']);
  // Twenty minutes, not hours: the form is minutes and seconds. What the page has read by then is
  // old enough to be asked for again.
  await page.clock.fastForward('20:00');
  // The tab was never really hidden, so the event is sent by hand. The document still counts as
  // visible, just as when a user has come back to it.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(order).toContainText('Confirmed');
});
