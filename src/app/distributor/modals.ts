import type { DeliveryConfirmationReply } from '#app/api/distributor/types';
import type { Order } from '#app/api/orders/types';
import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import type { Step } from './order-dialog/order-steps';
import type { PortalOrder, PortalOrderAnswer } from './order-dialog/portal-order';

interface OrderData {
  order: Order;
}

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.distributorOrder]: ModalType<PortalOrder, PortalOrderAnswer>;
    [ModalId.distributorOrderConfirmed]: ModalType;
    [ModalId.distributorOrdersConfirmedModal]: ModalType;
    [ModalId.distributorOrdersDispatchedModal]: ModalType;
    // Parts of the first. Those that ask the server close when it has answered.
    [ModalId.distributorOrderConfirmEdit]: ModalType<OrderData, { distributorAdjustmentReason: string }>;
    [ModalId.distributorOrderConfirmReceivedCondition]: ModalType<OrderData, DeliveryConfirmationReply>;
    [ModalId.distributorOrderReject]: ModalType<OrderData, Step>;
    [ModalId.distributorOrderRejectList]: ModalType<OrderData, Step>;
  }
}

const onlyOrder = ({ order }: OrderData) => ({ order });

const movedNotice = (id: ModalId, texts: string, page: string) =>
  modal(() => import('./order-dialog/orders-moved-notice').then((m) => m.OrdersMovedNotice), {
    inputs: () => ({ id, texts, page: `shared.nav.${page}`, address: `/distributor/${page}` }),
  });

export const distributorModals: ModalDefinitions = {
  [ModalId.distributorOrder]: modal(
    () => import('./order-dialog/distributor-order-modal').then((m) => m.DistributorOrderModal),
    {
      // The content asks first when there are changes that nobody has saved.
      frame: { modifier: 'wide', closable: false },
      inputs: (opened: PortalOrder) => ({ opened }),
    },
  ),
  [ModalId.distributorOrderConfirmEdit]: modal(
    () => import('./order-dialog/confirm-edit-modal').then((m) => m.ConfirmEditModal),
    { inputs: onlyOrder },
  ),
  [ModalId.distributorOrderConfirmReceivedCondition]: modal(
    () => import('./order-dialog/received-modal').then((m) => m.ReceivedModal),
    { frame: { modifier: 'wide' }, inputs: onlyOrder },
  ),
  [ModalId.distributorOrderReject]: modal(
    () => import('./order-dialog/reject-modal').then((m) => m.RejectModal),
    { inputs: onlyOrder },
  ),
  [ModalId.distributorOrderRejectList]: modal(
    () => import('./order-dialog/cancel-modal').then((m) => m.CancelModal),
    { inputs: onlyOrder },
  ),
  [ModalId.distributorOrderConfirmed]: movedNotice(
    ModalId.distributorOrderConfirmed,
    'distributor.distributor-order-confirmed-modal.',
    'confirmed-orders',
  ),
  [ModalId.distributorOrdersConfirmedModal]: movedNotice(
    ModalId.distributorOrdersConfirmedModal,
    'distributor.distributor-orders-confirmed-modal.',
    'confirmed-orders',
  ),
  [ModalId.distributorOrdersDispatchedModal]: movedNotice(
    ModalId.distributorOrdersDispatchedModal,
    'distributor.distributor-orders-dispatched-modal.',
    'dispatched-orders',
  ),
};
