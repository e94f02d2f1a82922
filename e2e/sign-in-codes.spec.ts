/*
 * Signs in with six-digit codes, sent either after a password or to a phone number, and goes
 * through wrong, replaced and interrupted ones. The sandbox features switch the two ways on and
 * are set before the page loads, which then offers them. In these tests 123456 is accepted and
 * 111111 refused. The page keeps a pending code and its waits across reloads, so several tests
 * reload on purpose, and the browser's clock is moved where a countdown has to end. Token requests
 * are compared as text, to show what was sent and what was not.
 */
import type { Page } from '@playwright/test';
import { subHours } from 'date-fns';
import {
  cutScripts,
  expect,
  lookAround,
  type Sandbox,
  sendPassword,
  test,
  typeCode,
  typedCode,
} from './fixtures.ts';

const alert = (page: Page) => page.getByRole('alert');
/**
 * Anchored at both ends, so that only labels such as "Digit 1 of 6" match; the order of the boxes
 * is that of the page.
 */
const boxes = (page: Page) => page.getByLabel(/^Digit \d of 6$/);
const verify = (page: Page) => page.getByRole('button', { name: 'Verify' });
const newCode = (page: Page) => page.getByRole('button', { name: 'Send a new code' });
/**
 * Bodies in the order they were sent, so at(-1) is the latest and an empty list means that no
 * token was asked for.
 */
const tokenRequests = async (sandbox: Sandbox) =>
  (await sandbox.requests('security/tokens')).map(({ body }) => body);

async function askForPhoneCode(page: Page, phoneNumber: string): Promise<void> {
  await page.getByRole('button', { name: 'Login with Mobile' }).click();
  await page.getByLabel('Mobile number').fill(phoneNumber);
  // A double click on purpose: the callers go on as after a single one, so the second click must
  // do no harm.
  await page.getByRole('button', { name: 'Get OTP' }).dblclick();
}

/**
 * The text lands wherever the focus is, so the caller must have the first box focused. Writing to
 * the clipboard needs the permission granted below.
 */
async function paste(page: Page, text: string): Promise<void> {
  await page.evaluate((copied) => navigator.clipboard.writeText(copied), text);
  await page.keyboard.press('Control+V');
}

test.use({ permissions: ['clipboard-read', 'clipboard-write'] });

test('a password is followed by a code, and a wrong one can be mended', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  await sandbox.control('PATCH features', { EnableTwoFactorAuthentification: true });
  // Loses the request for a code, retries included, to show that the form then keeps what was
  // typed.
  await sandbox.answer('security/twofactor-authentication', { drop: true, times: 9 });
  await page.goto('/account/sign-in');
  await sendPassword(page, ' customer ');
  await expect(alert(page)).toContainText('We cannot reach the server');
  // The field keeps the blanks as typed, while the request further down carries the name without
  // them.
  await expect(page.getByLabel('Username')).toHaveValue(' customer ');
  await expect(page.getByLabel('Password', { exact: true })).toHaveValue('Passw0rd!');

  await sandbox.control('DELETE answers');
  // Removes the lost tries from the log, so that the list below holds just the one that succeeds.
  await sandbox.control('DELETE requests');
  // Nothing is clicked first: the focus must still be in the form for Enter to send it again.
  await page.keyboard.press('Enter');
  // Real time runs here, so 05:00 or anything from 04:50 to 04:59 will do.
  await expect(page.getByRole('timer')).toHaveText(/05:00|04:5\d/);
  await expect(boxes(page)).toHaveCount(6);
  await expect(boxes(page).first()).toBeFocused();
  await expect(page.getByText('+420777123456')).toBeVisible();
  expect((await sandbox.requests('security/twofactor-authentication')).map(({ body }) => body)).toEqual([
    { username: 'customer', password: 'Passw0rd!', flowType: 'SMS' },
  ]);
  // The password alone must not fetch a token; that waits for the code.
  expect(await tokenRequests(sandbox)).toEqual([]);
  await noSeriousViolations();

  await paste(page, '111111');
  await verify(page).click();
  await expect(alert(page)).toContainText('You have 3 attempts left');
  await expect(verify(page)).toBeEnabled();
  await expect(newCode(page)).toBeDisabled();
  // A different count from the three tries named in the alert. Storage holds strings, hence the
  // quotes.
  expect(await page.evaluate(() => localStorage['LoginOtpGenerationAttemptsLeft'])).toBe('2');

  await typeCode(page, '123456');
  await verify(page).click();
  await expect(page).toHaveURL('/home');
  // The request with the wrong code stands earlier in the list, so only the last one is compared.
  // The code goes out twice, as password and as token.
  expect((await tokenRequests(sandbox)).at(-1)).toBe(
    'grant_type=twofactor_authentication&scope=offline_access&username=customer&password=123456&token=123456',
  );
  const stored = await page.evaluate(() => ({ ...localStorage }) as Record<string, string>);
  // The counters kept during the code step must be gone once the user is in, while the remembered
  // name stays.
  expect(Object.keys(stored).filter((key) => /^Login/.test(key))).toEqual([]);
  expect(stored).toMatchObject({ rememberMe: 'true', username: 'customer' });
});

