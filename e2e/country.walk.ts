import type { Page } from '@playwright/test';
import type { ConfigurationName } from '#app/core/config/configuration-names';
import { expect, sendPassword, test } from './fixtures.ts';

const backOffice = {
  ExternalCartValidation: true,
  ExternalPriceValidation: true,
  RefreshCartAfterExternalValidation: true,
};
/** What a country's server adds to the road, by the control that changes the stand-in. */
const servers: Partial<Record<ConfigurationName, Record<string, object>>> = {
  GR: { features: backOffice },
  IT: { features: backOffice, state: { products: { 'p-3': { packagesPerPallet: 40 } } } },
  NG: { 'store-settings': { minimumOrderQuantity: 3 } },
  RE: { features: { OrderSimulationPricesAndTaxes: true } },
  VN: {
    features: { ShowReceiverPhoneNumberAtCheckOutPage: true },
    settings: { phoneNumberFormats: ['+84|9'] },
    'users/customer-one': { contact: { outlet: { addresses: [{ phone: '0912345678' }] } } },
  },
};
const simulated = ['GR', 'IT', 'RE'];

/** A text that is missing shows as its key. */
const expectPage = async (page: Page, path: RegExp) => {
  await expect(page).toHaveURL(path);
  await expect(page.getByRole('main').getByRole('heading').first()).toBeVisible();
  await expect(page.locator('body')).not.toContainText(/\b[a-z-]+(\.[a-z-]+){2,}\b|undefined|NaN/);
};

for (const [screen, width] of Object.entries({ phone: 375, desk: 1280 })) {
  test(`from the sign-in to a placed order on a ${screen}`, async ({ page, sandbox }, { project }) => {
    const errors: string[] = [];
    page.on('pageerror', ({ message }) => errors.push(message));
    for (const [control, changes] of Object.entries(servers[project.name as ConfigurationName] ?? {})) {
      await sandbox.control(`PATCH ${control}`, changes);
    }
    await page.setViewportSize({ width, height: 800 });

    await page.goto('/');
    await sendPassword(page, 'customer-one');
    await expectPage(page, /home/);
    await page.goto('/brands/all');
    await expectPage(page, /brands/);
    const keg = page.locator('main kav-product').filter({ hasText: 'Brevanto Pilsner, keg' }).first();
    await keg.getByRole('button', { name: 'One more' }).click();
    await page.getByRole('link', { name: 'Basket, 2' }).click();
    await expectPage(page, /cart/);
    await page.getByRole('button', { name: /^(Checkout|Send order)$/ }).click();
    await expectPage(page, /checkout/);
    if (simulated.includes(project.name)) await page.getByRole('button', { name: 'Work out taxes' }).click();
    await page.getByRole('button', { name: 'Place order' }).click();
    await expectPage(page, /thank-you/);
    await expect(page.getByText('CO1101').first()).toBeVisible();
    expect(errors).toEqual([]);
  });
}

test('each entry of the menu opens its page', async ({ page, signIn }) => {
  await signIn('customer');
  await page.goto('/');
  const entries = page.locator('header nav a');
  await entries.first().waitFor();
  for (const path of await entries.evaluateAll((links: HTMLAnchorElement[]) =>
    links.map((link) => link.pathname),
  )) {
    await page.goto(path);
    await expectPage(page, new RegExp(`${path}(/|$)`));
  }
});
