import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.networkUnavailable]: ModalType;
    [ModalId.unavailableInOffline]: ModalType<{ itemUrl: string }>;
  }
}

export const deviceModals: ModalDefinitions = {
  [ModalId.networkUnavailable]: modal(() =>
    import('./offline/network-unavailable').then((m) => m.NetworkUnavailable),
  ),
  [ModalId.unavailableInOffline]: modal(
    () => import('./offline/unavailable-in-offline').then((m) => m.UnavailableInOfflineModalComponent),
    { inputs: ({ itemUrl }) => ({ itemUrl }) },
  ),
};
