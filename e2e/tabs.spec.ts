import { chooseOutlet, expect, outletChooser, sendPassword, test } from './fixtures.ts';
import { goOffline, goOnline } from './without-network.ts';

test('tabs work for one outlet, and end with one session', async ({ page, context, sandbox, signIn }) => {
  await signIn('customer');
  await page.goto('/orders');
  const other = await context.newPage();
  await other.goto('/orders');
  await expect(other.getByRole('banner')).toContainText('Bar One');

  await chooseOutlet(page, 'Bar Two');
  await expect(other.getByRole('banner')).toContainText('Bar Two');
  await expect(other).toHaveURL('/home');
  const news = 'You now order for Bar Two in all tabs.';
  await expect(other.getByText(news)).toBeVisible();
  await expect(page.getByText(news)).toBeHidden();

  const closedNotice = () => other.evaluate(() => sessionStorage['capturebanner_closed'] as unknown);
  await other.evaluate(() => (sessionStorage['capturebanner_closed'] = 'true'));
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect(other).toHaveURL('/account/sign-in');
  expect(await closedNotice()).toBeUndefined();
  await other.waitForLoadState('networkidle');
  const carts = await sandbox.requests('cart');
  expect(carts.filter(({ headers }) => !headers['authorization'])).toEqual([]);
});

