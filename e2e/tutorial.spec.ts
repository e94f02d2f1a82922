import { expect, test } from './fixtures.ts';

test('a tutorial points at the page, is offered once, and comes back from the list', async ({
  page,
  sandbox,
  signIn,
  noSeriousViolations,
}) => {
  await sandbox.control('PATCH features', { ShowZubTutorialButton: true });
  await sandbox.control('PATCH users/customer', { contact: { isTutorialHide: false } });
  await signIn('customer');
  await page.goto('/');
  await expect(page.getByRole('region', { name: 'Home tour' })).toBeVisible();
  await noSeriousViolations();
  await page.getByRole('button', { name: 'Show me' }).click();
  await expect(page.locator('body')).toHaveClass(/demo--logo/);
  await noSeriousViolations();
  await page.getByRole('button', { name: 'Next' }).press('Enter');
  await expect(page.getByRole('dialog', { name: 'Messages' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Done' })).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.locator('body')).not.toHaveClass(/demo/);
  await expect.poll(() => sandbox.requests('security/HideTutorial')).toHaveLength(1);

  await page.reload();
  await expect(page.getByRole('button', { name: 'Tutorials' })).toBeVisible();
  await page.waitForLoadState('networkidle');
  await expect(page.getByText('Home tour')).toBeHidden();
  await page.setViewportSize({ width: 320, height: 640 });
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('navigation').getByRole('button', { name: 'Tutorials' }).click();
  await page.getByRole('button', { name: 'Orders tour' }).click();
  await expect(page).toHaveURL('/orders');
  await expect(page.getByRole('region', { name: 'Orders tour' })).toBeVisible();
});
