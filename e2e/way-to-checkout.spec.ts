import type { Page } from '@playwright/test';
import type { Cart } from '#app/api/carts/types';
import { expect, lookAround, type Sandbox, test } from './fixtures.ts';
import { goOffline } from './without-network.ts';

const fill = async (sandbox: Sandbox, quantities: Record<string, number>) => {
  const call = await sandbox.signIn('customer');
  const lines = Object.entries(quantities).map(([productId, quantity]) => ({ productId, quantity }));
  const headers = { 'Content-Type': 'application/json', Cookie: 'KAV-Current-Store=store-1' };
  await call('cart/items', { method: 'PUT', body: JSON.stringify(lines), headers });
};
const usePhone = (page: Page) => page.setViewportSize({ width: 375, height: 740 });

test.beforeEach(({ signIn }) => signIn('customer'));

test('beside a grey step to the checkout stands why, and the way to what is wrong', async ({
  page,
  sandbox,
}) => {
  await fill(sandbox, { 'p-1': 48, 'p-2': 80, 'p-3': 2, 'p-4': 48, 'p-5': 48, 'p-6': 4000, 'p-19': 24000 });
  await usePhone(page);
  const line = page.locator('.product').filter({ hasText: 'Quillon Stout' });
  for (const path of ['/cart', '/empties']) {
    await page.goto(path);
    await expect(page.getByRole('button', { name: /checkout/i })).toBeDisabled();
    await expect(page.getByText('2 products need a change.')).toBeVisible();
    await page.getByRole('button', { name: 'Show', exact: true }).click();
    await expect(line).toBeFocused();
    await expect(line).toBeInViewport();
    await expect(page).toHaveURL('/cart');
  }
  await page.setViewportSize({ width: 1280, height: 800 });
  await expect(page.getByText('2 products need a change.')).toBeInViewport();
  await expect(page.getByRole('button', { name: 'Checkout' })).toBeInViewport({ ratio: 1 });
});

test('the keyboard goes on at the next line when one leaves the cart, and takes nothing from that', async ({
  page,
  sandbox,
}) => {
  await fill(sandbox, { 'p-1': 24, 'p-2': 20, 'p-3': 1, 'p-5': 24 });
  await page.goto('/cart');
  const lines = page.getByRole('main').getByRole('listitem');
  await expect(lines).toHaveCount(4);
  const left = await lines.getByRole('heading').allTextContents();
  const line = (index: number) => lines.nth(index).locator('.product');
  const remove = async (index: number) => {
    await lines
      .nth(index)
      .getByRole('button', { name: /^Remove/ })
      .press('Enter');
    await page.getByRole('dialog').getByRole('button', { name: 'Remove' }).press('Enter');
  };

  await remove(1);
  await expect(lines).toHaveCount(3);
  await expect(lines.nth(1)).toContainText(left[2] ?? '');
  await expect(line(1)).toBeFocused();
  await page.keyboard.press('Enter');
  await remove(2);
  await expect(line(1)).toBeFocused();
  await expect(lines).toHaveCount(2);
  await remove(0);
  await expect(lines).toHaveCount(1);
  await remove(0);
  await expect(page.getByText('Nothing in your basket yet').first()).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Basket', level: 1 })).toBeFocused();
});

test('who goes on pressing "One less" takes out one product, which stands there until he leaves', async ({
  page,
  sandbox,
}) => {
  await fill(sandbox, { 'p-1': 48, 'p-2': 20, 'p-5': 24 });
  await usePhone(page);
  await page.goto('/cart');
  const lines = page.getByRole('main').getByRole('listitem');
  const quantities = () =>
    lines.getByRole('textbox').evaluateAll((all) => all.map((one) => (one as HTMLInputElement).value));
  const button = (index: number, name: string | RegExp) => lines.nth(index).getByRole('button', { name });
  const { x, y, width, height } = (await button(0, 'One less').boundingBox())!;
  for (let taps = 0; taps < 4; taps++) {
    await page.mouse.click(x + width / 2, y + height / 2);
    await page.waitForTimeout(1100);
  }
  expect(await quantities()).toEqual(['0', '1', '1']);
  await expect(page.getByText('2 products')).toBeVisible();
  const sent = (await sandbox.requests('cart/items')).at(-1)?.body as { productId: string }[];
  expect(sent.map(({ productId }) => productId)).toEqual(['p-2', 'p-5']);

  await button(0, 'One more').press('Enter');
  await expect(page.getByText('3 products')).toBeVisible();
  expect(await quantities()).toEqual(['1', '1', '1']);
  // Its row is the one that was pressed.
  await expect(button(0, 'One more')).toBeFocused();

  await button(0, 'One less').click();
  await button(1, 'One less').click();
  await expect(page.getByText('1 product', { exact: true })).toBeVisible();
  await lookAround(page);
  await button(0, /^Remove/).click();
  await expect(lines).toHaveCount(2);
  expect(await quantities()).toEqual(['0', '1']);
  await page.reload();
  await expect(lines).toHaveCount(1);
});

