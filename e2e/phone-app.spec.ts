/*
 * Tests the choice of a country in the phone app, with an imitated native side placed on the
 * window, and checks that a plain browser is sent to sign-in instead.
 */
import { expect, test } from './fixtures.ts';

test('the phone app starts with the choice of a country, and goes on with its site', async ({
  page,
  noSeriousViolations,
}) => {
  // Runs before the scripts of the page, which would otherwise start without finding the phone
  // app. Each native event is kept as its list of arguments, so one call becomes one array with a
  // name and its data.
  await page.addInitScript(() => {
    const calls: unknown[] = [];
    Object.assign(window, {
      calls,
      broadcaster: { fireNativeEvent: (...event: unknown[]) => calls.push(event) },
      phoneApp: {
        getPlatform: () => 'ios',
        plugIns: { Device: { getLanguageCode: async () => ({ value: 'cs' }) } },
      },
    });
  });
  // The start page of the phone app comes without a server.
  await page.route('**/storefrontapi/**', (route) => route.abort());
  await page.goto('/');
  await page.getByRole('button', { name: 'Země' }).click();
  await noSeriousViolations();
  await page.getByRole('textbox', { name: 'Hledat zemi' }).fill('ITA');
  await page.getByRole('button', { name: 'Italy' }).click();
  await page.getByRole('button', { name: 'Pokračovat' }).click();
  expect(await page.evaluate(() => (window as unknown as { calls: unknown[] }).calls)).toEqual([
    ['com.brevanto.event.change-country', { url: 'https://italy.example.test/' }],
  ]);
});

test('a browser has no choice of a country', async ({ page }) => {
  await page.goto('/select-country');
  await expect(page).toHaveURL(/sign-in/);
});
