/*
 * Keeps one entry for each dialog id, closed ones included, so that their answers can still be
 * read.
 */
import { createFeature, createReducer, on } from '@ngrx/store';
import { modalToggle } from './actions';
import type { ModalEntry } from './state';

/** Each dialog that has been opened, and what it answered. */
const initialModals: readonly ModalEntry[] = [];

/**
 * The toggled entry moves to the end: a, b, then a again gives b, a.
 */
export const modalsReducer = createReducer(
  initialModals,
  on(modalToggle, (modals, { payload }): readonly ModalEntry[] => [
    ...modals.filter(({ id }) => id !== payload.id),
    { ...payload },
  ]),
);

export const modalsFeature = createFeature({ name: 'modals', reducer: modalsReducer });
