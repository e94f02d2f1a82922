import type { ModalAnswer, ModalData } from '../modal-types';
import { ModalId } from '../modal-id';

/** The data is what the opener hands to the dialog, and on closing what the dialog answers. */
export type ModalEntry<Id extends ModalId = ModalId> =
  | { readonly id: Id; readonly isOpened: true; readonly data: ModalData<Id> }
  | { readonly id: Id; readonly isOpened: false; readonly data?: ModalAnswer<Id> | null };

/** Shown by screens that hold these dialogs themselves, so the store keeps no entry for them. */
const withoutEntry: string[] = [ModalId.orderTemplateCreateFromOrder, ModalId.advancedCalendar];

export const initialModals: readonly ModalEntry[] = Object.values(ModalId)
  .filter((id) => !withoutEntry.includes(id))
  .map((id) => ({ id, isOpened: false }));
