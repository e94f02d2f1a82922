/*
 * Builds the lines of an order's totals in two steps. Small functions first offer candidate rows
 * for goods, charges, discounts and invoice, each with its own condition; `totalsRows` then drops
 * those that do not apply or have no amount, and writes the others as text. Whether the placed
 * amounts show at all is decided once and passed down. Nothing here keeps state: order and context
 * determine the result.
 */
import type { Order } from '#app/api/orders/types';
import type { StoreSettings } from '#app/api/settings/types';
import type { ConfigurationName } from '#app/core/config/opco-configuration';
import { rulesIn } from '#app/core/country/country-rules';
import { cratesInPackage } from '#app/core/quantity/units';
import { writeQuantity } from '#app/ui/pipes/quantity-format';
import { asDeduction } from '#app/ui/pipes/signs';
import { emptiesBalanceOf, savingsOf } from '#app/ui/totals/amounts';
import type { TotalsLine } from '#app/ui/totals/totals';

export interface OrderTotalsContext {
  settings: StoreSettings;
  country: ConfigurationName;
  isOnline: boolean;
  addsDelivery: boolean;
  returnsEmpties: boolean;
  /** Orders that were placed elsewhere come without the discounts that led to their total. */
  ignoresOfflineDiscounts: boolean;
  countsPallets: boolean;
  /** The text in place of a number that nobody knows. */
  unknown: string;
  write: (amount: number) => string;
  /** Writes the amounts of an order simulation, which come in major units. */
  writeMajor: (amount: number) => string;
}

/**
 * A candidate before it is written: titles and notes lack their common prefix, and amounts are
 * still numbers.
 */
interface Row {
  title: string;
  /** Without an amount there is no row. */
  amount?: number | null;
  look?: TotalsLine['look'];
  /** The customer gets it. */
  comesBack?: boolean;
  /**
   * False means no old amount, whereas 0 would be written, since `asLine` asks only whether it is
   * a number.
   */
  oldAmount?: number | null | false;
  note?: string | false;
  /** The amount comes from an order simulation. */
  isMajor?: boolean;
  /** Nought is worth a row too. */
  showsNought?: boolean;
}

/** What does not apply is no row, so that each can name its condition. */
type PossibleRow = Row | false | null | undefined | 0;

const texts = 'shared.totals.';

/** What an order comes to, line by line: as it was placed, and as it was invoiced. */
export function totalsRows(order: Order, context: OrderTotalsContext): TotalsLine[] {
  // False only if the order has an invoice and the store wants nothing else. It then takes away
  // the first subtotal, tax, deposit, discounts and the placed total, but not
  // `extendedPriceTotal`.
  const showsPlaced = !(order.hasInvoice && context.settings.showOnlyInvoiceTotals);
  // The order of this list is the order on the screen.
  const rows: PossibleRow[] = [
    ...goods(order, context, showsPlaced),
    ...simulatedGoods(order, context),
    ...invoicedGoods(order, context),
    ...(showsPlaced ? charges(order, context) : []),
    context.addsDelivery && { title: 'shippingFee', amount: order.fixedDeliveryCharge },
    ...(showsPlaced ? discounts(order, context) : []),
    ...invoiceTotals(order, context),
    total(order, context, showsPlaced),
    { title: 'totalTTC', amount: order.totalWithTax, isMajor: true, look: 'total' },
    !rulesIn(context.country).hidesPaidOnline && { title: 'amount-paid-online', amount: order.paidTotal },
  ];
  // Missing amounts and 0 drop out here, so the functions above may offer rows for fields that an
  // order lacks. Only `showsNought` saves a 0.
  const written = rows
    .filter((row): row is Row => Boolean(row && (row.amount || row.showsNought)))
    .map((row) => asLine(row, context));
  // Added after the filter, so the line stays even when the number of pallets is unknown.
  return context.countsPallets ? [palletsLine(order, context), ...written] : written;
}

const asLine = (
  { amount, comesBack, isMajor, look, note, oldAmount, title }: Row,
  { write, writeMajor }: OrderTotalsContext,
): TotalsLine => {
  // Only amounts above 0 get the minus sign: a coupon of 300 reads −300, while a balance of 0
  // stays plain and a negative amount is not marked twice.
  const isDeducted = (comesBack || look === 'discount') && Number(amount) > 0;
  const value = (isMajor ? writeMajor : write)(amount ?? 0);
  return {
    title: texts + title,
    value: isDeducted ? asDeduction(value) : value,
    look,
    note: note ? texts + note : undefined,
    oldValue: typeof oldAmount === 'number' ? write(oldAmount) : undefined,
  };
};

