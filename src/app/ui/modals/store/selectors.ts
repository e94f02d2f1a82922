import { createFeatureSelector, createSelector } from '@ngrx/store';
import { ModalEntry } from './state';

export const selectModals = createFeatureSelector<readonly ModalEntry[]>('modals');

export const selectModalEntry = (id: string) =>
  createSelector(selectModals, (modals) => modals.find((entry) => entry.id === id));

export const selectModalData = (id: string) => createSelector(selectModalEntry(id), (entry) => entry?.data);

/** The dialogs that are open. An entry whose data says `isNotModal` is shown as a page instead. */
export const selectOpenModals = createSelector(selectModals, (modals) =>
  modals.filter(({ isOpened, data }) => isOpened && !(data as { isNotModal?: boolean } | null)?.isNotModal),
);
