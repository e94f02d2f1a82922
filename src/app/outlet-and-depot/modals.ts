import { ModalDefinitions, question } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.distributorChangeModal]: QuestionType;
  }
}

export const outletAndDepotModals: ModalDefinitions = {
  [ModalId.distributorChangeModal]: question({
    title: 'shared.distributor-warehouse-selector.modal-title',
    content: 'shared.distributor-warehouse-selector.modal-content',
    cancel: 'shared.distributor-warehouse-selector.modal-cancel',
    confirm: 'shared.distributor-warehouse-selector.modal-confirm',
    pageName: 'Cart Confirmation Modal',
    element: 'kav-distributor-change-modal',
  }),
};
