/*
 * Searches the performance report for an outlet and then clears the search, comparing the headings
 * with the total shown.
 */
import { expect, test } from './fixtures.ts';

test('a distributor finds an outlet in his report, and comes back to all of them', async ({
  page,
  sandbox,
  signIn,
  noSeriousViolations,
}) => {
  await sandbox.control('PATCH features', { DistributorPerformancePage: true });
  await signIn('distributor');
  await page.goto('/distributor/performance-report');
  const outlets = page.getByRole('heading', { name: /^\[SEM-/ });
  await expect(outlets.first()).toBeVisible();
  await noSeriousViolations();
  const search = page.getByPlaceholder('Search outlet');
  await search.fill('castle');
  // The search is sent with Enter here and with the button below, so both ways are covered.
  await search.press('Enter');
  await expect(outlets).toHaveCount(5);
  await expect(page.getByText('Outlets: 5')).toBeVisible();
  await search.clear();
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  await expect(page.getByText('Outlets: 45')).toBeVisible();
});
