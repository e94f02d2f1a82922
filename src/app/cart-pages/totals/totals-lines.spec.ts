/*
 * Checks the rows of totals for one made-up cart, whose formatters are stubs that let an expected
 * text show which of them wrote the value. A case hands shown() what differs from the shared
 * context. It is spread over the top level only, so a case that gives settings or appSettings
 * replaces that whole object, while cart and credit are spread again by hand. Rows are then
 * compared by the last part of their title key. The pilot cases call summaryLines instead, and the
 * simulated taxes pass through readSimulatedTaxes first.
 */
import type { CartValidationResult } from '#app/api/carts/types';
import { readSimulatedTaxes, type SimulatedTaxes } from './simulated-taxes';
import { summaryLines } from './summary-lines';
import type { TotalsContext } from './totals-context';
import { totalsLines } from './totals-lines';

/**
 * The amounts fit together: 9000 after discounts, 500 deposit and 1890 tax make the total of
 * 11390, and the tax is 21 % of 9000. The discount of 1000 includes the coupon's 300, which leaves
 * 700 for promotions. Change one and the expected rows below change with it.
 */
const cart = {
  subTotal: 10000,
  extendedPriceTotal: 9000,
  discountTotal: 1000,
  couponDiscountAmount: 300,
  emptiesDepositTotal: 500,
  emptiesReturnTotal: 800,
  taxTotal: 1890,
  total: 11390,
  items: [{ taxPercentRate: 0.21 }],
};
const context: TotalsContext = {
  cart,
  configuration: 'CZ',
  settings: { showCouponDiscount: true, hideEmptiesDeposit: true },
  appSettings: {},
  // Ignores plusForNegative and adds no sign or currency.
  money: (amount = 0) => String(amount),
  quantity: (amount) => `${amount} pieces`,
  // The "!" tells simulated amounts, in major units, from those that money writes.
  simulatedMoney: (amount) => `${amount}!`,
  taxes: null,
  isOrderSimulationSuccess: false,
  returnsEmpties: false,
  isPilotUser: false,
  isCheckout: false,
  isWide: true,
  hideDiscounts: false,
  hideTotal: false,
  allowsCoupons: true,
  calculatedPallets: null,
  countsPallets: false,
  credit: {
    isChecked: true,
    isCashOutlet: false,
    isCashCreditTerms: false,
    balance: -100,
    limit: 0,
    terms: '30 days',
    outstanding: 0,
    isOnPlan: false,
  },
};

/** Name of the text, or what else the line is, with its value. */
const shown = (more: Partial<TotalsContext>) =>
  totalsLines({ ...context, ...more }).map(({ title, value, look, isCoupon }) =>
    [title?.split('.').at(-1) ?? (isCoupon ? 'coupon' : look), value].filter(Boolean).join(' '),
  );

// Rows without a title appear as "coupon" or by their look. The deposit of 500 is in the total but
// has no row, since the shared settings hide it.
it('adds up a cart from its subtotal to what there is to pay', () => {
  expect(shown({})).toEqual([
    'subtotal 10000',
    'total-after-discounts 9000',
    'promotionalDiscount −700',
    'couponDiscount −300',
    'total-savings 1000',
    'tax-at-rate 1890',
    'divider',
    'coupon',
    'divider',
    'total 11390',
  ]);
  // 11390 to pay and 1000 saved give the struck 12390.
  expect(totalsLines(context).at(-1)?.oldValue).toBe('12390');
  // With discounts hidden, both the struck amount and the place for the coupon must go.
  const ofTemplate = totalsLines({ ...context, hideDiscounts: true });
  expect(ofTemplate.at(-1)?.oldValue).toBeUndefined();
  expect(ofTemplate.some(({ isCoupon }) => isCoupon)).toBe(false);
});

it('counts the coupon among the savings in Greece, too, above them', () => {
  expect(shown({ configuration: 'GR' }).slice(1, 5)).toEqual([
    'total-after-discounts 9000',
    'promotionalDiscount −700',
    'couponDiscount −300',
    'total-savings 1000',
  ]);
});

// Pallets need the app setting as well as countsPallets; the setting alone shows no row.
it('writes weight and pallets as quantities', () => {
  const lines = shown({
    settings: { showWeightCounter: true },
    appSettings: { showTotalNumberOfPalletsAndHectoliterPerOrder: true },
    countsPallets: true,
    cart: { ...cart, itemsWeight: 12.5, palletsQuantity: 0.75, hectoLiterPerOrder: 3 },
  });
  expect(lines).toEqual(
    expect.arrayContaining(['weight 12.5 pieces', 'total-number-pallets 0.75 pieces', 'total-hl 3 pieces']),
  );
});

