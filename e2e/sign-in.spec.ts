/*
 * Signs in with a name and a password and checks what follows from success, refusal or silence.
 * The form remembers the name, and sometimes the password, so several tests look at what a
 * sign-out, a reload or another person finds there. The browser's storage and the sandbox's
 * request log are read beside the page, to show what was kept and what was sent. Held requests and
 * a movable clock make the moments before an answer testable.
 */
import type { Page } from '@playwright/test';
import { expect, leaveAccount, sendPassword, test } from './fixtures.ts';

const userName = (page: Page) => page.getByLabel('Username');
/**
 * Without exact, longer labels that contain the word would match as well.
 */
const password = (page: Page) => page.getByLabel('Password', { exact: true });
/**
 * Exact keeps "Login with Mobile" out, which stands on the same page when that feature is on.
 */
const login = (page: Page) => page.getByRole('button', { name: 'Login', exact: true });
const alert = (page: Page) => page.getByRole('alert');
/**
 * A copy of the storage at the moment of the call; after any change it has to be read anew.
 */
const stored = (page: Page) => page.evaluate(() => ({ ...localStorage }) as Record<string, string>);

test('after a wrong password the right one leads to the page asked for, until the user signs out', async ({
  page,
  sandbox,
}) => {
  await page.goto('/cart');
  await expect(page).toHaveURL('/account/sign-in?returnUrl=/cart');
  // The blanks around the name are cut off before sending. The password holds +, & and = so that
  // the body below shows them encoded: a bare & would end the password after "a+b".
  await sendPassword(page, ' customer ', 'a+b&c=1');
  await expect(alert(page)).toContainText(
    'You have 2 attempts left before your account is locked for 15 min.',
  );
  expect((await sandbox.requests('security/tokens')).map(({ body }) => body)).toEqual([
    'grant_type=password&scope=offline_access&username=customer&password=a%2Bb%26c%3D1',
  ]);
  expect(await stored(page)).not.toHaveProperty('bearer_token');

  await expect(password(page)).toHaveValue('');
  // The field was emptied by the page, not by the user, so it must not complain at once.
  await expect(page.getByText('Enter your password')).toBeHidden();
  await password(page).pressSequentially('Passw0rd!');
  await password(page).press('Enter');
  await expect(page).toHaveURL('/cart');
  // Takes the first request for the user, which must already carry the new token.
  const [read] = await sandbox.requests('security/user');
  expect(read?.headers['authorization']).toBe('Bearer at-1');
  const session = await stored(page);
  expect(session).toMatchObject({ rememberMe: 'true', user_type: 'Customer', username: 'customer' });
  expect(JSON.parse(session['bearer_token'] ?? '')).toMatchObject({ access_token: 'at-1' });
  // The expiry is kept as an ISO time in UTC, as the closing Z shows.
  expect(session['bearer_token_expiration_date']).toMatch(/^\d{4}-\d\d-\d\dT[\d:.]+Z$/);
  // Searches everything stored at once: under no key may the password stand as it was typed.
  expect(JSON.stringify(session)).not.toContain('Passw0rd!');

  await page.reload();
  await expect(page).toHaveURL('/cart');
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL('/account/sign-in');
  // The name survives the sign-out because it is remembered; the keys listed below belong to the
  // session and must go.
  await expect(userName(page)).toHaveValue('customer');
  const left = Object.keys(await stored(page));
  for (const key of ['bearer_token', 'userId', 'fulfillment_center', 'products_buffer']) {
    expect(left).not.toContain(key);
  }
  // Asks for the same page as at the start, to show that the sign-out really closed it again.
  await page.goto('/cart');
  await expect(page).toHaveURL('/account/sign-in?returnUrl=/cart');
});

test('whoever notices a slip before the server does keeps what he types anew', async ({ page, sandbox }) => {
  await page.goto('/account/sign-in');
  await sandbox.hold('security/tokens');
  await userName(page).fill('customer');
  await password(page).fill('Password!');
  await password(page).press('Enter');
  // The first password must be on its way before the field is changed, or the new text would be
  // sent instead.
  await expect.poll(() => sandbox.requests('security/tokens')).toHaveLength(1);
  // Selects the text in the password field, which still has the focus, so that the typing replaces
  // it.
  await page.keyboard.press('ControlOrMeta+A');
  await page.keyboard.type('Passw0');
  await sandbox.release();
  await expect(alert(page)).toContainText('Username or password is incorrect');
  // A refusal normally empties the field. Here "Passw0" was typed after sending and must remain,
  // so that "rd!" completes it to "Passw0rd!".
  await page.keyboard.type('rd!');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL('/home');
});

