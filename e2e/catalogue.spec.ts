import type { ProductSearchCriteria } from '#app/api/catalog/types';
import { expect, type Sandbox, test } from './fixtures.ts';

const searches = async (sandbox: Sandbox) =>
  (await sandbox.requests('catalog/products/search/v2')).map(({ body }) => body as ProductSearchCriteria);

test.beforeEach(async ({ sandbox, signIn }) => {
  await sandbox.control('PATCH features', { BrandsFilter: true, BrandsCarouselClickable: true, PWA: false });
  await signIn('customer-one');
});

test('a brand leads to its products, page by page', async ({ page, sandbox, noSeriousViolations }) => {
  await page.goto('/brands');
  await page.reload();
  await page.getByRole('main').getByRole('link', { name: 'Marren' }).click();
  await expect(page).toHaveURL('/brands/Marren');
  const products = page.locator('kav-listing-results kav-product');
  await expect(products).toHaveCount(30);
  expect((await searches(sandbox)).at(-1)).toMatchObject({
    brandGroup: 'Marren',
    pageNumber: 1,
    pageSize: 30,
  });
  await noSeriousViolations();

  const more = page.getByRole('button', { name: 'Show more' });
  await sandbox.answer('catalog/products/search/v2', { status: 500 });
  await more.click();
  await expect.poll(async () => (await searches(sandbox)).at(-1)?.pageNumber).toBe(2);
  await more.click();
  await expect(products).toHaveCount(35);
  expect((await searches(sandbox)).at(-1)?.pageNumber).toBe(2);
  await expect(more).toBeHidden();
});

test('a search suggests while somebody types, and outlives a reload', async ({ page, sandbox }) => {
  await page.goto('/brands/all');
  const field = page.getByRole('combobox', { name: 'Search products' });
  await field.pressSequentially('stout');
  const suggestions = page.getByRole('option');
  await expect(suggestions.first()).toContainText('Stout');
  expect((await sandbox.requests('catalog/suggestions')).map(({ query }) => query)).toEqual([
    { take: '5', keyword: 'stout' },
  ]);
  const name = (await suggestions.first().innerText()).trim();
  await field.press('ArrowDown');
  await field.press('Enter');
  const products = page.locator('kav-listing-results kav-product');
  await expect(products.first()).toContainText('Stout');
  expect((await searches(sandbox)).at(-1)).toMatchObject({ keyword: name, brandGroup: null });
  const count = await products.count();
  await page.reload();
  await expect(page.getByText(`“${name}”`)).toBeVisible();
  await expect(products).toHaveCount(count);
});

test('what is ordered in the list is in the cart beside it', async ({ page, sandbox }) => {
  await page.goto('/brands/all');
  const product = page
    .locator('kav-listing-results kav-product')
    .filter({ hasText: 'Saltmark Lager' })
    .first();
  const plus = product.getByRole('button', { name: 'One more' });
  await plus.click();
  await plus.click();
  const line = page.locator('kav-cart-sidebar kav-product').filter({ hasText: 'Saltmark Lager' });
  await expect(line.getByRole('textbox')).toHaveValue('2');
  await expect.poll(async () => (await sandbox.requests('cart/items')).length).toBe(1);
});
