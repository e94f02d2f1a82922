/*
 * Follows the choice of a depot through the shop: across tabs, a running checkout, outlets,
 * sign-outs and a cart filled from two depots. The first hook offers three depots and signs a
 * customer in, and every test then picks one in the browser through choose. sandbox.control sets
 * up the state, while sandbox.caller acts on the server as the customer, beside the page. Cart
 * contents on the server are polled after a click, as the page may show a change before its
 * request has arrived.
 */
import type { Locator, Page } from '@playwright/test';
import type { Cart } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import { expect, type Sandbox, sendPassword, test } from './fixtures.ts';

/**
 * Waits at the end until the page has left the list. A caller may navigate right after this, which
 * could cut off a choice that is still under way.
 */
const choose = async (page: Page, depot: string): Promise<void> => {
  await page.goto('/warehouses');
  await page.getByRole('radiogroup').getByText(depot).click();
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page).not.toHaveURL('/warehouses');
};

test.beforeEach(async ({ sandbox, signIn }) => {
  await sandbox.control('PATCH state', { offeredCenterIds: ['ffc-1', 'ffc-2', 'ffc-3'] });
  await signIn('customer');
});

test('all tabs order from one depot, and stay on their pages', async ({ page, context, sandbox }) => {
  await page.goto('/brands/all');
  const products = page.locator('main kav-product');
  await expect(products.first()).toBeVisible();
  const other = await context.newPage();
  await choose(other, 'South Depot');
  await expect(page.getByRole('banner')).toContainText('South Depot');
  await expect(page.getByRole('link', { name: 'Basket, 0' })).toBeVisible();
  await expect(page).toHaveURL('/brands/all');
  await products.nth(1).getByRole('button', { name: 'One more' }).click();
  await expect(page.getByRole('link', { name: 'Basket, 1' })).toBeVisible();
  await expect(other.getByRole('link', { name: 'Basket, 1' })).toBeVisible();
  const call = await sandbox.caller('customer');
  const basketOf = async (store: string) =>
    (await call<{ items: object[] }>('GET cart', undefined, store)).items.length;
  // store-2 starts without a line, as the badge showed, and gets the one from the click. Once that
  // has arrived, store-1 is read a single time: its one line must neither have moved nor been
  // joined by a second.
  await expect.poll(() => basketOf('store-2')).toBe(1);
  expect(await basketOf('store-1')).toBe(1);
});

test('a checkout goes on while another tab chooses a depot with the same cart, and ends with another cart', async ({
  page,
  context,
}) => {
  await page.goto('/checkout');
  const number = page.getByLabel('Purchase order number');
  await number.fill('PO-7');
  const other = await context.newPage();
  await choose(other, 'East Depot');
  await expect(page.getByRole('banner')).toContainText('East Depot');
  await expect(page.getByRole('button', { name: 'Place order' })).toBeEnabled();
  await expect(number).toHaveValue('PO-7');
  // East Depot shares the cart with the depot before it, South Depot does not. Now the goods under
  // the checkout are others, and the page leaves for the cart.
  await choose(other, 'South Depot');
  await expect(page).toHaveURL('/cart');
});

test('the order goes to the depot that is chosen, also from a cart that two of them share', async ({
  page,
  sandbox,
}) => {
  await choose(page, 'East Depot');
  await page.goto('/checkout');
  await page.getByRole('button', { name: 'Place order' }).click();
  await expect(page).toHaveURL('/thank-you/CO1101');
  await expect(page.getByText('East Depot')).toHaveCount(2);
  const call = await sandbox.caller('customer');
  expect(await call<Order>('GET orders/CO1101')).toMatchObject({ fulfillmentCenterId: 'ffc-3' });
});

test('whoever comes back to an outlet, or signs in again, finds the cart that he has left', async ({
  page,
  sandbox,
}) => {
  // With all carts gone, the line put into store-2 next is the only one, and a basket of 1 can
  // come from nowhere else.
  await sandbox.control('PATCH state', { carts: {} });
  const call = await sandbox.caller('customer');
  await call('PUT cart/items', [{ productId: 'p-1', quantity: 48 }], 'store-2');
  await choose(page, 'South Depot');
  const depot = page.getByRole('link', { name: 'Delivered by' });
  const basket = page.getByRole('link', { name: 'Basket, 1' });
  await expect(basket).toBeVisible();
  // The way leads to the other outlet and back. Bar Two has its own depot, North, and Bar One must
  // come back with South, the one chosen for it before.
  for (const outlet of ['Bar Two', 'Bar One']) {
    await page.getByRole('button', { name: 'Ordering for' }).click();
    await page.getByRole('button', { name: outlet }).last().click();
    await expect(depot).toContainText(outlet === 'Bar One' ? 'South Depot' : 'North Depot');
  }
  await expect(basket).toBeVisible();
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await sendPassword(page, 'customer');
  await expect(depot).toContainText('South Depot');
  await expect(basket).toBeVisible();
});

