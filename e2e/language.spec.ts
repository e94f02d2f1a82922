import { expect, test } from './fixtures.ts';

test('a visitor reads the language of the last visit, from the right where it runs so', async ({ page }) => {
  await page.addInitScript(() => localStorage.setItem('current-language', 'ar-EG'));
  await page.goto('/nothing');
  await expect(page.getByRole('heading')).toHaveText('الصفحة غير موجودة');
  await expect(page.locator('html')).toHaveAttribute('dir', 'rtl');
  await expect(page.locator('link[href="/rtl.css"], link[href="/lang.ar.css"]')).toHaveCount(2);
});
