/*
 * Walks through the shop as a customer, a guest and a distributor of one country, from the sign-in
 * to a placed order and on to menus, profile and pallets. The browser does the steps under test,
 * while the sandbox sets features, fills carts and tells what the server holds, so a test can
 * compare both sides. What rulesIn says about the country decides which steps are taken, with CZ
 * standing in where no country is given. Most arrivals on a page go through expectPage, which also
 * looks for broken texts.
 */
import type { Locator, Page } from '@playwright/test';
import type { Cart, CreateOrderResponse } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import type { AppSettings } from '#app/api/settings/types';
import { rulesIn } from '#app/core/country/country-rules';
import { writtenLanguage } from '#app/core/language/written-languages';
import type { State } from '../sandbox/state.ts';
import { checkLanguage } from '../tools/check-language.ts';
import { expect, lookAround, type Sandbox, test } from './fixtures.ts';
import { goOffline, turnSwitch } from './without-network.ts';

/** The one main action of a view, whatever its caption says. */
const mainAction = (view: Page | Locator) => view.locator('.button--common:visible');

/** Translations can wait: until all are there, pages of the language show some English. */
const isTranslated = async (page: Page): Promise<boolean> => {
  const language = writtenLanguage((await page.locator('html').getAttribute('lang')) ?? '');
  return language !== 'en-US' && !checkLanguage(language).untranslated.length;
};

/** A text that is missing shows as its key; one that nobody has translated, in English. */
const expectPage = async (page: Page, path: RegExp) => {
  await expect(page).toHaveURL(path);
  await expect(page.getByRole('main').getByRole('heading').first()).toBeVisible();
  const body = page.locator('body');
  // A key is taken to be three or more lower-case parts joined by dots: "cart.summary.title" fails
  // the page, while "new.example" with its two parts passes.
  await expect(body).not.toContainText(/\b[a-z-]+(\.[a-z-]+){2,}\b|undefined|NaN/);
  if (await isTranslated(page)) await expect(body).not.toContainText(/\b(the|your)\b/i);
};

/** Today as the country's server wants days written. */
const today = (dateFormat: string, timeZone?: string): string => {
  // The Swedish format is year-month-day with leading zeros, so it splits into parts ready for
  // use: 2030-03-05 with "dd.MM.yyyy" gives "05.03.2030". Without a time zone the day is that of
  // the machine running the test.
  const [year = '', month = '', day = ''] = new Date().toLocaleDateString('sv-SE', { timeZone }).split('-');
  return dateFormat.replace('yyyy', year).replace('MM', month).replace('dd', day);
};

const settingsOf = async (sandbox: Sandbox): Promise<AppSettings> =>
  (await sandbox.control<State>('GET state')).settings;

for (const [screen, width] of Object.entries({ phone: 375, desk: 1280 })) {
  test(`from the sign-in to a placed order on a ${screen}`, async ({
    country,
    page,
    sandbox,
    timezoneId,
  }) => {
    const errors: string[] = [];
    // Has to be attached before the first goto, as errors thrown earlier would go unheard. The
    // list is checked at the very end, so it covers the whole walk.
    page.on('pageerror', ({ message }) => errors.push(message));
    await page.setViewportSize({ width, height: 800 });

    await page.goto('/');
    await page.locator('input[name=userName]').fill('customer-one');
    await page.locator('input[name=password]').fill('Passw0rd!');
    await mainAction(page).click();
    await expectPage(page, /home/);
    const {
      availableLanguages: [language],
      dateFormat,
    } = await settingsOf(sandbox);
    // The html element carries the part before the hyphen: for a first language "vi-VN" the test
    // expects "vi".
    await expect(page.locator('html')).toHaveAttribute('lang', language?.code.split('-')[0] ?? '');
    await page.goto('/brands/all');
    await expectPage(page, /brands/);
    const keg = page.locator('main kav-product').nth(2);
    await keg.locator('kav-quantity-input').getByRole('button').last().click();
    // The filter makes the click wait until a visible cart link shows a 2, so the cart is not
    // opened before the added product is counted.
    await page.locator('a[href="/cart"]:visible').filter({ hasText: '2' }).first().click();
    await expectPage(page, /cart/);
    await mainAction(page).last().click();
    await expectPage(page, /checkout/);
    // A locator is looked up anew at each use, so this one constant finds the button both before
    // and after its caption changes.
    const goOn = mainAction(page.locator('kav-place-order'));
    const { maySimulatePrices, simulatesTaxes } = rulesIn(country ?? 'CZ');
    // Where prices or taxes are simulated, the first click does not yet place the order but
    // changes the caption. Waiting for the new caption keeps the next click from landing on the
    // same step twice.
    if (maySimulatePrices || simulatesTaxes) {
      const caption = await goOn.innerText();
      await lookAround(goOn);
      await goOn.click();
      await expect(goOn).not.toHaveText(caption);
    }
    await lookAround(goOn);
    await goOn.click();
    await expectPage(page, /thank-you/);
    await expect(page.getByText('CO1101').first()).toBeVisible();
    await page.goto('/orders/CO1101');
    // The day is worked out in the browser's time zone, since near midnight the machine running
    // the test may already be on another date.
    await expect(page.getByRole('dialog')).toContainText(today(dateFormat, timezoneId));
    expect(errors).toEqual([]);
  });
}

