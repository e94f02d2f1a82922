/*
 * Checks that a page works for the outlet it names, even when the server's current outlet has been
 * changed behind its back by another device or a direct call. The first group opens two devices of
 * one user, moves the server to the second outlet and then orders, edits carts and saves templates
 * from the first page, comparing the result with the sandbox's state. The tests after it cover a
 * slow choice, outlets that share a name, and pages that must read the same after a reload. Much
 * of the waiting is there because a late request of either device could move the server's current
 * outlet again.
 */
import type { Page } from '@playwright/test';
import type { CartState } from '../sandbox/areas/cart.ts';
import type { OrderTemplatesState } from '../sandbox/areas/order-templates.ts';
import type { SecurityState } from '../sandbox/areas/security.ts';
import type { Cart } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import {
  type Call,
  chooseOutlet,
  expect,
  outletChooser,
  type Sandbox,
  sendPassword,
  test,
} from './fixtures.ts';

/** What the server's carts hold. */
async function baskets(sandbox: Sandbox): Promise<Record<string, string[]>> {
  // A key such as out-1/store-1 is shortened to out-1, and 48 pieces of p-1 are written "p-1: 48".
  // An emptied cart stays in the result as an empty list.
  const { carts } = await sandbox.control<Pick<CartState, 'carts'>>('GET state');
  const written = Object.entries(carts).map(([outlet, { lines }]) => [
    outlet.replace('/store-1', ''),
    lines.map(({ productId, quantity }) => `${productId}: ${quantity}`),
  ]);
  return Object.fromEntries(written) as Record<string, string[]>;
}

const placeOrder = (page: Page) => page.getByRole('button', { name: 'Place order' });

