/*
 * Follows payments from the list of orders, from the checkout and from a link, through the gateway
 * or a card form and back. The sandbox gives the settings that decide which way is offered, and
 * its list of requests shows what was charged. The gravest rule runs through many of the tests: no
 * order is charged twice or for a sum that the customer has not seen, even after a reload, a lost
 * answer or a change by a colleague. Where the order number is needed, it is taken from the
 * address of the page.
 */
import type { Order } from '#app/api/orders/types';
import { expect, lookAround, test } from './fixtures.ts';

test.use({ backgroundWorker: true });

/**
 * Describes the list on the window of the page in which card payments are noted. It is used for a
 * cast where the test reads that list.
 */
interface CardPayments {
  cardPayments: unknown[];
}

test('the keyboard goes on from what is said of a payment that has not begun', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer-one');
  await sandbox.answer('orders/payments/process', { status: 500 });
  await page.goto('/orders');
  // Pressed by key, so that the focus is on the button when the payment fails.
  await page.getByRole('button', { name: 'Pay now' }).first().press('Enter');
  await expect(page.getByRole('alert')).toContainText('The payment has not begun');
  // One Tab has to lead from the message to the link in the main part. It would not if the focus
  // were lost together with the button.
  await page.keyboard.press('Tab');
  await expect(page.getByRole('main').getByRole('link', { name: 'My orders' })).toBeFocused();
});

test('whoever owes less than the smallest part is asked for no more than that', async ({
  page,
  sandbox,
  signIn,
}) => {
  // This setting counts whole units, unlike the totals of orders, which are hundredths: the next
  // test sets 100 and reads "At least 100,00". A million is thus far more than the order costs,
  // and the smallest part has to come down to the total.
  await sandbox.control('PATCH store-settings', {
    partialPaymentsEnabled: true,
    partialPaymentsMinimumAmount: 1_000_000,
  });
  await signIn('customer-one');
  await page.goto('/orders');
  await page.getByRole('button', { name: 'Pay now' }).first().click();
  // The field starts with all that is owed.
  const total = await page.getByRole('textbox', { name: 'Amount' }).inputValue();
  await expect(page.getByText(`At least ${total}\u00a0Kč`)).toBeVisible();
});

test('a customer pays a part of an older order, and never more than he sees', async ({
  noSeriousViolations,
  page,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH store-settings', {
    partialPaymentsEnabled: true,
    partialPaymentsMinimumAmount: 100,
  });
  await signIn('customer-one');
  await page.goto('/orders');
  const payFirst = page.getByRole('button', { name: 'Pay now' }).first();
  await payFirst.click();
  const amount = page.getByRole('textbox', { name: 'Amount' });
  const total = await amount.inputValue();
  // One digit, a no-break space, three digits, a comma and two digits, such as 3 128,00. The steps
  // below take the text apart on that assumption.
  expect(total).toMatch(/^\d\u00a0\d{3},\d\d$/);
  // Below the smallest part of 100. The 99999 further down is above the total. Neither may lead to
  // a request.
  await amount.fill('50');
  await page.getByRole('button', { name: 'Go on to payment' }).click();
  await expect(amount).toHaveAttribute('aria-invalid', 'true');
  await expect(page.getByText('At least 100,00\u00a0Kč')).toBeVisible();
  await noSeriousViolations();
  await amount.fill('99999');
  await page.keyboard.press('Enter');
  await expect(page.getByText('The order costs')).toBeVisible();
  expect(await sandbox.requests('orders/payments/process')).toEqual([]);
  await amount.fill(total);
  await amount.press('End');
  await amount.press('Backspace');
  // Without its last digit 3 128,00 reads 3 128,0. One decimal still counts as tenths, so the page
  // has to show two again, hence the 0 put at the end.
  await expect(page.getByText(`To pay: ${total.slice(0, -1)}0`)).toBeVisible();
  await page.keyboard.press('Escape');

  await payFirst.click();
  await page.getByRole('button', { name: 'Go on to payment' }).click();
  await expect(page).toHaveURL(/\/gateway\//);
  // The default keeps the line from throwing where there was no request, so that the comparison
  // below fails and shows the difference.
  const [{ query } = { query: {} }] = await sandbox.requests('orders/payments/process');
  // The amount goes out as a plain number: 3 128,00 becomes 3128.00 and then 3128, as the
  // conversion to a number drops the zeros at the end.
  expect(query).toEqual({
    orderNumber: page.url().split('/').at(-1),
    amount: String(Number(total.replace('\u00a0', '').replace(',', '.'))),
  });
  await page.getByRole('link', { name: 'Pay' }).click();
  await expect(page).toHaveURL(/\/thank-you\/\w+\/payment-successful/);
});

