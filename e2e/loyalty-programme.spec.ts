import { expect, test } from './fixtures.ts';

test('of two phases that are picked the last one shows, whichever answer comes first', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer-one');
  await sandbox.answer('tlp/statistics', { delay: 1500 });
  await page.goto('/performance/tlp/history');
  const phase = page.getByRole('combobox', { name: 'Phase' });
  await phase.click();
  await page.getByRole('option', { name: 'Phase 2 (Jul – Sep, 2025)' }).click();
  const tabs = page.getByRole('tab');
  await expect(tabs).toHaveText([/Sales/, /Incentive/]);
  await page.waitForTimeout(1700);
  await expect(tabs).toHaveText([/Sales/, /Incentive/]);
  await expect(page.getByText('of your target')).toBeHidden();
  const asked = await sandbox.requests('tlp/statistics');
  expect(asked.map(({ body }) => body)).toEqual([{ programId: 'p3' }, { programId: 'p2' }]);
});

test('the running phase tells what is reached, and what is sold of each brand', async ({
  page,
  signIn,
  noSeriousViolations,
}) => {
  await signIn('customer-one');
  await page.goto('/performance/tlp');
  await page.getByRole('link', { name: 'Running now' }).click();
  await expect(page.getByText('You have reached 62,5% of your target')).toBeVisible();
  await expect(page.getByText('Dark 0.5 l')).toBeVisible();
  await page.getByRole('button', { name: 'Amber' }).click();
  await expect(page.getByText('Amber 0.3 l')).toBeVisible();
  await page.getByRole('combobox', { name: 'Sales by brand' }).click();
  await page.getByRole('option', { name: 'December' }).click();
  await expect(page.getByText('Amber 0.5 l')).toBeVisible();
  await noSeriousViolations();
  await page.getByRole('tab', { name: 'Incentive' }).click();
  await expect(page.getByText('Not paid yet')).toBeVisible();
});
