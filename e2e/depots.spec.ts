import type { Page } from '@playwright/test';
import { expect, sendPassword, test } from './fixtures.ts';

const choose = async (page: Page, depot: string): Promise<void> => {
  await page.goto('/warehouses');
  await page.getByRole('radiogroup').getByText(depot).click();
  await page.getByTestId('warehousesProceedButton').getByRole('button').click();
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
  await expect.poll(() => basketOf('store-2')).toBe(1);
  expect(await basketOf('store-1')).toBe(1);
});

test('whoever signs in again finds the basket that he has left', async ({ page, sandbox }) => {
  await sandbox.control('PATCH state', { carts: {} });
  const call = await sandbox.caller('customer');
  await call('PUT cart/items', [{ productId: 'p-1', quantity: 48 }], 'store-2');
  await choose(page, 'South Depot');
  await expect(page.getByRole('link', { name: 'Basket, 1' })).toBeVisible();
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await sendPassword(page, 'customer');
  await expect(page.getByRole('banner')).toContainText('South Depot');
  await expect(page.getByRole('link', { name: 'Basket, 1' })).toBeVisible();
});
