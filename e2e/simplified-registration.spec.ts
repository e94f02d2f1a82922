/*
 * Takes a new customer from the form over the code in a message to a password, and on to the home
 * page. The helpers each do one step and rely on the page standing at that step: signUp ends at
 * the first digit of the code, where enterCode begins, and choosePassword needs a code that was
 * accepted. In the sandbox 123456 is the code that passes, while 111111 serves as a wrong one.
 * Between the steps the tests lose answers, reload, go back or move the clock, and then check that
 * nothing is asked of the customer or sent to the server twice without need.
 */
import type { Page } from '@playwright/test';
import { expect, type Sandbox, sendPassword, stepBack, test, typeCode, typedCode } from './fixtures.ts';

/**
 * This is a path, so the tests take the fixture of the same name as screen.
 */
const page = '/account/simplified-customer-self-registration';
const alert = (screen: Page) => screen.getByRole('alert');
const press = (screen: Page, name: string) => screen.getByRole('button', { name, exact: true });
/**
 * The bodies come as a list, so comparing it with a list of one also proves that nothing was sent
 * a second time.
 */
const bodies = async (sandbox: Sandbox, path: string) =>
  (await sandbox.requests(`customer-registration/${path}`)).map(({ body }) => body);

/**
 * Fills every field anew, so it also works on a form that still holds earlier values. The double
 * click stands for an impatient customer: tests that count the bodies expect one registration from
 * it. The wait for the focus lets a caller type the code at once.
 */
async function signUp(screen: Page, phoneNumber = '+420 123 456 789'): Promise<void> {
  await screen.getByLabel('Mobile Number').fill(phoneNumber);
  await screen.getByLabel('Username').fill('bar-anna');
  await screen.getByLabel('Referral Code').fill('ANNA-24');
  await press(screen, 'Next').dblclick();
  await expect(screen.getByLabel('Digit 1 of 6')).toBeFocused();
}

/**
 * Does not wait for the outcome, since callers use it for wrong codes as well as for right ones.
 */
async function enterCode(screen: Page, code: string): Promise<void> {
  await typeCode(screen, code);
  await press(screen, 'Verify').click();
}

async function choosePassword(screen: Page): Promise<void> {
  // Names match in part and in any case of letters, so without exact this label would also find
  // "Confirm password".
  await screen.getByLabel('Password', { exact: true }).fill('Fresh beer 7');
  await expect(press(screen, 'Next')).toBeDisabled();
  await screen.getByLabel('Confirm password').fill('Fresh beer 7');
  await press(screen, 'Next').click();
}

// Each format is a prefix and the count of digits after it: '+420|9' takes +420123456789, and
// '0|9' takes a 0 with nine digits behind it.
test.beforeEach(({ sandbox }) =>
  sandbox.control('PATCH settings', {
    isCustomerSelfRegistrationEnabled: true,
    customerSelfRegistrationType: 'Simplified Self-Registration account',
    phoneNumberFormats: ['+420|9', '0|9'],
  }),
);

