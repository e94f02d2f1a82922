import { createFeature, createReducer, on } from '@ngrx/store';
import { modalToggle } from './actions';
import { initialModals, ModalEntry } from './state';

export const modalsReducer = createReducer(
  initialModals,
  on(modalToggle, (modals, { payload }): readonly ModalEntry[] =>
    modals.map((entry) => (entry.id === payload.id ? { ...payload } : entry)),
  ),
);

export const modalsFeature = createFeature({ name: 'modals', reducer: modalsReducer });
