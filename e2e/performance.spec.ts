/*
 * Checks the performance pages in a browser against a sandbox that plays the server: a test plants
 * answers, acts on the page and reads back which requests arrived. The expected figures of the
 * first test follow from the fixtures below, so a number changed there changes the texts and bar
 * widths asserted further down. Planted answers have to be in place before the action that asks
 * for them. Counting requests is how the tests tell kept data from data fetched again.
 */
import type { Page } from '@playwright/test';
import { addDays, endOfToday, subMinutes } from 'date-fns';
import { expect, lookAround, stepBack, test } from './fixtures.ts';

/**
 * The volume is 12.5 whatever quantity is passed, which is why the test expects 12,5 hl beside 1
 * crate.
 */
const group = (totalQuantity: number, totalOrderCount: number, brands: [string, number][] = []) => ({
  totalAmount: 0,
  totalQuantity,
  totalVolume: 12.5,
  totalOrderCount,
  productItems: [],
  brandGroupItems: brands.map(([brandGroup, quantity]) => ({
    brandGroup,
    totalAmount: quantity,
    totalQuantity: quantity,
    totalVolume: quantity,
  })),
});
/**
 * Both categories share these totals and differ in their goal. Cider has 47.5 of 50 crates and is
 * told of 2 more; beer has 87.456 of 100 hl, so 12.544 remain and 12,54 is shown.
 */
const target = {
  totalVolume: 87.456,
  totalQuantity: 47.5,
  totalAmount: 0,
  invoiceDiscount: 5,
  nextInvoiceDiscount: 7,
  nextSlabName: 'Slab 3',
};
/**
 * The parts add up: the brands -10, 5 and 3 give the online -2, and with the offline 3 that makes
 * the total of 1, just as 7 and 1 orders make 8.
 */
const figures = {
  totalOrderStatistics: group(1, 8),
  onlineOrderStatistics: group(-2, 7, [
    ['amber ale', -10],
    ['GOLDEN lager', 5],
    ['dark', 3],
  ]),
  offlineOrderStatistics: group(3, 1),
  categoryTargetDetails: [
    { ...target, category: 'BEER', slabName: 'Slab 2', targetVolume: 100, unitOfMeasure: 'HL' },
    { ...target, category: 'CIDER', slabName: 'Gold', targetVolume: 50, unitOfMeasure: 'Crates' },
  ],
};

test('the figures of a period are read at a glance, and another choice asks no server', async ({
  page,
  sandbox,
  signIn,
  noSeriousViolations,
}) => {
  await sandbox.control('PATCH features', {
    PerformancePage: true,
    DisplayofPerformancevsTarget: true,
    ShowTlpStatistics: true,
  });
  await signIn('customer-one');
  // The two answers are used up in order: opening the page gets the 500, and pressing "Try again"
  // gets the figures.
  await sandbox.answer('orders/statistics/extended', { status: 500 });
  await sandbox.answer('orders/statistics/extended', { status: 200, body: figures });
  await page.goto('/performance');
  const volume = page.getByRole('button', { name: 'Order volume' });
  const tryAgain = page.getByRole('button', { name: 'Try again' });
  await expect(tryAgain).toBeVisible();
  await expect(volume).toHaveCount(0);
  await expect(page.getByRole('link', { name: 'Loyalty programme' })).toBeVisible();
  await tryAgain.click();
  await expect(volume).toContainText('1 crate');
  await expect(page.locator('.boxes')).toHaveText(/Total value.*Loyalty programme.*My slab discount/s);
  await volume.click();
  const rows = page.locator('kav-figure-list:visible tbody tr');
  await expect(page.getByRole('tab', { name: 'SKU' })).toHaveAttribute(
    'data-tracking',
    '{"data_interaction":"button_click","button_text":"SKU","name":"Performance Page"}',
  );
  // The array fixes the order too: largest quantity first, the negative one last, and brand names
  // capitalised alike however the server spells them.
  await expect(rows).toHaveText([/Golden Lager\s*5/, /Dark\s*3/, /Amber Ale\s*-10/]);
  await expect(page.locator('kav-figure-list:visible tfoot')).toContainText('-2');
  const widths = await page
    .locator('.list__bar:visible')
    .evaluateAll((bars) => bars.map((bar) => (bar as HTMLElement).style.inlineSize));
  // A bar is measured against the largest quantity regardless of sign, here 10: 5 gives 50%, 3
  // gives 30% and -10 fills 100%.
  expect(widths).toEqual(['50%', '30%', '100%']);
  await noSeriousViolations();

  const metric = page.getByRole('combobox', { name: 'Order volume metric' });
  await metric.click();
  await page.getByRole('option', { name: 'Hectoliter' }).click();
  await expect(volume).toContainText('12,5 hl');
  await metric.click();
  await page.getByRole('option', { name: 'Crates' }).click();
  await expect(volume).toContainText('1 crate');

  await page.getByRole('button', { name: 'My slab discount' }).click();
  const discount = page.locator('kav-slab-discount');
  await expect(discount.getByRole('button')).toHaveText(['Cider', 'Beer']);
  await expect(discount).toContainText('You need 2 crates to reach Slab 3');
  await discount.getByRole('button', { name: 'Beer' }).click();
  await expect(discount.getByRole('button', { pressed: true })).toHaveText('Beer');
  await expect(discount).toContainText('12,54 hl');
  // The failed request and its repeat are the two; changing the metric and choosing a category
  // added none.
  expect(await sandbox.requests('orders/statistics/extended')).toHaveLength(2);
});

