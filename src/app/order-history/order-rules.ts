import { DeliveryMethod, type Order, OrderStatus, type Shipment } from '#app/api/orders/types';
import type { CurrentUser, Outlet } from '#app/api/security/types';

const ends: readonly OrderStatus[] = [
  OrderStatus.Cancelled,
  OrderStatus.Delivered,
  OrderStatus.ConfirmedDelivery,
];

/** Nobody can take back what is at the customer's, or what was taken back before. */
export const isOver = ({ status }: Order): boolean => ends.includes(status);

/** Whoever may see an order of the outlet need not be the one who has placed it. */
export const isOrderedBy = ({ customerId }: Order, user?: CurrentUser | null): boolean =>
  Boolean(customerId) && [user?.id, user?.contactId].includes(customerId);

/** The provider has not told yet how it went. */
export const isBeingPaid = ({ isPaid, payments, status }: Order): boolean =>
  !isPaid &&
  status !== OrderStatus.Cancelled &&
  Boolean(payments?.some((payment) => payment.status === 'New'));

/** An order waits for those of its lines that are not in stock. */
export function getBackOrder({ items }: Order): Partial<Order> {
  const waiting = items.filter((line) => line.kavIsBackOrder);
  if (!waiting.length) return {};
  const [earliest] = waiting
    .map((line) => line.kavEstimateDeliveryDate?.value ?? '')
    .filter((date) => !Number.isNaN(Date.parse(date)))
    .sort((a, b) => Date.parse(a) - Date.parse(b));
  return { kavIsBackOrder: true, ...(earliest && { kavEstimatedBackOrderDeliveryDate: earliest }) };
}

const accepted: readonly OrderStatus[] = [
  OrderStatus.Confirmed,
  OrderStatus.OnTheWay,
  OrderStatus.Delivered,
  OrderStatus.ConfirmedDelivery,
];

/** The distributor has agreed to deliver it, and perhaps done so. */
export const isAccepted = ({ status }: Pick<Order, 'status'>): boolean => accepted.includes(status);

/** The invoice says how much of each product is delivered. */
export const hasDeliveredQuantities = ({ hasInvoice, status }: Order): boolean =>
  Boolean(hasInvoice) && isAccepted({ status });

/** Where the customer fetches an order; nothing for one that is delivered. */
export const getPickup = ({ shipments }: Order): Shipment | undefined =>
  shipments?.find(({ shipmentMethodCode }) => shipmentMethodCode === DeliveryMethod.CustomerPickUp);

/** The outlet that an order is for. A link or a notification may lead to one of another outlet than the open one. */
export const outletOf = (
  { outletId }: Pick<Order, 'outletId'>,
  user: CurrentUser | null,
  open = user?.contact?.outlet,
): Outlet | undefined =>
  open?.id === outletId ? open : (user?.contact?.outlets?.find(({ id }) => id === outletId) ?? open);
