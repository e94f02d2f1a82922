import { ModalId } from '../modal-id';

export interface ModalEntry {
  readonly id: string;
  readonly isOpened: boolean;
  /** What the opener hands to the dialog, and on closing what the dialog answers. */
  readonly data?: unknown;
}

/** Shown by screens that hold these dialogs themselves, so the store keeps no entry for them. */
const withoutEntry: string[] = [
  ModalId.orderTemplateCreateFromOrder,
  ModalId.advancedCalendar,
  ModalId.confirmationModelCommon,
];

export const initialModals: readonly ModalEntry[] = Object.values(ModalId)
  .filter((id) => !withoutEntry.includes(id))
  .map((id) => ({ id, isOpened: false }));
