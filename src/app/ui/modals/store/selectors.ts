import { createFeatureSelector, createSelector } from '@ngrx/store';
import { ModalEntry } from './state';

export const selectModals = createFeatureSelector<readonly ModalEntry[]>('modals');

export const selectModalEntry = (id: string) =>
  createSelector(selectModals, (modals) => modals.find((entry) => entry.id === id));

export const selectModalData = (id: string) => createSelector(selectModalEntry(id), (entry) => entry?.data);

/** An entry that is shown as a page instead of a dialog does not count. */
export const selectNoModalOpen = createSelector(selectModals, (modals) =>
  modals.every((entry) => !entry.isOpened || (entry.data as { isNotModal?: boolean } | null)?.isNotModal),
);
