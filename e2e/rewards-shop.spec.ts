/*
 * Orders rewards for points, and tries what can come between: a choice of depots, lost answers,
 * repeated requests, risen prices, reloads and second tabs. Most orders take the same path:
 * `choose` opens a reward's dialog, `redeemButton` sends the order, and `placed` or another dialog
 * tells how it ended. Faults are made either in the browser's network with `page.route` or at the
 * server with `sandbox.answer`. What really happened is then read from the sandbox's state and the
 * browser's cookies, not from the page alone.
 */
import type { Page } from '@playwright/test';
import { expect, type Sandbox, stepBack, test } from './fixtures.ts';

const orderPath = 'cart/bonus-points-order';
/**
 * A name given as a string matches any part of the dialog's name, in upper or lower case. So 'Your
 * reward' also finds 'Your reward is on its way', and it takes the text inside to tell one outcome
 * from another.
 */
const dialog = (page: Page, name: string) => page.getByRole('dialog', { name });
const tile = (page: Page, name: string) => page.locator('kav-reward-product').filter({ hasText: name });
/**
 * Looks for a word that the dialogs of different rewards share, so callers needn't say which
 * reward is open.
 */
const redeemButton = (page: Page) => dialog(page, 'details').getByRole('button', { name: 'Redeem' });
const placed = (page: Page) => dialog(page, 'Your reward is on its way');

/**
 * Leaves the dialog open with a quantity of one and orders nothing yet. A caller who wants two
 * presses the last quantity button once more.
 */
async function choose(page: Page, name: string): Promise<void> {
  await tile(page, name).getByRole('button', { name: 'Redeem' }).click();
  await dialog(page, name).locator('.quantity-input__button').last().click();
}

/**
 * Depot first, then store, each undefined if its cookie is missing. These are the values for
 * normal orders, which a reward must leave as they were.
 */
async function contextOf(page: Page): Promise<(string | undefined)[]> {
  const cookies = await page.context().cookies();
  return ['KAV-Current-Fulfillment-Center', 'KAV-Current-Store'].map(
    (name) => cookies.find((cookie) => cookie.name === name)?.value,
  );
}

async function pointsOrders(sandbox: Sandbox): Promise<unknown[]> {
  const { pointsOrders } = await sandbox.control<{ pointsOrders: unknown[] }>('GET state');
  return pointsOrders;
}

test.beforeEach(({ signIn }) => signIn('customer'));

test('rewards come from a depot of their own, which changes nothing for orders', async ({
  page,
  sandbox,
  noSeriousViolations,
}) => {
  // With two depots for rewards the shop first sends the customer to choose one. Tests that leave
  // this state alone land in the shop directly.
  await sandbox.control('PATCH state', { rewardsCenterIds: ['ffc-rewards', 'ffc-2'] });
  await page.goto('/brands/all');
  await expect(page.locator('kav-product').first()).toBeVisible();
  const before = await contextOf(page);
  expect(before).toEqual(['ffc-1', 'store-1']);

  await page.goto('/rewards/shop');
  await expect(page).toHaveURL('/warehouses');
  await page.getByText('Rewards Depot').click();
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page).toHaveURL('/rewards/shop');
  await expect(tile(page, 'Beer glasses')).toBeVisible();
  await noSeriousViolations();
  expect(await contextOf(page)).toEqual(before);

  await tile(page, 'Beer glasses').getByRole('button', { name: 'Redeem' }).click();
  const price = dialog(page, 'Beer glasses').locator('.price');
  await expect(price).toContainText('120');
  await dialog(page, 'Beer glasses').locator('.quantity-input input').pressSequentially('2');
  await expect(price).toContainText('240');
  // A double click must still make one order: the list below holds a single entry, for two pieces.
  // The balance falls from 1 250 by 2 × 120 to 1 010.
  await redeemButton(page).dblclick();
  await expect(placed(page)).toBeVisible();
  await expect(page.getByRole('link', { name: 'points' })).toContainText('1 010');
  expect(await contextOf(page)).toEqual(before);
  // The order names the depot and store of the rewards, although the cookies still name ffc-1 and
  // store-1.
  expect(await pointsOrders(sandbox)).toEqual([
    { productId: 'r-1', quantity: 2, centerId: 'ffc-rewards', storeId: 'store-rewards' },
  ]);

  await placed(page).getByRole('button', { name: 'Done' }).click();
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(page).toHaveURL('/rewards');
  // Leaving the shop also forgets its depot. Read as a property, a missing key gives undefined,
  // where `getItem` would give null.
  expect(await page.evaluate(() => localStorage['fulfillment_center_rewards'] as unknown)).toBeUndefined();
});

