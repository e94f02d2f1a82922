import { createSelector } from '@ngrx/store';
import type { ModalId } from '../modal-id';
import { modalsFeature } from './reducer';
import type { ModalEntry } from './state';

export const selectModals = modalsFeature.selectModalsState;

export const selectModalEntry = <Id extends ModalId>(id: Id) =>
  createSelector(selectModals, (modals) => modals.find((entry): entry is ModalEntry<Id> => entry.id === id));

/** The dialogs that are open. An entry whose data says `isNotModal` is shown as a page instead. */
export const selectOpenModals = createSelector(selectModals, (modals) =>
  modals.filter(({ isOpened, data }) => isOpened && !(data as { isNotModal?: boolean } | null)?.isNotModal),
);