/**
 * Adds up parts of pallets, so two half-full ones count as one.
 */
function palletsLine({ items }: Order, { settings, unknown }: OrderTotalsContext): TotalsLine {
  const pallets = items.reduce((sum, line) => {
    // The size given by the product goes before that of the line.
    const size = line.product?.packagesPerPallet ?? line.packagesPerPallet;
    // A line without a size, or with 0, adds nothing instead of dividing by it. 30 crates at 60 to
    // a pallet add 0.5.
    return sum + (size ? (line.quantity * cratesInPackage(line)) / size : 0);
  }, 0);
  // No known size at all leaves a sum of 0, which is written as unknown. Rounding to two decimals
  // comes after that check.
  const value = pallets ? writeQuantity(Math.round(pallets * 100) / 100, settings.currencyFormat) : unknown;
  return { title: `${texts}total-pallets`, value };
}

/** An order that was simulated brings amounts of its own, which take the place of the usual ones. */
const isSimulated = ({ totalWithTax }: Order): boolean => Boolean(totalWithTax);

/**
 * Up to two subtotals, before and after discounts. A simulated order gets neither, as
 * `simulatedGoods` brings its own.
 */
function goods(order: Order, context: OrderTotalsContext, showsPlaced: boolean): PossibleRow[] {
  if (isSimulated(order)) return [];
  const { country, settings } = context;
  const rules = rulesIn(country);
  const { extendedPriceTotal, subTotal } = order;
  const note = settings.showOrderTaxLabel && 'incl-excl-tax';
  // A `subTotal` of 0 counts as absent here already, so that the other row can take the plain
  // title.
  const hasSubtotal = showsPlaced && !settings.hideOrderSubtotal && Boolean(subTotal);
  // With a subtotal above it the second amount must say how it differs; alone it is simply the
  // subtotal, unless the country names the discounts anyway.
  const namesDiscounts = hasSubtotal || rules.namesDiscounts;
  return [
    hasSubtotal && { title: rules.subtotalTitleOfOrders ?? 'subtotal', amount: subTotal, note },
    !settings.hideOrderExtendedPriceTotal && {
      title: namesDiscounts ? 'total-after-discounts' : 'subtotal',
      amount: extendedPriceTotal,
      note,
    },
  ];
}

/**
 * Just the first row asks whether the order was simulated, and the discount depends on the
 * country. The others rely on their amounts being absent from orders that have none.
 */
const simulatedGoods = (order: Order, { country }: OrderTotalsContext): PossibleRow[] => [
  isSimulated(order) && {
    title: 'subtotalWithoutTax',
    amount: order.subtotalWithoutDiscounts,
    isMajor: true,
  },
  rulesIn(country).simulatesTaxes && {
    title: 'promotionalDiscountRe',
    amount: order.totalDiscountsAmount,
    isMajor: true,
    look: 'discount',
  },
  { title: 'subtotalWithDiscount', amount: order.subTotalWithoutTax, isMajor: true },
  { title: 'VAT-1', amount: order.externalVAT_1_TaxInEuro, isMajor: true },
  { title: 'VAT-2', amount: order.externalVAT_2_TaxInEuro, isMajor: true },
];

/**
 * Independent of `showsPlaced`: these rows appear as soon as the order carries the invoiced
 * amounts and no setting hides them.
 */
function invoicedGoods(order: Order, context: OrderTotalsContext): PossibleRow[] {
  const { country, ignoresOfflineDiscounts, settings } = context;
  return [
    !settings.hideInvoiceTotalNetAmount && { title: 'net-total', amount: order.invoiceNetTotal },
    !settings.hideInvoiceTotalDiscount && {
      title: ignoresOfflineDiscounts ? 'invoice-total-discount-vrx' : 'invoice-total-discount',
      amount: order.invoiceTotalDiscount,
    },
    !settings.hideInvoiceEmptiesReturned && {
      title: 'invoiceEmptiesDeposit',
      amount: order.invoiceEmptiesDeposit,
    },
    settings.showExciseTotal &&
      rulesIn(country).showsExciseOfOrders && { title: 'excise', amount: order.exciseTotal },
  ];
}

const charges = (order: Order, context: OrderTotalsContext): PossibleRow[] => [
  !context.settings.hideOrderTaxTotal && { title: 'tax', amount: order.taxTotal },
  !context.settings.hideOrderEmptiesDepositTotal && deposit(order, context),
];