test('an outlet gets from its referral code to a sign-in of its own', async ({
  page: screen,
  sandbox,
  noSeriousViolations,
}) => {
  // The clock must be in place before the page loads, or the countdown would start on the real
  // one.
  await screen.clock.install();
  await screen.goto('/account/sign-in');
  await screen.getByRole('link', { name: 'Create an account' }).click();
  await expect(screen).toHaveURL(page);
  // Eight digits follow the prefix, one too few. The hint is expected once the focus has moved on
  // to the next field.
  await screen.getByLabel('Mobile Number').fill('+42012345678');
  await screen.getByLabel('Username').focus();
  await expect(screen.getByLabel('Mobile Number')).toHaveAccessibleDescription(
    /9 digits after .*\+420.*9 digits after .*0/,
  );
  await noSeriousViolations();
  await signUp(screen);
  const customer = { phoneNumber: '+420123456789', username: 'bar-anna', referralCode: 'ANNA-24' };
  expect(await bodies(sandbox, 'simplified')).toEqual([customer]);
  await enterCode(screen, '111111');
  await expect(alert(screen)).toContainText('Attempts left: 3');

  await press(screen, 'Re-enter Mobile No.').click();
  // Typed without a prefix, the number still has to reach the server as +420777000111, with the
  // username and referral code unchanged.
  await screen.getByLabel('Mobile Number').fill('777 000 111');
  await press(screen, 'Update').click();
  // Only the last two digits of the new number stay readable.
  await expect(screen.getByText('***********11')).toBeVisible();
  expect(await bodies(sandbox, 'change-phonenumber')).toEqual([
    { ...customer, phoneNumber: '+420777000111' },
  ]);
  await noSeriousViolations();

  // The countdown runs for five minutes. After two of them, opening and cancelling the change of
  // number must neither restart nor stop it, so about three are left: 03:00, or 02:59 if a moment
  // has passed.
  await screen.clock.runFor('02:00');
  await press(screen, 'Re-enter Mobile No.').click();
  await press(screen, 'Cancel').click();
  await expect(screen.getByRole('timer')).toHaveText(/^0[23]:/);
  await expect(press(screen, 'Re-send code')).toBeDisabled();
  // Two and three minutes make the full five, and the button to send again opens.
  await screen.clock.runFor('03:00');
  // Five of six digits show what a failed sending leaves alone: the digits stay, and the focus
  // goes to the empty sixth box.
  await typeCode(screen, '12345');
  await sandbox.answer('customer-registration/resend-otp', { status: 503 });
  await press(screen, 'Re-send code').click();
  await expect(alert(screen)).toBeVisible();
  expect(await typedCode(screen)).toBe('12345');
  await expect(screen.getByLabel('Digit 6 of 6')).toBeFocused();
  // Empties the record, so that the body checked below can only come from the second press.
  await sandbox.control('DELETE requests');
  await press(screen, 'Re-send code').click();
  await expect(screen.getByRole('timer')).toHaveText(/^0[45]:/);
  await expect(screen.getByText('Only the newest message counts')).toBeVisible();
  // A new message makes the old digits worthless, so a sending that worked clears them.
  expect(await typedCode(screen)).toBe('');
  expect(await bodies(sandbox, 'resend-otp')).toEqual([
    { username: 'bar-anna', PhoneNumberforSelfRegistration: '+420777000111' },
  ]);

  await enterCode(screen, '123456');
  await choosePassword(screen);
  await expect(screen).toHaveURL('/home');
  expect(await screen.evaluate(() => ({ ...localStorage }) as Record<string, string>)).toMatchObject({
    rememberMe: 'true',
    username: 'bar-anna',
  });
});

test('whoever has set the password gets in, whatever was lost on the way', async ({
  page: screen,
  sandbox,
}) => {
  await screen.goto(page);
  await signUp(screen);
  // Only the answer gets lost, so the server may have accepted the code while the page knows
  // nothing of it. Nine times leave room for tries the client makes by itself.
  await sandbox.answer('customer-registration/*', { drop: 'answer', times: 9 });
  await enterCode(screen, '123456');
  await expect(alert(screen)).toContainText('We cannot reach the server');
  // Takes back what is left of the nine, which would otherwise hit the next press.
  await sandbox.control('DELETE answers');
  // The same code is sent once more and has to count, although the server has seen it before.
  await press(screen, 'Verify').click();
  await expect(screen.getByRole('heading', { name: 'Set password' })).toBeVisible();
  await sandbox.answer('customer-registration/*', { drop: 'answer', times: 9 });
  await choosePassword(screen);
  await expect(alert(screen)).toContainText('We cannot reach the server');
  await sandbox.control('DELETE answers');
  // Both password fields must have kept their text, since only the button is pressed again.
  await press(screen, 'Next').click();
  await expect(screen).toHaveURL('/home');
});

