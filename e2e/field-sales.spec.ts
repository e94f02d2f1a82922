/*
 * Tests the pages of the field sales staff on the orders of their outlets: van sales men who
 * change and deliver orders, and sales representatives who look at them. Most tests open CO1098
 * and then disturb the work with a lost network, a colleague, a payment or an expired session,
 * arranged in the sandbox or the browser. The end is judged by the page and often by the recorded
 * requests or the stored order. A second group presses on fixed points of the screen, to show that
 * a press too many never changes or opens another order.
 */
import type { Page } from '@playwright/test';
import type { Order } from '#app/api/orders/types';
import { expect, lookAround, sendPassword, test } from './fixtures.ts';

test('a van sales man hands over less than was ordered, and the order leaves his list', async ({
  page,
  sandbox,
  signIn,
  noSeriousViolations,
}) => {
  await signIn('van-sales');
  await page.setViewportSize({ width: 375, height: 740 });
  await page.goto('/');
  await expect(page).toHaveURL('/vsm');
  const row = page.getByRole('row', { name: 'CO1098' });
  await noSeriousViolations();
  await row.click();
  const order = page.getByRole('dialog', { name: 'Order CO1098' });
  const quantity = order.getByRole('textbox', { name: 'Quantity' }).first();
  await expect(quantity).toHaveValue('3');
  // In a van the network comes and goes. What was not counted can neither be saved nor delivered.
  const recalculation = '**/vsm/orders/o-1098/recalculate';
  await page.route(recalculation, (route) => route.abort());
  // Filling alone leaves the focus in the field. Leaving it lets the new quantity be counted,
  // which fails here.
  await quantity.fill('2');
  await quantity.blur();
  const tryAgain = order.getByRole('button', { name: 'Try again' });
  await expect(tryAgain).toBeEnabled();
  // The failed count must not put back the 3: what he typed stays, ready for another try.
  await expect(quantity).toHaveValue('2');
  await expect(order.getByRole('button', { name: /Delivered|Save changes/ })).toBeHidden();
  await page.unroute(recalculation);
  await tryAgain.click();
  const save = order.getByRole('button', { name: 'Save changes' });
  await lookAround(save);
  await save.click();
  await expect(order).toBeHidden();
  // Takes the first request to the order itself. Its body names both lines, the one changed from 3
  // to 2 and the untouched one with 5, so saving sends the whole order and not just the
  // difference.
  const [kept] = await sandbox.requests('vsm/orders/o-1098');
  expect(kept?.body).toMatchObject({
    items: [
      { sku: 'SKU8', quantity: 2 },
      { sku: 'SKU9', quantity: 5 },
    ],
  });

  const delivered = page.locator('kav-order-delivered');
  // Remembers the text before the delivery, so that the later check needs no fixed total, just a
  // change.
  const before = await delivered.innerText();
  const saved = page.getByText('Your changes to order CO1098 are saved.');
  await expect(saved).toBeVisible();
  await row.click();
  await order.getByRole('button', { name: 'Delivered' }).click();
  await expect(row).toBeHidden();
  // The earlier text was read as inner text, so it has to be compared as such: the plain text
  // content can differ in white space, and then the check would pass without any change.
  await expect(delivered).not.toHaveText(before, { useInnerText: true });
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  expect(orders.find(({ number }) => number === 'CO1098')?.status).toBe('Confirmed delivery');
});

test('a van sales man reads what a colleague has saved before he delivers it', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('van-sales');
  await page.goto('/vsm');
  const row = page.getByRole('row', { name: 'CO1098' });
  await row.click();
  const order = page.getByRole('dialog', { name: 'Order CO1098' });
  const quantity = order.getByRole('textbox', { name: 'Quantity' }).first();
  await expect(quantity).toHaveValue('3');
  const colleague = await sandbox.caller('van-sales');
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  const lines = orders.find(({ number }) => number === 'CO1098')?.items ?? [];
  // Sets each line to 1 while the open dialog still shows 3, so what he sees is out of date
  // without his knowing.
  await colleague('PUT vsm/orders/o-1098', {
    items: lines.map(({ id, sku }) => ({ lineItemId: id, sku, quantity: 1, isGift: false })),
  });
  const deliver = order.getByRole('button', { name: 'Delivered' });
  await lookAround(deliver);
  await deliver.click();
  const notice = page.getByRole('dialog', { name: 'That was not possible' });
  await expect(notice).toContainText('Somebody has changed or paid this order since you opened it.');
  // The press must not have sent any confirmation. A notice that came after the delivery would be
  // too late.
  expect(await sandbox.requests('vsm/orders/o-1098/confirm')).toEqual([]);
  await lookAround(notice);
  await notice.getByRole('button').last().click();
  // Closing the notice leaves him with the colleague's quantity. The next press goes through, as
  // he now sees what he delivers.
  await expect(quantity).toHaveValue('1');
  await lookAround(deliver);
  await deliver.click();
  await expect(row).toBeHidden();
});

