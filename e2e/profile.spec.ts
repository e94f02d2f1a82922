import type { Page } from '@playwright/test';
import { expect, lookAround, sendPassword, test, typeCode } from './fixtures.ts';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const currentPassword = (page: Page) => page.getByLabel('Please enter your current password');
const firstBox = (page: Page) => page.getByLabel('Digit 1 of 6');

async function proveOldPassword(page: Page): Promise<void> {
  await currentPassword(page).fill('Passw0rd!');
  await button(page, 'Continue').click();
}

test('the old password and a code allow a new password', async ({
  page,
  sandbox,
  signIn,
  noSeriousViolations,
}) => {
  await sandbox.control('PATCH features', { EmailResetPassword: true });
  await signIn('anna');
  await page.goto('/profile?section=ACCOUNT');
  await currentPassword(page).fill('wrong');
  await button(page, 'Continue').click();
  await expect(page.getByText('Incorrect password')).toBeVisible();
  await expect(button(page, 'Continue')).toBeDisabled();
  const checks = await sandbox.requests('account/password');
  expect(checks.map(({ body }) => body)).toEqual([
    { oldPassword: 'wrong', newPassword: ' ', newPasswordConfirmation: ' ' },
  ]);

  await proveOldPassword(page);
  await expect(page.getByText(/Email to .*an\*{8}@ex\*{10}/)).toBeVisible();
  await page.getByText(/Send SMS to .*\*{11}89/).click();
  await noSeriousViolations();
  await button(page, 'Send code').click();
  await expect(firstBox(page)).toBeFocused();
  expect(await sandbox.requests('account/password')).toHaveLength(3);
  const [sent] = await sandbox.requests('security/forgot-password');
  expect(sent?.body).toEqual({
    userName: 'anna',
    retrieveUserInfo: false,
    phoneNumber: '+420123456789',
    emailId: ' ',
  });

  await typeCode(page, '111111');
  await button(page, 'Next').click();
  await expect(page.getByRole('alert')).toContainText('You have 3 attempts left');
  await expect(firstBox(page)).toHaveValue('');
  await typeCode(page, '123456');
  await button(page, 'Next').click();
  await lookAround(button(page, 'Save'));
  const save = async (password: string) => {
    await page.getByLabel('New password', { exact: true }).fill(password);
    await page.getByLabel('Confirm new password').fill(password);
    await button(page, 'Save').click();
  };
  await save('Passw0rd!');
  await expect(page.getByRole('alert')).toContainText('You cannot reuse any of your last 5 passwords.');
  await save('Fresh beer 7');
  await button(page, 'Back to home page').click();
  await expect(page).toHaveURL('/home');

  await page.getByRole('button', { name: 'Settings' }).click();
  await button(page, 'Sign out').click();
  await sendPassword(page, 'anna');
  await expect(page.getByRole('alert')).toContainText('Username or password is incorrect');
  await sendPassword(page, 'anna', 'Fresh beer 7');
  await expect(page).toHaveURL('/home');
});