test('a tab that cannot learn of its new outlet takes no orders for it', async ({
  page,
  context,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/orders');
  const other = await context.newPage();
  await other.goto('/brands/all');
  const quantity = other.locator('main kav-product input').nth(1);
  await expect(quantity).toHaveValue('0');
  await other.route('**/security/user*', (route) => route.abort());
  await chooseOutlet(page, 'Bar Two');
  await expect(page.getByRole('banner')).toContainText('Bar Two');
  await expect(other.getByRole('alert')).toContainText('We cannot reach the server');
  await expect(quantity).toHaveCount(0);
  await other.unroute('**/security/user*');
  await other.getByRole('button', { name: 'Try again' }).click();
  await expect(other.getByRole('banner')).toContainText('Bar Two');
});

test('a tab with an unsaved order asks before it follows to another outlet, and does so once the order is closed', async ({
  page,
  context,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/orders');
  const other = await context.newPage();
  await other.goto('/orders/CO1100');
  const details = other.getByRole('dialog', { name: 'Order CO1100' });
  await details.getByRole('button', { name: 'Change', exact: true }).click({ timeout: 20_000 });
  await details.getByRole('button', { name: 'One more' }).first().click();
  await expect(details.getByRole('button', { name: 'Save changes' })).toBeEnabled();
  const asked: string[] = [];
  other.on('dialog', (dialog) => {
    asked.push(dialog.type());
    void dialog.accept();
  });

  await chooseOutlet(page, 'Bar Two');
  const question = other.getByRole('dialog').filter({ hasText: 'Leave without saving' });
  await expect(question).toBeVisible();
  await other.keyboard.press('Escape');
  await expect(question).toBeHidden();
  // One question is enough, also once the new page has opened.
  await expect(outletChooser(page)).toContainText('Bar Two');
  await page.waitForLoadState('networkidle');
  await details.getByRole('button', { name: 'Discard changes' }).click();
  await other.keyboard.press('Escape');
  await expect(outletChooser(other)).toContainText('Bar Two');
  await expect(other.getByText('You now order for Bar Two in all tabs.')).toBeVisible();
  // The browser's own question would come in its own words.
  expect(asked).toEqual([]);
});

test('a link that signs another user in takes the other tabs along', async ({ page, context, signIn }) => {
  await signIn('customer-one');
  await page.goto('/orders');
  await expect(page.getByRole('banner')).toContainText('Bar One');
  const other = await context.newPage();
  await other.goto('/external-authentication?token=outside-customer');
  await other.getByRole('button', { name: 'Sign in as customer', exact: true }).click();
  await expect(other).toHaveURL('/promotions');
  // Where the new user begins, since the page may have shown what is none of his business. That is where the link
  // leads, unless he is known here before the sign-in page of the last one has opened.
  await expect(page).toHaveURL(/\/(home|promotions)$/);
  await expect(page.getByRole('banner')).toContainText('Bar One');
});

test('two tabs renew a session one after the other, each refresh token once', async ({
  page,
  context,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/version');
  await expect(page.getByText('Storefront version')).toBeVisible();
  const other = await context.newPage();
  await other.goto('/version');
  await expect(other.getByText('Storefront version')).toBeVisible();
  // What a page still loads would begin a renewal of its own.
  for (const tab of [page, other]) await tab.goto('about:blank');
  await sandbox.control('POST tokens', { expire: 'access' });
  await sandbox.control('DELETE requests');
  await sandbox.answer('security/tokens', { delay: 500 });
  await Promise.all([page.goto('/version'), other.goto('/version')]);
  for (const tab of [page, other]) await expect(tab.getByText('Storefront version')).toBeVisible();
  expect(await sandbox.requests('security/tokens')).toHaveLength(1);
});

test('a tab that starts while another one signs out shows the sign-in page', async ({
  page,
  context,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/orders');
  await expect(page.getByRole('banner')).toContainText('Bar One');
  const other = await context.newPage();
  await sandbox.answer('security/user', { status: 401, delay: 1500 });
  await sandbox.answer('security/tokens', { delay: 3000 });
  await other.goto('/orders');
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL('/account/sign-in');
  await expect(other.getByRole('button', { name: 'Login', exact: true })).toBeVisible();
});

test('tabs work for one side of a sub-distributor', async ({ page, context, signIn }) => {
  await signIn('sub-distributor');
  await page.goto('/');
  await expect(page.getByRole('button', { name: 'Go to customer side' })).toBeVisible();
  const other = await context.newPage();
  await other.goto('/');
  await other.getByRole('button', { name: 'Go to customer side' }).click();
  for (const tab of [other, page]) {
    await expect(tab.getByRole('button', { name: 'Go to distributor side' })).toBeVisible();
    await expect(tab).toHaveURL('/home');
  }
});

test('a tab with unsaved prices asks before it follows to the other side, and stays in use where its user stays', async ({
  page,
  context,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH features', { AllowPriceManagementOnDistributorPortal: true });
  await signIn('sub-distributor');
  await page.goto('/distributor/catalog');
  await page.getByRole('button', { name: 'Show prices: Brevanto Pilsner', exact: true }).click();
  const prices = page.getByRole('dialog', { name: 'Prices' });
  await prices.getByRole('textbox').fill('1.700');
  const asked: string[] = [];
  page.on('dialog', (dialog) => {
    asked.push(dialog.type());
    void dialog.dismiss();
  });
  const other = await context.newPage();
  await other.goto('/');
  await other.getByRole('button', { name: 'Go to customer side' }).click();
  await expect(page.getByRole('button', { name: 'Save', exact: true })).toBeVisible();
  await page.keyboard.press('Escape');
  await prices.getByRole('button', { name: 'Save price' }).click();
  await expect(page.getByRole('dialog')).toContainText('Prices saved');
  expect(asked).toEqual([]);
});

test('a tab that stays for unsaved changes follows a sub-distributor to the other side at its next page', async ({
  page,
  context,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH features', { ProductActivationFlow: true });
  await signIn('sub-distributor');
  await page.goto('/distributor/catalog');
  await page.getByRole('switch', { name: 'Active: Brevanto Pilsner', exact: true }).click();
  const other = await context.newPage();
  await other.goto('/');
  await other.getByRole('button', { name: 'Go to customer side' }).click();
  const question = page.getByRole('dialog', { name: 'Save your changes?' });
  await expect(question).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(question).toBeHidden();
  await expect(page).toHaveURL('/distributor/catalog');
  await page.getByRole('link', { name: 'New orders' }).click();
  await question.getByRole('button', { name: 'Leave without saving' }).click();
  await expect(page).toHaveURL('/home');
});

test('what a colleague has kept in the cart is seen in all tabs, though it was taken out without the network', async ({
  page,
  context,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  await page.goto('/cart');
  const other = await context.newPage();
  await other.goto('/cart');
  const tabs = [page, other].map((tab) => tab.locator('main kav-product'));
  for (const lines of tabs) await expect(lines).toHaveCount(1);
  await goOffline(page);
  await page.getByRole('button', { name: /^Remove/ }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Remove' }).click();
  for (const lines of tabs) await expect(lines).toHaveCount(0);
  const call = await sandbox.caller('customer-one');
  await call('PUT cart/items', [{ productId: 'p-1', quantity: 72 }]);
  await goOnline(page);
  for (const lines of tabs) await expect(lines).toHaveCount(1);
});

test('a delivery that is being counted waits for its customer, and for nobody else, when another tab signs out', async ({
  page,
  context,
  signIn,
}) => {
  await signIn('customer-busy');
  await page.goto('/orders');
  const other = await context.newPage();
  const askForDelivery = async () => {
    await other.goto('/orders/CO999');
    await other.getByRole('button', { name: 'It has arrived' }).click({ timeout: 20_000 });
  };
  const counted = () => other.evaluate(() => sessionStorage['counted-deliveries'] as unknown);
  const firstLine = other.getByRole('dialog').getByRole('textbox', { name: 'Quantity' }).first();
  const signOut = async () => {
    await page.getByRole('button', { name: 'Settings' }).click();
    await page.getByRole('button', { name: 'Sign out' }).click();
    await expect(other).toHaveURL(/\/account\/sign-in/);
  };
  await askForDelivery();
  await other.getByText('Only a part').click();
  await firstLine.fill('5');
  await firstLine.blur();
  await signOut();
  await sendPassword(page, 'customer-busy');
  await expect(other.getByRole('banner')).toContainText('Grand Hall');
  await askForDelivery();
  await expect(firstLine).toHaveValue('5');

  await signOut();
  expect(await counted()).toBeDefined();
  await sendPassword(page, 'customer');
  await expect(other.getByRole('banner')).toContainText('Bar One');
  expect(await counted()).toBeUndefined();
});
