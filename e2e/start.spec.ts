/*
 * Opens the app under good and bad conditions and checks that a user ends on a page, or on a
 * screen that says what to do. Trouble is made in two places: page.route holds or breaks scripts
 * and texts in the browser, while the sandbox delays or refuses answers of the server. Where
 * another try is offered, the cause is gone or used up before the button is pressed, so the press
 * itself has to lead on. The other tests look at where features, roles and sign-ins lead, and at
 * what is loaded on the way.
 */
import type { Page } from '@playwright/test';
import { expect, fillBrowser, sendPassword, test } from './fixtures.ts';
import { goOffline } from './without-network.ts';

/** What stands on a page, whichever it is. */
const content = (page: Page) => page.getByRole('main').getByRole('heading').first();
const notFound = (page: Page) => page.getByRole('heading', { name: 'Page not found' });
const tryAgain = (page: Page) => page.getByRole('button', { name: 'Try again' });

test('a visitor’s first screen waits for the settings and remembers the page asked for', async ({
  page,
  sandbox,
}) => {
  // The answer stays out until release, which gives the checks below time to see the loader over
  // an app that is still empty.
  await sandbox.hold('settings');
  await page.goto('/orders');
  await expect(page.locator('#app-loader')).toBeVisible();
  await expect(page.locator('app-root')).toBeEmpty();
  await sandbox.release();

  await page.waitForURL('/account/sign-in?returnUrl=/orders');
  // The loader must be gone from the page, not merely hidden.
  await expect(page.locator('#app-loader')).toHaveCount(0);
  await expect(page.locator('html')).toHaveAttribute('lang', 'en');
  await expect(page.locator('html')).toHaveAttribute('dir', 'ltr');
  const stored = await page.evaluate(() => [
    localStorage['current-language'],
    localStorage['client_name'],
    localStorage['storeFrontVersion'],
    (window as unknown as { environmentType: string }).environmentType,
  ]);
  expect(stored).toEqual(['en-US', 'web', '3.1.0', 'quality']);
});

test('a visitor sees the frame of the sign-in page before any code has arrived, and it stays where it is', async ({
  page,
  signIn,
}) => {
  let arrive = (): void => undefined;
  // The function given to a promise runs at once, so arrive already resolves this one when the
  // route below begins to wait for it.
  const arrived = new Promise<void>((done) => (arrive = done));
  await page.route('**/main-*.js', async (route) => {
    await arrived;
    await route.continue();
  });
  const picture = page.locator('.auth-wrapper__image');
  const logo = page.locator('.auth-wrapper__logo');
  const places = () => Promise.all([picture.boundingBox(), logo.boundingBox()]);
  // The load event would wait for the script held back above, and the test would hang; commit
  // returns as soon as the document begins to arrive.
  await page.goto('/account/sign-in', { waitUntil: 'commit' });
  await expect(logo).toBeVisible();
  const before = await places();
  arrive();
  await expect(page.getByRole('button', { name: 'Login', exact: true })).toBeVisible();
  // One picture, not two: the frame drawn before the code must not stay beside the one of the app.
  await expect(picture).toHaveCount(1);
  expect(await places()).toEqual(before);

  await signIn('customer');
  await page.goto('/');
  // The frame belongs to visitors. Whoever is signed in must not keep it on the home page.
  await expect(picture).toHaveCount(0);
  await expect(content(page)).toBeVisible();
});

test('a page that cannot start says what to do', async ({ page }) => {
  await page.route('**/main-*.js', (route) => route.fulfill({ status: 404 }));
  for (const path of ['/', '/orders']) {
    await page.goto(path);
    await expect(page.getByRole('status')).toContainText('Something is wrong on our side');
  }
  // With the script back, blocked storage is the only cause left, and it has to bring its own
  // message.
  await page.unroute('**/main-*.js');
  // Runs before the scripts of the page on each load. Reading localStorage then throws as in a
  // browser that blocks site data, where even touching the property fails.
  await page.addInitScript(() =>
    Object.defineProperty(window, 'localStorage', {
      get() {
        throw new DOMException('Site data is blocked', 'SecurityError');
      },
    }),
  );
  await page.reload();
  await expect(page.getByRole('status')).toHaveText(/keeps no data for this page\. Allow it/);
});

test('whose browser is full hears why he is not signed in', async ({ page }) => {
  await page.goto('/account/sign-in');
  await expect(page.getByLabel('Username')).toBeVisible();
  // The page has started by now, so it is the sign-in that finds no room.
  await fillBrowser(page);
  await sendPassword(page, 'customer');
  await expect(page.getByRole('alert')).toContainText('no room left');
});

