/*
 * Registers two order dialogs by id: each entry loads its component through a dynamic import and
 * turns the data given on opening into the inputs of that component.
 */
import type { Order, OrderDelivery } from '#app/api/orders/types';
import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

interface DeliveryData {
  delivery: OrderDelivery;
}

/**
 * Ties each id to the data its dialog is opened with; the parameter type of `inputs` below has to
 * agree.
 */
declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.deliveryDetails]: ModalType<DeliveryData>;
    [ModalId.groupOrder]: ModalType<{ order: Order }>;
  }
}

export const ordersModals: ModalDefinitions = {
  [ModalId.deliveryDetails]: modal(
    () => import('./purchase-orders/delivery-details-modal').then((m) => m.DeliveryDetailsModal),
    { frame: { modifier: 'wide' }, inputs: ({ delivery }: DeliveryData) => ({ delivery }) },
  ),
  [ModalId.groupOrder]: modal(
    () => import('./group-account/group-order-modal').then((m) => m.GroupOrderModal),
    {
      frame: { modifier: 'wide tall' },
      inputs: ({ order }: { order: Order }) => ({ order }),
    },
  ),
};
