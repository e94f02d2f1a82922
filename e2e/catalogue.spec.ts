/*
 * Walks through the product list in a browser: brands, paging, filters, search, history, and
 * ordering into the cart beside it. Much of it rests on comparing the page with the search
 * requests that the sandbox recorded, where the last entry is the latest search. Features are set
 * before signing in, and tests that need others patch them before they open the list. The sandbox
 * counts prices in hundredths, so a sale price of 71100 shows as 711,00.
 */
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
  // Fails the request for page 2. The poll after the press waits until that request has been
  // recorded, so that the second press is a retry and not part of the same attempt.
  await sandbox.answer('catalog/products/search/v2', { status: 500 });
  await more.click();
  await expect.poll(async () => (await searches(sandbox)).at(-1)?.pageNumber).toBe(2);
  await more.click();
  await expect(products).toHaveCount(35);
  // The failed page is asked for again instead of page 3; 30 and 5 make the full 35, so nothing is
  // left to show.
  expect((await searches(sandbox)).at(-1)?.pageNumber).toBe(2);
  await expect(more).toBeHidden();
});

test('the way back into a long list leads to where it was left, also when it loads slowly', async ({
  page,
  sandbox,
}) => {
  await page.goto('/brands/all');
  await page.getByRole('button', { name: 'Show more' }).click();
  // nth counts from 0, so this is the 51st product, which exists only after the second page of 30
  // has been loaded.
  const product = page.locator('kav-listing-results .product').nth(50);
  const top = () => product.evaluate((element) => element.getBoundingClientRect().top);
  await product.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  await expect(product).toBeInViewport();
  const before = await top();
  // A real click would scroll to the link.
  await page.locator('a[href="/cart"]').first().dispatchEvent('click');
  await expect(page).toHaveURL('/cart');

  // Set up after the list was left, so only the way back is slow: each search takes a second
  // longer, and the first of them fails. The list must still find its place after the retry.
  await page.route('**/products/search/v2', async (route) => {
    await new Promise((done) => setTimeout(done, 1000));
    await route.continue();
  });
  await sandbox.answer('catalog/products/search/v2', { status: 500 });
  await page.goBack();
  await page.getByRole('button', { name: 'Try again' }).click();
  // The distance from the window's top may differ by less than 5 pixels; polling gives the late
  // products time to bring the row to its place.
  await expect.poll(async () => Math.abs((await top()) - before)).toBeLessThan(5);
});

test('Back and Forward between choices in the list search for what the address says, once', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { BrandsFilter: false, UseCategoriesAsPrimaryCatalogFilter: true });
  await page.goto('/brands/all');
  const products = page.locator('kav-listing-results kav-product');
  await page.getByRole('button', { name: 'Show more' }).click();
  await expect(products).toHaveCount(60);
  // Forgets the searches that loaded the 60 products, so that the record compared at the end
  // starts with the first choice.
  await sandbox.control('DELETE requests');
  const beer = page.getByRole('button', { name: 'Beer', exact: true });
  await beer.click();
  await expect(page).toHaveURL('/brands/all?category=beer');
  const field = page.getByRole('combobox', { name: 'Search products' });
  await field.fill('stout');
  await field.press('Enter');
  await expect(page).toHaveURL('/brands/all?search=stout');
  await expect(products.first()).toContainText('Stout');

  await page.goBack();
  await expect(beer).toHaveAttribute('aria-pressed', 'true');
  await expect(field).toHaveValue('');
  await page.goBack();
  await expect(beer).toHaveAttribute('aria-pressed', 'false');
  await expect(products).toHaveCount(60);
  await page.goForward();
  await expect(beer).toHaveAttribute('aria-pressed', 'true');
  await expect(page).toHaveURL('/brands/all?category=beer');
  // One entry per step: Beer, the search for stout, back to Beer, back to the start, forward to
  // Beer. The start brings back its 60 products with a single search, not one per page.
  await expect
    .poll(async () => (await searches(sandbox)).map(({ categoryId, keyword }) => categoryId ?? keyword))
    .toEqual(['beer', 'stout', 'beer', '', 'beer']);
});