test.describe('two devices of one user, at work for two outlets', () => {
  let phone: Page;

  // The order matters: the page settles on Bar One first, then the phone chooses Bar Two. Each
  // test therefore starts with a checkout that names one outlet while the user's latest choice is
  // the other.
  test.beforeEach(async ({ browser, page, sandbox, signIn }) => {
    await signIn('customer');
    await page.goto('/checkout');
    await expect(outletChooser(page)).toContainText('Bar One');
    // A context of its own has separate cookies and storage, which makes the phone a second device
    // and not just a second tab.
    const device = await browser.newContext({ serviceWorkers: 'block' });
    phone = await device.newPage();
    await phone.goto(`${sandbox.url}/account/sign-in`);
    await sendPassword(phone, 'customer');
    await chooseOutlet(phone, 'Bar Two');
    await expect(outletChooser(phone)).toContainText('Bar Two');
    await phone.waitForLoadState('networkidle');
  });

  /**
   * Then both carts are alike, and nothing but the outlet tells one from the other. What the phone still read would turn
   * the server back in the middle of the next step, and so may the page before it.
   */
  async function fillAndPutAwayPhone(call: Call): Promise<void> {
    await phone.goto('about:blank');
    // The PUT names no outlet and fills the cart of whichever is current, so the outletId in its
    // answer is the proof. If a late request came between the two calls, both are repeated.
    await expect(async () => {
      await call('GET outlets/current/out-2');
      const filled = await call<Cart>('PUT cart/items', [{ productId: 'p-1', quantity: 48 }]);
      expect(filled.outletId).toBe('out-2');
    }).toPass();
  }

  test.afterEach(() => phone.context().close());

  test('each orders for the outlet that it names, from its cart', async ({ page, sandbox }) => {
    const call = await sandbox.caller('customer');
    await fillAndPutAwayPhone(call);
    // The page still names Bar One while the server was last set to out-2. The order has to go to
    // out-1 and leave the 48 pieces of out-2 alone.
    await placeOrder(page).click();
    await expect(page).toHaveURL('/thank-you/CO1101');
    expect(await call<Order>('GET orders/CO1101')).toMatchObject({ outletId: 'out-1' });
    await expect.poll(() => baskets(sandbox)).toEqual({ 'out-1': [], 'out-2': ['p-1: 48'] });

    // The phone's choice must have outlasted the blank page. The order numbers count up, so this
    // second order is CO1102.
    await phone.goto(`${sandbox.url}/checkout`);
    await expect(outletChooser(phone)).toContainText('Bar Two');
    await placeOrder(phone).click();
    await expect(phone).toHaveURL(/thank-you.CO1102/);
    expect(await call<Order>('GET orders/CO1102')).toMatchObject({ outletId: 'out-2' });
    await expect.poll(() => baskets(sandbox)).toEqual({ 'out-1': [], 'out-2': [] });
  });

  test('what is changed is the cart that the page shows', async ({ page, sandbox }) => {
    const call = await sandbox.caller('customer');
    await fillAndPutAwayPhone(call);
    await page.goto('/cart');
    const basket = page.locator('main');
    // One click adds 24 pieces, from 48 to 72, in the cart of out-1 alone. Both carts began alike,
    // so a change to the wrong one shows up here.
    await basket.getByRole('button', { name: 'One more' }).click();
    await expect.poll(() => baskets(sandbox)).toEqual({ 'out-1': ['p-1: 72'], 'out-2': ['p-1: 48'] });

    // The click before may have moved the server to out-1, so it is set to out-2 again to make the
    // removal a real trial.
    await call('GET outlets/current/out-2');
    await basket.getByRole('button', { name: /^Remove/ }).click();
    await page.getByRole('dialog').getByRole('button', { name: 'Remove' }).click();
    await expect.poll(() => baskets(sandbox)).toEqual({ 'out-1': [], 'out-2': ['p-1: 48'] });
  });

  test('what is offered to order again is what the named outlet has ordered', async ({ page }) => {
    const main = page.locator('main');
    await page.getByRole('link', { name: 'Home' }).first().click();
    await expect(main.getByRole('link', { name: 'Order CO1100' })).toBeVisible();
    // The phone already shows Bar Two, so it goes by way of Bar One to make the second choice a
    // real change that reaches the server.
    await chooseOutlet(phone, 'Bar One');
    await chooseOutlet(phone, 'Bar Two');
    await expect(outletChooser(phone)).toContainText('Bar Two');
    await phone.waitForLoadState('networkidle');
    // Or what it still reads would turn the server back while the list is read.
    await phone.goto('about:blank');
    await page.getByRole('link', { name: 'My orders' }).first().click();
    await expect(main).toContainText('CO1100');
    await expect(main).not.toContainText('CO1080');
  });

  test('templates and figures are those of the named outlet', async ({ page, sandbox }) => {
    const call = await sandbox.caller('customer');
    const main = page.locator('main');
    await fillAndPutAwayPhone(call);
    await page.getByRole('link', { name: 'Templates' }).click();
    await expect(main).toContainText('Weekly order');

    await page.getByRole('link', { name: 'My orders' }).click();
    await main.getByRole('button', { name: 'Order CO1098', exact: true }).click();
    // The locator is evaluated anew at each use, so it means the topmost dialog at that moment:
    // first the order, then the one that asks for the template's name.
    const dialog = page.getByRole('dialog').last();
    await dialog.getByRole('button', { name: 'Save as template' }).click();
    await dialog.getByRole('textbox').fill('Terrace');
    // The server is moved while the dialog is open, just before saving. The template must still
    // belong to out-1, the outlet of the page.
    await call('GET outlets/current/out-2');
    await dialog.getByRole('button', { name: 'Save template' }).click();
    await dialog.getByRole('button', { name: 'Done' }).click();
    const { templates } = await sandbox.control<OrderTemplatesState>('GET state');
    expect(templates.find(({ name }) => name === 'Terrace')).toMatchObject({ outletId: 'out-1' });

    await page.keyboard.press('Escape');
    await call('GET outlets/current/out-2');
    // The pattern wants a number that starts with 1 to 9, so "0 crates" would not pass.
    await page.getByRole('link', { name: 'Performance' }).click();
    // The other outlet has ordered nothing in this month.
    await expect(main).toContainText(/[1-9]\d* crates/);
  });
});

test('a reload goes on with a choice that the server is slow about', async ({ page, sandbox, signIn }) => {
  await signIn('customer');
  await page.goto('/orders');
  await expect(outletChooser(page)).toContainText('Bar One');
  await page.waitForLoadState('networkidle');
  await sandbox.hold('outlets/current/out-2');
  await chooseOutlet(page, 'Bar Two');
  // The reload may come only when the choice has reached the server, where it is held back. The
  // reloaded page must then name Bar Two before any answer to that first request.
  await expect.poll(() => sandbox.requests('outlets/current/out-2')).toHaveLength(1);
  await page.reload();
  await expect(outletChooser(page)).toContainText('Bar Two');
  await sandbox.release();
  const call = await sandbox.caller('customer');
  expect(await call('GET cart')).toMatchObject({ outletId: 'out-2' });
});

