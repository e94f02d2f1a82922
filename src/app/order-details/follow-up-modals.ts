/*
 * Ties each modal id to what opens under it and to the data that it needs. The types are merged
 * into the shared ModalTypes, while the record holds the matching definitions, which
 * order-details/modals.ts spreads into its own. Dialogs with a component import it in a function,
 * so its code is loaded on demand. The two plain questions have no component here, just text keys
 * and a single button to confirm.
 */
import type { OrderStatusReasonSet, ReportOrderIssueRequest } from '#app/api/orders/requests';
import type { Order } from '#app/api/orders/types';
import { modal, ModalDefinitions, question } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

interface OrderData {
  order: Order;
}
interface PossibleReasons {
  orderId: string;
  /** In the languages of the server; the dialog takes the user's. */
  reasons: readonly OrderStatusReasonSet[];
}
/**
 * Taken from the request type, so the dialog's data follows when the request changes.
 */
type Issues = ReportOrderIssueRequest['productIssues'];

/**
 * Interfaces merge across files, so these keys stand beside those that order-details/modals.ts
 * adds. A key declared in both would need the same type. ModalType and QuestionType need no
 * import, because the block is read in the scope of the module that it extends.
 */
declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.orderRating]: ModalType<OrderData>;
    [ModalId.ratingConfirmation]: QuestionType;
    [ModalId.reportIssueConfirmation]: ModalType<{ order: Order; issues: Issues }>;
    [ModalId.reportIssueThanks]: QuestionType;
    [ModalId.rejectListModal]: ModalType<OrderData>;
    [ModalId.customerOrderConfirmModal]: ModalType<OrderData>;
    [ModalId.confirmPartialDeliveryModal]: ModalType<PossibleReasons, { reason: string }>;
    [ModalId.trackAndTraceModal]: ModalType<OrderData>;
  }
}

/**
 * Passes on the order alone, even when the data object carries more. The entries that return their
 * data unchanged hand over every field instead.
 */
const onlyOrder = ({ order }: OrderData) => ({ order });

/** What customers answer about an order, and where they follow it. */
export const followUpModals: ModalDefinitions = {
  [ModalId.orderRating]: modal(() => import('./rating/order-rating-modal').then((m) => m.OrderRatingModal), {
    inputs: onlyOrder,
  }),
  [ModalId.ratingConfirmation]: question({
    title: 'shared.modals.order-rating.successful.title',
    content: 'shared.modals.order-rating.successful.text',
    cancel: null,
    confirm: 'shared.modals.order-rating.successful.buttons.ok',
    pageName: 'Rating Confirmation Modal',
    element: 'kav-rating-confirmation-modal',
  }),
  [ModalId.reportIssueConfirmation]: modal(
    () =>
      import('./problem-report/report-issue-confirmation-modal').then((m) => m.ReportIssueConfirmationModal),
    { inputs: (data: { order: Order; issues: Issues }) => data },
  ),
  [ModalId.reportIssueThanks]: question({
    title: 'shared.modals.order.issue-reported',
    content: 'shared.modals.order.thanks-text',
    cancel: null,
    confirm: 'shared.modals.order.buttons.ok',
    element: 'kav-report-issue-thanks-modal',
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