test('the first products show before the rest, all at once on the way back, and "+" draws none anew', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { BrandsFilter: false, UseCategoriesAsPrimaryCatalogFilter: true });
  await page.goto('/brands/all');
  const products = page.locator('kav-listing-results kav-product');
  await expect(products).toHaveCount(30);
  // Must run while 30 rows are shown, as last starts from that number. The array lives in the page
  // and the handle refers to it, so this works only as long as the page is not loaded anew; the
  // choices and the steps in history that follow must not do that.
  const counts = await page.evaluateHandle(() => {
    const seen: number[] = [];
    let last = 30;
    const note = () => {
      const count = document.querySelectorAll('kav-listing-results kav-product').length;
      if (count !== last) seen.push((last = count));
    };
    new MutationObserver(note).observe(document.body, { childList: true, subtree: true });
    return seen;
  });
  // Taking the counts also empties the array, so each check covers only what happened since the
  // one before.
  const takeCounts = () => counts.evaluate((seen) => seen.splice(0));
  await page.getByRole('button', { name: 'Beer', exact: true }).click();
  await expect(page).toHaveURL('/brands/all?category=beer');
  await expect(products).toHaveCount(30);
  // The old rows go, the first 8 new ones come, then the full 30; on the way back, the step with 8
  // must not occur.
  expect(await takeCounts()).toEqual([0, 8, 30]);

  // Marks the elements themselves: a row that was drawn anew would lack the attribute, and fewer
  // than 30 marks would be found.
  await products.evaluateAll((rows) => rows.forEach((row) => row.setAttribute('data-drawn', 'before')));
  await products.first().getByRole('button', { name: 'One more' }).click();
  await expect(page.locator('kav-cart-sidebar')).toContainText('1 product');
  await expect(page.locator('kav-listing-results [data-drawn]')).toHaveCount(30);
  expect(await takeCounts()).toEqual([]);

  await page.goBack();
  await expect(page).toHaveURL('/brands/all');
  await expect(products).toHaveCount(30);
  expect(await takeCounts()).toEqual([0, 30]);
});

test('a search suggests while somebody types, and outlives a reload', async ({ page, sandbox }) => {
  await page.goto('/brands/all');
  const field = page.getByRole('combobox', { name: 'Search products' });
  await field.pressSequentially('stout');
  const suggestions = page.getByRole('option');
  await expect(suggestions.first()).toContainText('Stout');
  // Five letters typed, but one request with the whole word: suggestions are not fetched letter by
  // letter.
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

test('what is ordered in the list is in the cart beside it, and reported press by press', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { GoogleAnalytics: true });
  const call = await sandbox.signIn('customer-one');
  // Empties the cart first, because the quantities and the kinds of report checked later depend on
  // no line being there.
  await call('cart/items', { method: 'DELETE', headers: { Cookie: 'KAV-Current-Store=store-1' } });
  const reports: string[] = [];
  await page.exposeFunction('report', (text: string) => reports.push(text));
  // Runs before the page's own scripts on each load, so Bootstrapper already exists when they
  // start. An event whose name starts with eec becomes one line of text, with the place of its
  // first added or else first removed product.
  await page.addInitScript(() => {
    const target = window as unknown as Record<string, unknown>;
    const report = target['report'] as (text: string) => void;
    type Products = { cartUpdate?: 1; item_location?: string }[];
    const trigger = (name: string, data: { ecommerce?: Record<string, { products: Products }> }) => {
      const [product] = data.ecommerce?.['add']?.products ?? data.ecommerce?.['remove']?.products ?? [];
      const { cartUpdate, item_location: place } = product ?? {};
      if (name.startsWith('eec')) report(`${name}: ${place}${cartUpdate ? ', as a change' : ''}`);
    };
    target['Bootstrapper'] = { ensEvent: { trigger } };
  });
  await page.goto('/brands/all');
  const stamps = () =>
    page.evaluate(() => [sessionStorage, localStorage].map((one) => one['kav-tab-timestamp']));
  const lager = (place: string) => page.locator(place).filter({ hasText: 'Saltmark Lager' }).first();
  const product = lager('kav-listing-results kav-product');
  await expect(product).toBeVisible();
  await page.waitForFunction(() => 'callBootstrapperTrigger' in window);
  const [before] = await stamps();

  await product.getByRole('button', { name: 'One more' }).dblclick();
  const sidebar = page.locator('kav-cart-sidebar');
  await expect(lager('kav-cart-sidebar kav-product').getByRole('textbox')).toHaveValue('2');
  const changes = async () => (await sandbox.requests('cart/items')).filter(({ method }) => method === 'PUT');
  // The double click stands for 2 packages of 24 pieces, hence 48.
  await expect
    .poll(async () => (await changes()).at(-1)?.body)
    .toEqual([expect.objectContaining({ productId: 'p-4', quantity: 48, storeId: 'store-1' })]);
  await expect(sidebar).toContainText('1 product');
  expect(reports).toEqual(['eecAddToCart: brand page', 'eecAddToCart: brand page']);
  // Both storages have to carry the same new stamp. If none had been there at first, the
  // comparison would be with NaN and fail.
  const [inSession, inAllTabs] = await stamps();
  expect(inSession).toBe(inAllTabs);
  expect(Number(inSession)).toBeGreaterThan(Number(before));
  // The line is in the cart by now, so this press is reported as a change, unlike the two before.
  await product.getByRole('button', { name: 'One more' }).click();
  await expect.poll(() => reports.at(-1)).toBe('eecAddToCart: brand page, as a change');

  await product.getByRole('textbox').fill('0');
  await product.getByRole('textbox').press('Enter');
  await expect(sidebar).toContainText('Nothing in your basket yet');
  await expect.poll(async () => (await changes()).at(-1)?.body).toEqual([]);
});

