import type { ProductSearchCriteria } from '#app/api/catalog/types';
import { expect, type Sandbox, test } from './fixtures.ts';

/** The searches for products, not those for what there is to choose from. */
const searches = async (sandbox: Sandbox): Promise<Partial<ProductSearchCriteria>[]> =>
  (await sandbox.requests('catalog/products/search/v2'))
    .map(({ body }) => body as ProductSearchCriteria)
    .filter(({ pageSize }) => pageSize > 0);
const lastSearch = async (sandbox: Sandbox) => (await searches(sandbox)).at(-1);

test.beforeEach(async ({ sandbox, signIn }) => {
  await sandbox.control('PATCH features', {
    EnableAdvancedFilters: true,
    EnableAdvancedPriceFilterAndSorting: true,
    ManageFavoriteProducts: true,
  });
  await signIn('customer');
});

test('category, brand and quick filters narrow the list, and a reload keeps what the address names', async ({
  page,
  sandbox,
}) => {
  await page.goto('/brands/all');
  await page.getByRole('button', { name: 'Beer', exact: true }).click();
  await page.getByRole('button', { name: 'Marren', exact: true }).click();
  await page.getByRole('button', { name: 'In stock', exact: true }).click();
  await expect
    .poll(() => lastSearch(sandbox))
    .toMatchObject({ categoryId: 'beer', brandGroup: 'Marren', showOnlyInStock: true, pageNumber: 1 });

  await page.getByRole('button', { name: 'Package type' }).click();
  await page.getByText('Crate', { exact: true }).last().click();
  await page.getByRole('button', { name: 'Apply' }).click();
  const terms = [{ name: 'Package type', value: 'Crate' }];
  await expect.poll(() => lastSearch(sandbox)).toMatchObject({ terms, showOnlyInStock: true });

  await page.goBack();
  await expect.poll(() => lastSearch(sandbox)).toMatchObject({ brandGroup: 'Marren', terms: [] });
  await page.goForward();
  await expect.poll(() => lastSearch(sandbox)).toMatchObject({ brandGroup: 'Marren', terms });

  await page.reload();
  const afterReload = { categoryId: 'beer', brandGroup: 'Marren', terms, showOnlyInStock: null };
  await expect.poll(() => lastSearch(sandbox), { timeout: 15_000 }).toMatchObject(afterReload);
  await expect(page.getByRole('button', { name: 'Marren', exact: true, pressed: true })).toBeVisible();
  // What is chosen can be taken back, and something else be chosen instead.
  await expect(page.getByRole('button', { name: 'Brevanto', exact: true })).toBeVisible();
  await page.getByRole('button', { name: 'Package type' }).click();
  await expect(page.getByRole('dialog').getByRole('checkbox', { name: 'Crate' })).toBeChecked();
  await expect(page.getByRole('dialog').getByRole('checkbox')).not.toHaveCount(1);
  await page.getByRole('dialog').getByRole('button', { name: 'Clear' }).click();
  await expect.poll(() => lastSearch(sandbox)).toMatchObject({ brandGroup: 'Marren', terms: [] });
});

test('a look into the cart costs neither category, search, order nor tick', async ({ page, sandbox }) => {
  await page.goto('/brands/all');
  await page.getByRole('button', { name: 'Beer', exact: true }).click();
  await page.getByRole('button', { name: 'In stock', exact: true }).click();
  await page.getByRole('button', { name: 'Sort by' }).click();
  await page.getByRole('dialog').getByText('Price: Low to High').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Apply' }).click();
  const field = page.getByRole('combobox', { name: 'Search products' });
  await field.fill('marren');
  await field.press('Enter');
  const left = { categoryId: 'beer', keyword: 'marren', showOnlyInStock: true, priceSortingType: 'asc' };
  await expect.poll(() => lastSearch(sandbox)).toMatchObject(left);
  await expect(page.locator('kav-listing-results kav-product').first()).toBeVisible();

  const basket = page.getByRole('link', { name: /basket/i });
  await basket.first().click();
  await expect(page).toHaveURL('/cart');
  await sandbox.control('DELETE requests');
  await page.goBack();
  await expect.poll(() => lastSearch(sandbox)).toMatchObject(left);
  await expect(field).toHaveValue('marren');
  await expect(page.getByRole('button', { name: 'Beer', exact: true })).toHaveAttribute(
    'aria-current',
    'true',
  );
});

test('the panel applies everything at once, and forgets what is not applied', async ({ page, sandbox }) => {
  await page.goto('/brands/all');
  const dialog = page.getByRole('dialog');
  const open = page.getByRole('button', { name: 'More filters' });
  await open.click();
  await dialog.getByText('Soft drinks').click();
  await page.keyboard.press('Escape');
  await expect(dialog).toBeHidden();

  await open.click();
  await expect(dialog.getByLabel('All products')).toBeChecked();
  await dialog.getByText('Beer', { exact: true }).click();
  await dialog.getByRole('button', { name: 'Marren', exact: true }).click();
  await dialog.getByText('300', { exact: false }).first().click();
  await dialog.getByRole('button', { name: 'Apply' }).click();
  await expect(dialog).toBeHidden();
  await expect
    .poll(() => lastSearch(sandbox))
    .toMatchObject({ categoryId: 'beer', brandGroup: 'Marren', priceRange: { upper: 300 }, pageSize: 30 });
});