test('the list stays where it is under the finger that takes a line out', async ({ page, sandbox }) => {
  await fill(sandbox, { 'p-1': 24, 'p-2': 20, 'p-5': 24, 'p-3': 1, 'p-6': 24, 'p-7': 24 });
  await usePhone(page);
  await page.goto('/cart');
  const lines = page.getByRole('main').getByRole('listitem');
  await expect(lines).toHaveCount(6);
  const line = lines.nth(3).locator('.product');
  const less = line.getByRole('button', { name: 'One less' });
  // The end of the line is out of sight.
  await less.evaluate((button) => button.scrollIntoView({ block: 'end' }));
  const { y } = (await line.boundingBox())!;
  await line.getByRole('button', { name: /^Remove/ }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Remove' }).click();
  await expect(lines).toHaveCount(5);
  await expect(line).toBeFocused();
  expect((await line.boundingBox())!.y).toBe(y);
});

test('who taps on and on at the foot of a phone goes one step, and orders nothing unread', async ({
  page,
  sandbox,
}) => {
  await usePhone(page);
  await page.goto('/brands/all');
  for (const [step, next] of [
    ['To basket', '/cart'],
    ['Checkout', '/checkout'],
  ] as const) {
    const { x, y, width, height } = (await page.getByRole('button', { name: step }).boundingBox())!;
    for (let taps = 0; taps < 8; taps++) {
      await page.mouse.click(x + width / 2 + taps * 2, y + height / 2);
      await page.waitForTimeout(250);
    }
    await expect(page).toHaveURL(next);
    await lookAround(page);
  }
  expect(await sandbox.requests('cart/order')).toEqual([]);
});

test('who taps calmly on and on in one place of a phone orders more of a product, and no cart', async ({
  page,
  sandbox,
}) => {
  await usePhone(page);
  await fill(sandbox, {});
  const tapOn = async ({ x, y, width, height }: { x: number; y: number; width: number; height: number }) => {
    for (let taps = 0; taps < 4; taps++) {
      await page.mouse.click(x + width / 2, y + height / 2);
      await page.waitForTimeout(1100);
    }
  };
  await page.goto('/brands/all');
  await expect(page.getByText('0 products', { exact: true })).toBeVisible();
  const products = page.locator('kav-listing-results kav-product');
  await expect(products).toHaveCount(30);
  const barTop = (await page.locator('.layout__total').boundingBox())!.y;
  const fields = products.getByRole('button', { name: 'One more' });
  const places = await Promise.all((await fields.all()).slice(0, 8).map((field) => field.boundingBox()));
  await tapOn(places.findLast((place) => place && place.y + place.height < barTop)!);
  await expect(page).toHaveURL('/brands/all');
  await expect(page.getByText('1 product', { exact: true })).toBeVisible();

  await page.goto('/cart');
  await tapOn((await page.getByRole('button', { name: 'Checkout' }).boundingBox())!);
  await expect(page).toHaveURL('/checkout');
  expect(await sandbox.requests('cart/order')).toEqual([]);
});

test('a second tap on the way out of an obstacle does not take the next one out of the way', async ({
  page,
  sandbox,
}) => {
  await usePhone(page);
  await fill(sandbox, { 'p-2': 60, 'p-3': 1, 'p-4': 48, 'p-5': 48 });
  await page.goto('/checkout');
  const place = page.getByRole('button', { name: 'Place order' });
  await expect(place).toBeEnabled();
  const dearer = { salePrice: 41_100 };
  await sandbox.control('PATCH state', {
    products: { 'p-2': dearer, 'p-3': { shelf: { stock: 0 } }, 'p-4': dearer, 'p-5': dearer },
  });
  await place.click();
  const takeOut = page.getByRole('button', { name: 'Take out of the basket' });
  await lookAround(takeOut);
  const { x, y } = (await takeOut.boundingBox())!;
  await page.mouse.click(x + 9, y + 9);
  const accept = page.locator('kav-place-order').getByRole('button', { name: 'Accept' });
  await expect(accept).toBeVisible();
  expect(await accept.boundingBox()).toMatchObject({ x, y });
  await page.mouse.click(x + 9, y + 9);
  await lookAround(page);
  await expect(accept).toBeVisible();
});

test('a cart that did not load offers another try', async ({ page, sandbox }) => {
  await sandbox.answer('cart', { method: 'GET', status: 400, times: 20 });
  await page.goto('/cart');
  const again = page.getByRole('main').getByRole('button', { name: 'Try again' });
  await expect(again).toBeVisible();
  await sandbox.control('DELETE answers');
  await again.click();
  await expect(page.getByRole('main').getByRole('listitem')).toHaveCount(1);
});

test('where orders are split by supplier, the cart of phones is a page with a way to the checkout', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', {
    EnableBasketOverlay: true,
    SplitOrdersBySuppliersWhenCheckout: true,
  });
  await fill(sandbox, { 'p-1': 48 });
  await usePhone(page);
  await page.goto('/home');
  await page
    .getByRole('banner')
    .getByRole('link', { name: /^Basket/ })
    .click();
  await expect(page).toHaveURL('/cart');
  await page.getByRole('button', { name: 'Checkout' }).click();
  await expect(page).toHaveURL('/checkout');
});

