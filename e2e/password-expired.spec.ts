/*
 * Checks the ways out of an expired password: with a code for somebody who is not signed in, with
 * a token for somebody who is. In the first case the sign-in form itself brings up the dialog. In
 * the second the expiry is met by a running session, through an answer with status 409 that the
 * test arranges. Failures on the way have to leave the user somewhere he can go on from.
 */
import type { Page } from '@playwright/test';
import type { Cart } from '#app/api/carts/types';
import { expect, sendPassword, test } from './fixtures.ts';

/**
 * Goes through the form and does not wait for a session, as the expired password prevents one.
 * Tests that take signIn from the fixtures use that one instead, as the parameter hides this
 * function.
 */
const signIn = async (page: Page, userName: string) => {
  await page.goto('/account/sign-in');
  await sendPassword(page, userName);
};

test('an expired password is renewed with a code, which needs no more than the keyboard', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  // The spaces are typed on purpose: the address and the request below carry the name without
  // them.
  await signIn(page, ' password-expired ');
  const dialog = page.getByRole('dialog', { name: 'Your password has expired' });
  await expect(dialog).toBeVisible();
  await noSeriousViolations();

  await page.keyboard.press('Escape');
  await expect(dialog).toBeHidden();
  expect(page.url()).toContain('/account/sign-in');
  // Closing the dialog must have kept what was typed, so that Enter alone is enough to send it
  // again.
  await page.locator('input[type=password]').press('Enter');
  await expect(dialog).toBeVisible();
  // A single Tab has to reach the button, so the focus must have moved into the dialog when it
  // opened.
  await page.keyboard.press('Tab');
  await expect(dialog.getByRole('button', { name: 'Change password' })).toBeFocused();
  await page.keyboard.press('Enter');
  await page.waitForURL(
    '**/account/forgot-password/otp-verification?userName=password-expired&OTPGenerationAttemptsLeft=2&pageName=password-reset',
  );
  await expect(dialog).toBeHidden();
  const [request] = await sandbox.requests('security/forgot-password');
  expect(request?.body).toEqual({ userName: 'password-expired', retrieveUserInfo: false });
});

const lost = /We cannot reach the server/;

test('a code that cannot be sent leaves the form, and says why', async ({ page, sandbox }) => {
  // Nine times, so that a repeated attempt meets the same failure.
  await sandbox.answer('security/forgot-password', { drop: true, times: 9 });
  await signIn(page, 'password-expired');
  await page.getByRole('dialog').getByRole('button', { name: 'Change password' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(page.getByRole('alert')).toHaveText(lost);
  await expect(page.locator('input[type=password]')).toBeVisible();
});

test('a signed-in user gets to the new password with a token', async ({ page, sandbox, signIn }) => {
  await signIn('customer');
  // Held until the page stands, so that the news of the expiry meets a user who is already at
  // work.
  await sandbox.hold('cms/images', { status: 409 });
  await page.goto('/version');
  await expect(page.getByText('Storefront version')).toBeVisible();
  await sandbox.release();
  // Holds for one request: the first click fails, and the second, on the same button, gets
  // through.
  await sandbox.answer('security/reset-password-token', { status: 503 });
  const changePassword = page.getByRole('button', { name: 'Change password' });
  await changePassword.click();
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText(lost);
  await changePassword.click();
  await expect(page).toHaveURL('/account/reset-password');
  await expect(page.getByLabel('Confirm password')).toBeVisible();
  expect(await page.evaluate(() => localStorage['bearer_token'])).toBeUndefined();
});

test('a crate added in the moment when the password expires is in the cart after the next sign-in', async ({
  page,
  sandbox,
  signIn,
}) => {
  const call = await sandbox.caller('customer');
  // Asks the server past the page, so it tells what is really saved and not what the page
  // displays.
  const quantity = async () => (await call<Cart>('GET cart')).items[0]?.quantity;
  await signIn('customer');
  await page.goto('/cart');
  // Refuses every attempt to save the crate until the answers are deleted below.
  await sandbox.answer('cart/items', { status: 409, times: 99 });
  await page.getByRole('button', { name: 'One more' }).first().click();
  await page.getByRole('button', { name: 'Change password' }).click();
  await expect(page).toHaveURL('/account/reset-password');
  expect(await quantity()).toBe(48);
  await sandbox.control('DELETE answers');
  await page.goto('/account/sign-in');
  await sendPassword(page, 'customer');
  // 48 and one crate of 24 make 72. Polled, because the page sends the kept change some time after
  // the sign-in.
  await expect.poll(quantity).toBe(72);
});
