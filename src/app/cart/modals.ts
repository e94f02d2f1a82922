import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.orderedAlready]: ModalType<
      { numbers: readonly string[]; placedAt: string },
      { isWanted: boolean }
    >;
    [ModalId.unsentCartChanges]: ModalType<{ text: 'orders-wait' | 'unsent' }, { mayLeave: boolean }>;
  }
}

export const cartModals: ModalDefinitions = {
  [ModalId.orderedAlready]: modal(
    () => import('./order-record/ordered-already').then((m) => m.OrderedAlready),
    { inputs: ({ numbers, placedAt }) => ({ numbers, placedAt }) },
  ),
  [ModalId.unsentCartChanges]: modal(
    () => import('./leaving/unsent-changes-modal').then((m) => m.UnsentChangesModal),
    { inputs: ({ text }) => ({ text }) },
  ),
};
