/*
 * Checks rightsOf row by row. A row gives an order, the way it was opened and what differs from
 * the common circumstances, and names the rights that must come out. Those circumstances suit an
 * ordinary distributor, so a row shows what a change of status, user or feature gives or takes
 * away. Rights are compared as one string of offered names, so one offered by mistake fails just
 * like one that is lacking.
 */
import { type Order, OrderStatus } from '#app/api/orders/types';
import { UserType } from '#app/api/security/types';
import { type Circumstances, rightsOf } from './order-rights';
import type { PortalOrder } from './portal-order';

const { Cancelled, Confirmed, ConfirmedDelivery, Delivered, NewOrder, OnTheWay } = OrderStatus;
/**
 * Rows are laid over this one level deep. A row that changes a single feature has to spread
 * circumstances.features itself, or the others would be undefined and count as off.
 */
const circumstances: Circumstances = {
  features: {
    AddReasonsByCustomerWhenCancelOrder: false,
    AllowDistributorsToCancelOrdersAfterConfirmation: true,
    ManageOrdersOnDistributorPortalByDistributor: true,
    ShipOrderByDistributor: true,
  },
  settings: { distributorPortalSelectDeliveryDate: true },
  userType: UserType.Distributor,
  onlyLooks: false,
};
const all: Omit<PortalOrder, 'order'> = { canManage: true, canManageItems: true };
const subDistributor = { userType: UserType.SubDistributor };
/**
 * With a Confirmed order this gives canDeliver, which also opens the lines to changes though the
 * order is no longer new.
 */
const onTour: Omit<PortalOrder, 'order'> = { ...all, isVanSalesManMode: true };

it.each<[string, Partial<Order>, Omit<PortalOrder, 'order'>, Partial<Circumstances>, string]>([
  ['a new order', { status: NewOrder }, all, {}, 'canEdit canDecide choosesDay'],
  [
    'one that was paid with points',
    { status: NewOrder, isBonusPointsOrder: true },
    all,
    {},
    'canDecide choosesDay',
  ],
  ['one that is only looked at', { status: NewOrder }, {}, {}, ''],
  ['one of another platform', { status: NewOrder }, { ...all, isExternalPlatformSelected: true }, {}, ''],
  ['one of a distributor who only looks', { status: NewOrder }, all, { onlyLooks: true }, ''],
  [
    'a country distributor',
    { status: NewOrder },
    { isOpcoDistributorMode: true },
    { userType: UserType.OpcoDistributor },
    'canDecide',
  ],
  ['a confirmed order', { status: Confirmed }, all, {}, 'canDispatch canCancel'],
  ['an order on its way', { status: OnTheWay }, all, {}, 'canCancel'],
  [
    'one that has arrived',
    { status: OnTheWay, deliveryCanBeConfirmedByDistributor: true },
    all,
    {},
    'canCancel canConfirmDelivery',
  ],
  [
    'a sub-distributor with it on its way',
    { status: OnTheWay, deliveryCanBeConfirmedByDistributor: true },
    all,
    subDistributor,
    'canConfirmDelivery',
  ],
  [
    'him where customers give their reasons',
    { status: OnTheWay },
    all,
    { ...subDistributor, features: { ...circumstances.features, AddReasonsByCustomerWhenCancelOrder: true } },
    'canCancel',
  ],
  ['a delivered order', { status: Delivered }, all, {}, ''],
  ['a cancelled order', { status: Cancelled }, onTour, {}, ''],
  [
    'a van sales man before his tour',
    { status: Confirmed },
    onTour,
    { features: { ...circumstances.features, ShipOrderByDistributor: false } },
    'canEdit canDeliver',
  ],
  ['a van sales man after it', { status: ConfirmedDelivery }, onTour, {}, ''],
])('offers %s what can be done', (_, order, opened, more, offered) => {
  const handled = order as Order;
  const rights = Object.entries(
    rightsOf(handled, { ...opened, order: handled }, { ...circumstances, ...more }),
  );
  // Names come in the order of the keys that rightsOf returns, so the last column has to list them
  // in that order too.
  expect(rights.flatMap(([name, isOffered]) => (isOffered ? [name] : [])).join(' ')).toBe(offered);
});
