import { expect, test } from './fixtures.ts';

test.use({ client: 'dist-all-pages' });

test('an order suggestion opens with the week that the address names, and takes the place of the basket', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer-one');
  await page.goto('/order-suggestions/12');
  await expect(page.locator('.template[aria-current="true"]')).toContainText('Week 12');
  await page.getByRole('button', { name: 'Checkout' }).first().click();
  await page.getByRole('button', { name: 'Replace basket' }).click();
  await expect(page).toHaveURL(/\/checkout/);
  const changes = (await sandbox.requests('cart/items')).filter(({ method }) => method !== 'GET');
  expect(changes.at(-1)?.body).toMatchObject([
    { productId: 'p-2', quantity: 60 },
    { productId: 'p-2-lay', quantity: 20 },
    { productId: 'p-6', quantity: 20 },
    { productId: 'p-9', quantity: 24 },
  ]);
});
