/*
 * These tests write an order with a number, a message, pick-up and a day, let it end in some way,
 * and then see whether the next order starts with those details. ends holds what happens to the
 * first order, nexts who or what comes after it, and pairs joins them with the expected result.
 * Each pair becomes a test that compares the checkout page with the body of the last cart/order
 * request. A separate test follows a refused card payment and a phone number.
 */
import type { Page } from '@playwright/test';
import { format, parseISO } from 'date-fns';
import type { CreateOrderRequest } from '#app/api/carts/types';
import {
  chooseOutlet,
  expect,
  outletChooser,
  type Sandbox,
  sendPassword,
  stepBack,
  test,
} from './fixtures.ts';
import { goOffline, goOnline, isWaiting, order } from './without-network.ts';

type Step = (page: Page, sandbox: Sandbox) => Promise<void>;

const press = (page: Page) => page.getByRole('button', { name: 'Place order' });
/**
 * Matches the beginning of the name, so a label may go on after it. The text enters the pattern
 * unescaped and must hold no special characters.
 */
const radio = (page: Page, name: string) => page.getByRole('radio', { name: new RegExp(`^${name}`) });
const basket = (page: Page) => page.getByRole('link', { name: /^Basket, / });

/**
 * Waiting for the thank-you address matters to callers: the cancelling step reads the order number
 * from it, and the tests read the recorded request afterwards.
 */