test('who saves for a reward of another shop can stop, and save for one of this shop', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { LoyaltyProductSubscription: true });
  await sandbox.control('PATCH state', { loyaltySubscriptions: { 'out-1': 'r-elsewhere' } });
  await page.goto('/rewards/shop');
  const saveUp = page.getByRole('button', { name: 'Save up for it' });
  await expect(saveUp).toBeDisabled();
  // The filter hides tiles, but the notice about the other shop's reward, and the button to stop
  // saving for it, have to stay within reach.
  await page.getByRole('button', { name: 'From this distributor' }).click();
  await expect(tile(page, 'Cinema voucher')).toBeHidden();
  await expect(page.getByText('something that this shop doesn’t offer')).toBeVisible();
  await page.getByRole('button', { name: 'Stop saving for it' }).click();
  await page.getByRole('button', { name: 'All', exact: true }).click();
  // The click waits until the button is enabled, which happens once the other reward has been
  // given up.
  await saveUp.click();
  await expect(page.locator('kav-target-progress')).toContainText('Draught system');
});

test('two tabs choose a depot at once, one for rewards and one for orders', async ({
  page,
  context,
  sandbox,
}) => {
  // ffc-2 is in both lists, so its id alone doesn't tell which of the two choices is meant.
  const depots = { offeredCenterIds: ['ffc-1', 'ffc-2'], rewardsCenterIds: ['ffc-rewards', 'ffc-2'] };
  await sandbox.control('PATCH state', depots);
  await page.goto('/rewards/shop');
  await expect(page).toHaveURL('/warehouses');
  const other = await context.newPage();
  await other.goto('/warehouses');
  // The steps of the tabs are interleaved on purpose: this tab picks its depot first but confirms
  // it last. The rewards depot confirmed in between must not get into the cookies, which have to
  // name ffc-2 and store-2 at the end.
  await other.getByRole('radiogroup').getByText('South Depot').click();
  await page.getByText('Rewards Depot').click();
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page).toHaveURL('/rewards/shop');
  await other.getByRole('button', { name: 'Next' }).click();
  await expect(other).toHaveURL('/home');
  expect(await contextOf(other)).toEqual(['ffc-2', 'store-2']);
});

test('an order whose answer is lost is found by the balance, and is not placed again', async ({
  page,
  sandbox,
}) => {
  await page.route(`**/${orderPath}`, async (route) => {
    // The request does reach the server, which books the order; only the answer is withheld from
    // the page.
    await route.fetch();
    await route.abort();
  });
  await page.goto('/rewards/shop');
  await choose(page, 'Beer glasses');
  await redeemButton(page).click();
  await expect(placed(page)).toBeVisible();
  await placed(page).getByRole('button', { name: 'Done' }).click();

  await page.unrouteAll();
  // Now the request is dropped before it reaches the server. No points are spent, so the shop has
  // nothing to recognise an order by and goes on checking. The server still holds one order, the
  // first.
  await page.route(`**/${orderPath}`, (route) => route.abort());
  await choose(page, 'Beer glasses');
  await redeemButton(page).click();
  await expect(dialog(page, 'Your reward')).toContainText('We are checking whether we got your order');
  expect(await pointsOrders(sandbox)).toHaveLength(1);
  await dialog(page, 'Your reward').getByRole('link', { name: 'Points history' }).click();
  await expect(page).toHaveURL('/rewards/history');

  await stepBack(page);
  await expect(tile(page, 'Beer glasses')).toBeVisible();
  // Whichever way the browser leaves the shop, it leads to the rewards.
  await page.evaluate(() => window.history.forward());
  await expect(page).toHaveURL('/rewards');
});

test('a reward that the browser has ordered twice by itself is told of, and one that is paid is not called refused', async ({
  page,
  sandbox,
}) => {
  // Browsers send a request again when its connection is cut.
  await page.route(`**/${orderPath}`, async (route) => {
    // Two requests go out for one click, so two orders are booked. The page gets the answer to the
    // second and knows nothing of the first.
    await route.fetch();
    await route.fulfill({ response: await route.fetch() });
  });
  await page.goto('/rewards/shop');
  await choose(page, 'Beer glasses');
  await redeemButton(page).click();
  await expect(dialog(page, 'Your reward')).toContainText('It may have been ordered twice');
  await dialog(page, 'Your reward').getByRole('button', { name: 'OK' }).click();

  const { pointsOperations } = await sandbox.control<{ pointsOperations: { amount: number }[] }>('GET state');
  // Spending is a negative amount, so -120 for one set of glasses is turned into a credit of 120.
  // It replaces the whole list and leaves a balance of exactly one price.
  const [{ amount: cost } = { amount: 0 }] = pointsOperations;
  // The points are enough for one reward.
  await sandbox.control('PATCH state', { pointsOperations: [{ ...pointsOperations[0], amount: -cost }] });
  await page.reload();
  await choose(page, 'Beer glasses');
  // The route above outlives the reload, so this order is sent twice as well. The first request
  // uses up the 120 points, and the page gets the answer to the second, for which none are left.
  // The customer must still be told that his order was placed.
  await redeemButton(page).click();
  await expect(placed(page)).toBeVisible();
});

