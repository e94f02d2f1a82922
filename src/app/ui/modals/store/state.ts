import type { ModalAnswer, ModalData } from '../modal-types';
import type { ModalId } from '../modal-id';

/** The data is what the opener hands to the dialog, and on closing what the dialog answers. */
export type ModalEntry<Id extends ModalId = ModalId> =
  | { readonly id: Id; readonly isOpened: true; readonly data: ModalData<Id> }
  | { readonly id: Id; readonly isOpened: false; readonly data?: ModalAnswer<Id> | null };
