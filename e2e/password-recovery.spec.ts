/*
 * Follows somebody who has lost a password: ask for a code, enter it, choose a new password, sign
 * in with it. Other tests enter in the middle, through a link that carries a user and a token.
 * Many of them interrupt the way by a reload, a step back, a lost connection or a second user, and
 * check that the page keeps what it needs and drops what belongs to somebody else. The requests
 * noted by the sandbox show what was really sent, and how often.
 */
import type { Page, Request } from '@playwright/test';
import { expect, sendPassword, stepBack, test, typeCode, typedCode } from './fixtures.ts';

const alert = (page: Page) => page.getByRole('alert');
const boxes = (page: Page) => page.getByLabel(/^Digit \d of 6$/);
const next = (page: Page) => page.getByRole('button', { name: 'Next' });
const done = (page: Page) => page.getByRole('button', { name: 'Done' });

/**
 * Goes through the real clipboard and the keyboard, so the text lands in whatever has the focus.
 * The caller has to see to that first, and the permissions below have to be granted.
 */
async function paste(page: Page, text: string): Promise<void> {
  await page.evaluate((copied) => navigator.clipboard.writeText(copied), text);
  await page.keyboard.press('Control+V');
}

test.use({ permissions: ['clipboard-read', 'clipboard-write'] });

test('whoever has forgotten the password is back with a code from the phone', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  await page.goto('/account/sign-in');
  await page.getByRole('link', { name: 'Forgot password?' }).click();
  await next(page).click();
  await expect(page.getByText('Enter your username', { exact: true })).toBeVisible();
  // An empty name is caught on the page and costs no request.
  expect(await sandbox.requests('security/forgot-password')).toEqual([]);
  await noSeriousViolations();

  await page.getByRole('link', { name: 'Back to Login' }).click();
  // The name is typed into the sign-in form, with a space at its end. The next form has to take it
  // over, since nothing is filled in there, and has to send it as "anna".
  await page.getByLabel('Username').fill('anna ');
  await page.getByRole('link', { name: 'Forgot password?' }).click();
  // Clicked twice in a row, yet just one code may be asked for, as the list of requests below
  // shows.
  await next(page).dblclick();
  // Eleven stars and two digits: as long as +420123456789, of which only the end is shown.
  await expect(page.getByText('***********89')).toBeVisible();
  expect((await sandbox.requests('security/forgot-password')).map(({ body }) => body)).toEqual([
    { userName: 'anna', retrieveUserInfo: false },
  ]);
  // Neither the number nor the mail address may get into the address bar, and so into the history.
  expect(page.url()).not.toMatch(/123456789|example/);
  await noSeriousViolations();

  await typeCode(page, '111111');
  await next(page).click();
  await expect(alert(page)).toContainText('You have 3 attempts left');
  // A refused code is cleared and the first box has the focus again. The paste below relies on
  // both.
  await expect(boxes(page).first()).toBeFocused();
  expect(await typedCode(page)).toBe('');
  const [check] = await sandbox.requests('security/validate-phone-token');
  expect(check?.body).toEqual({ userName: 'anna', token: '111111' });

  // The spaces around the code are meant to be dropped, as people often copy them along.
  await paste(page, ' 123456 ');
  // The status is 200 though the request is refused: the page has to look at succeeded and at the
  // error in the body.
  await sandbox.answer('security/forgot-password', {
    status: 200,
    body: { succeeded: false, errors: ['resend_token_not_enough_time'], errorCodes: [] },
  });
  await page.getByRole('button', { name: 'Resend Code' }).click();
  await expect(alert(page)).toContainText('wait a few minutes');
  // The code that was sent before still counts.
  await next(page).click();
  await expect(page).toHaveURL('/account/reset-password');
  // The permission to choose a password, won with the code, has to outlive a reload.
  await page.reload();
  await page.getByLabel('Password', { exact: true }).fill('abc');
  // "abc" has no digit, no capital letter and too few characters, so three rules are named.
  await expect(page.getByRole('listitem').filter({ hasText: /digit|capital|characters/ })).toHaveCount(3);
  await expect(done(page)).toBeDisabled();
  await noSeriousViolations();
  // Satisfies the rules that the page knows. That the password was used before is known to the
  // server alone, so this refusal comes after sending.
  await page.getByLabel('Password', { exact: true }).fill('Passw0rd!');
  await page.getByLabel('Confirm password').fill('Passw0rd!');
  await done(page).click();
  await expect(alert(page)).toContainText('You cannot reuse any of your last 5 passwords.');

  await page.getByLabel('Password', { exact: true }).fill('Fresh beer 7');
  await page.getByLabel('Confirm password').fill('Fresh beer 7');
  await done(page).click();
  await expect(page.getByText('Your password has been changed.')).toBeVisible();
  await expect(page.getByLabel('Username')).toHaveValue('anna');
  // Without a third argument the usual password is sent, which must have stopped working.
  await sendPassword(page, 'anna');
  await expect(alert(page)).toContainText('Username or password is incorrect');
  await sendPassword(page, 'anna', 'Fresh beer 7');
  await expect(page).toHaveURL('/home');
});

