import { ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

export const outletAndDepotModals: ModalDefinitions = {
  [ModalId.distributorChangeModal]: {
    load: () =>
      import('./distributor-change/distributor-change-modal').then((m) => m.DistributorChangeModalComponent),
  },
};
