/*
 * Adds up orders for reports: what was delivered, what was ordered by product and brand group, and
 * what came in each day. Each report picks its orders first and then shares the same sums over
 * their lines. Quantities come out in packages, worked out from pieces, so orders already
 * converted for a portal would be divided twice. Nothing is kept between calls.
 */
import type { DeliveredOrdersStatistics } from '#app/api/distributor/types';
import type {
  BrandGroupStatistics,
  ExtendedOrderStatistics,
  GroupAccountStatisticsRow,
  OrderTypeStatistics,
  ProductStatistics,
  StatisticsTotals,
} from '#app/api/orders/statistics';
import { type Order, type OrderLineItem, OrderStatus } from '#app/api/orders/types';

/**
 * Orders count as delivered both before and after the delivery is confirmed.
 */
const delivered: OrderStatus[] = [OrderStatus.Delivered, OrderStatus.ConfirmedDelivery];

const sum = <Item>(items: Item[], read: (item: Item) => number): number =>
  items.reduce((total, item) => total + read(item), 0);

export function deliveredStatistics(orders: Order[]): DeliveredOrdersStatistics {
  const counted = orders.filter(({ status }) => delivered.includes(status));
  return {
    ordersCount: counted.length,
    itemsQuantity: packagesOf(counted),
    netTotal: sum(counted, ({ extendedPriceTotal }) => extendedPriceTotal),
    bonusPointsTotal: 0,
  };
}

/**
 * Takes whole orders and adds up the packages of all their lines.
 */
const packagesOf = (orders: Order[]): number => totalsOf(orders.flatMap(({ items }) => items)).totalQuantity;

/**
 * Amounts are those of the lines, already multiplied. For 36 pieces in packages of 12, the
 * quantity is 3, and a package volume of 240 gives 240 * 36 / 12 / 100 = 7.2.
 */
function totalsOf(items: OrderLineItem[]): StatisticsTotals {
  return {
    totalAmount: sum(items, ({ extendedPrice = 0 }) => extendedPrice),
    totalQuantity: sum(items, ({ quantity, packageSize }) => quantity / (packageSize || 1)),
    totalVolume: sum(
      items,
      ({ product, quantity, packageSize }) =>
        ((product?.packageVolume ?? 0) * quantity) / (packageSize || 1) / 100,
    ),
  };
}

function totalsBy(
  items: OrderLineItem[],
  read: (item: OrderLineItem) => string,
): [string, StatisticsTotals][] {
  // Groups appear in the order in which their names are first met, and each line falls into
  // exactly one.
  const names = [...new Set(items.map(read))];
  return names.map((name) => [name, totalsOf(items.filter((item) => read(item) === name))]);
}

function typeStatistics(orders: Order[]): OrderTypeStatistics {
  // Lines without a brand group are gathered under an empty name, so the groups still add up to
  // the totals.
  const items = orders.flatMap((order) => order.items);
  return {
    ...totalsOf(items),
    totalOrderCount: orders.length,
    productItems: totalsBy(items, ({ name }) => name).map(([productName, totals]): ProductStatistics => ({
      productName,
      ...totals,
    })),
    brandGroupItems: totalsBy(items, ({ brandGroup = '' }) => brandGroup).map(
      ([brandGroup, totals]): BrandGroupStatistics => ({ brandGroup, ...totals }),
    ),
  };
}

export function extendedStatistics(orders: Order[]): ExtendedOrderStatistics {
  // Cancelled orders are dropped before the split. An order without the offline flag counts as
  // online, so both parts together make the total.
  const counted = orders.filter(({ status }) => status !== OrderStatus.Cancelled);
  return {
    totalOrderStatistics: typeStatistics(counted),
    onlineOrderStatistics: typeStatistics(counted.filter(({ isOfflineOrder }) => !isOfflineOrder)),
    offlineOrderStatistics: typeStatistics(counted.filter(({ isOfflineOrder }) => isOfflineOrder)),
    categoryTargetDetails: null,
  };
}

export function statisticsByDay(orders: Order[]): GroupAccountStatisticsRow[] {
  // The first ten characters of an ISO date are its day, and as text they sort by time; reversed,
  // the latest comes first.
  const days = [...new Set(orders.map(({ createdDate }) => createdDate.slice(0, 10)))].sort().reverse();
  return days.map((day) => {
    // Orders of every status count here, cancelled ones too.
    const placed = orders.filter(({ createdDate }) => createdDate.startsWith(day));
    return {
      date: `${day}T00:00:00Z`,
      ordersCount: placed.length,
      outletsCount: new Set(placed.map(({ outletId }) => outletId)).size,
      itemsQuantity: packagesOf(placed),
      netTotal: sum(placed, ({ extendedPriceTotal }) => extendedPriceTotal),
    };
  });
}
