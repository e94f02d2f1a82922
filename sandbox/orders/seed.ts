/*
 * Builds the orders that are there before anybody has ordered. Tables describe each one by age,
 * status and packages. From these, lines are made and priced by the cart's code, written as a
 * newly received order, and then advanced to the status wanted. Ages count back from the moment of
 * seeding, so the same tables give recent orders whenever they are run.
 */
import { type Order, OrderStatus } from '#app/api/orders/types';
import type { Outlet } from '#app/api/security/types';
import type { CatalogState } from '../areas/catalog.ts';
import type { FulfillmentCentersState } from '../areas/fulfillment-centers.ts';
import { writeContents } from '../cart/contents.ts';
import { pricingShop, type StoredLine } from '../cart/lines.ts';
import type { StockedProduct } from '../catalog/stock.ts';
import type { Place } from '../countries/place.ts';
import { trackingPage } from '../files.ts';
import type { AccountsState } from '../security/accounts.ts';
import { hoursFromNow } from '../seeds.ts';
import { dayValue, packagesOf, setStatus, writeInvoice, writeOrder } from './write.ts';

/**
 * A short description of an order, from which the full one is calculated.
 */
interface PastOrder {
  /**
   * May be a fraction: 3.1 days are 74.4 hours.
   */
  daysAgo: number;
  status: OrderStatus;
  /** Product id → packages. */
  items: Record<string, number>;
  /**
   * Left out, it counts as unpaid.
   */
  isPaid?: boolean;
  /**
   * Replaces the delivery day that follows from the order's age. A negative number lies in the
   * past.
   */
  deliveredHoursFromNow?: number;
  /**
   * Fields that are written last and so win over everything worked out before.
   */
  more?: Partial<Order>;
}

/**
 * Packages by product id, shared by many of the orders below.
 */
const usual = { 'p-2': 6, 'p-3': 2, 'p-4': 4, 'p-23': 3 };
const { Received, SentToDistributor, OnTheWay, Confirmed, Delivered, Cancelled, ConfirmedDelivery } =
  OrderStatus;

/** What the first outlet has ordered, the latest first. */
const pastOrders: PastOrder[] = [
  { daysAgo: 0, status: Received, items: { 'p-2': 4, 'p-20': 2 } },
  { daysAgo: 1, status: OnTheWay, items: usual, isPaid: true },
  { daysAgo: 3, status: Confirmed, items: { 'p-8': 3, 'p-9': 5 } },
  // An order that nobody has rated yet.
  { daysAgo: 8, status: Delivered, items: usual, isPaid: true },
  { daysAgo: 15, status: Cancelled, items: { 'p-3': 1 } },
  { daysAgo: 24, status: Delivered, items: { 'p-2': 10, 'p-17': 2 }, isPaid: true },
  { daysAgo: 45, status: ConfirmedDelivery, items: usual, isPaid: true },
  { daysAgo: 75, status: ConfirmedDelivery, items: { 'p-5': 6, 'p-22': 4 }, isPaid: true },
];

/** What a large house orders within a month, several times a day: three pages of the list. */
const busyMonth: PastOrder[] = [
  { daysAgo: 3.1, status: Received, items: { 'p-2': 2 }, more: { hasUnfinishedPayments: true } },
  { daysAgo: 3.2, status: SentToDistributor, items: { 'p-8': 2 }, more: { originalNumber: 'CO2000' } },
  { daysAgo: 3.2, status: SentToDistributor, items: { 'p-9': 1 }, more: { originalNumber: 'CO2000' } },
  { daysAgo: 3.3, status: Received, items: { 'p-3': 1 }, more: { customerId: 'c-colleague' } },
  ...Array.from({ length: 110 }, (_, index): PastOrder => ({
    daysAgo: 4 + index * 0.22,
    status: [Delivered, ConfirmedDelivery, Delivered, Cancelled, Confirmed][index % 5] ?? Delivered,
    items: [usual, { 'p-2': 3 + (index % 7), 'p-20': 2 }, { 'p-8': 3, 'p-9': 5 }][index % 3] ?? usual,
    isPaid: index % 4 > 0,
    more: { purchaseOrderNumber: index % 3 ? `PO-${700 - index}` : '' },
  })),
];

