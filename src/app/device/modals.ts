import { ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

export const deviceModals: ModalDefinitions = {
  [ModalId.unavailableInOffline]: {
    load: () => import('./offline/unavailable-in-offline').then((m) => m.UnavailableInOfflineModalComponent),
    inputs: (data: { itemUrl: string }) => ({ itemUrl: data.itemUrl }),
  },
};