test('whatever the server has against a line or the cart can be read, and a warning stops nobody', async ({
  page,
  sandbox,
}) => {
  const object = (objections: object) =>
    sandbox.control('PATCH state', { objections: { cart: [], lines: { 'p-1': [] }, ...objections } });
  const checkout = page.getByRole('button', { name: 'Checkout' });
  const main = page.getByRole('main');

  await object({
    lines: { 'p-1': [{ errorCode: 'KavQuantityError', parameters: { availableQuantity: 7 } }] },
  });
  await page.goto('/cart');
  await expect(main.getByText('Only 7 available.')).toBeVisible();
  await object({ lines: { 'p-1': [{ errorCode: 'KavNobodyKnowsError' }] } });
  await page.reload();
  await expect(main.getByText("This can't be ordered as it is.")).toBeVisible();
  await expect(checkout).toBeDisabled();

  await object({ cart: [{ errorCode: 'KavNobodyKnowsError' }] });
  await page.reload();
  await expect(
    page.getByText('This basket cannot be ordered as it is. Please call us.').first(),
  ).toBeVisible();
  await expect(checkout).toBeDisabled();

  await object({ cart: [{ errorCode: 'KavProductLimitOrderQuantityWarning' }] });
  await page.reload();
  await checkout.click();
  await expect(page).toHaveURL(/checkout/);
});

test('a price that has risen is named where the checkout takes it over', async ({ page, sandbox }) => {
  await page.goto('/checkout');
  await expect(page.getByRole('button', { name: 'Place order' })).toBeEnabled();
  await sandbox.control('PATCH state', { products: { 'p-1': { salePrice: 35000 } } });
  await page.reload();
  await expect(page.getByText(/New prices: .* 350,00.* \(was 270,00/)).toBeVisible();
});

test('a line whose untick was lost is ticked again, as it will be ordered', async ({ page, sandbox }) => {
  await sandbox.control('PATCH features', { SplitOrdersBySuppliersWhenCheckout: true });
  await fill(sandbox, { 'p-1': 48, 'p-2': 20 });
  await page.goto('/cart');
  const box = page.getByRole('main').getByRole('checkbox', { name: 'Brevanto Lager 0.5' });
  await page.route('**/cart/items/select', (route) => route.abort());
  await box.uncheck();
  await expect(page.getByText('That did not work. Please try again')).toBeVisible();
  await expect(box).toBeChecked();
  await page.unroute('**/cart/items/select');
  await box.uncheck();
  const selected = async () => {
    const call = await sandbox.caller('customer');
    const { items } = await call<Cart>('GET cart');
    return items.map(({ isSelected }) => isSelected);
  };
  await expect.poll(selected).toEqual([false, true]);
  await expect(box).not.toBeChecked();
});

test('split by supplier, the cart as a whole says whether it may be ordered', async ({ page, sandbox }) => {
  await sandbox.control('PATCH features', { SplitOrdersBySuppliersWhenCheckout: true });
  await fill(sandbox, { 'p-1': 48, 'p-2': 20 });
  const call = await sandbox.caller('customer');
  const { items } = await call<Cart>('GET cart');
  const good = items.find(({ productId }) => productId === 'p-1');
  await call('PUT cart/items/select', { itemIds: [good?.id] });
  await sandbox.control('PATCH state', {
    objections: {
      cart: [],
      lines: { 'p-2': [{ errorCode: 'KavQuantityError', parameters: { availableQuantity: 7 } }] },
    },
  });
  await page.goto('/cart');
  await expect(page.getByText('Only 7 available.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Checkout' })).toBeDisabled();
  await expect(page.getByText('1 product needs a change')).toBeVisible();
});

test('whose order cannot wait on the device goes online for it, and places it by another press', async ({
  page,
  sandbox,
}) => {
  await page.goto('/checkout');
  await goOffline(page);
  const press = page.getByRole('button', { name: 'Place order' });
  await press.click();
  const dialog = page.getByRole('dialog').filter({ hasText: 'Go online first' });
  await lookAround(dialog);
  await dialog.getByRole('button', { name: 'Go online' }).click();
  await expect(dialog).toBeHidden();
  await expect(page.getByText('You are working offline.')).toBeHidden();
  expect(await sandbox.requests('cart/order')).toEqual([]);
  await press.click();
  await expect(page).toHaveURL(/\/thank-you\//);
});
