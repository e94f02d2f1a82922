/*
 * Defines two dialogs for choosing filters that share one component, loaded when a dialog first
 * needs it, and differ only in their shape.
 */
import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import type { FilterOptionList, FilterSelection } from './filters/types';

/**
 * Merges into the interface of that module, which ties each id to the list it takes and the
 * selection it gives back.
 */
declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.filterSelectionModal]: ModalType<FilterOptionList, FilterSelection>;
    /** On narrow screens the user chooses a filter in it. */
    [ModalId.pillSelectionModal]: ModalType<FilterOptionList, FilterSelection>;
  }
}

const selectionModal = (isNarrow: boolean) =>
  modal(() => import('./filters/selection-modal/selection-modal').then((m) => m.SelectionModal), {
    frame: { isBottomSheet: isNarrow },
    // The component gets the same flag as the frame, so the two cannot disagree.
    inputs: (list: FilterOptionList) => ({ list, isNarrow }),
  });

export const productListingModals: ModalDefinitions = {
  [ModalId.filterSelectionModal]: selectionModal(false),
  [ModalId.pillSelectionModal]: selectionModal(true),
};
