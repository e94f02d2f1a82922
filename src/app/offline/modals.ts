import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.networkUnavailable]: ModalType;
    [ModalId.unavailableInOffline]: ModalType<{ itemUrl: string }>;
  }
}

export const offlineModals: ModalDefinitions = {
  [ModalId.networkUnavailable]: modal(() =>
    import('./network-unavailable').then((m) => m.NetworkUnavailable),
  ),
  [ModalId.unavailableInOffline]: modal(
    () => import('./unavailable-in-offline').then((m) => m.UnavailableInOfflineModalComponent),
    { inputs: ({ itemUrl }) => ({ itemUrl }) },
  ),
};