test('each entry of the menu opens its page', async ({ page, signIn }) => {
  await signIn('customer');
  await page.goto('/');
  const entries = page.locator('header nav a');
  // evaluateAll does not wait for elements. Without this line a menu that is still loading would
  // give an empty list, and the test would pass without opening a page.
  await entries.first().waitFor();
  // The paths are read out as plain strings first, because the links themselves are gone once the
  // loop leaves the page.
  for (const path of await entries.evaluateAll((links: HTMLAnchorElement[]) =>
    links.map((link) => link.pathname),
  )) {
    await page.goto(path);
    // The path must end there or go on with a slash: "/orders" accepts "/orders/1" but not
    // "/orders-old".
    await expectPage(page, new RegExp(`${path}(/|$)`));
  }
});

test('a guest registers an outlet', async ({ page, sandbox }) => {
  const [phone = ''] = (await settingsOf(sandbox)).phoneNumberFormats;
  // A format holds the prefix and the number of digits after it: "+420|9" gives "+420777777777".
  const [prefix = '', digits] = phone.split('|');
  const values: Record<string, string> = {
    email: 'bar@new.example',
    tel: prefix + '7'.repeat(Number(digits)),
  };
  await page.goto('/create-account');
  const form = page.getByRole('main').locator('form');
  // The all() below does not wait either, so the form has to be there before its fields are
  // counted.
  await form.getByRole('textbox').first().waitFor();
  for (const field of await form.getByRole('textbox').all()) {
    // Fields are told apart by their type attribute. Those that are neither email nor tel get
    // 1234567890, the number looked for among the registered outlets at the end.
    await field.fill(values[(await field.getAttribute('type')) ?? ''] ?? '1234567890');
  }
  for (const box of await form.getByRole('checkbox').all()) await box.check({ force: true });
  await mainAction(form).click();
  await expect(form).toBeHidden();
  await expectPage(page, /create-account/);
  expect((await sandbox.control<State>('GET state')).registeredOutlets).toContain('1234567890');
});

test('a customer gets a new e-mail address', async ({ page, signIn }) => {
  await signIn('customer');
  const email = page.locator('input[name=email]');
  // Loads the profile afresh, so on the second call the address found in the field is not just
  // what was typed there before.
  const open = async () => {
    await page.goto('/profile');
    await expectPage(page, /profile/);
    await page.locator('kav-profile-section').nth(1).getByRole('button').first().click();
  };
  await open();
  await email.fill('bar@new.example');
  await mainAction(page.locator('form').filter({ has: email })).click();
  await expect(mainAction(page.locator('form').filter({ has: email }))).toBeDisabled();
  await open();
  await expect(email).toHaveValue('bar@new.example');
});

test('a distributor confirms what a customer has ordered', async ({ page, sandbox, signIn }) => {
  await sandbox.control('PATCH features', { ManageOrdersOnDistributorPortalByDistributor: true });
  const customer = await sandbox.caller('customer');
  await customer('PUT cart/items', [{ productId: 'p-2', quantity: 60 }]);
  const { order } = await customer<CreateOrderResponse>('POST cart/order', {});
  await signIn('distributor');
  await page.goto('/distributor/new-orders');
  await expectPage(page, /new-orders/);
  await page.getByRole('row').filter({ hasText: order?.number }).getByRole('button').click();
  await mainAction(page.getByRole('dialog')).click();
  // The click returns before the server has dealt with it, so the status is asked for until it
  // changes.
  await expect
    .poll(async () => (await customer<Order>(`GET orders/${order?.number}`)).status)
    .toBe('Confirmed');
});