test('a code goes where the user wants it, also after a refusal and a reload', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  await sandbox.control('PATCH features', { EmailResetPassword: true });
  await page.goto('/account/forgot-password');
  await page.getByLabel('Username').fill('anna');
  await next(page).click();
  const sendCode = page.getByRole('button', { name: 'Send code' });
  await expect(sendCode).toBeDisabled();
  await noSeriousViolations();
  // The choice between mail and phone has to survive a reload, without the name being typed again.
  await page.reload();
  // Two letters and stars for the rest: anna.novak becomes "an" and eight stars, example.test
  // becomes "ex" and ten.
  await page.getByText(/Email to .*an\*{8}@ex\*{10}/).click();
  // The first request for a code is refused, so the user is still at the choice and can take the
  // other way.
  await sandbox.answer('security/forgot-password', {
    status: 200,
    body: { succeeded: false, errors: ['resend_token_not_enough_time'], errorCodes: [] },
  });
  await sendCode.click();
  await expect(alert(page)).toContainText('wait a few minutes');
  await page.getByText(/Send SMS to .*\*{11}89/).click();
  await sendCode.click();
  await expect(page.getByText('***********89')).toBeVisible();
  await expect(page).toHaveURL(/otp-verification\?page=verify-identity&selectedOption=sms/);
  const requests = await sandbox.requests('security/forgot-password');
  // The last two requests are compared, because an earlier one has asked which ways there are.
  // Each names the chosen way and leaves the other blank.
  expect(requests.slice(-2).map(({ body }) => body)).toEqual([
    { userName: 'anna', retrieveUserInfo: false, phoneNumber: '', emailId: 'anna.novak@example.test' },
    { userName: 'anna', retrieveUserInfo: false, phoneNumber: '+420123456789', emailId: '' },
  ]);
});

test('too many wrong codes make people wait, and a dead connection does not', async ({ page, sandbox }) => {
  // One wrong code is enough here, and 600 seconds are the ten minutes named on the page.
  await sandbox.control('PATCH state', { codeLimits: { checks: 1, waitSeconds: 600 } });
  // Has to come before the page opens, so that its timers run on the clock that the test moves
  // forward.
  await page.clock.install();
  await page.goto('/account/forgot-password');
  await page.getByLabel('Username').fill('anna');
  await next(page).click();
  await typeCode(page, '111111');
  // The code does not reach a check this way, so the single attempt must still be free afterwards.
  await sandbox.answer('security/validate-phone-token', { drop: true, times: 9 });
  await next(page).click();
  await expect(alert(page)).toContainText('We cannot reach the server');
  await sandbox.control('DELETE answers');
  // Sends the same wrong code once more, which is now counted and uses up the limit.
  await next(page).click();
  await expect(alert(page)).toContainText('The code you entered is expired');
  await expect(next(page)).toBeDisabled();

  await page.getByRole('button', { name: 'Resend Code' }).click();
  await expect(page.getByText('Please try again in 10 minutes')).toBeVisible();
  await expect(boxes(page)).toHaveCount(0);
  // The wait must not be shortened by loading the page again.
  await page.reload();
  await expect(page.getByText('Please try again in 10 minutes')).toBeVisible();
  // Eleven minutes pass at once, one more than the wait, and the page has to return to the start
  // by itself.
  await page.clock.runFor('11:00');
  await expect(page).toHaveURL('/account/forgot-password');
});

test('a slow answer leads nobody away who has gone back', async ({ page, sandbox }) => {
  await page.goto('/account/forgot-password');
  await page.getByLabel('Username').fill('anna');
  await next(page).click();
  await typeCode(page, '123456');
  // Keeps the check of the code open until the user has gone back.
  await sandbox.hold('security/validate-phone-token');
  const isCheck = (request: Request) => request.url().endsWith('/validate-phone-token');
  // The client lets go of a request once it has read the answer, which the browser may call a failure.
  const answered = Promise.race([
    page.waitForEvent('requestfinished', isCheck),
    page.waitForEvent('requestfailed', isCheck),
  ]);
  // The two listeners above are in place before this click. An event that came earlier than its
  // listener would be lost, and the test would wait in vain.
  await next(page).click();
  await stepBack(page);
  await expect(page.getByLabel('Username')).toBeVisible();
  await sandbox.release();
  // The late answer has to be in before the next step. Otherwise the test could end without the
  // page ever having had the chance to jump to the new password.
  await answered;
  await page.getByLabel('Username').fill('bert');
  await next(page).click();
  await expect(page.getByText('Your user name is bert')).toBeVisible();
});