test('a chain whose outlets share a name is told their streets', async ({ page, sandbox, signIn }) => {
  const { accounts } = await sandbox.control<SecurityState>('GET state');
  const { contact } = accounts.find(({ user }) => user.userName === 'customer')?.user ?? {};
  const outlets = contact?.outlets?.map((outlet) => ({ ...outlet, name: 'The Lion' }));
  // The outlets are renamed before signing in, so that the page never sees the old names. With
  // both called "The Lion", only the street can tell them apart.
  await sandbox.control('PATCH users/customer', { contact: { outlet: outlets?.[0], outlets } });
  await signIn('customer');
  await page.goto('/home');
  await expect(outletChooser(page)).toContainText('Main Street 1');
  await chooseOutlet(page, 'Side Street 2');
  await expect(outletChooser(page)).toContainText('Side Street 2');

  // A link may lead to an order of the other one.
  await page.goto('/orders/CO1100');
  // The order belongs to Main Street 1 while Side Street 2 is chosen, so the dialog has to name
  // both: where the order came from and whose basket is filled.
  await page.getByRole('dialog').getByRole('button', { name: 'Order again' }).click();
  await expect(page.getByRole('dialog').last()).toContainText(
    /Main Street 1\. Its products now go into the basket of The Lion, Side Street 2\./,
  );
  await page.setViewportSize({ width: 375, height: 740 });
  await page.goto('/cart');
  await expect(page.locator('main')).toContainText('The Lion, Side Street 2');
  // An order's own page names the outlet of the order, not the one that is chosen.
  await page.goto('/orders/CO1099/track-order');
  await expect(page.locator('main')).toContainText('Main Street 1');
});

/** All that the page says, once it has everything. Only the time that is left for an offer goes on. */
async function whatIsShown(page: Page): Promise<string> {
  await expect(page.locator('main')).not.toBeEmpty();
  let last = '';
  // The page counts as settled when two readings in a row are equal and no skeleton is left. The
  // first reading is compared with an empty text and fails, so there are at least two, 1300 ms
  // apart. The remaining time of an offer is cut out, or no two readings would agree.
  await expect(async () => {
    const before = last;
    last = await page.locator('app-root').ariaSnapshot();
    last = last.replace(/timer: .*/g, 'timer');
    expect([last, await page.locator('.skeleton').count()]).toEqual([before, 0]);
    // Longer than "Place order" waits until its page can have been read.
  }).toPass({ intervals: [1300] });
  return last;
}

test('after a change of outlet and depot a reload changes nothing on a page', async ({
  page,
  sandbox,
  signIn,
}) => {
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  const createdDate = new Date().toISOString();
  // Two centres are offered so that there is a depot to choose, and CO1080 is dated now; the other
  // orders stay as they were.
  await sandbox.control('PATCH state', {
    offeredCenterIds: ['ffc-1', 'ffc-2'],
    orders: orders.map((order) => (order.number === 'CO1080' ? { ...order, createdDate } : order)),
  });
  await signIn('customer');
  // Moves on by clicking links, as a user would, so that the pages are reached without the fresh
  // load that the final loop gives them.
  const follow = (name: string) => page.getByRole('link', { name }).first().click();
  await page.goto('/brands/all');
  await expect(page.getByRole('link', { name: 'Basket, 1' })).toBeVisible();
  await chooseOutlet(page, 'Bar Two');
  await expect(outletChooser(page)).toContainText('Bar Two');
  await follow('New order');
  await page.getByRole('radiogroup').getByText('South Depot').click();
  await page.getByRole('button', { name: 'Next' }).click();
  await follow('All brands');
  await page.locator('main kav-product').first().getByRole('button', { name: 'One more' }).click();

  const shown = new Map<string, string>();
  const look = async (path: string) => {
    // Without waiting for the address, the text of the page before could be stored under the new
    // path.
    await expect(page).toHaveURL(path);
    shown.set(path, await whatIsShown(page));
  };
  await look('/brands/all');
  await follow('Home');
  await look('/home');
  await follow('My orders');
  await page.getByRole('button', { name: 'Order CO1080', exact: true }).click();
  await look('/orders/CO1080');
  await page.keyboard.press('Escape');
  await follow('Basket, 1');
  await look('/cart');
  await page.getByRole('button', { name: 'Checkout', exact: true }).click();
  await look('/checkout');

  // The map keeps the order of insertion, so the pages are loaded in the order in which they were
  // visited. Checkout was only opened and nothing ordered, so the basket is still the same. The
  // path passed to expect names the page that differs.
  for (const [path, before] of shown) {
    await page.goto(path);
    expect(await whatIsShown(page), path).toBe(before);
  }
});