test('category and type narrow the list, and cards stay where they were chosen', async ({
  noSeriousViolations,
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH store-settings', {
    enableCategoryFiltersInCatalog: true,
    enableGridViewInCatalog: true,
  });
  await page.goto('/brands/Marren');
  const further = page.getByRole('button', { name: 'More filters' });
  await further.click();
  const dialog = page.getByRole('dialog');
  for (const name of ['Beer', 'Bottles']) await dialog.getByRole('button', { name, exact: true }).click();
  await dialog.getByText('Pale ale').click();
  await noSeriousViolations();
  await dialog.getByRole('button', { name: 'Apply' }).click();
  await expect(page).toHaveURL('/brands/all');
  // The brand is given up with the choice of a category, and of the two categories pressed, the
  // later one, Bottles, is searched for.
  await expect
    .poll(async () => (await searches(sandbox)).at(-1))
    .toMatchObject({
      brandGroup: null,
      categoryId: 'bottles',
      terms: [{ name: 'Type', value: 'Pale ale' }],
    });

  await expect(page.getByRole('radio', { name: 'Cards' })).toBeChecked();
  await noSeriousViolations();
  await page.getByRole('radio', { name: 'List' }).check();
  await page.reload();
  await expect(page.getByRole('radio', { name: 'List' })).toBeChecked();
});

test('a catalogue that was left open shows the prices of now', async ({ page, sandbox }) => {
  // Has to precede the first goto, so that the page's timers run on the clock that is moved by
  // hand.
  await page.clock.install();
  for (const PWA of [false, true]) {
    await sandbox.control('PATCH features', { PWA });
    // Puts the price back to 711,00, or the second pass would begin with the 722,00 left by the
    // first.
    await sandbox.control('PATCH state', { products: { 'p-3': { salePrice: 71100, listPrice: 71100 } } });
    await page.goto('/brands/all');
    const keg = page.getByRole('main').locator('kav-product').filter({ hasText: 'Brevanto Pilsner, keg' });
    await expect(keg).toContainText('711,00');
    await sandbox.control('PATCH state', { products: { 'p-3': { salePrice: 72200, listPrice: 72200 } } });
    // Moves the clock 20 minutes ahead; the event is then sent by hand, since the test never
    // really hides the page.
    await page.clock.fastForward('20:00');
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await expect(keg).toContainText('722,00');
  }
});

test('in a narrow window, a price that has no room beside its quantity in the cart stands below it', async ({
  page,
  sandbox,
}) => {
  const call = await sandbox.caller('customer-one');
  await call('PUT cart/items', [{ productId: 'p-2-pal', quantity: 200 }]);
  await page.setViewportSize({ width: 1000, height: 800 });
  await page.goto('/brands/all');
  const line = page.locator('kav-cart-sidebar kav-product').first();
  const { y, height } = (await line.getByRole('button', { name: 'One more' }).boundingBox())!;
  const price = await line.getByText('147 820,00').boundingBox();
  // y is a top edge, so the price has to begin at or below the button's lower edge: with a button
  // at 300 that is 40 high, from 340 on.
  expect(price?.y).toBeGreaterThanOrEqual(y + height);
});
