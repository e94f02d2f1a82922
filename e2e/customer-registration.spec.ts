/*
 * Takes the self-registration of an outlet's owner through its stages: disclaimer, form, code and
 * finish, ending with a sign-in using the new account. The hook before each test switches
 * registration on, and tests that are not about the disclaimer turn it off themselves before they
 * open the page. The sandbox also makes answers fail, lag or get lost, and lists the requests it
 * received, which shows what was really sent. Several tests reload the page or open a second one
 * to find out what is remembered, and for whom.
 */
import type { Page } from '@playwright/test';
import { expect, sendPassword, test, typeCode } from './fixtures.ts';

const alert = (page: Page) => page.getByRole('alert');
/**
 * Without exact, a name would also match buttons that merely contain it.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/**
 * Fills one field after another in the order of the entries. Filling a field focuses it, so the
 * one before loses the focus, as it would under a visitor's hands.
 */
async function fill(page: Page, values: Record<string, string>): Promise<void> {
  for (const [label, value] of Object.entries(values)) await page.getByLabel(label).fill(value);
}

/**
 * The number of the outlet belongs to "Bar Anna", and the phone number has no country prefix: it
 * is sent as +420777000111.
 */
const customer = {
  'Outlet ID': '10001',
  'Contact first name': 'Anna',
  'Contact last name': 'Nováková',
  'Mobile phone number': '777 000 111',
  'Login username': 'anna.bar',
  'Login password': 'Fresh beer 7',
  'Repeat password': 'Fresh beer 7',
};

// The promise is returned so that the settings are in place before a test opens its page.
test.beforeEach(({ sandbox }) =>
  sandbox.control('PATCH settings', {
    isCustomerSelfRegistrationEnabled: true,
    customerSelfRegistrationType: 'Self-Registration account',
  }),
);

test('the owner of an outlet registers in spite of mistakes and a lost connection', async ({
  page,
  context,
  sandbox,
  noSeriousViolations,
}) => {
  await page.goto('/customer-self-registration');
  await expect(page.getByText('Only licensed businesses')).toBeVisible();
  await noSeriousViolations();
  await press(page, 'Accept').click();
  await page.reload();
  // The outlet is typed in Arabic digits and must still be found as 10001. Overriding a key after
  // the spread keeps its place, so the outlet is still filled in first.
  await fill(page, { ...customer, 'Outlet ID': '١٠٠٠١', 'Login username': 'a..b' });
  await expect(page.getByLabel('Outlet name')).toHaveValue('Bar Anna');
  // The reload came after Accept, so a dialog here would mean that the acceptance had been lost.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByLabel('Login username')).toHaveAccessibleDescription(/2 symbols next to each other/);
  await expect(press(page, 'Next')).toBeDisabled();
  await noSeriousViolations();

  await fill(page, { 'Login username': 'anna.bar٧' });
  await context.setOffline(true);
  await press(page, 'Next').click();
  await expect(alert(page)).toContainText('We cannot reach the server');
  // A failed request must leave the form as it was, including the password.
  await expect(page.getByLabel('Login password')).toHaveValue('Fresh beer 7');
  await context.setOffline(false);
  // The double click tries to send the form twice. The whole list of requests is compared below,
  // so a second one would fail the test, as would one left over from the attempt without a
  // connection.
  await press(page, 'Next').dblclick();
  await expect(page.getByLabel('Digit 1 of 6')).toBeFocused();
  // What arrives is tidied up: Latin digits in the outlet and user name, the prefix before the
  // phone number and no spaces in it, and null for the e-mail address that was not asked for.
  expect((await sandbox.requests('customer-registration')).map(({ body }) => body)).toEqual([
    {
      ExternalOutletId: '10001',
      OutletName: 'Bar Anna',
      ContactFirstName: 'Anna',
      ContactLastName: 'Nováková',
      PhoneNumber: '+420777000111',
      Email: null,
      Username: 'anna.bar7',
      Password: 'Fresh beer 7',
      ConfirmPassword: 'Fresh beer 7',
      UserLanguage: 'en-US',
    },
  ]);

  await typeCode(page, '111111');
  await press(page, 'Verify').click();
  await expect(alert(page)).toContainText('Attempts left: 3');
  // The wrong code still stands there. A click on its first digit must not keep it.
  await page.getByLabel('Digit 1 of 6').click();
  await typeCode(page, '123456');
  await press(page, 'Verify').click();
  await expect(page.getByLabel('Outlet Address')).toHaveValue('Main 1');
  await noSeriousViolations();
  await press(page, 'Finish').click();
  await expect(page).toHaveURL('/account/sign-in');
  await expect(page.getByLabel('Username')).toHaveValue('anna.bar7');
  // The name is typed with the Arabic seven again, so the sign-in has to turn it into anna.bar7
  // just as the registration did.
  await sendPassword(page, 'anna.bar٧', 'Fresh beer 7');
  await expect(page).toHaveURL('/home');
});

