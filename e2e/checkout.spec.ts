import type { CreateOrderRequest } from '#app/api/carts/types';
import { expect, test } from './fixtures.ts';

test.beforeEach(async ({ signIn, sandbox }) => {
  await sandbox.control('PATCH features', { SelectDeliveryDate: true });
  await sandbox.control('PATCH store-settings', { setPreferredDeliveryDateOnCheckoutPage: true });
  await signIn('customer');
});

test('one press places one order, with what the customer wrote last', async ({ page, sandbox }) => {
  await sandbox.answer('cart/order', { method: 'POST', delay: 1000 });
  await page.goto('/checkout');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Check and place your order', {
    timeout: 15_000,
  });
  await page.getByLabel('Purchase order number').fill('PO-77');
  await page.getByLabel('Message to the driver').fill('Ring twice');
  await page.getByLabel('Message to the driver').fill('');
  const press = page.getByRole('button', { name: 'Place order' });
  await press.evaluate((button: HTMLButtonElement) => {
    button.click();
    button.click();
  });
  await expect(page.getByRole('button', { name: 'Placing your order' })).toBeDisabled();

  await expect(page).toHaveURL(/\/thank-you\/\w+$/);
  const number = page.url().split('/').at(-1) ?? '';
  await expect(page.getByText(number).first()).toBeVisible();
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

test('a refused order says why, keeps the cart and can be tried again', async ({ page, sandbox }) => {
  const body = { succeeded: false, errorCodes: ['PromoExpired'], errors: ['Summer promo'] };
  await sandbox.answer('cart/order', { method: 'POST', status: 200, body });
  await page.goto('/checkout');
  await page.getByRole('button', { name: 'Place order' }).click();
  const dialog = page.getByRole('dialog', { name: 'A promotion has ended' });
  await expect(dialog).toContainText('Summer promo');
  expect(await sandbox.requests('cart/items')).toEqual([]);
  await dialog.getByRole('button', { name: 'Order all the same' }).click();
  await expect(page).toHaveURL(/\/thank-you\//);
  expect(await sandbox.requests('cart/order')).toHaveLength(2);
});