const oneMore = (place: Locator) => place.getByRole('button', { name: 'One more' }).first().click();
/**
 * The basket at the side can list the same product, so whatever lies in an aside is left out;
 * otherwise a click could raise the basket's line instead of the tile.
 */
const zero = (page: Page) =>
  page.locator('main kav-product:not(aside kav-product)', { hasText: 'Brevanto Zero' }).first();

test('a phone marks the depot that was chosen, and asks before another one delivers', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { EnableBasketOverlay: true });
  const call = await sandbox.caller('customer');
  await call('PUT cart/items', [{ productId: 'p-1', quantity: 48 }], 'store-2');
  await choose(page, 'South Depot');
  await page.setViewportSize({ width: 375, height: 800 });
  const toList = () => page.getByRole('link', { name: 'Delivered by South Depot' }).click();
  const next = page.getByRole('button', { name: 'Next' });
  await toList();
  // The latest order came from the north.
  await expect(page.getByRole('radio', { name: 'South Depot' })).toBeChecked();
  await next.click();
  await page.getByRole('button', { name: 'Basket, 1' }).click();
  await expect(page.getByText('Bar One • South Depot')).toBeVisible();
  await page.keyboard.press('Escape');
  await toList();
  await page.getByRole('radio', { name: 'North Depot' }).check({ force: true });
  await next.click();
  await page.getByRole('dialog').getByRole('button', { name: 'Change distributor' }).click();
  await expect(page.getByRole('link', { name: 'Delivered by North Depot' })).toBeVisible();
  await expect(page.getByText(/What was in your basket/)).toBeHidden();
});

test('a wide screen says where the cart is that was left, and marks who was chosen last', async ({
  page,
  sandbox,
}) => {
  // Without orders, the mark at the end cannot come from the depot of the latest order, only from
  // the choice made here.
  await sandbox.control('PATCH state', { orders: [] });
  await choose(page, 'South Depot');
  await expect(page.getByRole('main')).toContainText(
    'You now order from South Depot. What was in your basket stays with North Depot.',
  );
  await page.getByRole('link', { name: 'New order' }).first().click();
  await expect(page.getByRole('radio', { name: 'South Depot' })).toBeChecked();
});

test('the list marks whom the page names, also after a sign-out with an empty cart', async ({
  page,
  sandbox,
}) => {
  // The latest order came from the north.
  await choose(page, 'South Depot');
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await sendPassword(page, 'customer');
  await expect(page.getByRole('link', { name: 'Delivered by' })).toContainText('South Depot');
  await page.getByRole('link', { name: 'New order' }).first().click();
  await expect(page.getByRole('radio', { name: 'South Depot' })).toBeChecked();
  // South Depot drops out of the offer. After the reload the list falls back to marking North
  // Depot, where the latest order came from, but that is no choice yet: the header names nobody
  // and asks for one.
  await sandbox.control('PATCH state', { offeredCenterIds: ['ffc-1', 'ffc-3'] });
  await page.reload();
  await expect(page.getByRole('radio', { name: 'North Depot' })).toBeChecked();
  await expect(page.getByRole('link', { name: 'Delivered by' })).toContainText('Choose a distributor');
});

