/*
 * Tests the page where a distributor downloads his prices and uploads them again, with refused
 * files, very long answers and an upload that is interrupted. Each test starts signed in on that
 * page. The first one lets a price job of the sandbox run, steered through its state, while the
 * others set the answer of the import themselves, so that the content of their file does not
 * matter. The last two kinds of check concern size: what is long must be complete, yet drawn only
 * in part.
 */
import type { PricelistRow } from '#app/api/prices/types';
import { workbook } from '../sandbox/files.ts';
import { expect, stepBack, test } from './fixtures.ts';

const root = 'distributor/prices';
/**
 * The content is the bare text "xlsx", not a workbook. That is enough where the answer of the
 * import is set beforehand; a test that needs real rows replaces the buffer.
 */
const file = (name: string) => ({ name, mimeType: 'application/octet-stream', buffer: Buffer.from('xlsx') });

test.beforeEach(async ({ page, signIn }) => {
  await signIn('distributor');
  await page.goto('/distributor/manage-pricing');
});

test('a price file outlives a reload, and a refused one says why', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  await noSeriousViolations();
  // Keeps the job unfinished beyond the reload. Further down the state is changed for the job j1
  // itself, and only then can the file arrive.
  await sandbox.control('PATCH state', { priceJobWaits: 1000 });
  const stored = () =>
    page.evaluate(() => Object.keys(localStorage).filter((key) => key.startsWith('pricelist_')));
  await page.getByRole('radio', { name: 'Your prices of today' }).check();
  await page.getByRole('button', { name: 'Download' }).click();
  // Two questions about the status show that the client keeps asking, so the reload hits a job
  // that is really being waited for.
  await expect.poll(async () => (await sandbox.requests(`${root}/jobs/j1/status`)).length).toBe(2);
  // What the client needs to find its job again lies in three entries of the local storage. They
  // outlast the reload and have to be gone once the file is saved.
  expect(await stored()).toHaveLength(3);
  const downloading = page.waitForEvent('download');
  await page.reload();
  // The new page has taken up the old job by itself, as nobody has pressed the button here.
  await expect(page.getByRole('button', { name: 'Download' })).toBeDisabled();
  // A glass goes by itself after ten seconds.
  await expect(page.locator('kav-waiting-glass')).toHaveCount(0, { timeout: 5000 });
  await sandbox.control('PATCH state', { priceJobWaits: 2, priceJobs: { j1: { waits: 0 } } });
  expect((await downloading).suggestedFilename()).toMatch(/^latest_prices_[\d_-]+\.xlsx$/);
  await expect(page.getByText('The file is saved on your device.')).toBeVisible();
  expect(await stored()).toEqual([]);

  const chooser = page.locator('input[type=file]');
  const upload = page.getByRole('button', { name: 'Upload prices' });
  await expect(upload).toBeDisabled();
  const unknown = workbook([
    ['SKU', 'Product', 'Price'],
    ['SKU-9', 'Lager', 100],
  ]);
  // Each key is the reason expected in the alert, each value the file that causes it. In the
  // second one the real workbook has to follow the spread, or the placeholder text would win.
  const refused = {
    'The file was not accepted: notes.xlsx': file('notes.xlsx'),
    'There is no product with the SKU SKU-9.': {
      ...file('prices.xlsx'),
      buffer: Buffer.from(await unknown.arrayBuffer()),
    },
  };
  for (const [reason, chosen] of Object.entries(refused)) {
    await chooser.setInputFiles(chosen);
    await upload.click();
    await expect(page.getByRole('alert')).toContainText(reason);
    // A refused file cannot be sent again. Choosing the next one in the following round makes the
    // button usable once more.
    await expect(upload).toBeDisabled();
  }
});

