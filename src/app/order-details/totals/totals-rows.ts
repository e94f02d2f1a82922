import type { Order } from '#app/api/orders/types';
import type { StoreSettings } from '#app/api/settings/types';
import type { ConfigurationName } from '#app/core/config/opco-configuration';
import type { TotalsLine } from '#app/ui/totals/totals';

export interface TotalsContext {
  settings: StoreSettings;
  country: ConfigurationName;
  isOnline: boolean;
  addsDelivery: boolean;
  returnsEmpties: boolean;
  /** Orders that were placed elsewhere come without the discounts that led to their total. */
  ignoresOfflineDiscounts: boolean;
  countsPallets: boolean;
  write: (amount: number) => string;
  /** For the amounts of an order simulation. */
  writeMajor: (amount: number) => string;
}

interface Row {
  title: string;
  amount?: number | null;
  isShown?: boolean;
  look?: TotalsLine['look'];
  oldAmount?: number;
  note?: string;
  isMajor?: boolean;
  /** Nought is worth a line too. */
  showsNought?: boolean;
}

const texts = 'shared.totals.';

/** What an order comes to, line by line: as it was placed, and as it was invoiced. */
export function totalsRows(order: Order, context: TotalsContext): TotalsLine[] {
  const rows: Row[] = [
    ...subtotals(order, context),
    ...invoicedGoods(order, context),
    ...charges(order, context),
    ...discounts(order, context),
    ...invoiceTotals(order, context),
    total(order, context),
    { title: 'totalTTC', amount: order.totalWithTax, isMajor: true, look: 'total' },
    {
      title: 'amount-paid-online',
      amount: order.isPaid ? order.paidTotal : 0,
      isShown: context.country !== 'RE',
    },
  ];
  const written = rows
    .filter(({ amount, isShown = true, showsNought }) => isShown && (amount || showsNought))
    .map(({ title, amount, isMajor, look, note, oldAmount }) => ({
      title: texts + title,
      value: (isMajor ? context.writeMajor : context.write)(amount ?? 0),
      look,
      note: note && texts + note,
      oldValue: oldAmount === undefined ? undefined : context.write(oldAmount),
    }));
  return context.countsPallets ? [palletsLine(order), ...written] : written;
}

/** Where the store wants it, an invoiced order only shows what its invoice says. */
const isPlacedShown = ({ hasInvoice }: Order, { settings }: TotalsContext): boolean =>
  !(hasInvoice && settings.showOnlyInvoiceTotals);

const isSimulated = ({ totalWithTax }: Order): boolean => Boolean(totalWithTax);

function palletsLine({ items }: Order): TotalsLine {
  const pallets = items.reduce((sum, { packagesPerPallet, product, quantity }) => {
    const size = product?.packagesPerPallet ?? packagesPerPallet;
    return sum + (size ? quantity / size : 0);
  }, 0);
  return { title: `${texts}total-pallets`, value: pallets ? String(Math.round(pallets * 100) / 100) : 'N/A' };
}

function subtotals(order: Order, context: TotalsContext): Row[] {
  const { country, settings } = context;
  const note = settings.showOrderTaxLabel ? 'incl-excl-tax' : undefined;
  const isPlain = !isSimulated(order);
  const hasSubtotal =
    Boolean(order.subTotal) && isPlacedShown(order, context) && !settings.hideOrderSubtotal && isPlain;
  const namesDiscounts = hasSubtotal || country === 'GR' || country === 'IT';
  return [
    {
      title: country === 'IT' ? 'subtotal-sconti' : 'subtotal',
      amount: order.subTotal,
      isShown: hasSubtotal,
      note,
    },
    {
      title: namesDiscounts ? 'total-after-discounts' : 'subtotal',
      amount: order.extendedPriceTotal,
      // The same amount twice tells nothing.
      isShown:
        !settings.hideOrderExtendedPriceTotal &&
        isPlain &&
        !(hasSubtotal && order.extendedPriceTotal === order.subTotal),
      note,
    },
    {
      title: 'subtotalWithoutTax',
      amount: order.subtotalWithoutDiscounts,
      isShown: !isPlain,
      isMajor: true,
    },
    {
      title: 'promotionalDiscountRe',
      amount: order.totalDiscountsAmount,
      isShown: country === 'RE',
      isMajor: true,
      look: 'discount',
    },
    { title: 'subtotalWithDiscount', amount: order.subTotalWithoutTax, isMajor: true },
    { title: 'VAT-1', amount: order.externalVAT_1_TaxInEuro, isMajor: true },
    { title: 'VAT-2', amount: order.externalVAT_2_TaxInEuro, isMajor: true },
  ];
}

