/*
 * Writes an order from priced contents and keeps the rules for the fields that change together
 * later: status, invoice, days and packages. A new order starts as received and unpaid; a status
 * and then an invoice are written into it afterwards. Some functions change the order they are
 * given and others return a new object, so a caller has to know which one it uses.
 */
import { format, parseISO } from 'date-fns';
import type { CreateOrderRequest } from '#app/api/carts/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import {
  type DateValue,
  DeliveryMethod,
  type Order,
  type OrderLineItem,
  OrderStatus,
} from '#app/api/orders/types';
import type { CurrentUser, Outlet } from '#app/api/security/types';
import type { Contents } from '../cart/contents.ts';
import type { Country } from '../countries/country.ts';
import { hoursFromNow } from '../seeds.ts';
import { shipmentsFrom } from './shipments.ts';

/** A day is midnight in universal time: by this the client knows it from a moment. */
export const dayValue = (date: string, { dateFormat }: Country): DateValue => {
  // Cuts the time off without shifting zones: 2024-05-03T21:30:00Z gives 2024-05-03T00:00:00Z. The
  // bare day is parsed as local midnight, so the formatted text names the same day in every time
  // zone. The date must begin with a valid ISO day, or formatting throws.
  const day = date.slice(0, 10);
  return { value: `${day}T00:00:00Z`, formattedValue: format(parseISO(day), dateFormat) };
};

/** What the server sends for a day that nobody has named. */
const noDay: DateValue = { value: '', formattedValue: 'Undefined' };

/** Deliveries are counted in packages. */
export const packagesOf = ({ packageSize }: OrderLineItem, quantity: number): number =>
  quantity / (packageSize || 1);

/** Invoices name what was handed over. */
export function writeInvoice(order: Order): void {
  // Changes the given order. Payment flag and amounts are read as they stand, so they have to be
  // final before this is called.
  const number = `INV-${order.outerId}`;
  // Delivered quantities and invoice prices that are there already are kept; the ordered ones only
  // fill the gaps. The lines are new objects, so others that hold the old ones see no change.
  order.items = order.items.map((line) => ({
    ...line,
    deliveredQuantity: line.deliveredQuantity ?? packagesOf(line, line.quantity),
    invoiceExtendedPrice: line.invoiceExtendedPrice ?? line.extendedPrice,
    invoiceDiscountTotal: 0,
  }));
  Object.assign(order, {
    hasInvoice: true,
    invoiceNumber: number,
    invoiceStatus: order.isPaid ? 'paid' : 'open',
    invoiceNetTotal: order.extendedPriceTotal,
    invoiceTotalPrice: order.subTotal,
    invoiceTotalAmount: order.total,
    orderRelatedDocuments: [{ name: `${number}.pdf`, url: `/documents/${number}.pdf` }],
  });
}

type Side = 'customer' | 'distributor';

/**
 * Lower case, with hyphens for spaces: a status "Some Step" becomes
 * "some-step.distributor.default".
 */
const statusCode = (status: OrderStatus, side: Side = 'distributor'): string =>
  `${status.toLowerCase().replaceAll(' ', '-')}.${side}.default`;

/**
 * Writes both fields at once because searches filter by the extended status while other steps
 * check the plain one. Set apart, they would disagree.
 */
export function setStatus(order: Order, status: OrderStatus, side?: Side): void {
  order.status = status;
  order.extendedStatus = statusCode(status, side);
}

/** What a distributor can confirm or turn down. */
export const newStatuses: OrderStatus[] = [
  OrderStatus.Received,
  OrderStatus.SentToDistributor,
  OrderStatus.NewOrder,
];

/** While the customer may still change an order, his distributor has it already. */
export function forDistributor(order: Order): Order {
  // The copy takes the new status, so the stored order stays received and the customer can go on
  // changing it. Lines are shared with the original.
  const seen = { ...order };
  if (order.status === OrderStatus.Received) setStatus(seen, OrderStatus.SentToDistributor);
  return seen;
}

/**
 * Picks the fields that an order takes over from its contents. Spread over an existing order, they
 * replace its old amounts, even where the new value is undefined. Coupons are not among them.
 */