test('a file that is wrong in thousands of lines names them all and keeps the buttons in sight', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  // The labels run from 7-1 to 7-5000, since at begins with 0.
  const errors = Array.from({ length: 5000 }, (_, at) => ({ code: 'wrong-price', label: `7-${at + 1}` }));
  await sandbox.answer(`${root}/import`, { status: 200, body: { errors } });
  await page.locator('input[type=file]').setInputFiles(file('prices.xlsx'));
  await page.getByRole('button', { name: 'Upload prices' }).click();
  const reasons = page.getByRole('alert');
  await expect(reasons).toContainText('The price of the product with the SKU 7-1 is not valid.');
  await expect(page.getByRole('button', { name: 'Choose a file' })).toBeInViewport();
  await expect(reasons).not.toContainText('SKU 7-100 ');
  await noSeriousViolations();
  await reasons.getByText('SKU 7-60 ').scrollIntoViewIfNeeded();
  await expect(reasons).toContainText('SKU 7-100 ');
});

test('whoever goes back while his prices are sent is asked first', async ({ page, sandbox }) => {
  await sandbox.control('PATCH features', { AllowPriceManagementOnDistributorPortal: true });
  // The page was opened before the feature was switched on, so it has to load again to learn of
  // it.
  await page.reload();
  // A step back within the client, not one that loads it anew.
  await page.getByRole('link', { name: 'My catalogue' }).first().click();
  await page.getByRole('link', { name: 'Price management' }).click();
  // A minute is long enough for the upload to be still under way when the step back is taken.
  await sandbox.answer(`${root}/import`, { delay: 60_000 });
  await page.locator('input[type=file]').setInputFiles(file('prices.xlsx'));
  await page.getByRole('button', { name: 'Upload prices' }).click();
  await expect(page.getByText('Stay on this page until it has arrived')).toBeVisible();
  await stepBack(page);
  const question = page.getByRole('dialog', { name: 'Your prices are still on their way' });
  await question.getByRole('button', { name: 'Stay here' }).click();
  await expect(question).toBeHidden();
  await expect(page).toHaveURL('/distributor/manage-pricing');
});

test('a long price list is drawn where it is looked at', async ({ page, sandbox, noSeriousViolations }) => {
  const prices = Array.from({ length: 2000 }, (_, at) => ({
    productSku: `SKU-${at}`,
    productName: `Product ${at}`,
    listPrice: at,
  }));
  const pricelistRows = Array.from({ length: 300 }, (_, at): PricelistRow => ({
    outletOuterId: String(at),
    outletName: `Outlet ${(at * 7) % 300}`,
    outletUserGroup: 'Outlets',
    outletType: 'Bar',
    prices,
  }));
  await sandbox.answer(`${root}/import`, { status: 200, body: { succeeded: true, pricelistRows } });
  await page.locator('input[type=file]').setInputFiles(file('prices.xlsx'));
  await page.getByRole('button', { name: 'Upload prices' }).click();
  await page.getByRole('button', { name: 'See the prices' }).click();
  const table = page.getByRole('table');
  await expect(table.getByRole('columnheader', { name: 'SKU-0', exact: true })).toBeVisible();
  await noSeriousViolations();
  const names = table.getByRole('cell', { name: /^Outlet \d/ });
  // The lookahead leaves out the button for "Outlet ID", whose name begins in the same way.
  const sort = page.getByRole('group', { name: 'Sort by' }).getByRole('button', { name: /^Outlet(?! ID)/ });
  // The clicks lead from ascending to descending and back to the order of the file. Outlet 0 is
  // first in both the first and the third case, so the second row has to tell them apart: Outlet
  // 7, where ascending order would have Outlet 1.
  for (const first of ['Outlet 0', 'Outlet 299', 'Outlet 0']) {
    await sort.click();
    await expect(names.first()).toHaveText(first);
  }
  await expect(names.nth(1)).toHaveText('Outlet 7');

  await page
    .locator('.modal__content')
    .evaluate((list) => list.scrollTo(list.scrollWidth, list.scrollHeight));
  await expect(table.getByRole('columnheader', { name: 'SKU-1999' })).toBeInViewport();
  await expect(table.getByRole('cell', { name: '1999' }).last()).toBeInViewport();
  await expect(names.last()).toHaveText('Outlet 293');
  await expect(names.last()).toBeInViewport();
  // Drawn in full, the table would have 300 times 2000 prices, that is 600,000 cells.
  expect(await table.getByRole('cell').count()).toBeLessThan(2000);
});
