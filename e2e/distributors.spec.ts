import { expect, test } from './fixtures.ts';

const centers = 'fulfillment-centers';

test.beforeEach(async ({ sandbox, signIn }) => {
  await sandbox.control('PATCH state', { offeredCenterIds: ['ffc-1', 'ffc-2', 'ffc-3'] });
  await signIn('customer');
});

test('a customer chooses who delivers, and the server hears of it', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  await page.goto('/warehouses');
  await expect(page.getByText('There are 3 distributors in total')).toBeVisible();
  await page.getByRole('button', { name: 'See more' }).click();
  await expect(page.getByText('Monday')).toBeVisible();
  await noSeriousViolations();

  await page.getByRole('combobox', { name: 'Search distributor' }).fill('sou');
  await page.keyboard.press('Enter');
  await expect(page.getByText('There is 1 distributor in total')).toBeVisible();
  const next = page.getByRole('button', { name: 'Next' });
  await expect(next).toBeDisabled();
  await page.getByText('South Depot').click();
  await next.click();
  await expect(page).toHaveURL('/home');

  await expect
    .poll(async () => (await sandbox.requests('marketing/insights')).at(-1))
    .toMatchObject({
      query: { fulfillmentCenterId: 'ffc-2' },
      cookies: { 'KAV-Current-Fulfillment-Center': 'ffc-2', 'KAV-Current-Store': 'store-2' },
    });
});

test('a failed list is not mistaken for an empty one, and can be asked for again', async ({
  page,
  sandbox,
}) => {
  await sandbox.answer(centers, { status: 500, times: 9 });
  await page.goto('/warehouses');
  await expect(page.getByText('The distributors could not be loaded.')).toBeVisible();
  await expect(page.getByText('There is no distributor assigned')).toBeHidden();
  await sandbox.control('DELETE answers');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('There are 3 distributors in total')).toBeVisible();
});
