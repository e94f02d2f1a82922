import { expect, test } from './fixtures.ts';

test('tabs work for one outlet, and end with one session', async ({ page, context, signIn }) => {
  await signIn('customer');
  await page.goto('/orders');
  const other = await context.newPage();
  await other.goto('/orders');
  await expect(other.getByRole('banner')).toContainText('Bar One');

  await page
    .getByRole('banner')
    .getByRole('button', { name: /Bar One/ })
    .click();
  await page.getByRole('button', { name: /Bar Two/ }).click();
  await expect(other.getByRole('banner')).toContainText('Bar Two');
  await expect(other).toHaveURL('/home');

  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect(other).toHaveURL('/account/sign-in');
});

test('a link that signs another user in takes the other tabs along', async ({ page, context, signIn }) => {
  await signIn('customer-one');
  await page.goto('/orders');
  await expect(page.getByRole('banner')).toContainText('Bar One');
  const other = await context.newPage();
  await other.goto('/external-authentication?token=outside-customer');
  await expect(other).toHaveURL('/promotions');
  // Back at the start, since the page may have shown what is none of the new user's business.
  await expect(page).toHaveURL('/home');
  await expect(page.getByRole('banner')).toContainText('Bar One');
});