test('two pallets are 80 kegs for the server, and 60 kegs are no pallets', async ({
  country,
  page,
  sandbox,
  signIn,
}) => {
  const { ordersLoads, ordersSinglePieces } = rulesIn(country ?? 'CZ');
  test.skip(!ordersLoads, 'Nobody orders pallets of kegs there');
  const call = await sandbox.caller('customer-one');
  // Gives undefined while p-3 is not in the cart, which lets a poll go on until the product
  // arrives.
  const kegs = async () =>
    ((await call('GET cart')) as Cart).items.find(({ productId }) => productId === 'p-3')?.quantity;
  // Matches on whichever page is open, so the same locator serves the product list and later the
  // cart.
  const keg = page
    .locator('main kav-product')
    .filter({ hasText: /keg|fusto/i })
    .first();
  const field = keg.locator('kav-quantity-input');
  const type = async (pallets: string) => {
    await field.locator('input').click();
    await field.locator('input').pressSequentially(pallets);
    await field.locator('input').press('Enter');
  };
  /** Chooses the pallet, with which some countries begin by themselves. */
  const choosePallet = async () => {
    await keg.getByRole('combobox').click();
    await page.getByRole('option', { name: 'Pallet' }).click();
  };
  await signIn('customer-one');
  await page.goto('/brands/all');
  if (ordersSinglePieces) await choosePallet();
  await type('2');
  // A pallet holds 40 kegs, so 2 pallets reach the server as 80, and one more click in the cart
  // makes 3 × 40 = 120.
  await expect.poll(kegs).toBe(80);
  await page.goto('/cart');
  await expect(field.locator('input')).toHaveValue('2');
  await field.getByRole('button').last().click();
  await expect.poll(kegs).toBe(120);

  // With this package type the quantity counts single kegs although it says Pallet: 60 is shown as
  // 60, and the button adds one keg to make 61.
  await call('PUT cart/items', [{ productId: 'p-3', quantity: 60, packageTypeQel: 'Pallet' }]);
  await page.reload();
  await expect(field.locator('input')).toHaveValue('60');
  await field.getByRole('button').last().click();
  await expect.poll(kegs).toBe(61);
  // Earlier orders count kegs: 80 of them are two pallets, and 60 wait for a whole number.
  await call('PUT cart/items', [{ productId: 'p-3', quantity: 80 }]);
  await page.reload();
  if (ordersSinglePieces) await choosePallet();
  await expect(field.locator('input')).toHaveValue('2');
  // Showing 80 kegs as 2 pallets must not write anything back to the server.
  expect(await kegs()).toBe(80);
  await call('PUT cart/items', [{ productId: 'p-3', quantity: 60 }]);
  await page.reload();
  await choosePallet();
  // 60 / 40 is 1.5, written with a comma or a point depending on the language. The server keeps 60
  // until the button is pressed.
  await expect(field.locator('input')).toHaveValue(/^1[.,]5$/);
  expect(await kegs()).toBe(60);
  await field.getByRole('button').last().click();
  // The button goes up to the next whole pallet, from 1.5 to 2, and so to 80 kegs rather than 60 +
  // 40 = 100.
  await expect.poll(kegs).toBe(80);
  await call('PUT cart/items', [{ productId: 'p-3', quantity: 61, packageTypeQel: 'Pallet' }]);
  await page.goto('/checkout');
  await expect(page.locator('.product__count').first()).toHaveText('61 ×');

  // Only the export business has English names for the way out of the network.
  if (country !== 'QEL') return;
  await page.goto('/brands/all');
  await expect(field.locator('input')).toHaveValue('61');
  await goOffline(page);
  await choosePallet();
  await type('3');
  // Moves on by a link, since a goto would need the network to load the page.
  await page.locator('a[href="/cart"]:visible').first().click();
  await expect(field.locator('input')).toHaveValue('3');
  await turnSwitch(page);
  // The 3 pallets typed without a network arrive after the switch is turned, as 3 × 40 = 120 kegs.
  await expect.poll(kegs).toBe(120);
});