test('who pays in parts is asked for the deposit too, and then only for what is left', async ({
  page,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH features', {
    EnableMultiplePaymentProvider: true,
    OrderPaymentsProcessing: true,
  });
  await sandbox.control('PATCH store-settings', {
    partialPaymentsEnabled: true,
    showSubtotalInOrderList: true,
  });
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  // If the order were missing, both sums would be 0 and the next line would fail.
  const { extendedPriceTotal = 0, total = 0 } = orders.find(({ number }) => number === 'CO1100') ?? {};
  // The two sums have to differ, or the test could not tell whether the deposit is part of what is
  // asked.
  expect(total).toBeGreaterThan(extendedPriceTotal);
  await signIn('customer-one');
  const amount = page.getByRole('textbox', { name: 'Amount' });
  // Opens the payment anew and compares the proposed amount with what is owed in hundredths: 3
  // 128,00 becomes 3128.00, then 312_800. Rounding removes the tiny errors of the multiplication.
  // The dialog stays open, and the caller goes on in it.
  const payPart = async (owed: number) => {
    await page.goto('/orders');
    await page.getByRole('button', { name: 'Pay now: CO1100' }).click();
    const proposed = (await amount.inputValue()).replace(/\s/g, '').replace(',', '.');
    expect(Math.round(Number(proposed) * 100)).toBe(owed);
  };

  await payPart(total);
  await amount.fill('100');
  await page.getByRole('button', { name: 'Go on to payment' }).click();
  const choice = page.getByRole('dialog', { name: 'Payment' });
  await expect(choice.getByText('To pay: 100,00')).toBeVisible();
  await choice.getByText('Pay online').click();
  await choice.getByRole('button', { name: 'Pay now' }).click();
  await page.getByRole('link', { name: 'Pay' }).click();
  await expect(page).toHaveURL(/payment-successful/);
  await expect(page.getByRole('heading', { name: 'A part of order CO1100 is paid' })).toBeVisible();

  // The part of 100,00 that was paid is 10_000 in hundredths.
  await payPart(total - 10_000);
  // The full total, allowed at the first payment, is now more than what is left and has to be
  // refused.
  await amount.fill(String(total / 100));
  await page.keyboard.press('Enter');
  await expect(page.getByText('of this order is still to be paid')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByText(/^100,00.* paid, .* open$/)).toBeVisible();
});

