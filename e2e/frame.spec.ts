/*
 * Checks in a browser what surrounds the pages: the header and its menus, the way of the keyboard,
 * printing, the dialogs about new legal documents and the warning about a changed cart. Before
 * each test the `signIn` fixture prepares the tokens of one user, so a test only has to open a
 * page. The sandbox serves all tests of a worker and is reset before each one, so a test may
 * change the user or force answers without putting anything back. Such a change has to come before
 * the step that should meet it, be it a `goto` or a press.
 */
import type { Page } from '@playwright/test';
import { expect, type Sandbox, test } from './fixtures.ts';

const phone = { width: 375, height: 740 };
/**
 * A locator looks anew at each use, so this may be called before the dialog is there and again
 * after it has been closed and reopened.
 */
const termsDialog = (page: Page) => page.getByRole('dialog', { name: 'New terms of use' });
const agreed = (date: string) => ({ contact: { termsAndConditionsAcceptedDate: date } });

/**
 * An acceptance of early 2023 makes the next page that opens ask for consent again. That is why
 * the tests call this before their first `goto`.
 */
async function changeTerms(sandbox: Sandbox): Promise<void> {
  await sandbox.control('PATCH users/customer', agreed('2023-01-01T00:00:00Z'));
}

// This only adds a script that runs at each page load. It stores the token once per tab and marks
// that in `sessionStorage`, so a test that signs the user out is not signed in again by the next
// load.
test.beforeEach(({ signIn }) => signIn('customer'));

test('on a phone the menu opens over the page and leads on', async ({ page, noSeriousViolations }) => {
  await page.setViewportSize(phone);
  await page.goto('/home');
  const header = page.getByRole('banner');
  await expect(header.getByRole('link', { name: 'Basket' })).toBeVisible();
  await expect(header.getByRole('button', { name: 'Notifications' })).toBeVisible();
  await expect(page.getByText('Ordering for')).toBeVisible();
  await noSeriousViolations();

  await header.getByRole('button', { name: 'Menu' }).click();
  await noSeriousViolations();
  // An inert page takes neither focus nor presses, so nobody can get lost behind the open menu. It
  // has to end with the menu, or the next page would be dead.
  await expect(page.getByRole('main')).toHaveAttribute('inert');
  await page.getByRole('link', { name: 'My orders' }).click();
  await expect(page).toHaveURL('/orders');
  await expect(page.getByRole('main')).not.toHaveAttribute('inert');
  await expect(page.getByRole('link', { name: 'My orders' })).toBeHidden();
});

test('the frame stands with its icons while pages come and go', async ({ page, context }) => {
  // With the file of icons out of reach, icons can only be drawn from what the document itself
  // holds.
  await context.route('**/icons.svg', (route) => route.abort());
  await page.setViewportSize(phone);
  await page.goto('/home');
  const header = page.getByRole('banner');
  // The mark is set by hand on this very element. If a change of page built the header anew, the
  // new one would lack it, and the check at the end of each round would fail.
  await header.evaluate((element) => element.setAttribute('data-first', ''));
  for (const name of ['My orders', 'Promotions']) {
    await header.getByRole('button', { name: 'Menu' }).click();
    const icons = await header
      .locator('use')
      .evaluateAll((uses) => uses.map((use) => use.getAttribute('href')));
    // A reference such as "#menu" points into the document and is dropped here; one such as
    // "icons.svg#menu" stays and fails the test. So does a `use` without any `href`, because the
    // optional call then gives undefined.
    expect(icons.filter((href) => !href?.startsWith('#'))).toEqual([]);
    await header.getByRole('link', { name }).click();
    await expect(header.getByRole('link', { name })).toBeHidden();
    await expect(header).toHaveAttribute('data-first');
  }
});

test('the keyboard starts at each page anew, and gets past the menu', async ({ page }) => {
  await page.goto('/version');
  // The Tab below must not come before the page is drawn, or it would find nothing to reach.
  await page.getByRole('heading', { name: 'Versions' }).waitFor();
  await expect(page).toHaveTitle(/^Versions – /);
  await page.keyboard.press('Tab');
  await expect(page.getByRole('button', { name: 'Skip to the page' })).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('main')).toBeFocused();

  await page.getByRole('link', { name: 'My orders' }).press('Enter');
  await expect(page).toHaveURL('/orders');
  // After a change of page the focus goes to the main heading, so a screen reader starts there and
  // not at the link that has been pressed.
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused();
  await expect(page).not.toHaveTitle(/Versions/);

  await page.setViewportSize(phone);
  const menu = page.getByRole('button', { name: 'Menu' });
  await menu.click();
  // The focus is put deep into the menu first. Escape then has to bring it back to the button, and
  // does not merely leave it there.
  await page.getByRole('link', { name: 'Promotions' }).focus();
  await page.keyboard.press('Escape');
  await expect(menu).toBeFocused();
});

