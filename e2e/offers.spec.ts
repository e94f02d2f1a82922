/*
 * Walks a customer through promotions, trends and their articles, and compares what the page shows
 * with the requests the sandbox recorded. The tests start signed in; those that need a special
 * case then change the sandbox state, script an answer or seed the browser's storage before they
 * open the page concerned. Quantities are followed from the box on the promotion to the basket or
 * to the body sent to the server. Failures are scripted first and withdrawn before the retry.
 */
import { expect, lookAround, test } from './fixtures.ts';

test.beforeEach(({ signIn }) => signIn('customer'));

test('sets of promotions reach the cart together, and a link leads to one of them', async ({
  noSeriousViolations,
  page,
  sandbox,
}) => {
  await page.goto('/promotions/mixed-summer');
  const combo = page.locator('#mixed-summer');
  await expect(combo.getByRole('heading', { name: 'Mix three crates, get a tray' })).toBeInViewport();
  // Opening one promotion by its link costs a single request, although the page shows the others
  // too.
  expect(await sandbox.requests('marketing/promotions')).toHaveLength(1);
  await combo.getByText('How it works').click();
  await combo.getByRole('button', { name: 'Show 1 more' }).click();
  await expect(combo.getByText('Saltmark Lager, long-neck')).toBeVisible();
  await noSeriousViolations();

  const sets = page.locator('#terrace-set .sets');
  await sets.getByRole('button', { name: 'One more' }).click();
  await sets.getByRole('button', { name: 'One more' }).click();
  // Reads the latest cart request, because the two clicks may be sent separately. Two sets must
  // add up to 48 of p-5, that is 24 for one set, while the box counts sets and shows 2.
  await expect
    .poll(async () => (await sandbox.requests('cart/items')).at(-1)?.body)
    .toEqual(expect.arrayContaining([expect.objectContaining({ productId: 'p-5', quantity: 48 })]));
  await expect(sets.getByRole('textbox', { name: 'Quantity, The terrace set' })).toHaveValue('2');

  const pilsner = page.locator('#ten-plus-one').getByRole('listitem');
  const more = pilsner.getByRole('button', { name: 'One more' });
  await lookAround(more);
  await more.click();
  const basket = page.getByRole('complementary').getByRole('listitem');
  // The quantity must agree in the basket at the side and on the promotion, as both show the same
  // cart line.
  await expect(basket.filter({ hasText: 'Brevanto Pilsner' }).getByRole('textbox')).toHaveValue('1');
  await expect(pilsner.getByRole('textbox')).toHaveValue('1');

  await page.getByRole('link', { name: 'Past promotions' }).click();
  await expect(page.getByRole('heading', { name: 'Last winter’s stout weeks' })).toBeVisible();
});

test('Back leads on from a list after one of its articles, or past offers', async ({ page }) => {
  // Names match by substring unless exact is set, so another button containing this word could be
  // found too.
  const back = page.getByRole('button', { name: 'Back', exact: true });
  for (const [list, address, entry] of [
    ['Trends', '/trends', 'One guest in five'],
    ['Promotions', '/promotions', 'Past promotions'],
  ] as const) {
    await page.goto('/home');
    await page.getByRole('link', { name: list }).first().click();
    await page.getByRole('main').getByRole('link', { name: entry }).first().click();
    // The dot asks for at least one character after the slash, so the list's own address does not
    // pass for an article.
    await expect(page).toHaveURL(new RegExp(`${address}/.`));
    await back.click();
    await expect(page).toHaveURL(address);
    // The second press must go on to the home page. If the first had added the list to the history
    // as a new step, this one could return to the article.
    await back.click();
    await expect(page).toHaveURL('/home');
  }
});

test('a consignment asks before it takes the place of the cart', async ({ page, sandbox }) => {
  const { promotions } = await sandbox.control<{ promotions: { id: string }[] }>('GET state');
  // The promotions are read first and spread into the change, so they keep their other fields and
  // differ just in the flag.
  await sandbox.control('PATCH state', {
    promotions: promotions.map((promotion) => ({ ...promotion, isConsignment: true })),
  });
  await page.goto('/promotions');
  const sets = page.locator('#terrace-set .sets');
  await sets.getByRole('button', { name: 'One more' }).click();
  const question = page.getByRole('dialog', { name: 'Empty your basket first?' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(sets.getByRole('textbox')).toHaveValue('0');
  // Cancelling puts the box back to 0 and must not have sent anything to the cart, neither a
  // removal nor a new line.
  expect(await sandbox.requests('cart/items')).toHaveLength(0);

  // Now the customer agrees, but emptying the cart fails. The box shows 1 while the question is
  // open and has to fall back to 0, since the set never reached the cart.
  await sandbox.answer('cart/items', { method: 'DELETE', status: 500 });
  await sets.getByRole('button', { name: 'One more' }).click();
  await expect(sets.getByRole('textbox')).toHaveValue('1');
  await question.getByRole('button', { name: 'Clear basket' }).click();
  await expect(sets.getByRole('textbox')).toHaveValue('0');
});

test('without the network the offers are named, and the news waits', async ({ page }) => {
  // An init script runs before the page's own scripts on every navigation, so the client already
  // finds this mode when it starts.
  await page.addInitScript(() => (localStorage['mode'] = '{"online":false}'));
  await page.goto('/trends');
  await expect(page.getByText('Network is unavailable at this current moment.')).toBeVisible();
  await page.goto('/trends/alcohol-free');
  // With no network the article cannot be opened, and its address leads back to the list.
  await expect(page).toHaveURL(/\/trends$/);
});

test('the key to a document goes to known hosts only', async ({ page, sandbox }) => {
  await page.goto('/trends/alcohol-free');
  await page.getByText('Elsewhere').click();
  await page.getByText('Price list').click();
  await expect(page.locator('iframe')).toHaveAttribute('src', /^https:\/\/docs\.example\.test\/.*token$/);
  // Two documents were clicked and one token was fetched, the one that ends the address in the
  // frame.
  expect(await sandbox.requests('marketing/insights/getToken')).toHaveLength(1);
});

test('offers and news that did not arrive say so, and come with the next try', async ({ page, sandbox }) => {
  for (const [path, address, text] of [
    ['marketing/promotions', '/promotions', 'Ten crates, the eleventh is free'],
    ['marketing/insights', '/trends/alcohol-free', 'One guest in five asks for alcohol-free'],
  ] as const) {
    // Nine failures leave room for requests the client repeats by itself. What is left of them is
    // deleted before the button is pressed, so that the retry can succeed.
    await sandbox.answer(path, { status: 500, times: 9 });
    await page.goto(address);
    await expect(page.getByRole('alert')).toBeVisible();
    await sandbox.control('DELETE answers');
    await page.getByRole('button', { name: 'Try again' }).click();
    await expect(page.getByRole('heading', { name: text })).toBeVisible();
  }
  await page.goto('/trends/withdrawn');
  await page.getByRole('link', { name: 'All trends' }).click();
  await expect(page).toHaveURL(/\/trends$/);
});