test('wrong codes for a phone number stop new ones for the time that the server says', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  await sandbox.control('PATCH features', { EnableLoginWithOTP: true });
  // Three checks lead to the alerts "2 left", "1 left" and "too many" in the loop below, and 600
  // seconds to the 10 minutes after it.
  await sandbox.control('PATCH state', { codeLimits: { checks: 3, waitSeconds: 600 } });
  // Set by hand, in the wrong time zone.
  await page.clock.install({ time: subHours(new Date(), 2) });
  await page.goto('/account/sign-in');
  await page.getByRole('button', { name: 'Login with Mobile' }).click();
  // Eight digits, one short of the nine required. The button is disabled at once, and the
  // explanation is looked for after the field is left.
  await page.getByLabel('Mobile number').fill('777 123 45');
  await expect(page.getByRole('button', { name: 'Get OTP' })).toBeDisabled();
  await page.getByLabel('Mobile number').blur();
  await expect(page.getByLabel('Mobile number')).toHaveAccessibleDescription(/9 digits after .*\+420/);
  await noSeriousViolations();
  await page.getByLabel('Mobile number').fill('777 123 456');
  await page.getByRole('button', { name: 'Get OTP' }).click();
  await expect(page.getByText('***********56')).toBeVisible();

  for (const text of ['You have 2 attempts left', 'You have 1 attempt left', 'too many wrong codes']) {
    await typeCode(page, '111111');
    await verify(page).click();
    await expect(alert(page)).toContainText(text);
  }
  await expect(verify(page)).toBeDisabled();
  await newCode(page).click();
  const wait = (minutes: number) => page.getByText(`Please try again in ${minutes} minutes`);
  // The browser's clock is two hours slow. A page that compared it with a moment given by the
  // server would show 130 minutes instead of 10.
  await expect(wait(10)).toBeVisible();
  await noSeriousViolations();
  await expect(boxes(page)).toHaveCount(0);
  await expect(newCode(page)).toBeDisabled();
  // Two minutes of the ten pass, which leaves the 8 expected here and again after the reload.
  await page.clock.runFor('02:00');
  await expect(wait(8)).toBeVisible();

  await page.reload();
  await page.getByRole('button', { name: 'Login with Mobile' }).click();
  await expect(wait(8)).toBeVisible();
  await page.getByRole('button', { name: 'Login with password' }).click();
  // The wait concerns codes for the phone; the way in by password stays open meanwhile.
  await sendPassword(page, 'customer-one');
  await expect(page).toHaveURL('/home');
  await page.goto('/cart');
  // Lets the remaining 8 minutes run out on another page. Neither a timer left from the sign-in
  // page nor the event sent next may take the user away from the cart.
  await page.clock.runFor('10:00');
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(page).toHaveURL('/cart');
});

test('a new code takes the place of an old one, and the phone fills it in', async ({ page, sandbox }) => {
  await sandbox.control('PATCH features', {
    EnableLoginWithOTP: true,
    EnableTwoFactorAuthentification: true,
  });
  // Needed before the page opens, so that the five minutes of the countdown can be skipped below.
  await page.clock.install();
  await page.goto('/account/sign-in');
  await askForPhoneCode(page, '+420777123457');
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(page.getByLabel('Mobile number')).toHaveValue('+420777123457');
  await page.getByRole('button', { name: 'Get OTP' }).click();
  await expect(newCode(page)).toBeDisabled();
  await page.clock.runFor('05:00');
  await expect(page.getByRole('timer')).toHaveText('00:00');
  // Five digits, so the code is incomplete and must not be sent. They also show that a failed
  // request for a new code leaves the boxes alone.
  await typeCode(page, '12345');
  await sandbox.answer('security/send-otp-login', { status: 503 });
  await newCode(page).click();
  await expect(alert(page)).toBeVisible();
  expect(await typedCode(page)).toBe('12345');
  // The 503 served once, so this click succeeds, and only now are the old digits cleared.
  await newCode(page).click();
  await expect.poll(() => typedCode(page)).toBe('');
  // The last code before a wait is as good as the others.
  await boxes(page).first().fill('123456');
  // Verify is not clicked: all six digits put into the first box, as a phone does it, are spread
  // and sent by themselves.
  await expect(page).toHaveURL('/home');
  // A single entry proves that the five digits were not sent. The plus of the number travels as
  // %2B, since a bare plus means a blank in a form body.
  expect(await tokenRequests(sandbox)).toEqual([
    'grant_type=sms_token&scope=offline_access&username=%2B420777123457&password=123456&token=123456',
  ]);
});

