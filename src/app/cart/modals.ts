/*
 * Describes the modal for something ordered already: what it is given, what it answers, and how
 * its component is loaded on demand.
 */
import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

/**
 * Merges into the shared interface, which types the inputs below.
 */
declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.orderedAlready]: ModalType<
      { numbers: readonly string[]; placedAt: string },
      { isWanted: boolean }
    >;
  }
}

export const cartModals: ModalDefinitions = {
  [ModalId.orderedAlready]: modal(
    () => import('./order-record/ordered-already').then((m) => m.OrderedAlready),
    { inputs: ({ numbers, placedAt }) => ({ numbers, placedAt }) },
  ),
};
