/*
 * Drives the registration of outlets in a real browser against a sandbox server, from the first
 * wrong entry to the page of congratulations. The tests fill the form by its captions, script the
 * sandbox's answers where a failure is wanted, and then read back the recorded requests to see
 * what was really sent. Guests, signed-in users and holders of a confirmation link each have their
 * own route. Scripted answers and settings have to be in place before the click or page load that
 * meets them.
 */
import type { Page } from '@playwright/test';
import { expect, lookAround, test } from './fixtures.ts';

const next = (page: Page) => page.getByRole('button', { name: 'Next' });
const congratulations = (page: Page) => page.getByRole('heading', { name: 'Congratulations' });

/**
 * Fields are found by caption and overwritten one after another, so a later call with a single
 * caption corrects that field and leaves the rest as typed.
 */
async function fill(page: Page, values: Record<string, string>): Promise<void> {
  for (const [caption, value] of Object.entries(values)) await page.getByLabel(caption).fill(value);
}

test('a guest registers an outlet, and reads so although the answer was lost', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  await page.goto('/create-account');
  await fill(page, {
    'Outlet name': 'Bar Anna',
    'Email address': 'anna@bar.example',
    'Outlet phone': '777123',
    'Outlet address': 'Main 1, Brno',
    Tin: '1234567890',
    'Outlet ID': '1001',
  });
  await expect(page.getByText('Wrong format of outlet phone')).toBeVisible();
  await expect(next(page)).toBeDisabled();
  // Spaces and the leading zero are accepted here; the last request must carry the number as
  // +420777123456.
  await fill(page, { 'Outlet phone': '0777 123 456' });
  // With the phone corrected the button works although the terms are not accepted. The click
  // brings only the message, and the empty list of requests below proves that nothing was sent.
  await next(page).click();
  await expect(page.getByText('You must accept these Terms & Conditions')).toBeVisible();
  await noSeriousViolations();
  expect(await sandbox.requests('outlet-registration/*')).toEqual([]);

  await page.getByRole('checkbox').check({ force: true });
  await next(page).click();
  await expect(page.getByRole('alert')).toContainText('This outlet is already registered.');
  await expect(page.getByRole('alert')).toBeInViewport();
  const errors = { quota: 'Enough outlets for today' };
  // A refusal can come with status 200, so the page has to go by isSuccess. The key quota is no
  // caption of the form, yet its text must still reach the guest.
  await sandbox.answer('outlet-registration/*', { status: 200, body: { isSuccess: false, errors } });
  await next(page).click();
  const dialog = page.getByRole('dialog', { name: 'Registration failed' });
  await dialog.getByRole('button', { name: 'Ok' }).click();
  await expect(page.getByRole('alert')).toHaveText('Enough outlets for today');

  await fill(page, { 'Outlet ID': '10001 ' });
  // The 504 stands for a lost answer to work that was done. The page must still end in
  // congratulations, and the double click must not add requests beyond those counted below.
  await sandbox.answer('outlet-registration/*', { status: 504, isDone: true });
  await next(page).dblclick();
  await expect(congratulations(page)).toBeVisible();
  await expect(page.getByText('You can log in once you have your username')).toBeVisible();
  await noSeriousViolations();
  const requests = await sandbox.requests('outlet-registration/anonymous-user');
  // One request was refused for 1001, one met the quota, and two belong to the last step: the one
  // answered with 504 and one more.
  expect(requests).toHaveLength(4);
  expect(requests.at(-1)?.body).toEqual({
    acceptTerms: true,
    OutletName: 'Bar Anna',
    OutletEmail: 'anna@bar.example',
    OutletPhone: '+420777123456',
    AddressLine1: 'Main 1, Brno',
    Tin: '1234567890',
    OutletExternalId: '10001',
  });
  await page.getByRole('link', { name: 'Back to login page' }).click();
  await expect(page).toHaveURL('/account/sign-in');
});

