/*
 * These tests check which language a visitor sees, by way of the current-language entry in
 * localStorage, the languages the sandbox offers and the files the browser requests. They cover a
 * remembered language, one without texts of its own, a dialect and a failed download.
 */
import { expect, test } from './fixtures.ts';

test('a visitor reads the language of the last visit, from the right where it runs so', async ({ page }) => {
  await page.addInitScript(() => localStorage.setItem('current-language', 'ar-EG'));
  await page.goto('/nothing');
  await expect(page.getByRole('heading')).toHaveText('الصفحة غير موجودة');
  await expect(page.locator('html')).toHaveAttribute('dir', 'rtl');
  // Two links have to be present together, one for the direction and one for the language.
  await expect(page.locator('link[href="/rtl.css"], link[href="/lang.ar.css"]')).toHaveCount(2);
});

test('a language that nobody has written shows in English, and a dialect in its own', async ({
  page,
  sandbox,
}) => {
  const requests: string[] = [];
  page.on('request', (request) => requests.push(request.url()));
  const [german, saudi] = [
    { code: 'de-DE', name: 'Deutsch', isRightToLeft: false },
    { code: 'ar-SA', name: 'العربية', isRightToLeft: true },
  ];
  await sandbox.control('PATCH settings', { availableLanguages: [german, saudi] });
  await page.goto('/account/sign-in');
  await expect(page.getByRole('button', { name: 'Login', exact: true })).toBeVisible();
  // The page is marked as German although its texts, such as Login, are English.
  await expect(page.locator('html')).toHaveAttribute('lang', 'de');
  await page.goto('/nothing');
  await expect(page.getByRole('heading')).toHaveText('Page not found');
  await page.evaluate(() => localStorage.setItem('current-language', 'ar-SA'));
  await page.reload();
  await expect(page.getByRole('heading')).toHaveText('الصفحة غير موجودة');
  // The brewer's own documents may exist in a language that nobody has written.
  const files = requests.filter((url) => !url.includes('/storefrontapi/'));
  // Neither full code may appear in a file request: ar-SA has to be shown from Arabic files under
  // another name, and de-DE must not be asked for at all.
  expect(files.filter((url) => /de-DE|ar-SA/.test(url))).toEqual([]);
});

test('a language whose texts are missing is not taken over, and one in use starts in English', async ({
  page,
}) => {
  await page.goto('/account/sign-in');
  const login = page.getByRole('button', { name: 'Login', exact: true });
  await expect(login).toBeVisible();
  await page.route(/localizations\/cs-CZ/, (route) => route.fulfill({ status: 404 }));
  await page.getByRole('combobox', { name: 'Language' }).click();
  await page.getByRole('option', { name: 'Čeština' }).click();
  await expect(page.getByRole('alert')).toBeVisible();
  const stored = () => page.evaluate(() => localStorage['current-language'] as unknown);
  // The alert is awaited first, because this value is read once and not retried.
  expect(await stored()).toBe('en-US');

  // Writing the entry directly skips the language box and imitates a visitor who chose Czech
  // earlier. The texts still fail to load, yet the choice has to stay stored.
  await page.evaluate(() => (localStorage['current-language'] = 'cs-CZ'));
  await page.goto('/nothing');
  await expect(page.getByRole('heading')).toHaveText('Page not found');
  expect(await stored()).toBe('cs-CZ');
});