test('on a phone the details of an order lead to its payment', async ({ page, signIn }) => {
  // At this width the way to the payment leads through the details, which open as a dialog.
  await page.setViewportSize({ width: 375, height: 740 });
  await signIn('customer-one');
  await page.goto('/orders');
  await page
    .getByRole('button', { name: /^Order CO/ })
    .first()
    .click();
  const details = page.getByRole('dialog');
  await details.getByRole('button', { name: 'Pay now' }).click();
  await expect(page).toHaveURL(/\/gateway\//);
});

test('a pilot enters a card, orders with it and finds it forgotten after the sign-out', async ({
  noSeriousViolations,
  page,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH features', { OrderPaymentsProcessing: true });
  await signIn('customer-pilot');
  await page.goto('/checkout');
  // Written before the card is entered, because that loads the page anew and the note has to
  // survive it.
  await page.getByRole('button', { name: 'Add a note' }).click();
  await page.getByLabel('Message to the distributor').fill('Ring twice');
  await page.getByText('Visa, Mastercard or American Express').click();
  const frame = page.frameLocator('#processout');
  // Confirms the form in the frame and waits until the page has been loaded anew with the card
  // chosen. The wait begins before the click, since a quick load could otherwise be over before
  // anybody listens.
  const enterCard = async () => {
    const reloaded = page.waitForEvent('load');
    await frame.getByRole('button', { name: 'Confirm' }).click();
    await reloaded;
    await expect(page.getByRole('radio', { name: 'Visa *4242' })).toBeChecked();
  };
  await enterCard();
  await expect(page.getByText('Ring twice')).toBeVisible();
  // A card that is not saved can make way for another, too.
  await page.getByRole('button', { name: 'Choose another card' }).click();
  // The first card was not saved. This one is, and therefore the next button opens a list of
  // cards.
  await frame.getByLabel('Save this card').check();
  await enterCard();
  await page.getByRole('button', { name: 'Choose another card' }).click();
  await expect(page.getByRole('dialog', { name: 'Your cards' })).toBeVisible();
  await noSeriousViolations();
  // The next one may become the default.
  await page.getByRole('button', { name: 'Add a card' }).click();
  await expect(frame.getByLabel('Use as my default card')).toBeVisible();
  await page.keyboard.press('Escape');
  // Reads the three entries that the card leaves in the storage. A missing one comes back as
  // undefined, so the same function serves for the check after the sign-out.
  const kept = () =>
    page.evaluate(() =>
      ['card-token', 'default-token-id', 'card_select'].map((key) => localStorage[key] as unknown),
    );
  expect(await kept()).toEqual(['card_3', 'tok_3', undefined]);

  await page.getByRole('button', { name: 'Place order' }).click();
  await expect(page).toHaveURL(/\/thank-you\/\w+$/);
  const number = page.url().split('/').at(-1);
  // Exactly one charge, tied to this order by the invoice. With authorize_only the money is
  // reserved and not yet taken.
  expect(await page.evaluate(() => (window as unknown as CardPayments).cardPayments)).toEqual([
    {
      projectId: 'proj_1',
      invoiceId: `iv_1_${number}`,
      cardToken: 'tok_3',
      options: { authorize_only: true },
    },
  ]);
  // No amount goes along here, unlike with a payment in parts.
  expect((await sandbox.requests('orders/payments/process')).map(({ query }) => query)).toEqual([
    { selectedPaymentCode: 'Zar.Card', orderNumber: number },
  ]);
  const [report] = await sandbox.requests('pop/update-popauthorization-status');
  // The report names the order by its id and not by its number: CO1101 would be o-1101.
  expect(report?.query).toEqual({ status: 'PreAuthorized', id: number?.replace('CO', 'o-') });
  // The same path also serves other methods, so only the PUT that empties the cart is counted.
  const cleared = (await sandbox.requests('cart/items')).filter(({ method }) => method === 'PUT');
  expect(cleared).toHaveLength(1);

  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL(/\/account\/sign-in/);
  // Whoever signs in next on this device must find no trace of the card.
  expect(await kept()).toEqual([undefined, undefined, undefined]);
});

test('a card whose payment nobody has heard of is neither charged again nor called refused', async ({
  page,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH features', { OrderPaymentsProcessing: true });
  await sandbox.control('PATCH store-settings', { allowUnfinishedPaymentsProcessing: true });
  await signIn('customer-pilot');
  await page.goto('/checkout');
  await page.getByText('Visa, Mastercard or American Express').click();
  const frame = page.frameLocator('#processout');
  // The stand-in charges this card and loses the answer.
  await frame.getByLabel('Card number').fill('4000 0000 0000 0119');
  const reloaded = page.waitForEvent('load');
  await frame.getByRole('button', { name: 'Confirm' }).click();
  await reloaded;
  // The last four digits show that the page has taken the card typed in here and not the one
  // offered by default.
  await expect(page.getByRole('radio', { name: 'Visa *0119' })).toBeChecked();
  await page.getByRole('button', { name: 'Place order' }).click();

  await expect(page).toHaveURL(/payment-successful$/);
  await expect(page.getByText("Please don't pay again")).toBeVisible();
  // The address ends in payment-successful, so the number is the part before it.
  const number = page.url().split('/').at(-2);
  // A direct way to a second payment, which has to lead back to the same message.
  await page.goto(`/retry-payment/${number}`);
  await expect(page).toHaveURL(/payment-successful$/);
  // The star takes in all requests below payments, so a second attempt by another path would be
  // counted too.
  expect(await sandbox.requests('orders/payments/*')).toHaveLength(1);
});

test('a pilot reads the new total before he pays an order that a colleague has raised', async ({
  page,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH features', { OrderPaymentsProcessing: true });
  await signIn('customer-pilot');
  // Opened before the order is raised, so that the page still holds the old total at the first
  // click.
  await page.goto('/retry-payment/CO1100');
  await page.getByText('Phone wallet').click();
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  // 752_000 hundredths are the 7 520,00 expected below. Other orders stay as they are.
  const raised = orders.map((order) => (order.number === 'CO1100' ? { ...order, total: 752_000 } : order));
  await sandbox.control('PATCH state', { orders: raised });
  const pay = page.getByRole('button', { name: 'Pay now' });
  await pay.click();
  await expect(page.getByText('Somebody has changed or paid this order')).toBeVisible();
  await expect(page.locator('.order-total__amount')).toHaveText(/^7.520,00/);
  // The first click brought the new total and no payment.
  expect(await sandbox.requests('orders/payments/process')).toEqual([]);
  await lookAround(pay);
  // The same button again, now that the customer has the right sum before him.
  await pay.click();
  await expect(page).toHaveURL(/\/gateway\//);
});

test('a link to the end of a card entry plants no card, and one to a failed payment takes back no paid order', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer-one');
  // The address claims that a card has just been entered, which did not happen in this session. It
  // must therefore neither store a card nor have one saved with the server.
  await page.goto('/digital-payment?card_id=card_9&save_card=True');
  await expect(page).toHaveURL('/checkout');
  expect(await page.evaluate(() => localStorage['card-token'] as unknown)).toBeUndefined();
  expect(await sandbox.requests('pop/create-customer-token')).toEqual([]);

  await page.goto('/failed/CO1099/payment-method');
  await expect(page).toHaveURL('/thank-you/CO1099');
  // Taking an order back would show here as a DELETE, as it does in the next test.
  expect((await sandbox.requests('orders/CO1099')).every(({ method }) => method === 'GET')).toBe(true);
});

test('a wallet without money gives the order back to the cart', async ({ page, sandbox, signIn }) => {
  await sandbox.control('PATCH features', { OrderPaymentsProcessing: true });
  await signIn('customer-pilot');
  await page.goto('/checkout');
  await page.getByText('Phone wallet').click();
  await page.getByRole('button', { name: 'Place order' }).click();
  await expect(page).toHaveURL(/\/gateway\//);
  // Noted while the gateway is open, since the checkout to which the customer returns has no
  // number in its address.
  const number = page.url().split('/').at(-1) ?? '';
  await page.getByRole('link', { name: 'My wallet is empty' }).click();

  await expect(page).toHaveURL('/checkout');
  await expect(page.getByRole('dialog', { name: 'The payment did not go through' })).toBeVisible();
  // The star after the number also takes in the restore request, whose path goes on behind it.
  const requests = await sandbox.requests(`orders/${number}*`);
  // The order matters: the page reads the order, deletes it, and only then has its content put
  // back into the cart.
  expect(requests.map(({ method, path }) => [method, path.split('/').at(-1)])).toEqual([
    ['GET', number],
    ['GET', number],
    ['GET', number],
    ['DELETE', number],
    ['PUT', 'restore'],
  ]);
  await page.getByRole('button', { name: 'Choose another way' }).click();
  await expect(page.getByRole('button', { name: 'Place order' })).toBeEnabled();
});

// The last column says where "Pay now" leads for an order left open: the pilot chooses again on
// the page for a retry, while the other customer answers a question and goes straight to the
// gateway.
for (const [userName, method, paidAt] of [
  ['customer-pilot', 'Phone wallet', /\/retry-payment\//],
  ['customer-one', 'Pay online', /\/gateway\//],
] as const) {
  test(`who leaves at the provider of "${method}" hears of the order at the next visit, and pays it after all`, async ({
    page,
    sandbox,
    signIn,
  }) => {
    await sandbox.control('PATCH features', { OrderPaymentsProcessing: true });
    await sandbox.control('PATCH store-settings', { paymentMethodSelectionEnabled: true });
    await signIn(userName);
    await page.goto('/checkout');
    await page.getByText(method).click();
    await page.getByRole('button', { name: 'Place order' }).click();
    await expect(page).toHaveURL(/\/gateway\//);
    const number = page.url().split('/').at(-1) ?? '';
    // Leaves the gateway by the address bar, without paying or using a link back.
    await page.goto('/');
    await expect(page.getByText(`We have your order: ${number}. See whether it is paid.`)).toBeVisible();
    await page.getByRole('link', { name: 'See the order' }).click();
    await expect(page.getByRole('heading', { name: 'Your order is placed, but not paid yet' })).toBeVisible();
    await page.goto('/orders');
    await page.getByRole('button', { name: `Pay now: ${number}` }).click();
    const question = page.getByRole('dialog', { name: 'A payment is still open' });
    // The question comes up for this customer alone. The pilot is led on without it.
    if (userName === 'customer-one') await question.getByRole('button', { name: 'Pay now' }).click();
    await expect(page).toHaveURL(paidAt);
  });
}

test('who has paid, and closed the window before he was led back, sees at the next visit that it is paid', async ({
  page,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH features', { OrderPaymentsProcessing: true });
  await sandbox.control('PATCH store-settings', { paymentMethodSelectionEnabled: true });
  await signIn('customer');
  await page.goto('/checkout');
  await page.getByText('Pay online').click();
  await page.getByRole('button', { name: 'Place order' }).click();
  await expect(page).toHaveURL(/\/gateway\//);
  // Pays at the gateway past the window. As redirects are not followed, nobody is led back to the
  // client, which has to learn of the payment at the next visit.
  await page.request.get(`${page.url()}?pay`, { maxRedirects: 0 });
  await page.goto('/');
  await page.getByText('See whether it is paid').getByRole('link', { name: 'See the order' }).click();
  await expect(page.getByRole('heading', { name: 'Order CO1101 is paid' })).toBeVisible();
});

test('a card is charged once where the page is loaded anew while the server is slow', async ({
  page,
  sandbox,
  signIn,
}) => {
  const { orders } = await sandbox.control<{ orders: Order[] }>('GET state');
  // Gives all orders the way of paying that opens the card form of the client itself, with no
  // choice in between.
  await sandbox.control('PATCH state', {
    orders: orders.map((order) => ({ ...order, paymentMethod: 'Dlocal.ExpressCheckout' })),
  });
  await sandbox.control('PATCH store-settings', { dlocalMerchantAPI: 'key_1' });
  await signIn('customer-one');
  await page.goto('/orders');
  await page.getByRole('button', { name: 'Pay now: CO1098' }).click();
  await page.getByLabel('Name on the card').fill('Ann Miller');
  // The answer stays out to the end of the test, so the page cannot learn whether the card was
  // charged.
  await sandbox.hold('orders/payments/process');
  await page.getByRole('button', { name: /^Pay/ }).click();
  // The reload has to wait until the request has reached the server. Before that, it could cut the
  // payment off, and there would be nothing to charge twice.
  await expect.poll(() => sandbox.requests('orders/payments/process')).toHaveLength(1);
  await page.reload();
  // Used after the reload and again after a new "Pay now": both have to end at the same message
  // and not at the form.
  const isAwaited = async () => {
    await expect(page).toHaveURL('/thank-you/CO1098/payment-successful');
    await expect(page.getByText("Please don't pay again")).toBeVisible();
  };
  await isAwaited();
  await page.goto('/orders');
  await page.getByRole('button', { name: 'Pay now: CO1098' }).click();
  await isAwaited();
  // Still the one request from before the reload.
  expect(await sandbox.requests('orders/payments/process')).toHaveLength(1);
});

test('a card typed in for an older order is charged in the way that the customer has chosen', async ({
  page,
  sandbox,
  signIn,
}) => {
  // Offered as the only choice in the settings, and compared with the request at the end.
  const method = { code: 'Dlocal.ExpressCheckout', name: 'Card', paymentHandlingOrderPhase: 'Checkout' };
  await sandbox.control('PATCH features', {
    EnableMultiplePaymentProvider: true,
    OrderPaymentsProcessing: true,
  });
  await sandbox.control('PATCH store-settings', { dlocalMerchantAPI: 'key_1', paymentMethods: [method] });
  await signIn('customer-one');
  await page.goto('/orders');
  await page.getByRole('button', { name: 'Pay now: CO1098' }).click();
  const choice = page.getByRole('dialog');
  await choice.getByText('Card', { exact: true }).click();
  await choice.getByRole('button', { name: 'Pay now' }).click();
  await page.getByLabel('Name on the card').fill('Ann Miller');
  await page.getByRole('button', { name: /^Pay/ }).click();
  await expect(page).toHaveURL(/\/gateway\//);
  const [{ query } = { query: {} }] = await sandbox.requests('orders/payments/process');
  // The code of the chosen way goes along with the token that replaces the card data. Without the
  // code, the server could not tell which way the customer has chosen for this order.
  expect(query).toEqual({ orderNumber: 'CO1098', selectedPaymentCode: method.code, token: 'dl_1' });
});