test('who signs out leaves no password to the next person, and who comes back after a while finds it', async ({
  page,
  sandbox,
}) => {
  await leaveAccount(page, sandbox, 'customer');
  // Nothing is typed first: the form already holds the name and the remembered password.
  await login(page).click();
  await expect(page).toHaveURL('/orders');

  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL('/account/sign-in');
  await expect(userName(page)).toHaveValue('customer');
  await expect(password(page)).toHaveValue('');
  // A reload must not bring the password back either; the sign-out has to forget it for good.
  await page.reload();
  await expect(userName(page)).toHaveValue('customer');
  await expect(password(page)).toHaveValue('');

  // An empty password would count as a wrong one, and the third locks the account.
  await sandbox.control('DELETE requests');
  // Tried twice, first on the untouched field and then after a letter was typed and removed, since
  // a changed field may be judged differently.
  await login(page).click();
  await password(page).fill('x');
  await password(page).fill('');
  await login(page).click();
  await expect(page.getByText('Enter your password', { exact: true })).toBeVisible();
  expect(await sandbox.requests('security/tokens')).toEqual([]);
});

test('a colleague who signs in next neither sees the remembered password nor adds his own to it', async ({
  page,
  sandbox,
}) => {
  await leaveAccount(page, sandbox, 'customer');
  const eye = page.getByRole('button', { name: 'Show password' });
  // While the remembered password stands in the field there must be no way to make it readable.
  await expect(eye).toBeHidden();
  // A letter added at the end must not turn the remembered password into something that can be
  // shown.
  await password(page).press('End');
  await page.keyboard.type('x');
  await expect(eye).toBeHidden();
  await page.keyboard.press('ControlOrMeta+A');
  await page.keyboard.press('Delete');
  await expect(eye).toBeVisible();
  // Undo is a way back to the removed password, so the field has to stay empty after it.
  await page.keyboard.press('ControlOrMeta+Z');
  await expect(password(page)).toHaveValue('');

  // Nothing was sent in between, so the reload fills in the remembered password again.
  await page.reload();
  await expect(password(page)).toHaveValue('Passw0rd!');
  await userName(page).press('End');
  // The name becomes "customer-one". The password belonged to "customer", so it must go as soon as
  // the name differs.
  await page.keyboard.type('-one');
  await expect(password(page)).toHaveValue('');
  await expect(eye).toBeVisible();
  await password(page).pressSequentially('Passw0rd!');
  await password(page).press('Enter');
  await expect(page).toHaveURL('/orders');
});

test('the keyboard is enough, and an empty form says what is missing', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  await page.goto('/account/sign-in');
  await noSeriousViolations();
  // Both fields are empty: both messages appear, the focus goes to the first of them, and no
  // request leaves the page.
  await userName(page).press('Enter');
  await expect(page.getByText('Enter your username')).toBeVisible();
  await expect(page.getByText('Enter your password')).toBeVisible();
  await expect(userName(page)).toBeFocused();
  expect(await sandbox.requests('security/tokens')).toEqual([]);

  // Typed without a click, so this works only because the focus was put on the name.
  await page.keyboard.type('customer');
  await expect(page.getByText('Enter your username')).toBeHidden();
  await page.keyboard.press('Tab');
  await page.keyboard.type('Passw0rd!');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL('/home');
});

test('a refusal comes into sight on a small screen, and goes with its language', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 420 });
  await page.goto('/account/sign-in');
  await sendPassword(page, 'locked-hour');
  // A ratio of 1 asks for the whole alert to be in sight, not just an edge of it.
  await expect(alert(page)).toBeInViewport({ ratio: 1 });
  await page.getByRole('combobox', { name: 'Language' }).click();
  await page.getByRole('option', { name: 'Čeština' }).click();
  // Waits for the Czech heading, so that the alert is judged after the change of language is
  // complete.
  await expect(page.getByRole('heading', { name: 'Vítejte' })).toBeVisible();
  await expect(alert(page)).toBeHidden();
});

test('whoever gets no answer reads so after a minute, and tries again', async ({ page, sandbox }) => {
  await page.clock.install();
  await page.goto('/account/sign-in');
  await sandbox.hold('security/tokens');
  await sendPassword(page, 'customer');
  // The clock may move only once the request is out; otherwise the time would pass before the wait
  // for an answer begins.
  await expect.poll(() => sandbox.requests('security/tokens')).toHaveLength(1);
  await page.clock.runFor('00:11');
  await expect(page.getByText('Still working on it…')).toBeVisible();
  // 11 and 55 seconds make 66, just past the minute after which the page gives up.
  await page.clock.runFor('00:55');
  await expect(page.getByRole('alert')).toContainText('We cannot reach the server');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL('/home');
});

test('a double click sends one request, and without a connection the form says so', async ({ page }) => {
  let sent = 0;
  let cutLine = () => undefined as void;
  // The function given to a Promise runs at once, so cutLine is set before any request can arrive.
  const isCut = new Promise<void>((resolve) => (cutLine = resolve));
  await page.route('**/security/tokens', async (route) => {
    sent++;
    // Holds the request open while both clicks happen. If it failed at once, the second click
    // could count as an honest new try and raise the count.
    await isCut;
    await route.abort();
  });
  await page.goto('/account/sign-in');
  await userName(page).fill('customer');
  await password(page).fill('Passw0rd!');
  await login(page).dblclick();
  cutLine();
  await expect(alert(page)).toContainText('We cannot reach the server');
  expect(sent).toBe(1);
  // A name that the server has not accepted is nothing to remember.
  expect(await stored(page)).not.toHaveProperty('username');

  // Without this the handler would go on aborting, now without any delay, because isCut stays
  // resolved.
  await page.unroute('**/security/tokens');
  await login(page).click();
  await expect(page).toHaveURL('/home');
});