// An unknown charge leaves the row out, whereas a cart without items keeps the row and writes 0.
it('names the charge for delivery where it is known, and none for an empty cart', () => {
  const delivery = (more: TotalsContext['cart']) =>
    shown({
      appSettings: { addFixedDeliveryChargeToOrderTotal: true },
      cart: { ...cart, ...more },
    }).filter((line) => line.startsWith('shippingFee'));
  expect(delivery({ fixedDeliveryCharge: 50 })).toEqual(['shippingFee 50']);
  expect(delivery({ fixedDeliveryCharge: 50, items: [] })).toEqual(['shippingFee 0']);
  expect(delivery({})).toEqual([]);
});

it('says whether deposit is paid or comes back', () => {
  // Empties worth 800 go back each time, so the row shows what is left of the deposit: 500 − 800 =
  // −300, 800 − 800 = 0 and 1300 − 800 = 500. Zero still counts as returned; only a positive rest
  // takes the title of a deposit.
  const deposits = (emptiesDepositTotal: number) =>
    shown({ settings: {}, returnsEmpties: true, cart: { ...cart, emptiesDepositTotal } });
  expect(deposits(500)).toContain('empties-returned −300');
  expect(deposits(800)).toContain('empties-returned 0');
  expect(deposits(1300)).toContain('deposit 500');
});

it('shows credit as the country wants it, and none for templates', () => {
  const settings = { showCreditLimit: true };
  // Asks totalsLines itself, because shown() drops isNegative.
  const byTerms = totalsLines({
    ...context,
    settings,
    appSettings: { displayCreditInformationBasedOnCreditTerms: true },
  }).find(({ title }) => title === 'shared.totals.outstanding-amount');
  expect(byTerms?.isNegative).toBe(true);
  const appSettings = { displayDefaultCreditInformation: true };
  expect(shown({ settings, appSettings })).toContain('credit-limit -100');
  expect(shown({ settings, appSettings, configuration: 'KH' })).not.toContain('credit-limit -100');
  // A plan removes the credit rows even where the settings ask for them.
  const credit = { ...context.credit, isOnPlan: true };
  expect(shown({ settings, appSettings, credit })).not.toContain('credit-limit -100');
});

// The fields list the rates first and then the amounts in the same order, so with two rates the
// amount stands two places after its rate, and with one rate right behind it. A rate may be
// written "8.5" or "8.50", and a missing one gives 0.
it.each<[string, (string | number)[], number, number]>([
  ['both rates', ['2.10', '8.5', 1.5, 2.5], 1.5, 2.5],
  ['both rates, the other way round', ['8.5', '2.10', 2.5, 1.5], 1.5, 2.5],
  ['the normal rate alone', ['8.50', 2.5], 0, 2.5],
  ['the reduced rate alone', ['2.10', 1.5], 1.5, 0],
  ['an order that is free of them', [], 0, 0],
])('reads the simulated taxes of %s', (_, fields, reducedTax, normalTax) => {
  const details = {
    succeeded: true,
    subtotalWithoutTax: 150,
    discount: 10.005,
    totalWithTax: 160,
    validationTaxDetails: fields.map((fieldValue) => ({ fieldValue })),
  } as CartValidationResult;
  const taxes = readSimulatedTaxes(details);
  expect(taxes).toMatchObject({ reducedTax, normalTax });
  const lines = shown({ configuration: 'RE', taxes });
  expect(lines).toContain('subtotalWithDiscount 150!');
  expect(lines).toContain('totalTTC 160!');
  // A failed simulation gives null, not taxes of zero.
  expect(readSimulatedTaxes({ ...details, succeeded: false })).toBeNull();
});

it('tells a pilot the taxes and the total of a simulated order', () => {
  const taxes = { reducedTax: 1.5, normalTax: 2.5, totalWithTax: 160 } as SimulatedTaxes;
  // The plain total would read 11390 without the mark, so its absence shows that the simulated one
  // has taken its place.
  const lines = summaryLines({ ...context, configuration: 'RE', taxes }).map(({ value }) => value);
  expect(lines).toEqual(expect.arrayContaining(['1.5!', '2.5!', '160!']));
  expect(lines).not.toContain('11390');
});

it('names the coupon to a pilot of the new payment', () => {
  const lines = summaryLines({ ...context, isPilotUser: true, isCheckout: true }, 'SUMMER');
  expect(lines.map(({ titleParams }) => titleParams)).toContainEqual({ code: 'SUMMER' });
});

it.each([
  [0.21, '21'],
  [0.075, '7.5'],
  [0.08875, '8.875'],
])('names a tax rate of %s as %s percent', (taxPercentRate, rate) => {
  const lines = totalsLines({ ...context, cart: { ...cart, items: [{ taxPercentRate }] } });
  expect(lines.map(({ titleParams }) => titleParams)).toContainEqual({ rate });
});