/** What others have ordered from the same distributor: for each of its lists something, and three pages of new ones. */
const othersOrders: PastOrder[] = [
  [SentToDistributor, 120],
  [Confirmed, 14],
  [OnTheWay, 8],
  [Delivered, 20],
].flatMap(([status, count]) =>
  Array.from({ length: Number(count) }, (_, index): PastOrder => ({
    daysAgo: 0.2 + index * 0.11,
    status: status as OrderStatus,
    items: [usual, { 'p-2': 3 + (index % 7), 'p-20': 2 }, { 'p-8': 3, 'p-9': 5 }][index % 3] ?? usual,
    deliveredHoursFromNow: status === SentToDistributor ? undefined : 24 - index * 3,
  })),
);

function linesOf({ items }: PastOrder, products: StockedProduct[], storeId: string): StoredLine[] {
  // Lines follow the order of the products, not that of the table, and an id without a product is
  // silently left out. Four packages of 12 become 48 pieces, since the cart counts pieces.
  return products
    .filter(({ id }) => id in items)
    .map(({ id, packageSize, salePrice }) => ({
      id: `line-${id}`,
      productId: id,
      storeId,
      purchaseOrderNumber: '',
      quantity: (items[id] ?? 0) * packageSize,
      isSelected: true,
      seenPrice: salePrice,
    }));
}

/** What has to be there before anybody can order. */
export type Ordering = CatalogState & FulfillmentCentersState & AccountsState;

/** The first outlet orders often, the second has only begun, the third never stops. The others stand behind them. */
export function seedPastOrders(place: Place, seeded: Ordering): Order[] {
  const { country } = place;
  const { accounts, fulfillmentCenters, products } = seeded;
  // The first fulfillment center supplies every order at first; those of the other outlets are
  // given another one afterwards.
  const [depot] = fulfillmentCenters;
  const shop = pricingShop(products, country);
  // The first three shops are skipped, and the ids start at 11: the fourth shop becomes out-11
  // with the outer id SEM-1011.
  const others = country.shops.slice(3).map(([name, line1], index): Outlet => ({
    id: `out-${index + 11}`,
    outerId: `SEM-${index + 1011}`,
    name,
    addresses: [{ line1 }],
  }));
  const userOf = (name: string) => accounts.find(({ user }) => user.userName === name)?.user;
  const [customer, busyCustomer] = [userOf('customer'), userOf('customer-busy')];
  // The order of this customer's outlets matters: the first is the one that orders all the time,
  // the next two have the short histories.
  const [busy, first, second] = busyCustomer?.contact?.outlets ?? [];
  // If an account, the depot or one of the three outlets is missing, there are no past orders at
  // all, rather than an error.
  if (!depot || !customer || !busyCustomer || !busy || !first || !second) return [];
  // Every order takes this path: price, write as received, then advance. The outlet decides the
  // user, so only the busy one's orders belong to the busy customer.
  const write = (outlet: Outlet, serial: number, past: PastOrder, preferredDeliveryDate?: string): Order =>
    advance(
      writeOrder({
        serial,
        outlet,
        user: outlet === busy ? busyCustomer : customer,
        depot,
        contents: writeContents(linesOf(past, shop.products, depot.storeId), undefined, [], shop),
        country,
        remarks: { preferredDeliveryDate },
        createdHoursAgo: past.daysAgo * 24,
      }),
      past,
      place,
    );
  // Ids and numbers are made from the serial, so the ranges must not meet. They run down from 1100
  // to 1093, 1080 alone, from 1000 to 883 and from 3000 to 2839. Longer tables need a look at
  // these gaps.
  return [
    ...pastOrders.map((past, index) => write(first, 1100 - index, past)),
    ...pastOrders.slice(-1).map((past) => write(second, 1080, past)),
    ...[...pastOrders.slice(0, 2), ...busyMonth, ...pastOrders.slice(-2)].map((past, index) =>
      write(busy, 1000 - index, past),
    ),
    ...othersOrders.map((past, index) => {
      // Orders go round the first three fulfillment centers in turn, so each has some of them. The
      // depot steps in where there are fewer.
      const { id, name } = fulfillmentCenters[index % 3] ?? depot;
      // With no other shops the remainder is NaN and finds nothing, so the first outlet is used.
      // The date makes these orders carry a preferred day, which the rest lack.
      const order = write(others[index % others.length] ?? first, 3000 - index, past, hoursFromNow(48));
      // Only the center's id and name are exchanged; the store and the prices remain those of the
      // depot.
      return { ...order, fulfillmentCenterId: id, fulfillmentCenterName: name };
    }),
  ];
}