test.describe('in a cart with the goods of two depots', () => {
  // Runs after the outer hook, so the customer is signed in already. It leaves 5 packages of p-5
  // in the south and 1 in the north, 5 of p-2 in the south only, and North Depot chosen.
  test.beforeEach(async ({ page, sandbox }) => {
    await sandbox.control('PATCH features', {
      ReturnEmpties: true,
      SkipDistributorSelectionAfterSelectedDistributor: true,
      SplitOrdersBySuppliersWhenCheckout: true,
    });
    const call = await sandbox.caller('customer');
    await call('PUT cart/items', [
      { productId: 'p-5', quantity: 5 * 24, storeId: 'store-2' },
      { productId: 'p-5', quantity: 24, storeId: 'store-1' },
      { productId: 'p-2', quantity: 5 * 20, storeId: 'store-2' },
    ]);
    await choose(page, 'North Depot');
  });

  /** Packages from the north and from the south. */
  async function expectPackages(sandbox: Sandbox, productId: string, north: number, south: number) {
    // The cart holds pieces, the tests count packages: 48 pieces at 24 to a package are 2. A store
    // without a line for the product counts as 0.
    const call = await sandbox.caller('customer');
    const read = async () => {
      const { items } = await call<Cart>('GET cart');
      const lines = items.filter((line) => line.productId === productId);
      return ['store-1', 'store-2'].map((store) => {
        const line = lines.find(({ storeId }) => storeId === store);
        return line ? line.quantity / line.packageSize : 0;
      });
    };
    await expect.poll(read).toEqual([north, south]);
  }

  // A row gives the name, the address, the click and the packages expected in the north and in the
  // south, starting from 1 and 5. North Depot is chosen, so a tile adds there: 2 and 5. The basket
  // at the side shows the lines themselves, and the first one found there is the southern, so that
  // one grows: 1 and 6.
  const places: [string, string, (page: Page) => Promise<void>, number, number][] = [
    ['a tile at home', '/home', (page) => oneMore(zero(page)), 2, 5],
    ['an article', '/trends/alcohol-free', (page) => oneMore(zero(page)), 2, 5],
    ['a set', '/promotions', (page) => oneMore(page.locator('#terrace-set .sets')), 2, 5],
    [
      'the details',
      '/brands/all',
      async (page) => {
        await zero(page).getByText('Brevanto Zero').first().click();
        await oneMore(page.getByRole('dialog'));
      },
      2,
      5,
    ],
    [
      'the basket at the side',
      '/brands/all',
      (page) => oneMore(page.getByRole('complementary').locator('kav-product', { hasText: 'Brevanto Zero' })),
      1,
      6,
    ],
  ];
  for (const [place, url, raise, north, south] of places) {
    test(`${place} changes one line`, async ({ page, sandbox }) => {
      await page.goto(url);
      await raise(page);
      await expectPackages(sandbox, 'p-5', north, south);
    });
  }

  test('crates bring the empties of their own depot', async ({ page, sandbox }) => {
    await sandbox.control('PATCH store-settings', { autoAddEmpties: true });
    await page.goto('/brands/all');
    await oneMore(page.locator('main kav-product:not(aside kav-product)', { hasText: 'Brevanto Pilsner' }));
    // The setup put p-2 only into the south, so the click opens a northern line of 1 beside the 5.
    // The empties follow that new crate alone; the southern crates, put in over the API, bring
    // none.
    await expectPackages(sandbox, 'p-2', 1, 5);
    await expectPackages(sandbox, 'e-2', 1, 0);
    await page.goto('/empties');
    await expect(page.getByText('North Depot takes these back.')).toBeVisible();
  });

  test('is paid as all of them take it, one order after the other', async ({ page, sandbox }) => {
    await sandbox.control('PATCH features', { OrderPaymentsProcessing: true });
    await sandbox.control('PATCH store-settings', { paymentMethodSelectionEnabled: true });
    // store-2 is narrowed to cash while goods of both stores lie in one checkout, so just the way
    // of paying that both take may be offered.
    await sandbox.control('PATCH store-settings?storeId=store-2', {
      paymentMethods: [{ code: '02', name: 'Cash' }],
    });
    await page.goto('/checkout');
    await expect(page.getByText('Sold by South Store')).toBeVisible();
    const ways = page.getByRole('group', { name: 'Payment' }).getByRole('radio');
    await page.getByRole('button', { name: 'Place order' }).click();
    await expect(ways).toHaveCount(1);
    // The patch below carries the whole list, so the depots are read first and sent back with one
    // field changed.
    const { fulfillmentCenters } = await sandbox.control<{ fulfillmentCenters: object[] }>('GET state');
    await sandbox.control('PATCH state', {
      fulfillmentCenters: fulfillmentCenters.map((depot) => ({ ...depot, isOnlinePaymentAvailable: true })),
    });
    await sandbox.control('PATCH store-settings?storeId=store-2', {
      paymentMethods: [{ code: 'ONLINE', name: 'Pay online', paymentHandlingOrderPhase: 'Checkout' }],
    });
    await page.reload();
    await page.getByRole('radio', { name: 'Pay online' }).click();
    await page.getByRole('button', { name: 'Place order' }).click();
    // One checkout becomes two orders, and each is paid by its own button.
    for (const number of ['CO1101', 'CO1102']) {
      await expect(page.getByRole('button', { name: `Pay now: ${number}` })).toBeVisible();
    }
  });
});