test('paper shows a page without its frame and buttons, and a dialog in all its length', async ({
  page,
  sandbox,
}) => {
  // The window is made lower than the order dialog is long. Only so can the height of more than
  // 300 at the end show that paper gets the whole dialog and not a part to scroll.
  await page.setViewportSize({ width: 1280, height: 300 });
  await page.goto('/home');
  const help = page.getByRole('link', { name: 'Help', exact: true });
  await expect(help).toBeVisible();
  await page.emulateMedia({ media: 'print' });
  await expect(help).toBeHidden();
  await page.emulateMedia({ media: null });
  await page.goto('/orders');
  const title = page.getByRole('heading', { name: 'My orders' });
  await expect(title).toBeVisible();
  await page.emulateMedia({ media: 'print' });
  await expect(title).toBeVisible();
  // Locators by role pass over hidden elements, so a count of 0 also holds for what the print
  // styles merely hide.
  await expect(page.getByRole('banner')).toHaveCount(0);
  await expect(page.getByRole('contentinfo')).toHaveCount(0);
  await expect(page.getByRole('button', { name: /Back|Export all|Pay now/ })).toHaveCount(0);
  const outlet = page.getByRole('main').getByText('Bar One');
  // A locator by text counts hidden elements too. So 0 means here that the outlet is not in the
  // document at all, not just out of sight.
  await expect(outlet).toHaveCount(0);
  // Emulating print media changes the styles alone. The event that a browser sends before it
  // prints has to be sent by hand, and it is what brings the outlet into the list.
  await page.evaluate(() => dispatchEvent(new Event('beforeprint')));
  await expect(outlet).toBeVisible();
  await page.getByRole('main').getByText('CO1100').click();
  const dialog = page.getByRole('dialog', { name: 'Order CO1100' });
  await expect(dialog).toContainText('Total');
  await expect(dialog).toContainText('Bar One');
  await expect(title).toBeHidden();
  expect((await dialog.boundingBox())?.height).toBeGreaterThan(300);
  // Some buttons say what nothing else does.
  await page.goto('/group-account-orders');
  // The page is still shown as on paper, since the emulation outlasts a `goto`. This button has to
  // stay, unlike those counted above.
  await expect(page.getByRole('button', { name: 'Order CO1100' })).toBeVisible();
  await sandbox.control('PATCH users/customer', { isPopPilotUser: true });
  await page.goto('/checkout');
  await expect(page.getByRole('row', { name: /^Products/ })).toBeVisible();
});

test('on a wide screen the account menu takes the focus, gives it back and leads out', async ({
  page,
  noSeriousViolations,
}) => {
  await page.goto('/orders');
  const settings = page.getByRole('button', { name: 'Settings' });
  await settings.click();
  const menu = page.getByRole('dialog', { name: 'Settings' });
  await expect(menu.getByRole('button', { name: 'Close' })).toBeFocused();
  await noSeriousViolations();
  await page.keyboard.press('Escape');
  await expect(menu).toBeHidden();
  await expect(settings).toBeFocused();

  await settings.click();
  await menu.getByRole('link', { name: 'Language' }).click();
  await expect(page).toHaveURL('/profile?section=language');
  await settings.click();
  await menu.getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL('/account/sign-in');
  await expect(page.getByRole('banner')).toBeHidden();
});

