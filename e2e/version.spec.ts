import { expect, test } from './fixtures.ts';

test('the version page names client, server and release', async ({
  page,
  sandbox,
  signIn,
  noSeriousViolations,
}) => {
  await sandbox.control('PATCH settings', { storefrontVersion: '9.8.7' });
  await signIn('customer');
  await page.goto('/version');
  await expect(page.getByText('Theme version: 1.11.10')).toBeVisible();
  await expect(page.getByText('Storefront version: 9.8.7')).toBeVisible();
  await expect(page.getByText(/Release: \W?CZ 20\d\d-\d\d-\d\d \d\d:\d\d/)).toBeVisible();
  await noSeriousViolations();
});
