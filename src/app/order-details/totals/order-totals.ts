import type { Order } from '#app/api/orders/types';
import type { StoreSettings } from '#app/api/settings/types';
import type { TotalsLine } from '#app/ui/totals/totals';

interface Surroundings {
  settings: StoreSettings;
  configuration: string;
  addsDelivery: boolean;
  returnsEmpties: boolean;
  /** Orders that were placed elsewhere come without the discounts that led to their total. */
  ignoresOfflineDiscounts: boolean;
  write: (amount: number) => string;
}

interface Row {
  title: string;
  amount?: number | null;
  isShown?: boolean;
  look?: TotalsLine['look'];
  oldAmount?: number;
  note?: string;
  /** Nought is worth a line too. */
  showsNought?: boolean;
}

const amounts = 'shared.totals.';

/** What an order comes to, line by line: as it was placed, and as it was invoiced. */
export function getOrderTotals(order: Order, surroundings: Surroundings): TotalsLine[] {
  const { settings, write } = surroundings;
  const isPlacedShown = !(order.hasInvoice && settings.showOnlyInvoiceTotals);
  const rows = [
    ...(isPlacedShown ? placed(order, surroundings) : []),
    ...invoiced(order, settings),
    ...(isPlacedShown ? sum(order, surroundings) : []),
    {
      title: 'amount-paid-online',
      amount: order.isPaid ? order.paidTotal : null,
      isShown: surroundings.configuration !== 'RE',
    },
  ] satisfies Row[];
  return rows
    .filter(({ amount, isShown = true, showsNought }: Row) => isShown && (amount || showsNought))
    .map(({ title, amount, look, oldAmount, note }: Row) => ({
      title: amounts + title,
      value: write(amount ?? 0),
      look,
      note: note && amounts + note,
      oldValue: oldAmount === undefined ? undefined : write(oldAmount),
    }));
}

function placed(order: Order, { settings, configuration, addsDelivery, ...more }: Surroundings): Row[] {
  const namesDeposits = configuration === 'GR' || configuration === 'IT';
  const deposit = order.emptiesDepositTotal - (order.emptiesReturnTotal ?? 0);
  const getsBack = more.returnsEmpties && deposit <= 0;
  const depositTitle = namesDeposits ? 'deposits' : getsBack ? 'empties-returned' : 'deposit';
  const note = settings.showOrderTaxLabel ? 'incl-excl-tax' : undefined;
  return [
    {
      title: configuration === 'IT' ? 'subtotal-sconti' : 'subtotal',
      amount: order.subTotal,
      isShown: !settings.hideOrderSubtotal,
      note,
    },
    {
      title: 'total-after-discounts',
      amount: order.extendedPriceTotal,
      isShown: !settings.hideOrderExtendedPriceTotal && order.extendedPriceTotal !== order.subTotal,
      note,
    },
    { title: 'tax', amount: order.taxTotal, isShown: !settings.hideOrderTaxTotal },
    {
      title: depositTitle,
      amount: more.returnsEmpties ? Math.abs(deposit) : order.emptiesDepositTotal,
      isShown: !settings.hideOrderEmptiesDepositTotal,
      showsNought: more.returnsEmpties,
    },
    { title: 'shippingFee', amount: order.fixedDeliveryCharge, isShown: addsDelivery },
    {
      title: 'promotionalDiscount',
      amount: order.discountTotal - (order.couponDiscountAmount ?? 0),
      isShown: !settings.hideOrderDiscountTotal && !(more.ignoresOfflineDiscounts && order.isOfflineOrder),
      look: 'discount',
    },
    {
      title: 'couponDiscount',
      amount: order.couponDiscountAmount,
      isShown: settings.showOrderCouponDiscount,
      look: 'discount',
    },
  ];
}

const invoiced = (order: Order, settings: StoreSettings): Row[] => [
  { title: 'net-total', amount: order.invoiceNetTotal, isShown: !settings.hideInvoiceTotalNetAmount },
  {
    title: 'invoice-total-discount',
    amount: order.invoiceTotalDiscount,
    isShown: !settings.hideInvoiceTotalDiscount,
  },
  {
    title: 'invoiceEmptiesDeposit',
    amount: order.invoiceEmptiesDeposit,
    isShown: !settings.hideInvoiceEmptiesReturned,
  },
  { title: 'invoice-total-price', amount: order.invoiceTotalPrice, isShown: !settings.hideInvoiceTotalPrice },
  { title: 'invoice-total-tax', amount: order.invoiceTotalTax, isShown: !settings.hideInvoiceTaxTotal },
  {
    title: 'invoice-total-surcharge',
    amount: order.invoiceTotalSurcharge,
    isShown: !settings.hideInvoiceTotalSurcharge,
  },
  {
    title: 'invoice-total-amount',
    amount: order.invoiceTotalAmount,
    isShown: !settings.hideInvoiceTotalAmount,
  },
];

const sum = (order: Order, { settings, ignoresOfflineDiscounts }: Surroundings): Row[] => [
  {
    title: 'total',
    amount: order.total,
    isShown: !settings.hideOrderTotal,
    look: 'total',
    oldAmount:
      order.discountTotal &&
      !settings.hideOrderDiscountTotal &&
      !(ignoresOfflineDiscounts && order.isOfflineOrder)
        ? order.total + order.discountTotal
        : undefined,
  },
];