test('without settings a plain screen offers another try', async ({ page, sandbox, noSeriousViolations }) => {
  // Four failures bring the page to its alert; the press after that gets an answer.
  await sandbox.answer('settings', { status: 503, times: 4 });
  // The texts are cut off too, so the alert has to bring its own words.
  await page.route('**/assets/localizations/*', (route) => route.abort());
  await page.goto('/account/sign-in');
  await expect(page.getByRole('alert')).toContainText('We cannot reach the server');
  await noSeriousViolations();
  await page.unroute('**/assets/localizations/*');
  await tryAgain(page).click();
  await expect(page.getByRole('button', { name: 'Login', exact: true })).toBeVisible();
  await expect(tryAgain(page)).toHaveCount(0);
});

test('whoever lacks the first texts sees the offer of another try, and no page without words', async ({
  page,
}) => {
  await page.route('**/assets/localizations/*', (route) => route.fulfill({ status: 500 }));
  await page.goto('/account/sign-in');
  await expect(tryAgain(page)).toBeVisible();
  // The offer takes the full 1280 by 800 pixels, not just the room of its words, so no page
  // without texts shows around it.
  expect(await page.locator('kav-load-failure').boundingBox()).toMatchObject({ width: 1280, height: 800 });
  await page.unroute('**/assets/localizations/*');
  await tryAgain(page).click();
  await expect(page.getByRole('button', { name: 'Login', exact: true })).toBeVisible();
  await expect(tryAgain(page)).toHaveCount(0);
});

test('a page that waits for the store settings offers another try', async ({ page, sandbox, signIn }) => {
  await signIn('customer');
  await sandbox.answer('store-settings', { status: 503, times: 4 });
  await page.goto('/orders');
  await tryAgain(page).click();
  await expect(content(page)).toBeVisible();
  // The other try must open the page asked for, without a detour over the home page.
  await expect(page).toHaveURL('/orders');
});

test('a page whose code does not arrive opens on the next try', async ({ page, signIn }) => {
  await signIn('customer');
  // The main script still arrives, so the app starts and fails only at the code that the page
  // loads later.
  await page.route('**/chunk-*.js', (route) => route.abort());
  await page.goto('/cart');
  await expect(tryAgain(page)).toBeVisible();
  await page.unroute('**/chunk-*.js');
  await tryAgain(page).click();
  await expect(content(page)).toBeVisible();
  await expect(page).toHaveURL('/cart');
});

test('features open and close pages', async ({ page, sandbox, signIn }) => {
  await signIn('customer');
  const features = { LoyaltyProgram: false, BrandsPage: false, OrderTemplates: false };
  await sandbox.control('PATCH features', features);
  // Each pair holds the address asked for and the one it must end at, so a closed page leads
  // elsewhere and not to an error.
  for (const [asked, shown] of [
    ['/rewards/shop', '/home'],
    ['/brands', '/brands/all'],
    ['/order-templates', '/home'],
    // Only other countries have the account view.
    ['/account-view', '/home'],
  ] as const) {
    await page.goto(asked);
    await expect(content(page)).toBeVisible();
    await expect(page).toHaveURL(shown);
  }
  // Unlike the closed pages above, this one does not exist for the user until DashboardHomePage is
  // on.
  await page.goto('/ordering');
  await expect(notFound(page)).toBeVisible();

  // The null lifts the false set above, and the templates open under their own address again.
  await sandbox.control('PATCH features', { OrderTemplates: null, DashboardHomePage: true });
  for (const url of ['/order-templates', '/ordering']) {
    await page.goto(url);
    await expect(content(page)).toBeVisible();
    await expect(page).toHaveURL(url);
  }
});

// Makes one test for each role. Both the root and a page of the customer side have to end at the
// role's own start page.
for (const [userName, ownPage] of [
  ['distributor', '/distributor'],
  ['sales-rep', '/sales-rep'],
  ['van-sales', '/vsm'],
] as const) {
  test(`${userName} stays on pages of the own portal`, async ({ page, signIn }) => {
    await signIn(userName);
    for (const url of ['/', '/performance']) {
      await page.goto(url);
      await expect(content(page)).toBeVisible();
      await expect(page).toHaveURL(ownPage);
    }
  });
}

test('a tab follows the sign-in of another one', async ({ page, context, signIn }) => {
  // This tab starts while nobody is signed in, on an address without a page. It is never reloaded
  // by the test, so the link has to notice the sign-in made in the other tab.
  const other = await context.newPage();
  await other.goto('/nothing');
  await expect(notFound(other)).toBeVisible();
  await signIn('customer');
  await page.goto('/');
  await other.getByRole('link', { name: 'Go to the home page' }).click();
  await expect(content(other)).toBeVisible();
});