async function place(page: Page): Promise<void> {
  await radio(page, 'Cash on delivery').click();
  await press(page).click();
  await expect(page).toHaveURL(/\/thank-you\//);
}

/** What becomes of the order for which the customer has written. */
const ends = {
  // Nothing is sent; the details stay written on the checkout page while the next step changes the
  // outlet, depot or user.
  waits: () => Promise.resolve(),
  'is placed': place,
  'is cancelled': async (page) => {
    await place(page);
    await page.goto(`/orders/${page.url().split('/').at(-1)}`);
    await page.getByRole('button', { name: 'Cancel order' }).click();
    const question = page.getByRole('dialog', { name: 'Cancel this order?' });
    await question.getByRole('button', { name: 'Cancel the order' }).click();
    await expect(question).toHaveCount(0);
  },
  'is refused': async (page, sandbox) => {
    // The refusal comes with status 200, so only succeeded and errorCodes in the body tell the
    // page that the order failed.
    const body = { succeeded: false, errorCodes: ['PromoExpired'], errors: ['Summer promo'] };
    await sandbox.answer('cart/order', { method: 'POST', status: 200, body });
    await radio(page, 'Cash on delivery').click();
    await press(page).click();
    await expect(page.getByRole('dialog', { name: 'A promotion has ended' })).toBeVisible();
    await page.keyboard.press('Escape');
  },
  'is not paid': async (page) => {
    await radio(page, 'Pay online').click();
    await press(page).click();
    await page.getByRole('link', { name: 'Give up' }).click();
    await page.getByRole('button', { name: 'Choose another way' }).click();
  },
  'is left on the way to its payment': async (page, sandbox) => {
    // Holding the payment request keeps the customer between order and payment, where the step
    // back takes place. The release comes last, when the page is already back at checkout.
    await sandbox.hold('orders/payments/process');
    await radio(page, 'Pay online').click();
    await press(page).click();
    await expect(page.getByRole('heading', { name: 'Taking you to the payment page' })).toBeVisible();
    const note = page.getByText('We have your order: CO1101. See whether it is paid.');
    await expect(note).toBeHidden();
    await stepBack(page);
    await expect(note).toBeVisible();
    await expect(page).toHaveURL('/checkout');
    await sandbox.release();
  },
  'is put back into the basket': async (page) => {
    await radio(page, 'Cash on delivery').click();
    // The network goes only after the payment method is chosen, so the order has to wait in the
    // browser, from where it can be put back into the basket.
    await goOffline(page);
    await order(page);
    await isWaiting(page).click();
    await page.getByRole('button', { name: 'Put back into basket' }).click();
    await goOnline(page);
  },
} satisfies Record<string, Step>;

/** Who orders next. */
const nexts = {
  'the same customer': () => Promise.resolve(),
  'the same customer after a reload': async (page) => {
    // The reload happens on the basket page and clears what the page held in memory, so details
    // that survive must have been stored.
    await basket(page).click();
    await expect(page).toHaveURL('/cart');
    await page.reload();
  },
  'another outlet': async (page) => {
    await chooseOutlet(page, 'Bar Two');
    await expect(outletChooser(page)).toContainText('Bar Two');
  },
  'another depot': async (page, sandbox) => {
    await sandbox.control('PATCH state', { offeredCenterIds: ['ffc-1', 'ffc-2'] });
    await page.goto('/warehouses');
    await page.getByRole('radiogroup').getByText('South Depot').click();
    await page.getByRole('button', { name: 'Next' }).click();
    // The new address shows that the choice has gone through, before the test moves on to another
    // page.
    await expect(page).not.toHaveURL('/warehouses');
  },
  'a colleague': async (page) => {
    await page.getByRole('button', { name: 'Settings' }).click();
    await page.getByRole('button', { name: 'Sign out' }).click();
    await sendPassword(page, 'customer-one');
  },
} satisfies Record<string, Step>;

/**
 * True means that number, message, pick-up and day carry over to the next order. satisfies keeps
 * the literal keys of both tables, so a misspelt pair fails the type check. These are nine chosen
 * pairs out of 35 possible ones.
 */
const pairs: [first: keyof typeof ends, next: keyof typeof nexts, isKept: boolean][] = [
  ['is placed', 'the same customer', false],
  ['is cancelled', 'the same customer after a reload', false],
  ['is refused', 'the same customer after a reload', true],
  ['is not paid', 'the same customer', true],
  ['is not paid', 'another outlet', false],
  ['is left on the way to its payment', 'the same customer', false],
  ['is put back into the basket', 'the same customer after a reload', true],
  ['waits', 'another depot', false],
  ['waits', 'a colleague', false],
];

for (const [first, next, isKept] of pairs) {
  test(`an order ${first}, and that of ${next} carries what the page shows`, async ({
    page,
    sandbox,
    signIn,
  }) => {
    await sandbox.control('PATCH features', {
      EnableCustomerPickUp: true,
      EnableOfflineOrder: true,
      OrderPaymentsProcessing: true,
      SelectDeliveryDate: true,
    });
    await sandbox.control('PATCH store-settings', {
      addReasonsByCustomerWhenCancelOrder: false,
      paymentMethodSelectionEnabled: true,
    });
    await signIn('customer');
    await page.goto('/checkout');
    const number = page.getByLabel('Purchase order number');
    const message = page.getByLabel('Message to the distributor');
    await radio(page, 'Pick up').check();
    const way = page.locator('.place-order__day');
    await expect(way).toHaveText('Pick up');
    await page.getByRole('textbox', { name: 'Day you want it' }).click();
    await page.locator('.nx-calendar__container td button:not([aria-disabled="true"])').last().click();
    await number.fill('PO-77');
    await message.fill('Ring twice');
    // innerText below reads once without retrying, so the text with the day has to be awaited
    // first. wanted then serves as the expected text for kept details.
    await expect(way).toHaveText(/Pick up on /);
    const wanted = await way.innerText();
    await ends[first](page, sandbox);
    await nexts[next](page, sandbox);

    const menu = page.getByRole('navigation', { name: 'Main pages' });
    await menu.getByRole('link', { name: 'New order' }).click();
    await page.getByRole('link', { name: 'All brands' }).click();
    await page.getByRole('button', { name: 'One more' }).first().click();
    await basket(page).click();
    await page.getByRole('button', { name: 'Checkout' }).last().click();
    // Where the details are kept nothing is clicked, so the checks below prove that pick-up came
    // back by itself.
    if (!isKept) await radio(page, 'Delivery').check();
    await expect(number).toHaveValue(isKept ? 'PO-77' : '');
    await expect(message).toHaveValue(isKept ? 'Ring twice' : '');
    // The bare word Delivery also proves that no day is left over, since a chosen day would follow
    // it.
    await expect(way).toHaveText(isKept ? wanted : 'Delivery');
    await place(page);
    // The first order may have been recorded as well, so the last request is the one that counts.
    const { body } = (await sandbox.requests('cart/order')).at(-1) ?? {};
    const { comment, preferredDeliveryDate, purchaseOrderNumber, shipmentMethodCode } =
      body as CreateOrderRequest;
    // Cutting to the first ten characters keeps the calendar day. Parsed with its time, midnight
    // UTC would fall on the previous day in zones west of it. The result has the form shown on the
    // page, such as 'Fri 5 June'.
    const day = preferredDeliveryDate && format(parseISO(preferredDeliveryDate.slice(0, 10)), 'EEE d MMMM');
    // Missing values become empty strings for the number and the day, while the comment has to be
    // sent even when it is empty.
    expect([purchaseOrderNumber ?? '', comment, shipmentMethodCode, day || '']).toEqual(
      isKept
        ? ['PO-77', 'Ring twice', 'CustomerPickUp', wanted.replace('Pick up on ', '')]
        : ['', '', 'FixedRate', ''],
    );
  });
}

test('a pilot whose card is refused orders again with his words, and the phone number that he has left as it was', async ({
  page,
  sandbox,
  signIn,
}) => {
  await sandbox.control('PATCH features', {
    OrderPaymentsProcessing: true,
    ShowReceiverPhoneNumberAtCheckOutPage: true,
  });
  await sandbox.control('PATCH settings', { phoneNumberFormats: ['+84|9'] });
  await sandbox.control('PATCH users/customer-pilot', { phones: ['+84901234567'] });
  await signIn('customer-pilot');
  await page.goto('/checkout');
  const remarks = page.locator('kav-folded-remarks');
  await remarks.getByRole('button', { name: 'Change' }).click();
  await page.getByLabel('Message to the distributor').fill('Ring twice');
  await page.getByText('Visa, Mastercard or American Express').click();
  const frame = page.frameLocator('#processout');
  await frame.getByLabel('Card number').fill('4000 0000 0000 0002');
  // Set up before the click, since confirming the card reloads the page, and the message has to be
  // there again afterwards.
  const reloaded = page.waitForEvent('load');
  await frame.getByRole('button', { name: 'Confirm' }).click();
  await reloaded;
  await expect(remarks).toContainText('Ring twice');
  // The text is kept as displayed and compared again after the refusal, with useInnerText so that
  // both sides are read in the same way.
  const shown = await remarks.innerText();
  await press(page).click();
  await page.getByRole('button', { name: 'Choose another way' }).click();
  await expect(remarks).toHaveText(shown, { useInnerText: true });
  await page.getByText('Cash on delivery').click();
  await press(page).click();
  await expect(page).toHaveURL(/\/thank-you\//);
  const bodies = (await sandbox.requests('cart/order')).map(({ body }) => body as CreateOrderRequest);
  // The page need only show the digits 901234567, whereas both orders have to carry the full
  // number with +84.
  expect(shown).toContain('901234567');
  // An array matches only at equal length, so exactly two orders may have been sent: the refused
  // one and the one paid on delivery.
  expect(bodies).toMatchObject(
    [1, 2].map(() => ({ comment: 'Ring twice', receiverPhoneNumber: '+84901234567' })),
  );
});