test('whoever reads the message with the code elsewhere goes on where he was', async ({
  page: screen,
  sandbox,
}) => {
  await screen.goto('/account/sign-in');
  await screen.getByRole('link', { name: 'Create an account' }).click();
  await signUp(screen);
  await stepBack(screen);
  // The link leads to the waiting code and not to an empty form; the masked number tells that it
  // is the same registration.
  await screen.getByRole('link', { name: 'Create an account' }).click();
  await expect(screen.getByText('***********89')).toBeVisible();
  await press(screen, 'Back').click();
  await expect(screen.getByLabel('Referral Code')).toHaveValue('ANNA-24');
  // With unchanged details, Next goes back to the code without registering again, which the count
  // of one at the end proves.
  await press(screen, 'Next').click();
  await enterCode(screen, '123456');
  await expect(screen.getByRole('heading', { name: 'Set password' })).toBeVisible();
  // The accepted code has to outlive a reload, as it cannot be asked for again here.
  await screen.reload();
  await choosePassword(screen);
  await expect(screen).toHaveURL('/home');
  expect(await bodies(sandbox, 'simplified')).toHaveLength(1);
  expect(await screen.evaluate(() => 'registration' in sessionStorage)).toBe(false);
});

test('the digits of a code stand in the middle of their boxes in Arabic, too', async ({ page: screen }) => {
  await screen.goto(page);
  await signUp(screen);
  // The language changes only now because signUp finds its fields by their English labels. After
  // the reload the box is found by its id, which no language touches.
  await screen.evaluate(() => localStorage.setItem('current-language', 'ar-EG'));
  await screen.reload();
  await expect(screen.locator('html')).toHaveAttribute('dir', 'rtl');
  await expect(screen.locator('#code1')).toHaveCSS('text-align', 'center');
});

test('a code that no longer counts leads back to the first step, with what was typed', async ({
  page: screen,
  sandbox,
}) => {
  await screen.goto(page);
  await signUp(screen);
  await enterCode(screen, '123456');
  await expect(screen.getByRole('heading', { name: 'Set password' })).toBeVisible();
  // The server now holds something else as proof for this user name, so the password sent after
  // the reload is refused.
  await sandbox.control('PATCH state', { provenCodes: { 'bar-anna': 'gone' } });
  await screen.reload();
  await choosePassword(screen);
  await expect(alert(screen)).toContainText('has been used already');
  await expect(screen.getByLabel('Referral Code')).toHaveValue('ANNA-24');
  // Nothing is filled in again: the values kept in the form are enough for a new code.
  await press(screen, 'Next').click();
  await sandbox.answer('customer-registration/verify-simplified-token', { status: 400 });
  await enterCode(screen, '123456');
  await screen.getByRole('link', { name: 'Back to registration' }).click();
  await signUp(screen);
  await enterCode(screen, '123456');
  await choosePassword(screen);
  await expect(screen).toHaveURL('/home');
});

test('the next customer in the tab begins with an empty form', async ({ page: screen }) => {
  await screen.goto('/account/sign-in');
  const register = screen.getByRole('link', { name: 'Create an account' });
  await register.click();
  await signUp(screen);
  await enterCode(screen, '123456');
  const password = screen.getByRole('heading', { name: 'Set password' });
  await expect(password).toBeVisible();
  await stepBack(screen);
  await expect(register).toBeVisible();
  // Going forward returns to the password, so the registration is not lost by stepping back alone.
  // Only choosing the link anew starts an empty form.
  await screen.goForward();
  await expect(password).toBeVisible();
  await stepBack(screen);
  await register.click();
  await expect(screen.getByLabel('Referral Code')).toHaveValue('');
});