const invoicedGoods = (
  order: Order,
  { country, ignoresOfflineDiscounts, settings }: TotalsContext,
): Row[] => [
  { title: 'net-total', amount: order.invoiceNetTotal, isShown: !settings.hideInvoiceTotalNetAmount },
  {
    title: ignoresOfflineDiscounts ? 'invoice-total-discount-vrx' : 'invoice-total-discount',
    amount: order.invoiceTotalDiscount,
    isShown: !settings.hideInvoiceTotalDiscount,
  },
  {
    title: 'invoiceEmptiesDeposit',
    amount: order.invoiceEmptiesDeposit,
    isShown: !settings.hideInvoiceEmptiesReturned,
  },
  {
    title: 'excise',
    amount: order.exciseTotal,
    isShown: Boolean(settings.showExciseTotal) && (country === 'GR' || country === 'IT'),
  },
];

function charges(order: Order, context: TotalsContext): Row[] {
  const { addsDelivery, country, returnsEmpties, settings } = context;
  const balance = order.emptiesDepositTotal - (order.emptiesReturnTotal ?? 0);
  const getsBack = returnsEmpties && balance <= 0;
  const namesDeposits = country === 'GR' || country === 'IT';
  const note = namesDeposits ? 'deposits-note' : getsBack ? 'note-empties-return' : undefined;
  return [
    {
      title: 'tax',
      amount: order.taxTotal,
      isShown: isPlacedShown(order, context) && !settings.hideOrderTaxTotal,
    },
    {
      title: namesDeposits ? 'deposits' : getsBack ? 'empties-returned' : 'deposit',
      amount: returnsEmpties ? Math.abs(balance) : order.emptiesDepositTotal,
      isShown: isPlacedShown(order, context) && !settings.hideOrderEmptiesDepositTotal,
      showsNought: returnsEmpties,
      note: getsBack || (returnsEmpties && settings.showEmptiesDepositInformationNote) ? note : undefined,
    },
    { title: 'shippingFee', amount: order.fixedDeliveryCharge, isShown: addsDelivery },
  ];
}

const hidesDiscounts = ({ isOfflineOrder }: Order, { ignoresOfflineDiscounts }: TotalsContext): boolean =>
  ignoresOfflineDiscounts && Boolean(isOfflineOrder);

const discounts = (order: Order, context: TotalsContext): Row[] => [
  {
    title: 'promotionalDiscount',
    amount: order.discountTotal - (order.couponDiscountAmount ?? 0),
    isShown:
      isPlacedShown(order, context) &&
      !context.settings.hideOrderDiscountTotal &&
      !isSimulated(order) &&
      !hidesDiscounts(order, context),
    look: 'discount',
  },
  {
    title: 'couponDiscount',
    amount: order.couponDiscountAmount,
    isShown: isPlacedShown(order, context) && Boolean(context.settings.showOrderCouponDiscount),
    look: 'discount',
  },
];

const invoiceTotals = (order: Order, { country, isOnline, settings }: TotalsContext): Row[] => [
  { title: 'invoice-total-price', amount: order.invoiceTotalPrice, isShown: !settings.hideInvoiceTotalPrice },
  {
    title: 'invoice-total-tax',
    amount: order.invoiceTotalTax,
    isShown: !settings.hideInvoiceTaxTotal && isOnline,
  },
  {
    title: 'invoice-total-surcharge',
    amount: order.invoiceTotalSurcharge,
    isShown: !settings.hideInvoiceTotalSurcharge && isOnline,
  },
  {
    title: 'invoice-total-amount',
    amount: order.invoiceTotalAmount,
    isShown: !settings.hideInvoiceTotalAmount && country !== 'VN',
  },
];

/** In one country the invoice has the last word. */
function total(order: Order, context: TotalsContext): Row {
  const { country, settings } = context;
  const isInvoice = country === 'VN' && Boolean(order.invoiceTotalAmount) && !settings.hideInvoiceTotalAmount;
  const amount = isInvoice ? (order.invoiceTotalAmount ?? 0) : order.total;
  const isDiscounted =
    (order.discountTotal && !settings.hideOrderDiscountTotal) ||
    (order.couponDiscountAmount && settings.showOrderCouponDiscount);
  const hasOldAmount = isDiscounted && (isInvoice || !hidesDiscounts(order, context));
  return {
    title: 'total',
    amount,
    isShown: isInvoice || (isPlacedShown(order, context) && !settings.hideOrderTotal && !isSimulated(order)),
    look: 'total',
    oldAmount: hasOldAmount ? amount + order.discountTotal : undefined,
  };
}
