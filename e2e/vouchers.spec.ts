import { expect, test } from './fixtures.ts';

test('coupons come five at a time, and a refused one costs neither the good one nor a word too many', async ({
  noSeriousViolations,
  page,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH features', { Coupons: true, EnableViewAllCoupons: true });
  await signIn('customer-one');
  await page.goto('/vouchers');
  const cards = page.locator('kav-voucher');
  const more = page.getByRole('button', { name: 'Show more' });
  await expect(cards).toHaveCount(5);
  await more.dblclick();
  await expect(cards).toHaveCount(10);
  await more.click();
  await expect(cards).toHaveCount(12);
  await expect(more).toHaveCount(0);
  expect((await sandbox.requests('marketing/coupons')).map(({ body }) => body)).toEqual([
    { pageSize: 5, pageNumber: 0 },
    { pageSize: 5, pageNumber: 1 },
    { pageSize: 5, pageNumber: 2 },
  ]);
  await noSeriousViolations();

  const card = (code: string) => cards.filter({ hasText: code });
  const dialog = page.getByRole('dialog');
  await card('TENOFF').getByRole('button').click();
  await expect(dialog).toContainText('TENOFF lowers the price');
  await page.keyboard.press('Escape');
  await expect(card('TENOFF').getByRole('button', { name: 'In use' })).toBeDisabled();

  await card('TERRACE').getByRole('button').click();
  await expect(dialog).toContainText(/For orders of 100\s000\sKč and more/);
  await expect
    .poll(async () =>
      (await sandbox.requests('cart/coupons/*')).map(({ method, path }) => [method, path.slice(-7)]),
    )
    .toEqual([
      ['PUT', '/TENOFF'],
      ['PUT', 'TERRACE'],
      ['DELETE', 'TERRACE'],
      ['PUT', '/TENOFF'],
    ]);
  await dialog.getByRole('button', { name: 'Choose another one' }).click();
  await expect(dialog).toHaveCount(0);
  await expect(card('TENOFF').getByRole('button', { name: 'In use' })).toBeVisible();

  await sandbox.answer('cart/coupons/WELCOME', { method: 'PUT', status: 500 });
  await card('WELCOME').getByRole('button').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(dialog).toHaveCount(0);

  // The server has taken the coupon, and only its answer is lost.
  await sandbox.answer('cart/coupons/WELCOME', { method: 'PUT', status: 504, isDone: true });
  await card('WELCOME').getByRole('button').click();
  await expect(dialog).toContainText('WELCOME takes the place of TENOFF');
  await expect(page.getByRole('alert')).toHaveCount(0);
  await dialog.getByRole('button', { name: 'To my basket' }).click();
  await expect(page).toHaveURL('/cart');
});
