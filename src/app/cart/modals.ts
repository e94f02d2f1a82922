import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.unsentCartChanges]: ModalType<{ text: 'orders-wait' | 'unsent' }, { mayLeave: boolean }>;
  }
}

export const cartModals: ModalDefinitions = {
  [ModalId.unsentCartChanges]: modal(
    () => import('./leaving/unsent-changes-modal').then((m) => m.UnsentChangesModal),
    { inputs: ({ text }) => ({ text }) },
  ),
};