test('a van sales man reads that his customer pays while he counts what he hands over', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('van-sales');
  await page.goto('/vsm');
  await page.getByRole('row', { name: 'CO1098' }).click();
  const order = page.getByRole('dialog', { name: 'Order CO1098' });
  const quantity = order.getByRole('textbox', { name: 'Quantity' }).first();
  // The field keeps the focus on purpose: the news of the payment arrives while he is still
  // typing, and must not overwrite his 2.
  await quantity.fill('2');
  await expect(order.getByText('Not paid yet')).toBeVisible();
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  // The list is sent whole, with a copy of one order marked as paid and the others as they were.
  const paid = orders.map((one) => (one.number === 'CO1098' ? { ...one, isPaid: true } : one));
  await sandbox.control('PATCH state', { orders: paid });
  // He takes his phone in his hand again.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(order.getByText('Paid', { exact: true })).toBeVisible();
  await expect(quantity).toHaveValue('2');
  // Only now is the quantity counted, and the changed order can still be saved although it has
  // been paid meanwhile.
  await quantity.blur();
  await expect(order.getByRole('button', { name: 'Save changes' })).toBeEnabled();
});

/** Opens an order on a phone. Gives a press on the place of its "Delivered", whatever lies there later. */
async function findDelivered(page: Page): Promise<() => Promise<void>> {
  await page.setViewportSize({ width: 375, height: 740 });
  await page.goto('/vsm');
  await page.getByRole('row', { name: 'CO1098' }).click();
  const delivered = page.getByRole('dialog').getByRole('button', { name: 'Delivered' });
  // Hovering waits until the button has stopped moving and scrolls it into view. Measured earlier,
  // its place could be that of a dialog still sliding in.
  await delivered.hover();
  const { x, y, width } = (await delivered.boundingBox())!;
  // Presses a fixed point, halfway across and 10 pixels below the upper edge, and no locator. A
  // locator would wait for the button, while the point also hits whatever comes to lie there.
  return () => page.mouse.click(x + width / 2, y + 10);
}

// With an answer that takes 700 ms, up to six presses 120 ms apart fall into the wait. At 500 ms
// about two do, and the others come when the dialog may be gone and the list lies beneath.
for (const every of [120, 500]) {
  test(`pressed on and on, each ${every} ms, "Delivered" delivers one order`, async ({
    page,
    sandbox,
    signIn,
  }) => {
    await signIn('van-sales');
    const press = await findDelivered(page);
    const dialog = page.getByRole('dialog');
    await sandbox.answer('vsm/orders/o-1098/confirm', { delay: 700 });
    await lookAround(page);
    for (let presses = 0; presses < 10; presses++) {
      await press();
      await page.waitForTimeout(every);
    }
    await expect(dialog).toHaveCount(0);
    // Leaves the reading requests out. Of those that write, there must be exactly one, the
    // confirmation of CO1098: neither a second one nor one for the order that moved up in the
    // list.
    const steps = (await sandbox.requests('vsm/orders/*')).filter(({ method }) => method === 'PUT');
    expect(steps.map(({ path }) => path)).toEqual([expect.stringContaining('o-1098/confirm')]);
  });
}

// Each entry gives a user, his list, an order in it and the name of the button that leads the
// opened order on.
for (const [userName, path, number, nextStep] of [
  ['van-sales', '/vsm', 'CO999', 'Delivered'],
  ['distributor', '/distributor/new-orders', 'CO1000', 'Confirm'],
  ['customer-busy', '/orders', 'CO1000', 'Pay now'],
] as const) {
  test(`no order on ${path} lies where an opened one has "${nextStep}"`, async ({
    page,
    sandbox,
    signIn,
  }) => {
    await sandbox.control('PATCH features', { ManageOrdersOnDistributorPortalByDistributor: true });
    await signIn(userName);
    const dialog = page.getByRole('dialog');
    for (const [width, height] of [
      [320, 568],
      [375, 740],
      [1280, 800],
    ] as const) {
      await page.setViewportSize({ width, height });
      await page.goto(path);
      await page.getByText(number).click();
      const next = dialog.getByRole('button', { name: nextStep });
      await expect(next).toBeEnabled();
      // The place is taken while the order is open, and used after it has been closed.
      const place = (await next.boundingBox())!;
      await page.keyboard.press('Escape');
      await expect(dialog).toHaveCount(0);
      await lookAround(page);
      // Tries one pixel inside the upper and the lower edge. With a button from 700 to 744 that is
      // 701 and 743, so a row that reaches under just a part of it is found as well.
      for (const y of [place.y + 1, place.y + place.height - 1]) {
        await page.mouse.click(place.x + place.width / 2, y);
        // The check for no dialog passes at once if none is there yet, so the pause gives a dialog
        // time to open first.
        await page.waitForTimeout(500);
        await expect(dialog).toHaveCount(0);
      }
    }
  });
}

