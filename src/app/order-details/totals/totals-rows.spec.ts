/*
 * Checks which lines `totalsRows` yields, in which order and with which amounts. Each case changes
 * a base order and a base context, and `shown` shortens every line to the end of its title, its
 * amount and, in brackets, the old amount. Changes replace whole properties, so a case that passes
 * `settings` loses the coupon setting of the base context.
 */
import type { Order } from '#app/api/orders/types';
import { OrderTotalsContext, totalsRows } from './totals-rows';

/**
 * The amounts fit together: 10000 less 1000 is 9000, and with 1890 tax and 500 deposit that makes
 * 11390. The 300 of the coupon is part of the 1000, which leaves 700 for promotions.
 */
const order = {
  subTotal: 10000,
  extendedPriceTotal: 9000,
  discountTotal: 1000,
  couponDiscountAmount: 300,
  emptiesDepositTotal: 500,
  emptiesReturnTotal: 800,
  taxTotal: 1890,
  total: 11390,
  items: [],
} as unknown as Order;
const invoiced = { hasInvoice: true, invoiceTotalPrice: 8800, invoiceTotalAmount: 10600 };
/**
 * In major units, unlike the base order: 113.9 here stands against 11390 there.
 */
const simulated = { totalWithTax: 113.9, subtotalWithoutDiscounts: 100, totalDiscountsAmount: 10 };

const context: OrderTotalsContext = {
  settings: { showOrderCouponDiscount: true },
  country: 'CZ',
  isOnline: true,
  addsDelivery: false,
  returnsEmpties: false,
  ignoresOfflineDiscounts: false,
  countsPallets: false,
  unknown: 'unknown',
  write: String,
  // The exclamation mark shows in the expected rows which amounts went through this writer instead
  // of `write`.
  writeMajor: (amount) => `${amount}!`,
};

/** Name of the text, the amount, and the one that it replaces. */
const shown = (changes: Partial<Order>, more: Partial<OrderTotalsContext> = {}) =>
  totalsRows({ ...order, ...changes }, { ...context, ...more }).map(({ title, value, oldValue }) =>
    [title?.split('.').at(-1), value, oldValue && `(${oldValue})`].filter(Boolean).join(' '),
  );

// The old total is the new one plus all savings: 11390 + 700 + 300 = 12390.
it('adds up an order from its subtotal to what there is to pay', () => {
  expect(shown({})).toEqual([
    'subtotal 10000',
    'total-after-discounts 9000',
    'tax 1890',
    'deposit 500',
    'promotionalDiscount −700',
    'couponDiscount −300',
    'total 11390 (12390)',
  ]);
});

// Where an old total is expected, it adds the savings to the amount shown: 10600 + 1000 = 11600
// for the invoice, 11390 + 300 = 11690 for the coupon alone. The order of another system has
// neither a promotional row nor an old total, though its `discountTotal` is still 1000.
it.each<[string, Partial<Order>, Partial<OrderTotalsContext>, string[]]>([
  [
    'only what its invoice says, where the store wants that',
    invoiced,
    { settings: { showOnlyInvoiceTotals: true } },
    ['subtotal 9000', 'invoice-total-price 8800', 'invoice-total-amount 10600'],
  ],
  [
    'the amount of its invoice as the total in one country',
    invoiced,
    { country: 'VN', settings: { showOnlyInvoiceTotals: true } },
    ['subtotal 9000', 'invoice-total-price 8800', 'total 10600 (11600)'],
  ],
  [
    'the amounts of a simulation in place of its own',
    simulated,
    { country: 'RE' },
    [
      'subtotalWithoutTax 100!',
      'promotionalDiscountRe −10!',
      'tax 1890',
      'deposit 500',
      'couponDiscount −300',
      'totalTTC 113.9!',
    ],
  ],
  [
    'no discounts of an order that another system keeps',
    { isOfflineOrder: true, couponDiscountAmount: 0 },
    { ignoresOfflineDiscounts: true },
    ['subtotal 10000', 'total-after-discounts 9000', 'tax 1890', 'deposit 500', 'total 11390'],
  ],
  [
    'the coupon alone where the discounts leave it out',
    { discountTotal: 0 },
    {},
    [
      'subtotal 10000',
      'total-after-discounts 9000',
      'tax 1890',
      'deposit 500',
      'couponDiscount −300',
      'total 11390 (11690)',
    ],
  ],
])('shows %s', (_, changes, more, rows) => {
  expect(shown(changes, more)).toEqual(rows);
});

it('tells two subtotals apart, and names one alone plainly', () => {
  // Two rows are enough to tell: with one subtotal left, the second is already the tax.
  const subtotals = (changes: Partial<Order>, hideOrderSubtotal = false) =>
    shown(changes, { settings: { hideOrderSubtotal } }).slice(0, 2);
  expect(subtotals({}, true)).toEqual(['subtotal 9000', 'tax 1890']);
  expect(subtotals({ subTotal: 0 })).toEqual(['subtotal 9000', 'tax 1890']);
  // Equal amounts are not merged; both rows stay.
  expect(subtotals({ extendedPriceTotal: 10000 })).toEqual(['subtotal 10000', 'total-after-discounts 10000']);
});

// The last pair cancels out and still gives a row, with no minus sign before the 0.
it.each([
  [500, 800, 'empties-returned −300'],
  [800, 500, 'deposit 300'],
  [500, 500, 'empties-returned 0'],
])(
  'sets a deposit of %d off against %d for returned empties',
  (emptiesDepositTotal, emptiesReturnTotal, row) => {
    expect(shown({ emptiesDepositTotal, emptiesReturnTotal }, { returnsEmpties: true })).toContain(row);
  },
);

it('counts the pallets of the products whose pallets are known', () => {
  // The pallet line comes before all others, hence the first row.
  const pallets = (...items: object[]) => shown({ items } as Partial<Order>, { countsPallets: true })[0];
  const product = { packagesPerPallet: 60 };
  // 30 / 60 + 15 / 60 = 0.75; the third item has no pallet size and adds nothing.
  expect(pallets({ quantity: 30, product }, { quantity: 15, product }, { quantity: 9 })).toBe(
    'total-pallets 0.75',
  );
  expect(pallets({ quantity: 9 })).toBe('total-pallets unknown');
});