for (const [user, path] of [
  ['customer', 'group-account'],
  ['sales-rep', 'sales-representative'],
] as const) {
  test(`a ${user} registers an outlet for somebody else`, async ({ page, sandbox, signIn }) => {
    await signIn(user);
    await page.goto('/self-registration');
    await fill(page, { 'Outlet ID': '10001', 'Outlet name': 'Bar Anna' });
    // Signed-in users see no checkbox, yet the body below still has to say acceptTerms: true.
    await expect(page.getByRole('checkbox')).toHaveCount(0);
    await page.getByRole('combobox', { name: 'Customer type' }).click();
    await page.getByRole('option', { name: 'Pre Sales' }).click();
    await lookAround(next(page));
    await next(page).click();
    await expect(congratulations(page)).toBeVisible();
    // The callback's path is that of the recorded request and hides the loop's path, which the
    // expected address uses. Comparing the whole list also proves that just one request was made.
    expect((await sandbox.requests('outlet-registration/*')).map(({ path, body }) => [path, body])).toEqual([
      [
        `/storefrontapi/kav/outlet-registration/${path}`,
        { acceptTerms: true, OutletExternalId: '10001', OutletName: 'Bar Anna', CustomerType: 'Pre Sales' },
      ],
    ]);
    await page.getByRole('link', { name: 'Back to home page' }).click();
    await expect(page).not.toHaveURL('/self-registration');
  });
}

test('nobody accepts terms that did not arrive', async ({ page, sandbox }) => {
  // So many failures outlast any repeated attempts of the page, until the answers are deleted
  // below.
  await sandbox.answer('legal-agreements/terms-and-conditions/*', { status: 500, times: 99 });
  await page.goto('/create-account');
  await page.getByRole('button', { name: 'Terms & Conditions' }).click();
  const accept = page.getByRole('button', { name: 'Accept' });
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
  await expect(accept).toBeDisabled();
  // Nobody clicks "Try again" after this, so the text has to arrive through the page's own
  // repetition.
  await sandbox.control('DELETE answers');
  await expect(page.getByText('Orders placed here are binding')).toBeVisible();
  await accept.click();
  await expect(page.getByRole('checkbox')).toBeChecked();
});

test('an outlet that is known by few words gets a link', async ({ page, sandbox }) => {
  await sandbox.control('PATCH settings', {
    outletRegistrationFields: { anonymousUserFields: ['OutletEmail', 'Tin', 'OutletExternalId'] },
  });
  await page.goto('/create-account');
  await fill(page, { 'Email address': 'anna@bar.example', Tin: '1', 'Outlet ID': '9' });
  await page.getByRole('checkbox').check({ force: true });
  await next(page).click();
  await expect(page.getByRole('alert')).toHaveText('There is no outlet with these numbers.');
  await next(page).click();
  // The alert of the first attempt may still be standing, so only the count shows that the second
  // was sent. The third click then uses up the last attempt.
  await expect.poll(() => sandbox.requests('outlet-registration/simplified')).toHaveLength(2);
  await next(page).click();
  await expect(page.getByRole('alert')).toContainText('no further attempt is possible');
  await expect(next(page)).toBeDisabled();

  // A reload empties the form and allows new attempts, so the fields and the checkbox are filled
  // in again.
  await page.reload();
  await fill(page, { 'Email address': 'anna@bar.example', Tin: '1234567890', 'Outlet ID': '10001' });
  await page.getByRole('checkbox').check({ force: true });
  await next(page).click();
  await expect(page.getByText('anna@bar.example')).toBeVisible();
});

test('the link confirms the outlet, and nothing in it becomes markup', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  const markup = '<img src=x onerror="document.title=1">';
  await page.goto(`/self-registration/r1;email=${encodeURIComponent(markup)}`);
  const confirm = page.getByRole('button', { name: 'Confirm' });
  await fill(page, { Tin: 'CZ1234567890', 'Sem Id': '1000x' });
  await expect(confirm).toBeDisabled();
  await noSeriousViolations();

  // Only the Sem Id is corrected, so the Tin with its CZ passes the form and it is the answer that
  // turns it down.
  await fill(page, { 'Sem Id': '10001' });
  await confirm.click();
  await expect(page.getByRole('alert')).toHaveText('These numbers belong to another request.');
  await fill(page, { Tin: '1234567890' });
  await confirm.click();
  await expect(page.getByText(markup)).toBeVisible();
  await expect(page.locator('img[src=x]')).toHaveCount(0);
  // The refused attempt was recorded too, hence the last request. Its id is the r1 from the link's
  // path.
  expect((await sandbox.requests('outlet-registration/simplified/confirm')).at(-1)?.body).toEqual({
    id: 'r1',
    tin: '1234567890',
    outletExternalId: '10001',
  });
});
