import { type Order, OrderStatus } from '#app/api/orders/types';
import { isConsignment } from '#app/cart/index';
import type { FeaturesService } from '#app/core/features/features-service';

/** What decides, besides the order itself, about what a customer can do with it. */
export interface Circumstances {
  features: Pick<
    FeaturesService,
    | 'AddReasonsByCustomerWhenCancelOrder'
    | 'EditOrder'
    | 'ExtendedOrderDeliveryConfirmationFlow'
    | 'OrderTemplates'
    | 'ReportOrderIssue'
  >;
  isOnline: boolean;
  mayOrder: boolean;
  /** What may happen to it everywhere, as those say who decide it for all screens. */
  canCancel: boolean;
  canPay: boolean;
  /** Whether or not a button says so. */
  isPayable: boolean;
  /** This browser has seen the order paid, and the server has yet to hear of it. */
  isPaymentAwaited: boolean;
  /** Only looked at, from a page that is not about orders. */
  isReadOnly?: boolean;
  /** The window that each order names. */
  isEditOver: boolean;
}

/** What the dialog of an order offers now. */
export function rightsOf(order: Order, circumstances: Circumstances) {
  const { canCancel, features, isEditOver, isOnline, isReadOnly, mayOrder } = circumstances;
  const { isOfflineOrder, status } = order;
  return {
    canCancel,
    canEdit:
      features.EditOrder &&
      mayOrder &&
      isOnline &&
      !isEditOver &&
      status === OrderStatus.Received &&
      circumstances.isPayable &&
      !isReadOnly &&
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
    canPay: circumstances.canPay && !isReadOnly,
  };
}
