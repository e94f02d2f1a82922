import type { OrderStatusReasonSet, ReportOrderIssueRequest } from '#app/api/orders/requests';
import type { Order } from '#app/api/orders/types';
import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

interface OrderData {
  order: Order;
}
interface PossibleReasons {
  orderId: string;
  /** In the languages of the server; the dialog takes the user's. */
  reasons: readonly OrderStatusReasonSet[];
}
type Issues = ReportOrderIssueRequest['productIssues'];

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.orderRating]: ModalType<OrderData>;
    [ModalId.ratingConfirmation]: ModalType;
    [ModalId.reportIssueConfirmation]: ModalType<{ order: Order; issues: Issues }>;
    [ModalId.reportIssueThanks]: ModalType;
    [ModalId.rejectListModal]: ModalType<OrderData>;
    [ModalId.customerOrderConfirmModal]: ModalType<OrderData>;
    [ModalId.confirmPartialDeliveryModal]: ModalType<PossibleReasons, { reason: string }>;
    [ModalId.trackAndTraceModal]: ModalType<OrderData>;
  }
}

const onlyOrder = ({ order }: OrderData) => ({ order });
const thanks = () => import('./thanks-modal').then((m) => m.ThanksModal);

/** What customers answer about an order, and where they follow it. */
export const followUpModals: ModalDefinitions = {
  [ModalId.orderRating]: modal(() => import('./rating/order-rating-modal').then((m) => m.OrderRatingModal), {
    inputs: onlyOrder,
  }),
  [ModalId.ratingConfirmation]: modal(thanks, {
    inputs: () => ({
      modalId: ModalId.ratingConfirmation,
      title: 'shared.modals.order-rating.successful.title',
      text: 'shared.modals.order-rating.successful.text',
      confirm: 'shared.modals.order-rating.successful.buttons.ok',
      pageName: 'Rating Confirmation Modal',
    }),
  }),
  [ModalId.reportIssueConfirmation]: modal(
    () =>
      import('./problem-report/report-issue-confirmation-modal').then((m) => m.ReportIssueConfirmationModal),
    { inputs: (data: { order: Order; issues: Issues }) => data },
  ),
  [ModalId.reportIssueThanks]: modal(thanks, {
    inputs: () => ({
      modalId: ModalId.reportIssueThanks,
      title: 'shared.modals.order.issue-reported',
      text: 'shared.modals.order.thanks-text',
      confirm: 'shared.modals.order.buttons.ok',
      pageName: '',
    }),
  }),
  [ModalId.rejectListModal]: modal(
    () => import('./delivery-answer/reject-order-modal').then((m) => m.RejectOrderModal),
    { inputs: onlyOrder },
  ),
  [ModalId.customerOrderConfirmModal]: modal(
    () => import('./delivery-answer/confirm-delivery-modal').then((m) => m.ConfirmDeliveryModal),
    { frame: { isRisky: true, modifier: 'wide' }, inputs: onlyOrder },
  ),
  [ModalId.confirmPartialDeliveryModal]: modal(
    () => import('./delivery-answer/partial-delivery-modal').then((m) => m.PartialDeliveryModal),
    { inputs: (data: PossibleReasons) => data },
  ),
  [ModalId.trackAndTraceModal]: modal(
    () => import('./tracking/track-and-trace-modal').then((m) => m.TrackAndTraceModal),
    { inputs: onlyOrder },
  ),
};