test('whoever declines new terms twice is signed out', async ({ page, sandbox }) => {
  await changeTerms(sandbox);
  await page.goto('/home');
  // Closing the dialog counts as declining. The first time leads to a warning, whose way back
  // opens the terms again, and the second time ends the session.
  await termsDialog(page).getByRole('button', { name: 'Close' }).click();
  await expect(page.getByText('If you decline once more, you will be signed out.')).toBeVisible();
  await page.locator('#decline-notification').getByRole('button', { name: 'Back', exact: true }).click();
  await expect(termsDialog(page)).toHaveCount(1);
  await termsDialog(page).getByRole('button', { name: 'Close' }).click();
  await expect(page).toHaveURL('/account/sign-in');
  expect(await page.evaluate(() => localStorage.getItem('bearer_token'))).toBeNull();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('accepted terms are only for reading', async ({ page, sandbox }) => {
  await changeTerms(sandbox);
  await page.goto('/home');
  // Forced only once the page is open, and for one answer. The first press on "Accept" therefore
  // fails and leaves the dialog usable, and the second gets through.
  await sandbox.answer('account/terms-and-conditions/accepted', { status: 500 });
  const accept = termsDialog(page).getByRole('button', { name: 'Accept' });
  await accept.click();
  await expect(page.getByText('That did not work. Please try again.')).toBeVisible();
  await accept.click();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // Two rounds, because closing the terms twice signs out a user who still has to accept them.
  // Here both closings must leave him on the home page.
  for (let times = 0; times < 2; times++) {
    await page.getByRole('button', { name: 'Terms of use' }).click();
    await expect(page.getByText('Orders placed here are binding')).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(page.getByRole('dialog')).toHaveCount(0);
  }
  await expect(page).toHaveURL('/home');
});

test('the keyboard leads from one new document to the next', async ({ page, sandbox }) => {
  await changeTerms(sandbox);
  // The second change adds to the contact and leaves the date of the terms as it is, so two
  // documents wait for consent.
  await sandbox.control('PATCH users/customer', {
    contact: { privacyPolicyAcceptedDate: '2023-01-01T00:00:00Z' },
  });
  await page.goto('/home');
  const dialogs = page.getByRole('dialog');
  await expect(dialogs).toHaveCount(2);
  // The number of dialogs left after each consent: 2 become 1, then 0.
  for (const left of [1, 0]) {
    // Whose code came last lies on top.
    const top = dialogs.filter({ has: page.locator(':focus') });
    await expect(top.getByRole('button', { name: 'Close' })).toBeFocused();
    // Three steps lead from "Close" to "Accept". A further element between them that takes the
    // focus would need one more.
    for (let step = 0; step < 3; step++) await page.keyboard.press('Tab');
    await expect(top.getByRole('button', { name: 'Accept' })).toBeFocused();
    await page.keyboard.press('Enter');
    await expect(dialogs).toHaveCount(left);
  }
});

test('new terms reach a user who is working, and take no press that was meant for the page', async ({
  page,
  sandbox,
}) => {
  await page.goto('/home');
  // Not awaited here: the look has to be running in the page before the message is sent, so that
  // it catches the first frame in which the dialog has a button. The result is collected further
  // down.
  const lyingOnAnswer = page.evaluate(
    () =>
      new Promise<string | undefined>((resolve) => {
        const look = () => {
          const answer = document.querySelector('[role=dialog] .modal__foot button');
          if (!answer) return void requestAnimationFrame(look);
          const { x, y, width, height } = answer.getBoundingClientRect();
          // Asks what lies at the middle of the button, which is what a press there would hit.
          // When the dialog appears, that is still its body and not the button.
          resolve(document.elementFromPoint(x + width / 2, y + height / 2)?.className);
        };
        look();
      }),
  );
  const terms = { content: '<p>Pay faster.</p>', modifiedDate: '2031-01-01T00:00:00Z' };
  // A message sent before the page listens may be lost, so it is sent again until the dialog
  // shows. The short wait inside keeps the rounds quick.
  await expect(async () => {
    await sandbox.control('POST hub', {
      hub: 'legal-agreements',
      target: 'TermsAndConditionsChanged',
      arguments: [terms],
    });
    await expect(termsDialog(page)).toBeVisible({ timeout: 300 });
  }).toPass();
  expect(await lyingOnAnswer).toBe('modal__body');
  await page.getByRole('button', { name: 'Read the terms' }).click();
  await expect(page.getByText('Pay faster.')).toBeVisible();
});

test('a checkout notices that another tab has changed the cart', async ({ page, sandbox, context }) => {
  await page.goto('/checkout');
  await page.waitForLoadState('networkidle');
  // Pages of one context share `localStorage`, but a browser tells only the other pages of a
  // change. The write must therefore come from a second tab.
  const other = await context.newPage();
  await other.goto('/version');
  await other.waitForLoadState('networkidle');
  const changeBasket = () =>
    other.evaluate(() => {
      localStorage['latestCart'] = '3';
      // The cart value is the same at both calls, and writing an equal value raises no event. The
      // time differs, so the second call is noticed too.
      localStorage['kav-tab-timestamp'] = String(Date.now());
    });
  const warning = page.getByRole('dialog');
  await changeBasket();
  // Forgets what the checkout has read while it opened. The empty list below then proves that
  // closing the warning reads no cart.
  await sandbox.control('DELETE requests');
  await warning.getByRole('button', { name: 'Close' }).click();
  await expect(warning).toBeHidden();
  expect(await sandbox.requests('cart')).toEqual([]);

  await changeBasket();
  await warning.getByRole('button', { name: 'Update' }).click();
  await expect(warning).toBeHidden();
  await expect.poll(() => sandbox.requests('cart')).toHaveLength(1);
});

test('what the keyboard reaches on its way up a page stands below the main menu', async ({ page }) => {
  await page.setViewportSize({ width: 1280, height: 720 });
  await page.goto('/brands/all');
  await page.locator('main kav-product').nth(15).getByRole('button').last().focus();
  const menu = (await page.getByRole('link', { name: 'My orders' }).boundingBox())!;
  for (let step = 0; step < 40; step++) {
    await page.keyboard.press('Shift+Tab');
    // Looks only inside the main part, so the focus must not leave it within the 40 steps. With a
    // menu that ends at 120, an element at 110 would be partly covered and fail; one without a box
    // fails as well.
    const reached = await page.locator('main :focus').boundingBox();
    expect(reached?.y).toBeGreaterThanOrEqual(menu.y + menu.height);
  }
});
