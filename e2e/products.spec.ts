import type { Locator, Page } from '@playwright/test';
import type { CartLineUpdate } from '#app/api/carts/types';
import { expect, type Sandbox, test } from './fixtures.ts';

const listed = (page: Page, name: string) =>
  page.locator('kav-listing-results kav-product').filter({ hasText: name }).first();
const field = (place: Locator) => place.getByRole('textbox', { name: 'Quantity' });
const plus = (place: Locator) => place.getByRole('button', { name: 'One more' });

/** Each cart that was sent, as "product:quantity …". */
async function sentCarts(sandbox: Sandbox): Promise<string[]> {
  const requests = await sandbox.requests('cart/items');
  return requests.map(({ body }) =>
    (body as CartLineUpdate[])
      .map(({ productId, quantity }) => `${productId}:${quantity}`)
      .sort()
      .join(' '),
  );
}

test.beforeEach(async ({ signIn, sandbox }) => {
  await sandbox.control('PATCH features', { BackInStockSubscription: true, ManageFavoriteProducts: true });
  await signIn('customer-one');
});

test('a burst of touches sends the cart once, in pieces, and nothing else in it changes', async ({
  page,
  sandbox,
}) => {
  await page.goto('/brands/all');
  const zero = listed(page, 'Brevanto Zero');
  await plus(zero).click({ clickCount: 3 });
  await expect(field(zero)).toHaveValue('3');
  // The quantity is read out, not also written below the page.
  const announcement = page.locator('.cdk-live-announcer-element');
  await expect(announcement).toHaveText('3');
  await expect(announcement).toHaveCSS('clip-path', 'inset(50%)');
  await expect.poll(() => sentCarts(sandbox)).toEqual(['p-1:48 p-5:72']);
  await page.reload();
  await expect(field(zero)).toHaveValue('3');
  await field(zero).fill('0');
  await field(zero).blur();
  await expect.poll(async () => (await sentCarts(sandbox)).at(-1)).toBe('p-1:48');
});

test('a unit is chosen without a request, and ordered under its own id', async ({ page, sandbox }) => {
  await page.goto('/brands/all');
  const pilsner = page.locator('kav-listing-results kav-product').nth(1);
  const unit = pilsner.getByRole('combobox', { name: 'Unit' });
  const choose = async (name: string) => {
    await unit.click();
    await page.getByRole('option', { name }).click();
  };
  await unit.click();
  await expect(page.getByRole('option')).toHaveText(['Crate', 'Layer', 'Pallet']);
  await page.keyboard.press('Escape');
  const price = pilsner.locator('.price__new');
  await expect(price).toHaveText(/^\s*389,00/);
  await choose('Pallet');
  await expect(price).toHaveText(/14\s782,00/);
  await expect(pilsner).toContainText('Pallet of 40');
  expect(await sentCarts(sandbox)).toEqual([]);

  await plus(pilsner).click();
  await expect.poll(() => sentCarts(sandbox)).toEqual(['p-1:48 p-2-pal:20']);
  await plus(pilsner).click();
  await expect(field(pilsner)).toHaveValue('2');
  await expect.poll(async () => (await sentCarts(sandbox)).at(-1)).toBe('p-1:48 p-2-pal:40');
  await choose('Crate');
  await expect(field(pilsner)).toHaveValue('0');
});

test('an email and a star hold only what the server has taken', async ({ page, sandbox }) => {
  await page.goto('/brands/all');
  const lemon = listed(page, 'Pomba Bitter Lemon');
  const subscriptions = 'catalog/back-in-stock-subscriptions';
  await sandbox.answer(subscriptions, { status: 500 });
  const ask = lemon.getByRole('button', { name: 'Email me' });
  await ask.click();
  await expect.poll(async () => (await sandbox.requests(subscriptions)).length).toBe(1);
  await expect(ask).toBeEnabled();
  await ask.click();
  const notice = page.getByRole('dialog', { name: 'We’ll email you' });
  await notice.getByRole('button', { name: 'Done' }).click();
  await expect(notice).toBeHidden();
  await expect(page).toHaveURL('/brands/all');
  const sent = lemon.getByRole('button', { name: 'Email set' });
  await expect(sent).toBeDisabled();
  await page.reload();
  await expect(sent).toBeDisabled();
  expect((await sandbox.requests(subscriptions)).map(({ body }) => body)).toEqual([
    { productId: 'p-21', quantity: 0 },
    { productId: 'p-21', quantity: 0 },
  ]);

  const star = lemon.getByRole('button', { name: 'Favourite' });
  for (const refusal of [{ body: { succeeded: false } }, { status: 500 }]) {
    await sandbox.hold('catalog/product/favorite/add-or-delete', { status: 200, ...refusal });
    await star.click();
    await expect(star).toHaveAttribute('aria-pressed', 'true');
    await sandbox.release();
    await expect(star).toHaveAttribute('aria-pressed', 'false');
  }
  await star.click();
  await expect.poll(async () => (await sandbox.requests('catalog/product/favorite/*')).length).toBe(3);
  await page.reload();
  await expect(star).toHaveAttribute('aria-pressed', 'true');
});

test('the details of a product run nothing of it, and order with the list behind them', async ({
  page,
  noSeriousViolations,
}) => {
  await page.goto('/brands/all');
  const details = page.getByRole('dialog');
  await page.getByRole('button', { name: 'Saltmark Lager', exact: true }).click();
  await expect(details).toContainText('549,00');
  await noSeriousViolations();
  await page.keyboard.press('Escape');
  await page.getByRole('combobox', { name: 'Search products' }).fill('Saltmark Amber');
  await page.keyboard.press('Enter');
  const amber = listed(page, 'Saltmark Amber');
  await amber.getByRole('button', { name: 'Saltmark Amber', exact: true }).click();
  await expect(details).toContainText('Malty, unfiltered.');
  await plus(details).click();
  await expect(field(details)).toHaveValue('1');
  await expect(field(amber)).toHaveValue('1');
  const [sheet] = await Promise.all([
    page.waitForEvent('download'),
    details.getByRole('button', { name: 'Download product sheet' }).click(),
  ]);
  expect(sheet.suggestedFilename()).toBe('SKU30.pdf');
  expect(await page.title()).not.toBe('hacked');

  const picture = details.getByRole('button', { name: 'Enlarge the picture' }).first();
  await picture.click();
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await picture.press('Enter');
  await expect(page.getByRole('dialog')).toHaveCount(2);
  await page.keyboard.press('Escape');
  await expect(picture).toBeFocused();
  // Its three pictures stand side by side, but not beyond the edge of a phone.
  await page.setViewportSize({ width: 375, height: 800 });
  await expect(picture).toBeInViewport({ ratio: 1 });
  await page.setViewportSize({ width: 990, height: 800 });
  await picture.click();
  await expect(page.getByRole('dialog')).toHaveCount(2);
});
