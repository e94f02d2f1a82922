/*
 * These tests cover the pages of the loyalty programme: picking a phase, reading its months and
 * brands, and keeping those choices when the figures are renewed. Requests recorded by the sandbox
 * show what the page asked for, while a delayed answer and a faked clock bring about timing that
 * would otherwise be left to chance.
 */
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
  // 1700 ms outlasts the delay of 1500 ms, so the repeated check would notice a late answer for
  // the first phase replacing the one picked.
  await page.waitForTimeout(1700);
  await expect(tabs).toHaveText([/Sales/, /Incentive/]);
  await expect(page.getByText('of your target')).toBeHidden();
  const asked = await sandbox.requests('tlp/statistics');
  // Opening the page asks for p3 and the pick asks for p2; without both requests there would be no
  // race to test.
  expect(asked.map(({ body }) => body)).toEqual([{ programId: 'p3' }, { programId: 'p2' }]);
});

test('a phase without months still names those of what each brand has brought', async ({ page, signIn }) => {
  await signIn('customer-one');
  await page.goto('/performance/tlp/history');
  const brands = page.locator('kav-tlp-brand-focus-list');
  await expect(brands).not.toContainText('2026');
  await page.getByRole('tab', { name: 'Incentive' }).click();
  // The s flag lets the dots run across line breaks, and the pattern also fixes the order:
  // November with its amount before December.
  await expect(brands).toContainText(/Nov, 2026.*200,00.*Dec, 2026.*300,00/s);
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

test('renewed figures keep the phase, the month and the brand that were chosen, and another phase begins anew', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer-one');
  // The clock has to be installed before the page opens, so that the page's timers are the faked
  // ones which runFor can fire.
  await page.clock.install();
  await page.goto('/performance/tlp/history');
  const phase = page.getByRole('combobox', { name: 'Phase' });
  const month = page.getByRole('combobox', { name: 'Sales by brand' });
  const choosePhase = async (name: string) => {
    await phase.click();
    await page.getByRole('option', { name }).click();
  };
  await choosePhase('Phase 2 (Jul – Sep, 2025)');
  await expect(phase).toContainText('Phase 2');
  await month.click();
  await page.getByRole('option', { name: 'December' }).click();
  // '11:00' means eleven minutes, which pass without real waiting while the timers due in them
  // fire.
  await page.clock.runFor('11:00');
  // Opening the page and choosing Phase 2 account for two requests, so a third shows that the
  // figures were renewed.
  await expect.poll(async () => (await sandbox.requests('tlp/statistics')).length).toBeGreaterThan(2);
  await expect(phase).toContainText('Phase 2');
  await expect(month).toContainText('December');
  // Going to another phase and back has to drop the chosen December, and the month is November
  // again. A renewal alone must not do that.
  await choosePhase('Phase 1');
  await expect(month).toBeHidden();
  await choosePhase('Phase 2');
  await expect(month).toContainText('November');

  await page.goto('/performance/tlp/on-going');
  await month.click();
  await page.getByRole('option', { name: 'December' }).click();
  const brand = page.getByRole('button', { name: 'Amber' });
  await brand.click();
  // The record is emptied so that a single request found afterwards can only stem from the
  // renewal, not from opening the page.
  await sandbox.control('DELETE requests');
  await page.clock.runFor('11:00');
  await expect.poll(async () => (await sandbox.requests('tlp/*')).length).toBeGreaterThan(0);
  await expect(month).toContainText('December');
  await expect(brand).toHaveAttribute('aria-pressed', 'true');
});
