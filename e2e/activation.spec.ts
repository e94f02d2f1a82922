import type { Page } from '@playwright/test';
import { expect, leaveAccount, sendPassword, test, typeCode } from './fixtures.ts';

const alert = (page: Page) => page.getByRole('alert');
const done = (page: Page) => page.getByRole('button', { name: 'Done' });
const link = (token: string, expirationDate = '2099-01-01T00:00:00Z') =>
  `/account/activate?userId=u-dora&username=dora&token=${token}&expirationDate=${expirationDate}`;

async function choosePassword(page: Page, password: string): Promise<void> {
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByLabel('Confirm password').fill(password);
}

test('a link activates an account and signs its user in', async ({ page, sandbox, noSeriousViolations }) => {
  await sandbox.answer('security/validate-activation-token', { status: 500 });
  await page.goto(link('activate-dora'));
  await expect(alert(page)).toBeVisible();
  await page.reload();
  await expect(page).toHaveURL('/account/activate');

  await choosePassword(page, 'Fresh beer 7');
  await done(page).click();
  await expect(alert(page)).toContainText('You must accept these Terms & Conditions');
  await expect(page.getByRole('checkbox')).toHaveAccessibleDescription(/^You must accept/);
  await noSeriousViolations();
  expect(await sandbox.requests('security/activate')).toEqual([]);

  await page.getByRole('button', { name: 'Terms & Conditions' }).click();
  const terms = page.getByRole('dialog').first();
  await expect(terms.getByRole('button', { name: 'Accept' })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(2);
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await terms.getByRole('button', { name: 'Accept' }).click();
  await expect(page.getByRole('checkbox')).toBeChecked();

  await done(page).dblclick();
  await expect(page).toHaveURL('/home');
  expect((await sandbox.requests('security/activate')).map(({ body }) => body)).toEqual([
    {
      userId: 'u-dora',
      token: 'activate-dora',
      newPassword: 'Fresh beer 7',
      preferredLanguageCode: 'en-US',
      isSms: false,
      fastOnboardingRequest: false,
    },
  ]);
  // The sign-in form will offer it.
  expect(await page.evaluate(() => localStorage['username'])).toBe('dora');
});

for (const [road, loss, text] of [
  ['answered', {}, 'Your password is set'],
  ['done without an answer', { drop: 'answer' }, 'has been used already'],
] as const) {
  test(`an activation that was ${road} says so where the sign-in fails, and the form forgets the last user`, async ({
    page,
    sandbox,
  }) => {
    await leaveAccount(page, sandbox, 'customer');
    await page.goto(link('activate-dora'));
    await choosePassword(page, 'Fresh beer 7');
    await page.getByRole('checkbox').check({ force: true });
    await sandbox.answer('security/activate', loss);
    await sandbox.answer('security/tokens', { status: 503, times: 9 });
    await done(page).click();
    await expect(page).toHaveURL('/account/sign-in');
    await expect(page.getByText(text)).toBeVisible();
    await expect(page.getByLabel('Username')).toHaveValue('dora');
    await expect(page.getByLabel('Password', { exact: true })).toHaveValue('');
  });
}

test('a link leads to its page, though the last session in the browser turns out to be over', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  await sandbox.control('POST tokens', { expire: 'all' });
  await page.goto(link('activate-dora'));
  await choosePassword(page, 'Fresh beer 7');
  await page.getByRole('checkbox').check({ force: true });
  await done(page).click();
  await expect(page).toHaveURL('/home');
});

test('a link that is too old brings a new one', async ({ page, sandbox, noSeriousViolations }) => {
  await page.goto(link('activate-dora', '2020-01-01T00:00:00Z'));
  await expect(alert(page)).toHaveText('Account activation link is expired');
  await noSeriousViolations();
  await page.getByRole('button', { name: 'Resend' }).click();
  await expect(page.getByRole('heading', { name: 'Your Activation Link is on the way!' })).toBeVisible();
  expect((await sandbox.requests('security/invitation')).map(({ body }) => body)).toEqual([
    { userId: 'u-dora' },
  ]);
});