/** Writes into the order what its status brings with it. */
function advance(order: Order, past: PastOrder, { country, phone }: Place): Order {
  const { daysAgo, deliveredHoursFromNow, status, isPaid = false, more } = past;
  // Comes first, while the order is still as it was written; the blocks below add to it by status.
  setStatus(order, status);
  const hasArrived = status === OrderStatus.Delivered || status === OrderStatus.ConfirmedDelivery;
  // What has arrived has also left, so it gets a shipping date and a delivery too.
  const hasLeft = hasArrived || status === OrderStatus.OnTheWay;
  if (status === OrderStatus.Confirmed) {
    // The distributor had one package less of the first product.
    const [first, ...others] = order.items;
    if (first) {
      // Only the original quantity is raised, so amounts still fit the lines: 36 pieces in
      // packages of 12 were 48 before.
      const originalQuantity = first.quantity + (first.packageSize ?? 0);
      order.items = [{ ...first, originalQuantity }, ...others];
    }
  }
  // The distributor names the day when he confirms.
  if (hasLeft || status === OrderStatus.Confirmed) order.deliveryDate = order.estimatedDeliveryDate;
  if (hasLeft) {
    // Twenty hours after the order was placed: for one of 8 days ago that is 20 - 192, or 172
    // hours back.
    order.shippedDate = dayValue(hoursFromNow(20 - daysAgo * 24), country);
    order.deliveries = [
      {
        id: `d-${order.id}`,
        number: `DN${order.outerId}`,
        plannedShipmentEnd: order.estimatedDeliveryDate?.value,
        containerNumber: `MSCU${order.outerId}`,
        containerUrl: trackingPage.path,
        itemsQuantity: order.itemsQuantity,
        items: order.items.map((item) => ({ product: item, quantity: packagesOf(item, item.quantity) })),
      },
    ];
  }
  if (status === OrderStatus.OnTheWay) {
    order.isInformationBannerClosed = false;
    order.driverName = country.driver;
    order.driverPhoneNumber = phone('777000222');
    // Counted from now and not from the order's age, so the arrival is still ahead when the
    // seeding is done.
    const arrival = hoursFromNow(3);
    order.estimatedTimeArrival = { value: arrival, formattedValue: arrival };
    order.deliveryTrackingLink = trackingPage.path;
  }
  if (hasArrived) {
    order.deliveredDate = order.estimatedDeliveryDate;
    // Has to be set before the invoice is written, which takes its status, paid or open, from
    // here.
    order.isPaid = isPaid;
    writeInvoice(order);
  }
  // Must follow the day set above, which it replaces. For the other outlets it goes from 24 hours
  // ahead in steps of 3 into the past: the tenth order has -3.
  if (deliveredHoursFromNow !== undefined) {
    order.deliveryDate = dayValue(hoursFromNow(deliveredHoursFromNow), country);
  }
  // The order of 8 days ago keeps the rating 0 it was written with, because spreading false adds
  // nothing. The payment flag is set here again for orders that have not arrived.
  return {
    ...order,
    isPaid,
    payments: isPaid ? [{ status: 'Paid', paymentAttemptDate: order.createdDate }] : [],
    ...(hasArrived && daysAgo !== 8 && { rating: 4, isOrderRated: true }),
    ...more,
  };
}
