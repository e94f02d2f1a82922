/*
 * Checks which rights an order gives, one table row for each situation. A row names only what
 * differs from an order just received, with the network there and payment open; the test merges
 * these differences in and compares the names of the rights that come out true.
 */
import { type Order, OrderStatus } from '#app/api/orders/types';
import { Circumstances, rightsOf } from './order-rights';

const order = { status: OrderStatus.Received } as Order;
const features = {
  AddReasonsByCustomerWhenCancelOrder: false,
  EditOrder: true,
  ExtendedOrderDeliveryConfirmationFlow: false,
  OrderTemplates: true,
  ReportOrderIssue: true,
};
/**
 * On their own, these allow cancelling, editing and paying. A template is not offered, because the
 * order can still be cancelled; reporting and confirming need another status.
 */
const circumstances: Circumstances = {
  features,
  isOnline: true,
  mayOrder: true,
  canCancel: true,
  canPay: true,
  isPayable: true,
  isPaymentAwaited: false,
  isEditOver: false,
};
const noLonger = { canCancel: false };
const answersAtDoor = {
  ...features,
  AddReasonsByCustomerWhenCancelOrder: true,
  ExtendedOrderDeliveryConfirmationFlow: true,
};

// The expected names stand in the order in which rightsOf lists its keys, so moving a key there
// breaks rows here.
it.each<[string, Partial<Order>, Partial<Circumstances>, string]>([
  ['in time', {}, {}, 'canCancel canEdit canPay'],
  ['too late', {}, { ...noLonger, isEditOver: true }, 'canBecomeTemplate canPay'],
  ['once paid', {}, { ...noLonger, canPay: false, isPayable: false }, 'canBecomeTemplate'],
  ['where no button leads to the payment', {}, { canPay: false }, 'canCancel canEdit'],
  // The button for the payment leads to the page that explains it.
  [
    'that was paid, unknown to the server',
    {},
    { ...noLonger, isPaymentAwaited: true },
    'canBecomeTemplate canPay',
  ],
  ['that is only looked at', {}, { isReadOnly: true }, 'canCancel'],
  [
    'that another system keeps',
    { isOfflineOrder: true },
    { ...noLonger, canPay: false, isPayable: false },
    '',
  ],
  ['of a kind that stays as it is', { orderType: 'BCS' }, {}, 'canCancel canPay'],
  ['without the network', {}, { isOnline: false }, 'canCancel canPay'],
  ['of a colleague, for who may not order', {}, { mayOrder: false }, 'canCancel canPay'],
  ['on its way', { status: OrderStatus.OnTheWay }, noLonger, 'canBecomeTemplate canReportIssue canPay'],
  [
    'on its way, where customers answer at the door',
    { status: OrderStatus.OnTheWay },
    { ...noLonger, canPay: false, features: answersAtDoor },
    'canBecomeTemplate canReportIssue canConfirm',
  ],
])('offers what can be done with an order %s', (_, changes, more, offered) => {
  // The merge is shallow: a row that changes features has to bring the whole object, as
  // answersAtDoor does.
  const rights = Object.entries(rightsOf({ ...order, ...changes }, { ...circumstances, ...more }));
  expect(rights.flatMap(([name, isOffered]) => (isOffered ? [name] : [])).join(' ')).toBe(offered);
});