test('after the password only the sign-in is tried again', async ({ page: screen, sandbox }) => {
  await screen.goto(page);
  await signUp(screen);
  await enterCode(screen, '123456');
  await press(screen, 'Terms & Conditions').click();
  await expect(press(screen, 'Accept')).toBeVisible();
  await screen.keyboard.press('Escape');
  await expect(screen.getByRole('dialog')).toHaveCount(0);
  await press(screen, 'Terms & Conditions').click();
  await press(screen, 'Decline').click();
  // Back has to lead from the first Decline to the terms again, where Decline can be pressed a
  // second time.
  await press(screen, 'Back').click();
  await press(screen, 'Decline').click();
  await expect(screen.getByLabel('I agree')).not.toBeChecked();
  await screen.getByLabel('I agree').check();
  // The password is stored before this request fails, so the page must say that it is set and
  // repeat only the sign-in.
  await sandbox.answer('security/tokens', { status: 400, body: { error: 'unheard_of' } });
  await choosePassword(screen);
  await expect(alert(screen)).toContainText('That did not work');
  await expect(screen.getByText('Your password is set')).toBeVisible();
  await expect(screen.getByRole('link', { name: 'Back to Login' })).toBeVisible();
  await press(screen, 'Next').click();
  await expect(screen).toHaveURL('/home');
  // Next was pressed twice, yet the password went out once.
  expect(await bodies(sandbox, 'update-simplified-password')).toHaveLength(1);
});

test('where a code follows the password, a new customer gets it on the sign-in page', async ({
  page: screen,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { EnableTwoFactorAuthentification: true });
  await screen.goto(page);
  await signUp(screen);
  await enterCode(screen, '123456');
  await choosePassword(screen);
  await expect(screen.getByText('Your password is set')).toBeVisible();
  await expect(screen.getByLabel('Username')).toHaveValue('bar-anna');
  await screen.getByLabel('Password', { exact: true }).fill('Fresh beer 7');
  await press(screen, 'Login').click();
  // The code of the sign-in page has the same boxes and the same button, so the helper fits here
  // too.
  await enterCode(screen, '123456');
  await expect(screen).toHaveURL('/home');
});

test('a wait for new codes goes on over a reload, and ends', async ({ page: screen, sandbox }) => {
  // One wrong code uses up the only check, and the 600 seconds are the ten minutes shown below.
  await sandbox.control('PATCH state', { codeLimits: { checks: 1, waitSeconds: 600 } });
  await screen.clock.install();
  await screen.goto(page);
  await signUp(screen);
  await enterCode(screen, '111111');
  await expect(alert(screen)).toContainText('expired');
  await press(screen, 'Re-send code').click();
  const wait = (minutes: number) => screen.getByText(`try again in ${minutes} minutes`);
  await expect(wait(10)).toBeVisible();
  await expect(press(screen, 'Re-send code')).toBeDisabled();
  // Two of the ten minutes pass before the reload, so eight must be left after it; a wait that
  // began anew would show ten.
  await screen.clock.runFor('02:00');
  await screen.reload();
  await expect(wait(8)).toBeVisible();
  await screen.clock.runFor('08:00');
  await expect(wait(0)).toBeHidden();
  await expect(screen.getByText('No codes can be sent')).toBeHidden();
  // The stored end of the wait has to go as well, or a later visit could find it.
  expect(await screen.evaluate(() => localStorage.getItem('countDownduration'))).toBeNull();
});

test('a phone number that serves as the user name lets in whoever writes it as he dials it', async ({
  page: screen,
  sandbox,
}) => {
  await sandbox.control('PATCH settings', { enablePhoneNumberSelfRegistrationAsReferralCode: true });
  await screen.goto(page);
  // This setting changes the form, so signUp with its username and referral code does not fit.
  await screen.getByLabel('Outlet ID').fill('10001');
  await screen.getByLabel('Mobile Number').fill('123 456 789');
  await press(screen, 'Next').click();
  await enterCode(screen, '123456');
  await choosePassword(screen);
  await expect(screen).toHaveURL('/home');

  // Forgets the sign-in, so that the pages for visitors open again.
  await screen.evaluate(() => localStorage.clear());
  await screen.goto('/account/forgot-password');
  await screen.getByLabel('Username').fill('123 456 789');
  await press(screen, 'Next').click();
  // The number typed with spaces and no prefix arrives in full; %2B is the plus sign, which would
  // read as a space in a query.
  await expect(screen).toHaveURL(/otp-verification\?userName=%2B420123456789/);
  await screen.goto('/account/sign-in');
  await sendPassword(screen, '123 456 789', 'Fresh beer 7');
  await expect(screen).toHaveURL('/home');
  expect(await screen.evaluate(() => localStorage.getItem('username'))).toBe('+420123456789');
});