test('the help tab stands on the home page, also after a reload, and not on others', async ({
  page,
  signIn,
}) => {
  const help = page.getByRole('link', { name: 'Help', exact: true });
  await signIn('customer');
  await page.goto('/');
  await expect(help).toBeVisible();
  await page.reload();
  await expect(help).toBeVisible();
  // The page may hold more than one link of that name, and a click needs exactly one.
  await page.getByRole('link', { name: 'My orders', exact: true }).first().click();
  await expect(page).toHaveURL(/orders/);
  await expect(help).toHaveCount(0);
});

test('a user who has moved to the sister product finds the way there', async ({
  page,
  sandbox,
  signIn,
  noSeriousViolations,
}) => {
  await signIn('migrated');
  // The address of the sister product comes from the banners. The first link stays within the app,
  // so the button must take the second.
  await sandbox.answer('marketing/carousel-banners', {
    status: 200,
    body: [{ buttonTwoLink: '/promotions' }, { buttonTwoLink: 'https://ovaro.example.test/' }],
  });
  await page.goto('/cart');
  await expect(page).toHaveURL('/ovaro-migration-error-screen');
  await expect(page.getByRole('link', { name: 'Go to Ovaro' })).toHaveAttribute(
    'href',
    'https://ovaro.example.test/',
  );
  await expect(page.getByText('800 123 456')).toBeVisible();
  await noSeriousViolations();
  await page.getByRole('button', { name: 'Sign in with another account' }).click();
  // The address carries no returnUrl, so the next account is not sent back to the cart of this
  // one.
  await expect(page).toHaveURL('/account/sign-in');
});

test('letters of the countries come in small fonts, and others when they appear', async ({ page }) => {
  const fonts: string[] = [];
  // Listens before the first page opens, or early fonts would be missed.
  page.on('response', async (response) => {
    // Cuts the eight characters of the hash off the file name: media/abc-12345678.woff2 gives abc.
    // Other responses match nothing and are passed over.
    const [, font] = /media\/([\w-]+)-\w{8}\.woff2$/.exec(response.url()) ?? [];
    if (font) fonts.push(`${font} ${(await response.body()).length < 60_000 ? 'small' : 'whole'}`);
  });
  await page.addInitScript(() => localStorage.setItem('current-language', 'cs-CZ'));
  await page.goto('/account/sign-in');
  await expect(page.getByRole('button', { name: 'Přihlásit se', exact: true })).toBeVisible();
  const small = ['archivo-latin-ext-standard-normal small', 'archivo-latin-standard-normal small'];
  // Fonts arrive in no fixed order and their bodies are read later, hence the sorting and the
  // polling.
  await expect.poll(() => fonts.toSorted()).toEqual(small);
  // Ł and ź are not Czech letters, so the small font lacks them and the whole one of the extended
  // set is fetched. The basic set stays small.
  await page.getByRole('textbox').first().fill('Łódź');
  await expect
    .poll(() => fonts.toSorted())
    .toEqual([small[0], 'archivo-latin-ext-standard-normal whole', small[1]]);
});

test('the order from last time can be repeated while logos and depots are on their way', async ({
  page,
  sandbox,
  signIn,
}) => {
  // A minute is longer than the steps below should take, so they cannot be waiting for the logos.
  await sandbox.answer('cms/images', { delay: 60_000 });
  let bringDepots = () => undefined as void;
  const depots = new Promise<void>((resolve) => (bringDepots = resolve));
  // Both requests wait for one promise, so a single call lets them go together.
  for (const late of ['**/fulfillment-centers*', '**/next-step.json']) {
    await page.route(late, (route) => depots.then(() => route.continue()));
  }
  await signIn('customer');
  await page.goto('/home');
  await page.getByRole('button', { name: 'Order again' }).click();
  // The button was pressed while the depots were still out; the press must be kept and open the
  // dialog once they are there.
  bringDepots();
  await expect(page.getByRole('dialog')).toBeVisible();
  // The page asks for the user before the client does, in its place.
  expect(await sandbox.requests('security/user')).toHaveLength(1);
});

test('the client begins online where it cannot be used without the network, since nothing would lead back', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/home');
  // Home is opened with the network first, so that the reload without it has something to start
  // from.
  await goOffline(page);
  await page.reload();
  await expect(page.getByText('You are working offline.')).toBeVisible();
  // The features change on the sandbox while the page counts as offline. With PWA off, the next
  // start must drop the stored offline mode, or the user would be stuck in it.
  await sandbox.control('PATCH features', { PWA: false });
  await page.reload();
  await expect(page.getByRole('link', { name: 'Performance' })).toBeVisible();
  await expect(page.getByText('You are working offline.')).toBeHidden();
  expect(await page.evaluate(() => localStorage['mode'] as string)).toContain('"online":true');
});
