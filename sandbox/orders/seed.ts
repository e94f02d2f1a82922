import { type Order, OrderStatus } from '#app/api/orders/types';
import { seedFulfillmentCenters } from '../areas/fulfillment-centers.ts';
import { seedSecurity } from '../areas/security.ts';
import { writeContents } from '../cart/contents.ts';
import type { Shop, StoredLine } from '../cart/lines.ts';
import { seedProducts } from '../catalog/products.ts';
import { hoursFromNow } from '../seeds.ts';
import { dateValue, setStatus, writeOrder } from './write.ts';

interface PastOrder {
  daysAgo: number;
  status: OrderStatus;
  /** Product id → packages. */
  items: Record<string, number>;
  isPaid?: boolean;
}

const usual = { 'p-2': 6, 'p-3': 2, 'p-4': 4, 'p-23': 3 };

/** The latest first. */
const pastOrders: PastOrder[] = [
  { daysAgo: 0, status: OrderStatus.Received, items: { 'p-2': 4, 'p-20': 2 } },
  { daysAgo: 1, status: OrderStatus.OnTheWay, items: usual, isPaid: true },
  { daysAgo: 3, status: OrderStatus.Confirmed, items: { 'p-8': 3, 'p-9': 5 } },
  { daysAgo: 8, status: OrderStatus.Delivered, items: usual, isPaid: true },
  { daysAgo: 15, status: OrderStatus.Cancelled, items: { 'p-3': 1 } },
  { daysAgo: 24, status: OrderStatus.Delivered, items: { 'p-2': 10, 'p-17': 2 }, isPaid: true },
  { daysAgo: 45, status: OrderStatus.ConfirmedDelivery, items: usual, isPaid: true },
  { daysAgo: 75, status: OrderStatus.ConfirmedDelivery, items: { 'p-5': 6, 'p-22': 4 }, isPaid: true },
];

const products = Object.values(seedProducts());

const shop: Shop = {
  products,
  suppliers: {},
  countsPackages: false,
  limitsProducts: false,
  takesOnlyEmpties: false,
  minimumPackages: 0,
  minimumTotal: 0,
  taxRate: 0,
};

function linesOf({ items }: PastOrder, storeId: string): StoredLine[] {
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

/** The first outlet orders often, the second has only begun. */
export function seedPastOrders(): Order[] {
  const [center] = seedFulfillmentCenters().fulfillmentCenters;
  const [customer] = seedSecurity().accounts;
  if (!center || !customer) return [];
  const { user } = customer;
  return (user.contact?.outlets ?? []).flatMap((outlet, place) =>
    pastOrders.slice(place && -1).map((past, index) => {
      const order = writeOrder({
        serial: 1100 - 20 * place - index,
        outlet,
        user,
        center,
        contents: writeContents(linesOf(past, center.storeId), undefined, [], shop),
        remarks: {},
        createdHoursAgo: past.daysAgo * 24,
      });
      return advance(order, past);
    }),
  );
}

/** Writes into the order what its status brings with it. */
function advance(order: Order, { daysAgo, status, isPaid = false }: PastOrder): Order {
  setStatus(order, status);
  const hasArrived = status === OrderStatus.Delivered || status === OrderStatus.ConfirmedDelivery;
  const hasLeft = hasArrived || status === OrderStatus.OnTheWay;
  if (status === OrderStatus.Confirmed) {
    // The distributor had one package less of the first product.
    const [first, ...others] = order.items;
    if (first) {
      const originalQuantity = first.quantity + (first.packageSize ?? 0);
      order.items = [{ ...first, originalQuantity }, ...others];
    }
  }
  if (hasLeft) {
    order.shippedDate = dateValue(hoursFromNow(20 - daysAgo * 24));
    order.deliveries = [
      {
        id: `d-${order.id}`,
        number: `DN${order.outerId}`,
        plannedShipmentEnd: order.estimatedDeliveryDate?.value,
        itemsQuantity: order.itemsQuantity,
        items: order.items.map((item) => ({ product: item, quantity: item.quantity })),
      },
    ];
  }
  if (status === OrderStatus.OnTheWay) {
    order.isInformationBannerClosed = false;
    order.driverName = 'Jana Nová';
    order.driverPhoneNumber = '+420777000222';
    order.estimatedTimeArrival = dateValue(hoursFromNow(3));
  }
  if (hasArrived) {
    const number = `INV-${order.outerId}`;
    order.deliveredDate = order.estimatedDeliveryDate;
    order.deliveryDate = order.estimatedDeliveryDate;
    order.items = order.items.map((item) => ({
      ...item,
      deliveredQuantity: item.quantity,
      invoiceExtendedPrice: item.extendedPrice,
      invoiceDiscountTotal: 0,
    }));
    Object.assign(order, {
      hasInvoice: true,
      invoiceNumber: number,
      invoiceStatus: isPaid ? 'paid' : 'open',
      invoiceNetTotal: order.extendedPriceTotal,
      invoiceTotalPrice: order.subTotal,
      invoiceTotalAmount: order.total,
      orderRelatedDocuments: [{ name: `${number}.pdf`, url: `/documents/${number}.pdf` }],
    });
  }
  return {
    ...order,
    isPaid,
    payments: isPaid ? [{ status: 'Paid', paymentAttemptDate: order.createdDate }] : [],
  };
}