test('who has asked for too many codes waits, and stays where he has gone meanwhile', async ({
  page,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH state', { codeLimits: { sends: 1, waitSeconds: 600 } });
  await page.clock.install();
  await signIn('anna');
  const askForCode = async () => {
    await page.goto('/profile?section=account');
    await proveOldPassword(page);
    await button(page, 'Send code').click();
  };
  await askForCode();
  await expect(firstBox(page)).toBeVisible();
  await askForCode();
  await expect(page.getByText('Please try again in 10 minutes')).toBeVisible();
  await expect(currentPassword(page)).toBeHidden();
  await page.getByRole('link', { name: /basket/i }).click();
  await expect(page).toHaveURL('/cart');
  await page.clock.runFor('11:00');
  await expect(page).toHaveURL('/cart');
});

test('a new phone number holds once its code is typed', async ({
  page,
  sandbox,
  signIn,
  noSeriousViolations,
}) => {
  await sandbox.control('PATCH settings', { phoneNumberFormats: ['+420|9', '+421|9'] });
  await signIn('anna');
  await page.goto('/profile?section=personal');
  const phone = page.getByLabel('Contact number');
  const save = page.locator('form', { has: phone }).getByRole('button', { name: 'Save' });
  const dialog = page.getByRole('dialog');
  await expect(phone).toHaveValue('+420123456789');
  await expect(save).toBeDisabled();
  await phone.fill('+42077712345');
  await save.click();
  const formats = page.getByText('9 digits after');
  await expect(formats).toBeVisible();
  expect(await formats.innerText()).toMatch(/9 .*\+420.*\n.*9 .*\+421/);
  expect(await sandbox.requests('account/phone')).toEqual([]);
  await noSeriousViolations();

  await phone.fill('+420 777 999 888');
  await save.click();
  await expect(dialog).toContainText('+420777999888');
  await expect(dialog.getByLabel('Verification code')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(dialog).toBeHidden();
  await save.click();
  await dialog.getByLabel('Verification code').fill('1111');
  await button(page, 'Confirm').click();
  await expect(dialog).toContainText('This code is not right');
  await noSeriousViolations();
  await dialog.getByLabel('Verification code').fill('123456');
  // The code serves once, and a gateway gives up while the server goes on.
  await sandbox.answer('account/phone', { status: 504, isDone: true });
  await button(page, 'Confirm').click();
  await expect(dialog).toBeHidden();
  await expect(save).toBeDisabled();
  expect((await sandbox.requests('account/phone')).map(({ body }) => body)).toEqual([
    { newPhoneNumber: '+420777999888' },
    { newPhoneNumber: '+420777999888' },
    { newPhoneNumber: '+420777999888', token: '1111' },
    { newPhoneNumber: '+420777999888', token: '123456' },
  ]);

  await page.getByRole('link', { name: 'My orders' }).click();
  await expect(page).toHaveURL('/orders');
  await page.goBack();
  await expect(phone).toHaveValue('+420777999888');
  await page.reload();
  await expect(phone).toHaveValue('+420777999888');
});

test('a message to the brewer can be sent again after a failure, and a deletion only when it is meant', async ({
  page,
  sandbox,
  signIn,
  noSeriousViolations,
}) => {
  await sandbox.answer('feedback/topics', { status: 500 });
  await signIn('anna');
  await page.goto('/feedback');
  await button(page, 'Try again').click();
  const choose = async (subject: string) => {
    await page.getByRole('combobox', { name: 'Subject' }).click();
    await page.getByRole('option', { name: subject }).click();
  };
  const send = button(page, 'Send');
  await choose('Delivery');
  await expect(send).toBeDisabled();
  await page.getByLabel('Your message').fill('The truck was late.');
  await noSeriousViolations();
  await sandbox.answer('feedback/message', { status: 500 });
  await send.click();
  await expect(page.getByRole('alert')).toBeVisible();
  await sandbox.hold('feedback/message');
  await send.click();
  await expect(page.locator('kav-contact').getByRole('status')).toBeVisible();
  // The page can be used while a message is on its way.
  await expect(page.locator('kav-waiting-glass')).toHaveCount(0);
  await sandbox.release();
  await expect(page.getByText('Thank you for your message!')).toBeVisible();
  await button(page, 'Send another message').click();

  await choose('Delete my account');
  await send.click();
  await button(page, 'Keep my account').click();
  await send.click();
  await button(page, 'Ask for the deletion').click();
  await expect(page.getByText('Thank you for your message!')).toBeVisible();
  const late = { topic: 'Delivery', message: 'The truck was late.', deleteAccount: false };
  expect((await sandbox.requests('feedback/message')).map(({ body }) => body)).toEqual([
    late,
    late,
    { topic: 'Delete my account', message: null, deleteAccount: true },
  ]);
});

test('what did not load is not shown as off or as none, and can be asked for again', async ({
  page,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH features', { EnableOpenInvoice: true });
  await signIn('anna');
  await sandbox.answer('open-items/open-invoice-count', { status: 500 });
  await page.goto('/profile?section=open-invoices');
  const tryAgain = button(page, 'Try again');
  await expect(tryAgain).toBeVisible();
  await expect(page.getByText('0 items')).toHaveCount(0);
  await tryAgain.click();
  await expect(page.getByText(/^\d+ items$/)).toBeVisible();

  await sandbox.answer('account/settings', { status: 500, times: 9 });
  await page.goto('/profile?section=notifications');
  await expect(tryAgain).toBeVisible();
  await expect(page.getByRole('switch')).toHaveCount(0);
  await sandbox.control('DELETE answers');
  await tryAgain.click();
  await expect(page.getByRole('switch', { name: 'Email' })).toBeVisible();
});

test('one section stands open, and a switch that cannot be saved goes back', async ({
  page,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH features', { EnableOpenInvoice: true });
  await signIn('anna');
  await page.goto('/profile?section=kegs-in-outlet');
  const sections = page.locator('h2 > button[aria-expanded]');
  await expect(sections).toHaveCount(5);
  const open = page.locator('h2 > button[aria-expanded=true]');
  await expect(open).toHaveCount(0);
  await button(page, 'Language').click();
  await expect(open).toHaveText('Language');

  await button(page, 'Settings').click();
  await page.getByRole('link', { name: 'Notifications' }).click();
  await expect(open).toHaveText('Notifications');
  // A menu entry that is chosen again opens what was folded meanwhile.
  await button(page, 'Notifications').click();
  await expect(open).toHaveCount(0);
  await button(page, 'Settings').click();
  await page.getByRole('link', { name: 'Notifications' }).click();
  await expect(open).toHaveText('Notifications');
  const email = page.getByRole('switch', { name: 'Email' });
  const isOn = await email.isChecked();
  await sandbox.answer('account/settings', { status: 500 });
  await email.click();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(email).toBeChecked({ checked: isOn });
  await email.click();
  await page.reload();
  await expect(email).toBeChecked({ checked: !isOn });

  await button(page, 'Open invoices').click();
  await button(page, 'Go to open items').click();
  await expect(page).toHaveURL('/open-invoices-history');
});

test('visitors read the cookie policy, also one that came late', async ({ page, sandbox }) => {
  await sandbox.answer('legal-agreements/cookie-policy/*', { status: 500, times: 9 });
  await page.goto('/cookie-policy');
  await expect(button(page, 'Try again')).toBeVisible();
  await sandbox.control('DELETE answers');
  await button(page, 'Try again').click();
  await expect(page.getByText('Cookies remember your depot and your language.')).toBeVisible();
});
