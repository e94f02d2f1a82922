import { expect, test } from './fixtures.ts';

test.beforeEach(({ signIn }) => signIn('customer'));

test('a regular sees the last order, the offers and the news, and orders the same again', async ({
  noSeriousViolations,
  page,
  sandbox,
}) => {
  await page.goto('/home');
  await expect(page.getByRole('heading', { name: 'Your last order' })).toBeVisible();
  await expect(page.getByText('Saltmark Lager, now in cans')).toBeVisible();
  await expect(page.getByRole('link', { name: 'One guest in five asks for alcohol-free' })).toBeVisible();
  await noSeriousViolations();

  const popular = page.locator('kav-products-carousel');
  await popular.getByRole('button', { name: 'One more' }).first().click();
  await expect.poll(async () => (await sandbox.requests('cart/items')).length).toBe(1);

  await page.getByRole('button', { name: 'Order again' }).click();
  await expect(page).toHaveURL(/\/cart$/);
  await expect(page.getByText('Brevanto Pilsner').first()).toBeVisible();
});

test('parts of the home page that fail leave no trace, and the rest works', async ({ page, sandbox }) => {
  for (const path of ['marketing/carousel-banners', 'cms/home-page-widgets']) {
    await sandbox.answer(path, { status: 500 });
  }
  await page.goto('/home');
  await expect(page.getByRole('button', { name: 'Order again' })).toBeVisible();
  await expect(page.locator('kav-main-page .skeleton')).toHaveCount(0);
});