// as const keeps each pair a tuple of fixed strings. The second text may break off in the middle,
// as only a part of the alert is compared.
for (const [name, text] of [
  ['locked-hour', 'try again after 60 minutes. Kindly contact help@example.test or call 800-123-456'],
  ['nostore', 'There is no store assigned to your outlet and we can’t log you in. Kindly contact'],
] as const) {
  test(`${name} learns why there is no way in, and whom to ask`, async ({ page, noSeriousViolations }) => {
    await page.goto('/account/sign-in');
    await sendPassword(page, name);
    await expect(alert(page)).toContainText(text);
    await noSeriousViolations();
    await expect(page).toHaveURL('/account/sign-in');
    // A refusal for one name must not block the form: another name gets in from the same page.
    await sendPassword(page, 'customer');
    await expect(page).toHaveURL('/home');
  });
}

test('an administrator signs in as another user', async ({ page, sandbox }) => {
  await page.goto('/account/impersonate/u-customer');
  await sendPassword(page, 'administrator');
  await expect(page).toHaveURL('/home');
  const [request] = await sandbox.requests('security/tokens');
  // The id from the address has to reach the token request, which is what makes the session that
  // of the other user.
  expect(request?.body).toContain('&impersonateUserId=u-customer');
});

test('an administrator who goes on to the next customer does not end at the last one', async ({ page }) => {
  // Either of two selectors may be on the page; first() is there because strict mode fails when
  // both match.
  const outlet = page.getByTestId('outletSelector').or(page.locator('kav-outlet-selector')).first();
  await page.goto('/account/impersonate/u-customer-busy');
  await sendPassword(page, 'administrator');
  // Waits until the first customer's session stands, since the next address is meant to be opened
  // while signed in.
  await expect(outlet).toContainText('Grand Hall');
  await page.goto('/account/impersonate/u-customer');
  await expect(page.getByText('You are signed in as customer-busy.')).toBeVisible();
  await expect(page.getByText('signs you in for another customer')).toBeVisible();
  await page.getByRole('button', { name: 'Sign out and go on' }).click();
  await sendPassword(page, 'administrator');
  // The id in the second address has to survive the sign-out in between: Bar One, not Grand Hall.
  await expect(outlet).toContainText('Bar One');
});

test('the page shows what the country offers, and the notice of a changed password once', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', {
    EnableLoginWithOTP: true,
    FaqSection: true,
    PasswordRecovery: false,
  });
  await sandbox.control('PATCH settings', {
    isCustomerSelfRegistrationEnabled: true,
    customerSelfRegistrationType: 'Simplified Self-Registration account',
  });
  // Both parameters are used up on arrival: the notice appears and the box is unchecked, and the
  // address is then left without them, so a reload would not repeat the notice.
  await page.goto('/account/sign-in?successfullyReset=true&rememberMe=false');
  await expect(page.getByRole('status')).toHaveText('Your password has been changed. Please login here.');
  await expect(page).toHaveURL('/account/sign-in');
  await expect(page.getByRole('checkbox', { name: 'Keep me logged in' })).not.toBeChecked();
  await expect(page.getByRole('link', { name: 'Forgot password?' })).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Login with Mobile' })).toBeVisible();
  await expect(page.locator('kav-sign-in-faq')).toContainText('FAQ');
  // The type set above decides the address; the link has to lead to the simplified form.
  await expect(page.getByRole('link', { name: 'New user? Create an account' })).toHaveAttribute(
    'href',
    '/account/simplified-customer-self-registration',
  );
  await sendPassword(page, 'customer');
  await expect(page).toHaveURL('/home');
  // The unchecked box is stored as the string 'false', where the first test, which leaves it
  // alone, finds 'true'.
  expect(await stored(page)).toMatchObject({ rememberMe: 'false', username: '', password: '' });
});

test('the account learns of the language that was picked before the sign-in', async ({ page, sandbox }) => {
  // Runs before the page's own scripts, so the page starts as if the visitor had picked Czech on
  // an earlier visit.
  await page.addInitScript(() => {
    localStorage['current-language'] = 'cs-CZ';
    localStorage['change_language'] = '1';
  });
  await page.goto('/account/sign-in');
  await page.getByLabel('Uživatelské jméno').fill('customer');
  await page.getByLabel('Heslo', { exact: true }).fill('Passw0rd!');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL('/home');
  const sent = await sandbox.requests('account/settings');
  // Other methods may use the same path, so only PUT counts. The list must hold a single entry:
  // the language is sent once.
  expect(sent.filter(({ method }) => method === 'PUT').map(({ body }) => body)).toEqual([
    { currentLanguageCode: 'cs-CZ' },
  ]);
});
