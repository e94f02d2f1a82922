import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.distributorChangeModal]: ModalType<null, { isConfirmed: boolean }>;
  }
}

export const outletAndDepotModals: ModalDefinitions = {
  [ModalId.distributorChangeModal]: modal(() =>
    import('./distributor-change/distributor-change-modal').then((m) => m.DistributorChangeModalComponent),
  ),
};
