import { type Order, OrderStatus } from '#app/api/orders/types';
import type { AppSettings, StoreSettings } from '#app/api/settings/types';
import { isConsignment } from '#app/cart/index';
import type { FeaturesService } from '#app/core/features/features-service';
import { isOver } from '#app/order-history/index';

/** What decides, besides the order itself, about what a customer can do with it. */
export interface Circumstances {
  features: Pick<
    FeaturesService,
    | 'AddReasonsByCustomerWhenCancelOrder'
    | 'CancelOrder'
    | 'EditOrder'
    | 'ExtendedOrderDeliveryConfirmationFlow'
    | 'OrderPaymentsProcessing'
    | 'OrderTemplates'
    | 'ReportOrderIssue'
    | 'StoreIsRequiredForOutlet'
  >;
  appSettings: Partial<AppSettings>;
  settings: StoreSettings;
  isOnline: boolean;
  mayOrder: boolean;
  isPopPilotUser: boolean;
  /** As the page knows that has opened the order. */
  isBeingPaid: boolean;
  /** This browser has seen the order paid, and the server has yet to hear of it. */
  isPaymentAwaited: boolean;
  /** Only looked at, from a page that is not about orders. */
  isReadOnly?: boolean;
  /** The windows that each order names. */
  isCancelOver: boolean;
  isEditOver: boolean;
}

/** Some distributors also let go of an order that waits for its approval, however old it is. */
const waiting = ['Pending approval', 'Pending'];

function canBeCancelled(order: Order, circumstances: Circumstances): boolean {
  const { appSettings, features, isCancelOver, isPaymentAwaited, settings } = circumstances;
  const { cancellable, isOfflineOrder, isPaymentPaid } = order;
  const status: string = order.status;
  const isTooLate = !settings.cancelOrderByCustomerWhenOrderStatusIsSentToDistributor && isCancelOver;
  const isOpen =
    (cancellable && !isTooLate) ||
    (appSettings.allowCancellationOnOrderDetails &&
      !features.StoreIsRequiredForOutlet &&
      waiting.includes(status));
  const isPaid = isPaymentPaid || isPaymentAwaited;
  return Boolean(isOpen) && features.CancelOrder && !isPaid && !isOfflineOrder && !isOver(order);
}

/** What the dialog of an order offers now. */
export function rightsOf(order: Order, circumstances: Circumstances) {
  const { features, isEditOver, isOnline, isPopPilotUser, isReadOnly, mayOrder, settings } = circumstances;
  const { isOfflineOrder, status } = order;
  const isPayable = Boolean(order.isPaymentCanPay) && !circumstances.isBeingPaid && !isReadOnly;
  const canCancel = canBeCancelled(order, circumstances);
  return {
    canCancel,
    canEdit:
      features.EditOrder &&
      mayOrder &&
      isOnline &&
      !isEditOver &&
      status === OrderStatus.Received &&
      isPayable &&
      !circumstances.isPaymentAwaited &&
      !isConsignment(order),
    /** What can still be taken back is not kept for later. */
    canBecomeTemplate: features.OrderTemplates && !canCancel && !isOfflineOrder,
    canReportIssue:
      features.ReportOrderIssue && (status === OrderStatus.Delivered || status === OrderStatus.OnTheWay),
    /** The customer answers for the delivery at the door. */
    canConfirm:
      features.AddReasonsByCustomerWhenCancelOrder &&
      features.ExtendedOrderDeliveryConfirmationFlow &&
      status === OrderStatus.OnTheWay,
    canPay:
      features.OrderPaymentsProcessing &&
      isPayable &&
      status !== OrderStatus.Cancelled &&
      !settings.hidePayNowButton &&
      !isPopPilotUser,
  };
}