test('whoever declines the disclaimer does not register, and is asked the next time', async ({ page }) => {
  await page.goto('/account/sign-in');
  const register = page.getByRole('link', { name: 'Create an account' });
  await register.click();
  await press(page, 'Accept').click();
  await page.getByRole('link', { name: 'Login' }).click();
  await register.click();
  // Cancel can be pressed because the disclaimer is back: accepting it earlier did not outlast the
  // way to the sign-in and back.
  await press(page, 'Cancel').click();
  await expect(page).toHaveURL(/sign-in/);
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('the disclaimer is accepted for a reload, and not for the next visitor', async ({ page, context }) => {
  const address = '/customer-self-registration';
  await page.goto(address);
  await press(page, 'Accept').click();
  await page.reload();
  await expect(page.getByLabel('Outlet ID')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.close();
  // A new page in the same context shares cookies and local storage with the closed one but has a
  // session storage of its own. An acceptance kept in the shared places would wrongly count for
  // the next visitor.
  const next = await context.newPage();
  await next.goto(address);
  await expect(press(next, 'Accept')).toBeVisible();
});

test('whoever reads the message with the code elsewhere goes on where he was', async ({ page, sandbox }) => {
  await sandbox.control('PATCH settings', { enableDisclaimerDuringCustomerSelfRegistration: false });
  await page.goto('/customer-self-registration');
  await fill(page, customer);
  await press(page, 'Next').click();
  await expect(page.getByLabel('Digit 1 of 6')).toBeFocused();
  await page.reload();
  await expect(page.getByText('We have sent you a code')).toBeVisible();
  await expect(page.getByLabel('Contact last name')).toHaveValue('Nováková');
  // Copies both storages into one string, so the password is found under whatever key it might be
  // kept. The other fields do survive the reload, which is why this needs checking.
  expect(
    await page.evaluate(() => JSON.stringify([{ ...sessionStorage }, { ...localStorage }])),
  ).not.toContain(customer['Login password']);
  // The password has to be typed again after the reload, and a different one is chosen to see
  // which of the two counts in the end.
  const passwords = { 'Login password': 'Fresh beer 8', 'Repeat password': 'Fresh beer 8' };
  await fill(page, passwords);
  await press(page, 'Next').click();
  await expect(page.getByLabel('Digit 1 of 6')).toBeFocused();
  // Still one request: going on with the new password leads back to the code without registering a
  // second time. The sign-in below works with "Fresh beer 8", so the later password is the one
  // that counts.
  expect(await sandbox.requests('customer-registration')).toHaveLength(1);
  await typeCode(page, '123456');
  await press(page, 'Verify').click();
  await press(page, 'Finish').click();
  await sendPassword(page, 'anna.bar', 'Fresh beer 8');
  await expect(page).toHaveURL('/home');
});

test('a typing error in the phone number is seen and mended where the code is awaited', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH settings', { enableDisclaimerDuringCustomerSelfRegistration: false });
  await page.goto('/customer-self-registration');
  // The last digit is wrong, 112 in place of 111, and shows up in the number displayed beside the
  // code.
  await fill(page, { ...customer, 'Mobile phone number': '777 000 112' });
  await press(page, 'Next').click();
  await expect(page.getByText('+420777000112')).toBeVisible();
  await press(page, 'Back').click();
  await fill(page, { 'Mobile phone number': '777 000 111' });
  await press(page, 'Next').click();
  await expect(page.getByText('+420777000111')).toBeVisible();
  await typeCode(page, '123456');
  await press(page, 'Verify').click();
  await expect(press(page, 'Finish')).toBeVisible();
  // The number and the password go along with the code, so the proof must carry the mended number
  // and not the first one.
  const [proof] = await sandbox.requests('customer-registration/verify-token');
  expect(proof?.body).toMatchObject({ phoneNumber: '+420777000111', password: 'Fresh beer 7' });
});

for (const [address, customerSelfRegistrationType] of [
  ['/customer-self-registration', 'Self-Registration account'],
  ['/account/simplified-customer-self-registration', 'Simplified Self-Registration account'],
] as const) {
  test(`nobody registers at ${address} where a colleague is signed in`, async ({ page, sandbox, signIn }) => {
    await sandbox.control('PATCH settings', {
      customerSelfRegistrationType,
      enableDisclaimerDuringCustomerSelfRegistration: false,
    });
    // The colleague is signed in before the address is opened. After signing him out the page must
    // stay at that address rather than end at the sign-in.
    await signIn('customer-one');
    await page.goto(address);
    await press(page, 'Sign out and go on').click();
    await expect(page.getByRole('heading', { name: 'Create an account' })).toBeVisible();
    await expect(page).toHaveURL(address);
    await expect(page.getByRole('link', { name: 'Login' })).toBeVisible();
  });
}

test('a registration waits while a colleague is signed in beside it, and does not end in his account', async ({
  page,
  context,
  sandbox,
}) => {
  await sandbox.control('PATCH settings', { enableDisclaimerDuringCustomerSelfRegistration: false });
  await page.goto('/customer-self-registration');
  await fill(page, customer);
  await press(page, 'Next').click();
  await expect(page.getByLabel('Digit 1 of 6')).toBeVisible();
  // Both pages belong to one context and share its cookies, so a sign-in here also concerns the
  // registration waiting in the first page.
  const beside = await context.newPage();
  await beside.goto('/account/sign-in');
  await sendPassword(beside, 'customer-one');
  await expect(page.getByText('You are signed in as customer-one')).toBeVisible();
  await press(page, 'Sign out and go on').click();
  await expect(page.getByText('We have sent you a code')).toBeVisible();
  // Signing the colleague out leads back to the stage with the code, and what was typed before is
  // still there.
  await expect(page.getByLabel('Contact last name')).toHaveValue('Nováková');
});

test('nobody is told that a password counts when an earlier one does', async ({ page, sandbox }) => {
  await sandbox.control('PATCH settings', { enableDisclaimerDuringCustomerSelfRegistration: false });
  await page.goto('/customer-self-registration');
  await fill(page, customer);
  await press(page, 'Next').click();
  await typeCode(page, '123456');
  // The answer gets lost, not the request: the server has taken the code and the first password,
  // while the page can merely report that it reached nobody.
  await sandbox.answer('customer-registration/verify-token', { drop: 'answer', times: 9 });
  await press(page, 'Verify').click();
  await expect(alert(page)).toContainText('We cannot reach the server');
  await sandbox.control('DELETE answers');
  await page.reload();
  // The second password comes too late, as the account already exists with "Fresh beer 7". The
  // page has to say that the code is used up instead of promising the new password, and the
  // sign-in below proves that the first one holds.
  await fill(page, { 'Login password': 'Fresh beer 8', 'Repeat password': 'Fresh beer 8' });
  await press(page, 'Next').click();
  await typeCode(page, '123456');
  await press(page, 'Verify').click();
  await expect(page).toHaveURL('/account/sign-in');
  await expect(alert(page)).toContainText('has been used already');
  await sendPassword(page, 'anna.bar', 'Fresh beer 7');
  await expect(page).toHaveURL('/home');
});

test('nobody registers past a disclaimer that did not arrive', async ({ page, sandbox }) => {
  await sandbox.answer('legal-agreements/disclaimer/*', { status: 500, times: 99 });
  await page.goto('/customer-self-registration');
  await expect(press(page, 'Try again')).toBeVisible();
  await expect(page.getByLabel('Outlet ID')).toHaveCount(0);
  await sandbox.control('DELETE answers');
  // Nobody presses "Try again" here: once the failing answers are removed, the page has to fetch
  // the disclaimer by itself.
  await press(page, 'Accept').click();
  await expect(page.getByLabel('Outlet ID')).toBeVisible();
});

test('the name of an outlet goes with its number', async ({ page, sandbox }) => {
  await sandbox.control('PATCH settings', { enableDisclaimerDuringCustomerSelfRegistration: false });
  await page.goto('/customer-self-registration');
  const name = page.getByLabel('Outlet name');
  await fill(page, customer);
  await expect(name).toHaveValue('Bar Anna');
  // Slows down the answer for 10001 alone, so that it can arrive after the one for 10002.
  await sandbox.answer('outlets/10001', { delay: 500 });
  await fill(page, { 'Outlet ID': '1' });
  // Takes the focus out of the outlet's number, as a visitor does who moves on to the next field.
  await name.focus();
  await expect(page.getByLabel('Outlet ID')).toHaveAccessibleDescription(/Invalid outlet/);
  await expect(name).toHaveValue('');
  await fill(page, { 'Outlet ID': '10001' });
  await name.focus();
  await fill(page, { 'Outlet ID': '10002' });
  await name.focus();
  await expect(name).toHaveValue('Bar Bert');
  // 600 ms outlast the delay of 500, so the late answer for 10001 has had its time. It must not
  // put "Bar Anna" beside the number 10002.
  await page.waitForTimeout(600);
  await expect(name).toHaveValue('Bar Bert');
  await expect(press(page, 'Next')).toBeEnabled();
});

test('a code by e-mail needs an address in place of a phone number', async ({ page, sandbox }) => {
  await sandbox.control('PATCH settings', {
    enableDisclaimerDuringCustomerSelfRegistration: false,
    enableSelfRegistrationAccountActivationByEmail: true,
  });
  await sandbox.control('PATCH features', { EmailAndUsernameToBeTheSameInCustomerSelfRegistration: true });
  await page.goto('/customer-self-registration');
  // Leaves out the phone number, because fill waits for a field under each label it is given.
  const { 'Mobile phone number': _, ...others } = customer;
  await fill(page, { ...others, 'Login username': 'anna@example.test' });
  // No separate address is asked for: the user name is one already, and it is sent as Email with a
  // PhoneNumber of null.
  await expect(page.getByLabel('Email address')).toHaveCount(0);
  await press(page, 'Next').click();
  await expect(page.getByRole('heading', { name: 'Check your email!' })).toBeVisible();
  const [request] = await sandbox.requests('customer-registration');
  expect(request?.body).toMatchObject({ Email: 'anna@example.test', PhoneNumber: null });
});
