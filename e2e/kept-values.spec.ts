/*
 * These tests check that ordering copes with browser storage that holds useless values or has no
 * room left. The first overwrites the stored values outside the session and orders a crate after
 * each round; the other two fill the browser just before an order is placed, with and without the
 * network, and expect an alert.
 */
import { StorageKey } from '#app/core/config/storage-key';
import type { Page } from '@playwright/test';
import { expect, fillBrowser, placeOrder, test } from './fixtures.ts';
import { goOffline } from './without-network.ts';

/** Without them nobody is signed in, or everybody works without the network. */
const ofSession: readonly string[] = [
  StorageKey.appMode,
  StorageKey.bearerToken,
  StorageKey.bearerTokenExpirationDate,
  StorageKey.lastAction,
  StorageKey.refreshToken,
  StorageKey.userId,
  StorageKey.userType,
];
/**
 * Taken from StorageKey itself, so a key added there joins the test unless it is listed above.
 */
const keys = Object.values(StorageKey).filter((key) => !ofSession.includes(key));

async function orderCrate(page: Page): Promise<void> {
  await page.goto('/brands/all');
  await page.getByRole('button', { name: 'One more' }).first().click();
  await page.getByRole('link', { name: /^Basket, / }).click();
  await page.getByRole('button', { name: 'Checkout' }).last().click();
  await placeOrder(page);
  await expect(page).toHaveURL(/\/thank-you\//);
}

test('a crate can be ordered where all kept values are empty or unreadable', async ({ page, signIn }) => {
  await signIn('customer');
  // '{}' parses but lacks every property, while 'no JSON' makes JSON.parse throw, so both ways of
  // being unusable are tried.
  for (const text of ['{}', 'no JSON']) {
    // No client runs here, which would write into the storage as it leaves.
    await page.goto('/favicon.svg');
    await page.evaluate(
      ([names, value]) => {
        // The same text goes into both storages, so it does not matter which of them a key belongs
        // to.
        for (const key of names) localStorage[key] = sessionStorage[key] = value;
      },
      [keys, text] as const,
    );
    await orderCrate(page);
  }
});

test('whose browser fills up hears that nothing was ordered, and can order once the page has opened anew', async ({
  page,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/checkout');
  await expect(page.getByRole('button', { name: 'Place order' })).toBeEnabled();
  // The storage is filled only once the button is enabled, so the failure strikes the order and
  // not the opening of the page.
  await fillBrowser(page);
  await placeOrder(page);
  await expect(page.getByRole('alert')).toContainText('Your order was not sent');
  // orderCrate begins with page.goto, which is the fresh opening that has to make ordering
  // possible again.
  await orderCrate(page);
});

test('whose browser is full without the network hears that his order was not saved', async ({
  page,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH features', { EnableOfflineOrder: true });
  await signIn('customer');
  await page.goto('/checkout');
  await goOffline(page);
  await fillBrowser(page);
  await placeOrder(page);
  await page.getByRole('button', { name: 'Save until I go online' }).click();
  await expect(page.getByRole('alert')).toContainText('That did not work');
});
