import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { OrderCancellation } from '#app/api/orders/requests';
import type { Order } from '#app/api/orders/types';
import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { followUpModals } from './follow-up-modals';

interface OrderData {
  order: Order;
  /** The number, for a page that has no list of orders: it leads to the order afterwards. */
  orderNumber?: string;
  /** The dialog opens with the documents to download. */
  showsDocuments?: boolean;
  /** The dialog offers nothing that would change the order or the cart. */
  isReadOnly?: boolean;
}

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.order]: ModalType<OrderData>;
    [ModalId.orderCancelModal]: ModalType<OrderData, OrderCancellation>;
    [ModalId.cancelOrderConfirmation]: ModalType<OrderData, OrderCancellation>;
    [ModalId.reorderConfirmation]: ModalType<{ order: Order; ffc: FulfillmentCenter }>;
    [ModalId.orderExport]: ModalType<OrderData>;
  }
}

const cancelModal = () => import('./cancel/order-cancel-modal').then((m) => m.OrderCancelModal);

export const orderDetailsModals: ModalDefinitions = {
  ...followUpModals,
  [ModalId.order]: modal(() => import('./dialog/order-modal').then((m) => m.OrderModal), {
    // The content asks first when there are changes that nobody has saved.
    frame: { modifier: 'wide tall', closable: false },
    inputs: ({ order, showsDocuments = false, isReadOnly = false }: OrderData) => ({
      order,
      beginsWithDocuments: showsDocuments,
      isReadOnly,
    }),
  }),
  [ModalId.orderCancelModal]: modal(cancelModal, {
    inputs: ({ order, orderNumber }: OrderData) => ({ order, orderNumber, asksWhy: true }),
  }),
  [ModalId.cancelOrderConfirmation]: modal(cancelModal, {
    inputs: ({ order, orderNumber }: OrderData) => ({ order, orderNumber, asksWhy: false }),
  }),
  [ModalId.reorderConfirmation]: modal(
    () => import('./reorder/reorder-confirmation-modal').then((m) => m.ReorderConfirmationModal),
    { frame: { isRisky: true }, inputs: (data: { order: Order; ffc: FulfillmentCenter }) => data },
  ),
  [ModalId.orderExport]: modal(() => import('./export/order-export-modal').then((m) => m.OrderExportModal), {
    inputs: ({ order }: OrderData) => ({ order }),
  }),
};