/** Where customers give empties back, they pay the difference, or get it. */
function deposit(order: Order, context: OrderTotalsContext): Row {
  const { country, returnsEmpties, settings } = context;
  // With 500 in deposits and 800 for returned empties the balance is 300 in the customer's favour.
  // Its amount is positive, and `comesBack` brings the minus sign.
  const balance = emptiesBalanceOf(order);
  const getsBack = returnsEmpties && balance.isReturned;
  const isExplained = getsBack || (returnsEmpties && settings.showEmptiesDepositInformationNote);
  // Countries with a name of their own for deposits keep it whichever way the money goes. A plain
  // deposit has no note, so `note` is undefined there even when `isExplained` holds.
  const [title, note] = rulesIn(country).namesDepositsOfOrders
    ? ['deposits', 'deposits-note']
    : getsBack
      ? ['empties-returned', 'note-empties-return']
      : ['deposit'];
  // Where empties are returned, a balance of 0 is still shown, as it tells that both sides cancel
  // out.
  return {
    title,
    amount: returnsEmpties ? balance.amount : order.emptiesDepositTotal,
    comesBack: getsBack,
    note: isExplained && note,
    showsNought: returnsEmpties,
  };
}

/**
 * `discounts` and `total` both ask this, so a missing promotional row is not contradicted by an
 * old total that hints at it.
 */
const hidesDiscounts = (
  { isOfflineOrder }: Order,
  { ignoresOfflineDiscounts }: OrderTotalsContext,
): boolean => ignoresOfflineDiscounts && Boolean(isOfflineOrder);

/**
 * The coupon is split off from the promotions: a discount of 1000 with a coupon of 300 gives rows
 * of 700 and 300. Simulated orders and those of another system lose only the first.
 */
function discounts(order: Order, context: OrderTotalsContext): PossibleRow[] {
  const { hideOrderDiscountTotal, showOrderCouponDiscount } = context.settings;
  const { coupon, promotions } = savingsOf(order);
  return [
    !hideOrderDiscountTotal &&
      !isSimulated(order) &&
      !hidesDiscounts(order, context) && {
        title: 'promotionalDiscount',
        amount: promotions,
        look: 'discount',
      },
    showOrderCouponDiscount && { title: 'couponDiscount', amount: coupon, look: 'discount' },
  ];
}

/**
 * Tax and surcharge need the store to be online. The invoiced amount is left out in countries
 * where `total` shows it, or it would appear twice.
 */
const invoiceTotals = (order: Order, { country, isOnline, settings }: OrderTotalsContext): PossibleRow[] => [
  !settings.hideInvoiceTotalPrice && { title: 'invoice-total-price', amount: order.invoiceTotalPrice },
  !settings.hideInvoiceTaxTotal && isOnline && { title: 'invoice-total-tax', amount: order.invoiceTotalTax },
  !settings.hideInvoiceTotalSurcharge &&
    isOnline && { title: 'invoice-total-surcharge', amount: order.invoiceTotalSurcharge },
  !settings.hideInvoiceTotalAmount &&
    !rulesIn(country).showsInvoicedTotal && {
      title: 'invoice-total-amount',
      amount: order.invoiceTotalAmount,
    },
];

function total(order: Order, context: OrderTotalsContext, showsPlaced: boolean): PossibleRow {
  const { country, settings } = context;
  const { couponDiscountAmount, discountTotal, invoiceTotalAmount } = order;
  // Ends up as the amount itself or as something falsy; an invoiced amount of 0 therefore falls
  // back to the placed total.
  const invoiced =
    rulesIn(country).showsInvoicedTotal && !settings.hideInvoiceTotalAmount && invoiceTotalAmount;
  // An invoiced total passes even where the placed one is hidden or the order was simulated.
  if (!invoiced && (!showsPlaced || settings.hideOrderTotal || isSimulated(order))) return false;
  const amount = invoiced || order.total;
  // A discount counts only if the settings let its row be seen, so that an old total has an
  // explanation above it.
  const isDiscounted =
    (discountTotal && !settings.hideOrderDiscountTotal) ||
    (couponDiscountAmount && settings.showOrderCouponDiscount);
  // An invoiced total keeps its old amount even for orders whose discounts are otherwise ignored.
  const hasOldAmount = isDiscounted && (invoiced || !hidesDiscounts(order, context));
  // For a total of 11390 and savings of 1000 the old amount is 12390. `Boolean` turns a 0 or
  // undefined condition into false, which `asLine` takes as no old amount.
  return {
    title: 'total',
    amount,
    look: 'total',
    oldAmount: Boolean(hasOldAmount) && amount + savingsOf(order).total,
  };
}
