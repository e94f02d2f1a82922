/*
 * Compares what the shop reports to its tag manager with what was visited, ordered again or
 * removed. Before each test a fake tag manager is put into the page; whenever it is triggered, it
 * copies the page's data object into a list on the window, which `heard` reads back. The list
 * belongs to one document: `page.goto` starts it afresh, while moves inside the app add to it. The
 * last test reads a button's tracking attribute instead.
 */
import type { Page } from '@playwright/test';
import type { Cart } from '#app/api/carts/types';
import { expect, lookAround, test } from './fixtures.ts';

interface Products {
  products: { id: string; quantity: number; item_location: string }[];
}

interface Report {
  page?: { pageType: string };
  ecommerce?: { add?: Products; remove?: Products };
}

/** What the tag manager has heard since the page was loaded. */
const heard = (page: Page): Promise<Report[]> =>
  page.evaluate(() => (window as unknown as { heard: Report[] }).heard);

/**
 * Reports without a page part, such as those of the cart, drop out here.
 */
const pagesHeard = async (page: Page) => (await heard(page)).flatMap((report) => report.page?.pageType ?? []);

test.beforeEach(async ({ page, sandbox }) => {
  await sandbox.control('PATCH features', { GoogleAnalytics: true });
  // An init script runs in each new document before the page's own scripts, so even the earliest
  // trigger finds a function to call.
  await page.addInitScript(() => {
    const heard: unknown[] = [];
    const trigger = () => {
      // The page may go on changing the same object, so a mere reference would show later values
      // in earlier reports.
      heard.push(structuredClone((window as unknown as { digitalData: unknown }).digitalData));
    };
    // The first serves until the page's own bridge is there, which then asks for the other.
    Object.assign(window, {
      heard,
      callBootstrapperTrigger: trigger,
      Bootstrapper: { ensEvent: { trigger } },
    });
  });
});

test('the reports count no page of a distributor, but those that customers have too', async ({
  page,
  signIn,
}) => {
  await signIn('distributor');
  await page.goto('/distributor');
  await page.getByRole('banner').getByRole('link', { name: 'New orders' }).click();
  await expect(page).toHaveURL('/distributor/new-orders');
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('link', { name: 'Language' }).click();
  // An unwanted report would stay in the list and keep it from ever matching, so polling doesn't
  // hide one that came earlier.
  await expect.poll(() => pagesHeard(page)).toEqual(['profile']);
});

test('an order is a page of its own, whether a link opens it or a phone', async ({ page, signIn }) => {
  await signIn('customer-one');
  await page.goto('/orders/CO1100');
  await expect.poll(() => pagesHeard(page)).toEqual(['order details']);
  await page.setViewportSize({ width: 390, height: 800 });
  for (const [list, pages] of [
    ['/orders', ['orders', 'order details']],
    ['/pay-on-delivery-orders', ['pay-on-delivery-orders']],
  ] as const) {
    await page.goto(list);
    await page.getByRole('button', { name: 'Order CO1100' }).click();
    await expect(page.getByRole('dialog')).toBeVisible();
    // On a phone the order opens as a dialog over the list. It counts as a page of its own over
    // the first list, but not over the second.
    expect(await pagesHeard(page)).toEqual(pages);
  }
});

test('what is ordered again, and what leaves the cart, is counted as the server counts', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer-one');
  const call = await sandbox.caller('customer-one');
  await page.goto('/orders/CO1100');
  await page.getByRole('button', { name: 'Order again' }).click();
  await page.getByRole('button', { name: 'Replace it' }).click();
  await expect(page).toHaveURL('/cart');
  const { items } = await call<Cart>('GET cart');
  const inCart = items.map(({ sku, quantity }) => ({ id: sku, quantity }));
  // The move to the cart stays within one document, so what was reported before it is still in the
  // list. The match below also demands the same number of lines in the same order as the server's
  // cart.
  const added = (await heard(page)).flatMap(({ ecommerce }) => ecommerce?.add?.products ?? []);
  expect(added).toMatchObject(inCart.map((line) => ({ ...line, item_location: 'reorder modal' })));

  await page
    .getByRole('main')
    .getByRole('button', { name: /^Remove/ })
    .first()
    .click();
  const question = page.getByRole('dialog');
  await lookAround(question);
  await question.getByRole('button', { name: 'Remove' }).click();
  await expect
    .poll(async () => (await heard(page)).at(-1)?.ecommerce?.remove?.products)
    .toMatchObject(inCart.slice(0, 1));
  const quantity = page.getByRole('main').getByRole('textbox', { name: 'Quantity' });
  // The row that was taken out leaves a moment after the report.
  await expect(quantity).toHaveCount(1);
  // The locator is looked up again at each use. With two rows still there, `fill` would fail for
  // finding two fields. Zero and Enter then take out the last row, which has to be reported as a
  // removal too.
  await quantity.fill('0');
  await quantity.press('Enter');
  await expect
    .poll(async () => (await heard(page)).at(-1)?.ecommerce?.remove?.products)
    .toMatchObject(inCart.slice(1));
});

test('an order from a phone is reported from the checkout where its customer pays there', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer-one');
  await page.setViewportSize({ width: 390, height: 800 });
  for (const [isPopPilotUser, name] of [
    [false, 'Cart'],
    [true, 'checkout'],
  ] as const) {
    await sandbox.control('PATCH users/customer-one', { isPopPilotUser });
    await page.goto('/checkout');
    // The attribute is compared as text, so the order of the keys counts as well.
    await expect(page.getByRole('button', { name: 'Place order' })).toHaveAttribute(
      'data-tracking',
      JSON.stringify({ data_interaction: 'button_click', button_text: 'Place order', name }),
    );
  }
});