export const orderedContents = (contents: Contents) => ({
  items: contents.items.map((item) => ({ ...item, name: item.name ?? '' })),
  subTotal: contents.subTotal,
  extendedPriceTotal: contents.extendedPriceTotal,
  discountTotal: contents.discountTotal,
  couponDiscountAmount: contents.couponDiscountAmount,
  emptiesDepositTotal: contents.emptiesDepositTotal,
  emptiesReturnTotal: contents.emptiesReturnTotal,
  exciseTotal: contents.exciseTotal,
  taxTotal: contents.taxTotal,
  fixedDeliveryCharge: contents.fixedDeliveryCharge,
  total: contents.total,
  itemsCount: contents.itemsCount,
  itemsQuantity: contents.itemsQuantity,
  itemsVolume: contents.itemsVolume,
});

interface Ordered {
  /** The order's place among all orders. */
  serial: number;
  outlet: Outlet;
  user: CurrentUser;
  /**
   * Without a depot the order has no store or center, and online payment is off.
   */
  depot: FulfillmentCenter | undefined;
  /**
   * Priced beforehand; the amounts are copied and not calculated again.
   */
  contents: Contents;
  remarks: CreateOrderRequest;
  /**
   * Left out, the order is placed now.
   */
  createdHoursAgo?: number;
  country: Country;
}

/**
 * Id, number and outer id all derive from the serial: 1100 gives o-1100, CO1100 and 45001100. A
 * serial used twice would give two orders the same id.
 */
export function writeOrder(ordered: Ordered): Order {
  const { serial, outlet, user, depot, contents, country, remarks, createdHoursAgo = 0 } = ordered;
  // An empty code falls back to the fixed rate as well. Only the shipment with this method is kept
  // on the order.
  const shipmentMethod = remarks.shipmentMethodCode || DeliveryMethod.FixedRate;
  // Without a wish, delivery is estimated 48 hours after the order was placed: for one of 192
  // hours ago, that is 144 hours back. The times for editing and cancelling are counted the same
  // way and end half an hour after placing.
  const deliveryDate = dayValue(remarks.preferredDeliveryDate || hoursFromNow(48 - createdHoursAgo), country);
  return {
    id: `o-${serial}`,
    number: `CO${serial}`,
    outerId: String(45_000_000 + serial),
    status: OrderStatus.Received,
    extendedStatus: statusCode(OrderStatus.Received),
    createdDate: hoursFromNow(-createdHoursAgo),
    preferredDeliveryDate: remarks.preferredDeliveryDate ? deliveryDate : noDay,
    estimatedDeliveryDate: deliveryDate,
    editEndDate: hoursFromNow(0.5 - createdHoursAgo),
    cancelEndDate: hoursFromNow(0.5 - createdHoursAgo),
    customerId: user.contactId,
    customerName: user.userName,
    customerFullName: user.userName,
    customerPhone: user.phones?.[0],
    outletId: outlet.id,
    outletName: outlet.name ?? '',
    outletOuterId: outlet.outerId,
    outletAddress: outlet.addresses?.[0]?.line1,
    fulfillmentCenterId: depot?.id,
    fulfillmentCenterName: depot?.name,
    storeId: depot?.storeId,
    purchaseOrderNumber: remarks.purchaseOrderNumber ?? '',
    comment: remarks.comment ?? '',
    receiverPhoneNumber: remarks.receiverPhoneNumber,
    paymentMethod: remarks.paymentMethod ?? undefined,
    invoiceType: remarks.invoiceType ?? null,
    ...orderedContents(contents),
    coupons: contents.coupons.filter((coupon) => coupon.appliedSuccessfully).map(({ code }) => code),
    hasInvoice: false,
    isPaid: false,
    hasPaymentProvider: depot?.isOnlinePaymentAvailable ?? false,
    isOnlinePaymentAvailable: depot?.isOnlinePaymentAvailable ?? false,
    payments: [],
    hasUnfinishedPayments: false,
    isBonusPointsOrder: false,
    isOfflineOrder: false,
    rating: 0,
    deliveries: [],
    shipments: shipmentsFrom(depot, outlet, country).filter(
      ({ shipmentMethodCode }) => shipmentMethodCode === shipmentMethod,
    ),
    orderRelatedDocuments: [],
  };
}
