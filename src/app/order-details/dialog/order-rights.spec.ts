import { type Order, OrderStatus } from '#app/api/orders/types';
import { Circumstances, rightsOf } from './order-rights';

const order = {
  status: OrderStatus.Received,
  cancellable: true,
  isPaymentCanPay: true,
} as Order;
const features = {
  AddReasonsByCustomerWhenCancelOrder: false,
  CancelOrder: true,
  EditOrder: true,
  ExtendedOrderDeliveryConfirmationFlow: false,
  OrderPaymentsProcessing: true,
  OrderTemplates: true,
  ReportOrderIssue: true,
  StoreIsRequiredForOutlet: false,
};
const circumstances: Circumstances = {
  features,
  appSettings: {},
  settings: {},
  isOnline: true,
  mayOrder: true,
  isPopPilotUser: false,
  isBeingPaid: false,
  isPaymentAwaited: false,
  isCancelOver: false,
  isEditOver: false,
};
const pending = { status: 'Pending' as OrderStatus, cancellable: false };
const onTheWay = { status: OrderStatus.OnTheWay, cancellable: false };

it.each<[string, Partial<Order>, Partial<Circumstances>, string]>([
  ['in time', {}, {}, 'canCancel canEdit canPay'],
  ['too late', {}, { isCancelOver: true, isEditOver: true }, 'canBecomeTemplate canPay'],
  [
    'too late, where the server alone decides',
    {},
    { isCancelOver: true, settings: { cancelOrderByCustomerWhenOrderStatusIsSentToDistributor: true } },
    'canCancel canEdit canPay',
  ],
  ['while it waits for approval', pending, {}, 'canBecomeTemplate canPay'],
  [
    'while it waits for approval and may be taken back',
    pending,
    { appSettings: { allowCancellationOnOrderDetails: true } },
    'canCancel canPay',
  ],
  ['once paid', { isPaymentPaid: true, isPaymentCanPay: false }, {}, 'canBecomeTemplate'],
  ['whose payment is under way', {}, { isBeingPaid: true }, 'canCancel'],
  // The button for the payment leads to the page that explains it.
  ['that was paid, unknown to the server', {}, { isPaymentAwaited: true }, 'canBecomeTemplate canPay'],
  ['that another system keeps', { isOfflineOrder: true, isPaymentCanPay: false }, {}, ''],
  ['of a kind that stays as it is', { orderType: 'BCS' }, {}, 'canCancel canPay'],
  ['without the network', {}, { isOnline: false }, 'canCancel canPay'],
  ['of a colleague, for who may not order', {}, { mayOrder: false }, 'canCancel canPay'],
  ['on its way', onTheWay, {}, 'canBecomeTemplate canReportIssue canPay'],
  [
    'on its way, where customers answer at the door',
    { ...onTheWay, isPaymentCanPay: false },
    {
      features: {
        ...features,
        AddReasonsByCustomerWhenCancelOrder: true,
        ExtendedOrderDeliveryConfirmationFlow: true,
      },
    },
    'canBecomeTemplate canReportIssue canConfirm',
  ],
])('offers what can be done with an order %s', (_, changes, more, offered) => {
  const rights = Object.entries(rightsOf({ ...order, ...changes }, { ...circumstances, ...more }));
  expect(rights.flatMap(([name, isOffered]) => (isOffered ? [name] : [])).join(' ')).toBe(offered);
});