test('a code still counts where the phone has closed the page while its message was read', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { EnableLoginWithOTP: true });
  await page.goto('/account/sign-in');
  await askForPhoneCode(page, '777 123 457');
  // The focused box shows that the code step has begun; a reload before that could cut off the
  // request for the code.
  await expect(boxes(page).first()).toBeFocused();
  await page.reload();
  // The countdown goes on after the reload instead of starting over; 04:40 to 04:59 leaves time
  // for the page to load.
  await expect(page.getByRole('timer')).toHaveText(/05:00|04:[45]\d/);
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(page.getByLabel('Mobile number')).toHaveValue('+420777123457');
  // Back has given the pending code up, so this reload must end at the password form and not at
  // the boxes.
  await page.reload();
  await expect(page.getByLabel('Username')).toBeVisible();

  await sandbox.control('PATCH features', { EnableTwoFactorAuthentification: true });
  // The page has to load again to learn of the feature that was just switched on.
  await page.reload();
  await sendPassword(page, 'customer');
  await expect(boxes(page).first()).toBeFocused();
  await page.reload();
  await typeCode(page, '123456');
  await verify(page).click();
  await expect(page).toHaveURL('/home');
  // Once used, the pending code must not wait in the tab and bring the boxes back at a later
  // sign-in.
  expect(await page.evaluate(() => sessionStorage['sign-in-code'] as unknown)).toBeUndefined();
});

test('back from the code leads to the password form, which asks for a code again', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  await sandbox.control('PATCH features', {
    EnableLoginWithOTP: true,
    EnableTwoFactorAuthentification: true,
  });
  await page.goto('/account/sign-in');
  await sendPassword(page, 'no-phone');
  await expect(alert(page)).toContainText('Missing contact details');
  await noSeriousViolations();
  await expect(newCode(page)).toHaveCount(0);
  // With exact the case counts too: this is the button "login", not the "Login" that sends the
  // form.
  await page.getByRole('button', { name: 'login', exact: true }).click();

  await page.getByRole('button', { name: 'Login with Mobile' }).click();
  const back = page.getByRole('button', { name: 'Login with password' });
  await lookAround(back);
  await back.click();
  // The exclamation mark is left out, which makes the password wrong. The refusal empties the
  // field, and the next call fills it again.
  await sendPassword(page, 'customer', 'Passw0rd');
  await expect(alert(page)).toContainText('Username or password is incorrect');
  await expect(page.getByLabel('Password', { exact: true })).toHaveValue('');
  await sendPassword(page, 'customer');
  await expect(boxes(page).first()).toBeFocused();
  // 1 and 2 fill two boxes and move the focus to the third, which refuses the x and stays empty.
  await page.keyboard.type('12x');
  await expect(boxes(page).nth(2)).toBeFocused();
  await expect(boxes(page).nth(2)).toHaveValue('');
  // From the empty third box two strokes lead back to the first, and the 2 is gone on the way.
  await page.keyboard.press('Backspace');
  await page.keyboard.press('Backspace');
  await expect(boxes(page).first()).toBeFocused();
  await expect(boxes(page).nth(1)).toHaveValue('');
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(page.getByLabel('Username')).toHaveValue('customer');
});

test('whoever loses the connection on the way to the phone number gets there once it is back', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { EnableLoginWithOTP: true });
  await page.goto('/account/sign-in');
  const withMobile = page.getByRole('button', { name: 'Login with Mobile' });
  // Waits until the page stands before the scripts are cut, so that only the part loaded on the
  // click is missing.
  await expect(page.getByRole('button', { name: 'Terms of use' })).toBeVisible();
  const reconnect = await cutScripts(page);
  await withMobile.click();
  const tryAgain = page.getByRole('button', { name: 'Try again' });
  await expect(tryAgain).toBeVisible();
  // The second argument is the step to repeat, here the click that asks for the missing part
  // again.
  await reconnect(page.getByLabel('Mobile number'), () => withMobile.click());
  await expect(page.getByLabel('Mobile number')).toBeFocused();
});