test('a van sales man who comes back to his list finds what has been confirmed since', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('van-sales');
  // Installed before the page is opened, so that the twenty minutes below pass for its timers too.
  await page.clock.install();
  await page.goto('/vsm');
  await expect(page.getByRole('row', { name: 'CO1098' })).toBeVisible();
  await expect(page.getByRole('row', { name: 'CO1100' })).toBeHidden();
  const distributor = await sandbox.caller('distributor');
  // The distributor confirms CO1100 in a session of his own, so the open list hears nothing of it.
  await distributor('PATCH distributor/orders/confirm', ['o-1100']);
  await page.clock.fastForward('20:00');
  // The page was never really hidden, so the event that tells of its return is sent by hand.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(page.getByRole('row', { name: 'CO1100' })).toBeVisible();
});

test('a list that did not come without a network comes by itself once there is one', async ({
  page,
  context,
  signIn,
}) => {
  await signIn('van-sales');
  await page.goto('/vsm');
  const rows = page.getByRole('table').getByRole('button');
  await expect(rows.first()).toBeVisible();
  // Cut off before the outlet is chosen, so the list for Bar One cannot be fetched.
  await context.setOffline(true);
  await page.getByRole('button', { name: 'All outlets' }).click();
  await page.getByRole('list').getByRole('button', { name: 'Bar One' }).click();
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
  await context.setOffline(false);
  // "Try again" is never pressed: the two orders have to come because the network is back.
  await expect(rows).toHaveCount(2);
});

test('a sales representative finds the orders of one outlet, and only looks at them', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('sales-rep');
  await page.goto('/');
  await expect(page).toHaveURL('/sales-rep');
  const rows = page.getByRole('table').getByRole('button');
  await expect(rows).toHaveCount(50);
  // The list comes in portions of 50. Bringing the last row into view fetches the next one, so at
  // least 100 follow.
  await rows.last().scrollIntoViewIfNeeded();
  await expect.poll(() => rows.count()).toBeGreaterThanOrEqual(100);

  await page.getByRole('button', { name: 'All outlets' }).click();
  await page.getByRole('button', { name: 'Bar Two' }).click();
  await expect(rows).toHaveCount(1);
  const asked = await sandbox.requests('sales-representative/orders/search');
  // The latest search counts. It begins with page 1 again although further pages had been loaded
  // for all outlets; keeping the old page number would miss the single order of Bar Two.
  expect(asked.at(-1)?.body).toMatchObject({ outletIds: ['out-2'], pageNumber: 1, statuses: [] });

  await rows.click();
  const order = page.getByRole('dialog', { name: 'Order CO1080' });
  await expect(order).toContainText('Bar Two');
  // One button is all the dialog has, so there is no room for the saving and delivering that a van
  // sales man finds in his.
  await expect(order.getByRole('button')).toHaveCount(1);
});

for (const [userName, home] of [
  ['sales-rep', '/sales-rep'],
  ['van-sales', '/vsm'],
] as const) {
  test(`${userName} is led to a page of his own where a customer has left the address`, async ({ page }) => {
    // The catalogue waits for a cart, which he does not have.
    await page.goto('/brands/all');
    // After the password the address left over from the customer must not win: he arrives at his
    // own home, and typing the address of the cart leads him there too.
    await sendPassword(page, userName);
    await expect(page).toHaveURL(home);
    await page.goto('/cart');
    await expect(page).toHaveURL(home);
  });
}

test('a van sales man whose session runs out over an order finds it open again, as he has changed it', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('van-sales');
  await page.goto('/vsm');
  await page.getByRole('row', { name: 'CO1098' }).click();
  const order = page.getByRole('dialog', { name: 'Order CO1098' });
  const quantity = order.getByRole('textbox', { name: 'Quantity' }).first();
  await quantity.fill('2');
  await quantity.blur();
  const save = order.getByRole('button', { name: 'Save changes' });
  await expect(save).toBeEnabled();
  // The tokens expire after the change has been counted, so it is the saving that runs into the
  // lost session.
  await sandbox.control('POST tokens', { expire: 'all' });
  await save.click();
  await sendPassword(page, 'van-sales');
  // After the password the order is open again with 2, not with the 3 it was loaded with. The
  // button to save is still enabled, so the change is kept for him to save.
  await expect(quantity).toHaveValue('2');
  await expect(save).toBeEnabled();
});
