/*
 * Walks a signed-in customer from the first page of the rewards to the rules, the points history
 * and the vouchers, going back to the first page between them. The depot cookie is read before and
 * after the walk, and has to be the same.
 */
import { expect, test } from './fixtures.ts';

test.beforeEach(async ({ sandbox, signIn }) => {
  await sandbox.control('PATCH features', {
    GotItIntegration: true,
    LoyaltyProgramBalance: true,
    LoyaltyProgramTiers: true,
  });
  await sandbox.control('PATCH settings', { skipDistributorSelection: true });
  await signIn('customer-one');
});

test('the first page of the rewards leads to rules, history and vouchers, and leaves the cart where it is', async ({
  context,
  noSeriousViolations,
  page,
}) => {
  const depot = async () =>
    (await context.cookies()).find(({ name }) => name === 'KAV-Current-Fulfillment-Center')?.value;
  await page.goto('/home');
  await expect(page.getByRole('heading', { name: 'Popular with bars near you' })).toBeVisible();
  // The heading is awaited first, so that the home page is there before its cookie is noted.
  const before = await depot();
  await page.goto('/rewards');
  await expect(page.getByText('more points by')).toBeVisible();
  await noSeriousViolations();

  await page.getByRole('link', { name: 'How it works' }).click();
  await page.getByText('How do I earn points?').click();
  await expect(page.getByText('Ten crates make a hundred points.')).toBeVisible();
  await noSeriousViolations();
  await page.getByRole('button', { name: 'Back', exact: true }).click();

  await page.getByRole('link', { name: 'Points history' }).click();
  await page.getByRole('button', { name: 'See the order' }).click();
  const order = page.getByRole('dialog');
  await expect(order).toContainText('CO1095');
  // The order's number was awaited above. Without that, a dialog that is still empty would pass
  // for one without the button.
  await expect(order.getByRole('button', { name: 'Order again' })).toHaveCount(0);
  await page.keyboard.press('Escape');
  await noSeriousViolations();
  await page.getByRole('button', { name: 'Back', exact: true }).click();

  await page.getByRole('link', { name: 'Vouchers' }).click();
  const terms = page.getByRole('button', { name: 'Terms' });
  // Waiting for the second button also makes sure that the vouchers are listed before the
  // accessibility check looks at them.
  await expect(terms.nth(1)).toBeDisabled();
  await noSeriousViolations();
  await terms.first().click();
  await expect(page.getByRole('dialog')).toContainText('Not paid out in cash');
  await page.getByRole('button', { name: 'Back to the vouchers' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.getByRole('button', { name: 'Used' }).click();
  // A list with one pattern demands exactly one voucher, so the unused ones must be gone from
  // view.
  await expect(page.locator('.voucher')).toHaveText([/100,00/]);
  expect(await depot()).toBe(before);
});