for (const [userName, text] of [
  ['nobody', 'Username is not registered'],
  ['no-code', "Can't send otp"],
  ['cleo', 'contact customer support: 800-123-456'],
] as const) {
  test(`${userName} learns why no code comes`, async ({ page }) => {
    await page.goto('/account/forgot-password');
    await page.getByLabel('Username').fill(userName);
    await next(page).click();
    // The reason may stand anywhere in the main part, since the three cases need not show it in
    // the same place.
    await expect(page.getByRole('main')).toContainText(text);
  });
}

test('a link to a new password leaves a colleague signed in until somebody says otherwise', async ({
  page,
  sandbox,
  signIn,
  noSeriousViolations,
}) => {
  await signIn('customer-one');
  // Used twice below: staying signed in must not use up the link.
  const link = '/account/reset-password?userId=u-child-contact&token=activate-child-contact';
  await page.goto(link);
  await expect(page.getByText('You are signed in as customer-one')).toBeVisible();
  await noSeriousViolations();
  await page.getByRole('link', { name: 'Stay signed in' }).click();
  await expect(page).toHaveURL('/home');
  await page.goto(link);
  await page.getByRole('button', { name: 'Sign out and go on' }).click();
  await expect(page.getByLabel('Confirm password')).toBeVisible();
  // The user and the token are gone from the address once the form is open.
  await expect(page).toHaveURL('/account/reset-password');
  expect(await sandbox.requests('security/sign-out')).toHaveLength(1);
});

test('a form for a password closes when somebody signs in beside it', async ({ context, page, sandbox }) => {
  await page.goto('/account/reset-password?userId=u-dora&token=activate-dora');
  await page.getByLabel('Password', { exact: true }).fill('Fresh beer 7');
  await page.getByLabel('Confirm password').fill('Fresh beer 7');
  // A second page of the same context shares cookies and localStorage with the first, as two tabs
  // of one browser do. A new context would know nothing of the sign-in.
  const beside = await context.newPage();
  await beside.goto('/account/sign-in');
  await sendPassword(beside, 'customer-one');
  await expect(beside).toHaveURL('/home');
  await expect(page.getByRole('heading', { name: 'Somebody has signed in' })).toBeVisible();
  await expect(page.getByLabel('Confirm password')).toBeHidden();
  // The filled-in form was not sent on closing.
  expect(await sandbox.requests('security/reset-password')).toEqual([]);
});

test('a link that nobody has used serves no later user of the tab', async ({ page, sandbox }) => {
  await page.goto('/account/reset-password?userId=u-child-contact&token=activate-child-contact');
  // The address may have lost the token by now, but the form must still open after a reload. That
  // makes the next steps necessary: what the tab remembers has to go when the user leaves for the
  // sign-in.
  await page.reload();
  await expect(page.getByLabel('Confirm password')).toBeVisible();
  await page.getByRole('link', { name: 'Back to Login' }).click();
  await expect(page.getByLabel('Username')).toBeVisible();
  // Opened without a token. If the old one were still remembered, the form would appear for the
  // wrong person.
  await page.goto('/account/reset-password');
  await expect(page).toHaveURL('/account/sign-in');
  expect(await sandbox.requests('security/reset-password')).toEqual([]);
});

test('a password that was set is no invalid token, whatever has cut the connection', async ({
  page,
  sandbox,
}) => {
  // Both attempts end at the sign-in page, whatever the answer was. The callers then check which
  // message stands there.
  const choosePassword = async (password: string) => {
    await page.getByLabel('Password', { exact: true }).fill(password);
    await page.getByLabel('Confirm password').fill(password);
    await done(page).click();
    await expect(page).toHaveURL('/account/sign-in');
  };
  const link = '/account/reset-password?userId=u-dora&token=';
  await page.goto(`${link}activate-dora`);
  // The answer reports a failure although the password has been set, and the page has to tell the
  // user of the success.
  await sandbox.answer('security/reset-password', { status: 504, isDone: true });
  await choosePassword('Fresh beer 7');
  await expect(page.getByText('Your password has been changed.')).toBeVisible();

  await page.goto(`${link}outdated-dora`);
  // The browser sends the request again by itself, and shows only the second answer.
  await sandbox.answer('security/reset-password', { drop: 'answer' });
  await choosePassword('Fresh beer 8');
  await expect(alert(page)).toContainText('If you have just chosen a password, log in with it');
  // The message alone leaves open whether the password was set. The sign-in with it gives the
  // answer.
  await sendPassword(page, 'dora', 'Fresh beer 8');
  await expect(page).toHaveURL('/home');
});