test('the network goes once an order has left: its end is told all the same, and again until it is read', async ({
  context,
  page,
  sandbox,
}) => {
  await page.goto('/rewards/shop');
  await choose(page, 'Brevanto Pilsner');
  await page.route(`**/${orderPath}`, async (route) => {
    // The order of these steps matters: the server has to have booked the order before the network
    // goes, or there would be nothing to find later.
    await route.fetch();
    await context.setOffline(true);
    await route.abort();
  });
  await redeemButton(page).click();
  await expect(dialog(page, 'Your reward')).toContainText('We are checking whether we got your order');
  await context.setOffline(false);
  // Nobody clicks here: the shop has to find the outcome by itself once the network is back, which
  // may take longer than an expectation normally waits.
  await expect(placed(page)).toBeVisible({ timeout: 20_000 });
  // One crate for the price beside it.
  await expect(page.getByRole('link', { name: 'points' })).toContainText('800');
  // One crate costs 450 points, which takes the balance from 1 250 to 800.
  expect(await pointsOrders(sandbox)).toMatchObject([{ productId: 'r-2', quantity: 1 }]);

  // The message wasn't confirmed before this reload, so it has to come back. After 'Done' the next
  // reload must not bring it again, and the tile is awaited first so that a page still loading
  // doesn't count as proof.
  await page.reload();
  await placed(page).getByRole('button', { name: 'Done' }).click();
  await page.reload();
  await expect(tile(page, 'Beer glasses')).toBeVisible();
  await expect(placed(page)).toHaveCount(0);
});

test('what the server answers is told, and costs nothing', async ({ page, sandbox }) => {
  await page.goto('/rewards/shop');
  for (const [answer, text] of [
    [{ status: 500 }, 'no points were spent'],
    [{ body: { succeeded: false, errors: ['Closed <b>today</b>', 'Sorry'] } }, 'Closed <b>today</b>'],
  ] as const) {
    // The answer's own fields win over the status before them: the first case becomes a 500, while
    // the second stays a 200 whose body reports the failure. Its text has to appear with the tags
    // as plain characters; if they were taken as markup, the text wouldn't match.
    await sandbox.answer(orderPath, { status: 200, ...answer });
    await choose(page, 'Beer glasses');
    await redeemButton(page).click();
    await expect(dialog(page, 'Your reward')).toContainText(text);
    await dialog(page, 'Your reward').getByRole('button', { name: 'OK' }).click();
  }
  await choose(page, 'Tap badge');
  // Two badges at 900 points make 1 800, which is 550 more than the balance of 1 250.
  await dialog(page, 'Tap badge').locator('.quantity-input__button').last().click();
  await redeemButton(page).click();
  await expect(dialog(page, 'Your reward')).toContainText('You need 550 more');
  await dialog(page, 'Your reward').getByRole('button', { name: 'OK' }).click();
  // The reward's own dialog is open again after the refusal, so the customer can change the
  // quantity and retry.
  await expect(redeemButton(page)).toBeVisible();
});

test('nobody spends more points than he has read: a price that has risen comes into view first', async ({
  page,
  sandbox,
}) => {
  // Changes the price of r-1 on the server while an open page still shows the old one. The other
  // products are passed on as they are, since the patch hands over the depot's list as a whole.
  const costs = async (points: number) => {
    const { rewards } = await sandbox.control<{ rewards: Record<string, { id: string }[]> }>('GET state');
    const products = rewards['ffc-rewards']?.map((product) =>
      product.id === 'r-1' ? { ...product, salePrice: points, listPrice: points } : product,
    );
    await sandbox.control('PATCH state', { rewards: { 'ffc-rewards': products } });
  };
  await page.goto('/rewards/shop');
  await choose(page, 'Beer glasses');
  // The price has to rise after the dialog was opened at 120 and before the click, or there would
  // be no difference to notice.
  await costs(300);
  await redeemButton(page).click();
  await expect(dialog(page, 'Beer glasses')).toContainText('It now costs 300, not 120.');
  await expect(dialog(page, 'Beer glasses').locator('.price')).toContainText('300');
  await expect(tile(page, 'Beer glasses')).toContainText('300');
  expect(await pointsOrders(sandbox)).toEqual([]);
  // 200 is less than the 300 he has now read, so the order goes through without another question.
  // It costs the price of the moment: 1 250 - 200 = 1 050.
  await costs(200);
  await redeemButton(page).click();
  await expect(placed(page)).toBeVisible();
  await expect(page.getByRole('link', { name: 'points' })).toContainText('1 050');
});