test('a promotion is followed from its program to its reward, also after a reload', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer-one');
  await page.goto('/performance/promotion-tracking/program-details');
  await expect(page).toHaveURL('/performance/promotion-tracking');
  await page.getByRole('button', { name: 'Spring in the beer garden' }).click();
  const offer = page.getByRole('button', { name: 'Buy 10 crates' });
  await lookAround(offer);
  await offer.click();
  await expect(page.getByRole('heading', { name: 'Buy 10 crates' })).toBeVisible();
  await expect(page.getByText('Paid')).toBeVisible();
  const requests = () => sandbox.requests('marketing/offinvoice/*');
  // Counted before the reload, so that an equal count afterwards shows the steps came from what
  // the browser kept.
  const { length } = await requests();
  await page.reload();
  await expect(page.getByText('Step 1')).toBeVisible();
  await expect(page.getByText('Step 2')).toBeInViewport();
  expect(await requests()).toHaveLength(length);
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Spring in the beer garden' })).toBeVisible();
  expect((await sandbox.requests('marketing/offinvoice/programs'))[0]?.query['ProgramId']).toBe('');
});

test('the way back leads to the program that was left, whatever was opened since and in another tab', async ({
  context,
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer-one');
  const open = async (tab: Page, program: string) => {
    await tab.getByRole('button', { name: program }).click();
    await expect(tab.getByRole('heading', { name: program })).toBeVisible();
  };
  await page.goto('/performance/promotion-tracking');
  await open(page, 'Spring in the beer garden');
  // A page of the same context shares cookies and local storage with the first tab but has its own
  // session storage. A choice kept in shared storage would bring up the wrong program after the
  // reload.
  const other = await context.newPage();
  await other.goto('/performance/promotion-tracking');
  await open(other, 'Ales of the month');
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Spring in the beer garden' })).toBeVisible();

  // This puts the list and a second program on top of the first one in the history of the tab, so
  // two steps back are needed to reach it.
  await page.goto('/performance/promotion-tracking');
  await open(page, 'Ales of the month');
  await stepBack(page);
  await expect(page.getByRole('button', { name: 'Ales of the month' })).toBeVisible();
  await stepBack(page);
  await expect(page.getByRole('heading', { name: 'Spring in the beer garden' })).toBeVisible();

  // A tap on the open tab asks again, also after a failure.
  const path = 'marketing/offinvoice/promotions';
  // Planted once the page has settled, so the first tap takes the failure and the second gets the
  // usual answer.
  await sandbox.answer(path, { status: 500 });
  await page.getByRole('tab', { name: 'Running' }).click();
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
  await page.getByRole('tab', { name: 'Running' }).click();
  await expect(page.getByRole('button', { name: 'Buy 10 crates' })).toBeVisible();
});

test('the quarter shows by month and by group, with the products of each group', async ({ page, signIn }) => {
  await signIn('customer-one');
  await page.goto('/performance/sdip');
  await expect(page.getByText('87,7%')).toBeVisible();
  await page.getByRole('button', { name: 'Group details' }).click();
  const dialog = page.getByRole('dialog');
  await expect(dialog.locator('.detail')).toHaveText([/Ferrow/, /Halden/]);
});

test('figures of the last month go on with the days where the page stays open over midnight', async ({
  page,
  sandbox,
  signIn,
}) => {
  const midnight = endOfToday();
  // The page starts ten minutes before midnight, and the later jump of 20 minutes ends at about
  // 00:10 the next day. The clock has to be in place before the page loads, or its scripts would
  // have read the real time.
  await page.clock.install({ time: subMinutes(midnight, 10) });
  await signIn('customer-one');
  await page.goto('/performance');
  await expect(page.getByRole('button', { name: 'Order volume' })).toBeVisible();
  await page.clock.fastForward('20:00');
  // Moving the clock neither hides nor shows the tab, so the event is sent by hand.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  const last = async () => (await sandbox.requests('orders/statistics/extended')).at(-1)?.query;
  // Polled because the request may leave some time after the event. The end date must be the last
  // millisecond of the new day.
  await expect.poll(last).toMatchObject({ endDate: addDays(midnight, 1).toISOString() });
});