test('an account that is active already leads to its own sign-in', async ({ page, sandbox }) => {
  await leaveAccount(page, sandbox, 'customer');
  for (const [name, password] of [
    ['customer', 'Passw0rd!'],
    ['anna', ''],
  ] as const) {
    await page.goto(
      `/account/activate?userId=u-${name}&username=${name}&token=old&expirationDate=2099-01-01`,
    );
    await expect(alert(page)).toHaveText('This account is already activated');
    await expect(page.getByLabel('Username')).toHaveValue(name);
    await expect(page.getByLabel('Password', { exact: true })).toHaveValue(password);
  }
  await expect(page.getByText('your session had run out')).toBeHidden();
});

test('a code from the phone activates an account too', async ({ page, sandbox, noSeriousViolations }) => {
  await sandbox.control('PATCH features', { SmsActivateAccount: true });
  await page.goto('/account/activate/sms?userName=dora');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('we sent to your phone')).toBeVisible();
  await noSeriousViolations();
  await typeCode(page, '123456');
  await page.getByRole('button', { name: 'Next' }).click();
  await choosePassword(page, 'Fresh beer 7');
  await page.getByRole('checkbox').check({ force: true });
  await done(page).click();
  await expect(page).toHaveURL('/home');
  expect((await sandbox.requests('security/activate'))[0]?.body).toMatchObject({ isSms: true });
});

test('a new user of an outlet sets the first password, on a device where somebody else is signed in', async ({
  page,
  signIn,
  noSeriousViolations,
}) => {
  await signIn('customer-one');
  await page.goto('/child-contact-registration/request-1');
  const signOut = page.getByRole('button', { name: 'Sign out and go on' });
  await expect(signOut).toBeVisible();
  // The token of the invitation stands in no address.
  await expect(page).toHaveURL('/account/reset-password');
  await signOut.click();
  await choosePassword(page, 'Fresh beer 7');
  await done(page).click();
  await expect(page.getByRole('heading', { name: 'Congratulations' })).toBeVisible();
  await noSeriousViolations();
  await page.getByRole('link', { name: 'Login now' }).click();
  await expect(page).toHaveURL('/account/sign-in');
});

test('a bad connection keeps no new user out', async ({ page, sandbox }) => {
  await sandbox.answer('child-contacts/*', { drop: true, times: 9 });
  await page.goto('/child-contact-registration/request-1');
  const tryAgain = page.getByRole('button', { name: 'Try again' });
  await expect(tryAgain).toBeVisible();
  await sandbox.control('DELETE answers');
  await tryAgain.click();
  await choosePassword(page, 'Fresh beer 7');
  await sandbox.answer('child-contacts/*', { drop: 'answer', times: 9 });
  await done(page).click();
  await expect(alert(page)).toContainText('We cannot reach the server');
  await sandbox.control('DELETE answers');
  await done(page).click();
  await expect(page).toHaveURL('/account/sign-in');
  await expect(alert(page)).toContainText('If you have just chosen a password, log in with it');
  await sendPassword(page, 'child-contact', 'Fresh beer 7');
  await expect(page).toHaveURL('/home');
});

for (const [request, text] of [
  ['request-used', 'your account has already been activated'],
  ['request-expired', 'This invitation has run out'],
  ['unknown', 'did not work'],
] as const) {
  test(`the link of a child contact says what is wrong, and signs nobody out: ${request}`, async ({
    page,
    sandbox,
    signIn,
  }) => {
    await signIn('customer-one');
    await page.goto(`/child-contact-registration/${request}`);
    await expect(page.getByText(text)).toBeVisible();
    await expect(page).toHaveURL('/child-contact-registration');
    expect(await sandbox.requests('security/sign-out')).toEqual([]);
    await expect(page.getByRole('link', { name: 'Back to Login' })).toBeVisible();
  });
}