test('two tabs spend the points once, and the cart waits until it is itself again', async ({
  page,
  context,
  sandbox,
}) => {
  const other = await context.newPage();
  const tokens = JSON.stringify(await sandbox.tokensOf('customer'));
  // Runs at each load of the second tab, but writes the tokens only where none are stored, so it
  // doesn't replace any that are already there.
  await other.addInitScript((value) => (localStorage['bearer_token'] ??= value), tokens);
  for (const tab of [page, other]) {
    await tab.goto('/rewards/shop');
    await choose(tab, 'Tap badge');
  }
  // The delay keeps the first order under way while the other tab sends its own and a third opens
  // the cart.
  await sandbox.answer(orderPath, { delay: 1500 });
  await redeemButton(page).click();
  // Once the server has the first request, it is settled which tab comes first. The log is then
  // emptied, so that the reads of the cart counted below are those made from here on.
  await expect.poll(() => sandbox.requests(orderPath)).toHaveLength(1);
  await sandbox.control('DELETE requests');
  await redeemButton(other).click();
  const basket = await context.newPage();
  await basket.goto('/cart');
  await expect(placed(page)).toBeVisible();
  // The first badge leaves 1 250 - 900 = 350 points, so the second, at 900, lacks 550.
  await expect(dialog(other, 'Your reward')).toContainText('You need 550 more');
  expect(await pointsOrders(sandbox)).toHaveLength(1);
  await expect(basket.getByText('Brevanto Lager').first()).toBeVisible();
  const reads = await sandbox.requests('cart');
  // An empty list would pass the next check without proving anything, so there must be at least
  // one read. None may have gone out with the store of the rewards in its cookies, even while the
  // order was under way.
  expect(reads.length).toBeGreaterThan(0);
  expect(reads.filter(({ cookies }) => cookies['KAV-Current-Store'] === 'store-rewards')).toEqual([]);
});

test('who reloads the page in the middle of an order learns of it', async ({ page, sandbox }) => {
  await page.goto('/rewards/shop');
  await choose(page, 'Beer glasses');
  // The answer is held back for a minute, so that the reload cuts the order off in the middle. The
  // wait below makes sure that the server had received it by then.
  await sandbox.answer(orderPath, { delay: 60_000 });
  await redeemButton(page).click();
  await expect.poll(() => sandbox.requests(orderPath)).toHaveLength(1);
  await page.reload();
  await expect(dialog(page, 'Your reward')).toContainText('We are checking whether');
  // The reload must not leave the store of the rewards behind in the cookies either.
  expect(await contextOf(page)).not.toContain('store-rewards');
});

test('a top-up goes to the phone and provider of the form, where a wrong one is mended', async ({
  page,
  sandbox,
}) => {
  await page.goto('/rewards/shop');
  await tile(page, 'Phone credit').getByRole('button', { name: 'Redeem' }).click();
  const form = dialog(page, 'Phone credit');
  const topUp = form.getByRole('button', { name: 'Top up' });
  await expect(topUp).toBeDisabled();
  await form.getByLabel('Phone number').fill('0900000001');
  await form.getByLabel('Provider').click();
  // The options are looked up in the whole page, so it doesn't matter whether the list opens
  // inside the dialog.
  await page.getByRole('option', { name: 'Tellaro' }).click();
  await topUp.click();
  await expect(form.getByRole('alert')).toContainText('does not know the phone number');
  // The form stays open after the refusal and keeps its provider, so mending the number is enough.
  // The order then carries the new number along with the provider chosen before.
  await form.getByLabel('Phone number').fill('0900000002');
  await topUp.click();
  await expect(placed(page)).toBeVisible();
  expect((await pointsOrders(sandbox)).at(-1)).toMatchObject({ phoneNumber: '0900000002', carrier: 'C2' });
});
