/*
 * Declares the dialogs of the offline area, for the type checker and for the modal system. The
 * first part says what data a dialog takes and what it answers; the second says how it is built,
 * from a component or as a plain question made of texts.
 */
import type { CreateOrderRequest } from '#app/api/carts/types';
import { modal, ModalDefinitions, question } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

/**
 * Adds to the existing interface and does not replace it, as this file has imports and so is a
 * module itself.
 */
declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.cacheWarning]: ModalType;
    [ModalId.networkUnavailable]: QuestionType;
    [ModalId.offlineMessage]: ModalType;
    [ModalId.offlineNotification]: ModalType<{ request: CreateOrderRequest | null }>;
    [ModalId.waitingOrders]: ModalType;
    [ModalId.unavailableInOffline]: ModalType<{ itemUrl: string }, { isOnline: boolean }>;
  }
}

/**
 * The components sit behind dynamic imports, so their code is loaded only when those functions
 * run. Where a dialog takes data, inputs picks what is passed on to the component.
 */
export const offlineModals: ModalDefinitions = {
  [ModalId.cacheWarning]: modal(() => import('./cache-warning').then((m) => m.CacheWarning)),
  [ModalId.offlineMessage]: modal(() => import('./catalog-download').then((m) => m.CatalogDownload)),
  [ModalId.offlineNotification]: modal(
    () => import('./orders/offline-notification').then((m) => m.OfflineNotification),
    { inputs: ({ request }) => ({ request }) },
  ),
  [ModalId.waitingOrders]: modal(() =>
    import('./orders/waiting-orders-modal').then((m) => m.WaitingOrdersModal),
  ),
  [ModalId.networkUnavailable]: question({
    title: 'shared.modals.network-unavailable.title',
    content: 'shared.modals.network-unavailable.text',
    cancel: null,
    confirm: 'shared.modals.network-unavailable.buttons.ok',
    pageName: 'Network Unavailable',
    element: 'kav-network-unavailable-modal',
  }),
  [ModalId.unavailableInOffline]: modal(
    () => import('./unavailable-in-offline').then((m) => m.UnavailableInOfflineModalComponent),
    { inputs: ({ itemUrl }) => ({ itemUrl }) },
  ),
};
