/*
 * Opening and closing share one action; the entry's `isOpened` tells which.
 */
import { createAction } from '@ngrx/store';
import { ModalEntry } from './state';
import { withPayload } from '#app/core/store/operators';

export const modalToggle = createAction('MODAL_TOGGLE', withPayload<ModalEntry>);
