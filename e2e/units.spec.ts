import type { Locator, Page } from '@playwright/test';
import type { Order } from '#app/api/orders/types';
import { expect, placeOrder, test } from './fixtures.ts';
import { goOffline, goOnline, order } from './without-network.ts';

const listed = (page: Page, name: string) =>
  page.locator('main kav-product').filter({ hasText: name }).first();
const field = (place: Locator) => place.getByRole('textbox', { name: 'Quantity' });
/** The new total, without the old one, which is struck out below it. */
async function total(page: Page): Promise<string> {
  const row = await page
    .getByRole('row', { name: /^Total/ })
    .last()
    .innerText();
  return /\d[\d\s]*,\d\d/.exec(row)?.[0].replace(/\s/g, '') ?? '';
}

async function type(place: Locator, text: string): Promise<void> {
  await field(place).click();
  await field(place).pressSequentially(text);
  await field(place).press('Enter');
}

async function choose(page: Page, place: Locator, unit: string): Promise<void> {
  await place.getByRole('combobox', { name: 'Unit' }).click();
  await page.getByRole('option', { name: unit }).click();
}

const wanted: [name: string, quantity: string][] = [
  ['Brevanto Zero', '3'],
  ['Quillon Porter', '2,5'],
  ['Brevanto Pilsner', '2'],
  ['Aquelin Sparkling Water', '1'],
];

for (const isOnline of [true, false]) {
  test(`trays, half crates, layers and pallets are ordered as they were chosen, with the network: ${isOnline}`, async ({
    page,
    sandbox,
    signIn,
  }) => {
    await sandbox.control('PATCH features', { EnableOfflineOrder: true });
    await signIn('customer-one');
    await page.goto('/brands/all');
    await expect(listed(page, 'Brevanto Zero')).toBeVisible();
    if (!isOnline) await goOffline(page);
    await type(listed(page, 'Brevanto Zero'), '3');
    await type(listed(page, 'Quillon Porter'), '2.5');
    const pilsner = listed(page, 'Brevanto Pilsner');
    await choose(page, pilsner, 'Layer');
    await pilsner.getByRole('button', { name: 'One more' }).click({ clickCount: 2 });
    const water = listed(page, 'Aquelin Sparkling Water');
    await choose(page, water, 'Pallet');
    await type(water, '1');
    for (const [name, quantity] of wanted) await expect(field(listed(page, name))).toHaveValue(quantity);

    await page.getByRole('link', { name: /^Basket/ }).click();
    await expect(page).toHaveURL(/cart/);
    for (const [name, quantity] of wanted) await expect(field(listed(page, name))).toHaveValue(quantity);
    const seen = await total(page);
    await page.getByRole('button', { name: 'Checkout' }).last().click();
    await expect(page).toHaveURL(/checkout/);
    for (const [name, quantity] of wanted) {
      await expect(listed(page, name).locator('.product__count')).toHaveText(`${quantity} ×`);
    }
    expect(await total(page)).toBe(seen);
    if (isOnline) await placeOrder(page);
    else {
      await order(page);
      await goOnline(page);
    }
    const findOrder = async () => {
      const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
      return orders.find(({ items }) => items.some(({ productId }) => productId === 'p-23-pal'));
    };
    await expect.poll(findOrder).toBeDefined();
    const placed = await findOrder();
    const bought = placed?.items.filter(({ isGift }) => !isGift) ?? [];
    expect(bought.map(({ productId, quantity }) => `${productId}:${quantity}`).sort()).toEqual([
      'p-11:50',
      'p-1:48',
      'p-2-lay:40',
      'p-23-pal:12',
      'p-5:72',
    ]);
    expect(((placed?.total ?? 0) / 100).toFixed(2).replace('.', ',')).toBe(seen);
  });
}

test('after a pallet was ordered, home offers the product by the crate again', async ({
  page,
  sandbox,
  signIn,
}) => {
  const call = await sandbox.caller('customer');
  await call('PUT cart/items', [{ productId: 'p-2-pal', quantity: 20 }]);
  await signIn('customer');
  await page.goto('/home');
  const pilsner = page.locator('main kav-product').filter({ hasText: 'Brevanto Pilsner' }).first();
  await expect(pilsner).toContainText('Pallet of 40');
  await page.getByRole('link', { name: /^Basket/ }).click();
  await page.getByRole('button', { name: 'Checkout' }).last().click();
  await placeOrder(page);
  await expect(page).toHaveURL(/thank-you/);
  await page.getByRole('link', { name: 'Home' }).first().click();
  await expect(pilsner).toContainText('Crate of 20');
});

test('who goes back from pallets to crates reads what the cart still holds', async ({ page, signIn }) => {
  await signIn('customer-one');
  await page.goto('/brands/all');
  const pilsner = listed(page, 'Brevanto Pilsner');
  await choose(page, pilsner, 'Pallet');
  await pilsner.getByRole('button', { name: 'One more' }).click();
  await expect(field(pilsner)).toHaveValue('1');
  await choose(page, pilsner, 'Crate');
  await expect(field(pilsner)).toHaveValue('0');
  await expect(pilsner).toContainText('Also in your basket: 1 pallet');
  await choose(page, pilsner, 'Pallet');
  await expect(pilsner).not.toContainText('Also in your basket');
});
