import { createAction } from '@ngrx/store';
import { ModalEntry } from './state';

export const modalToggle = createAction('MODAL_TOGGLE', (payload: ModalEntry) => ({ payload }));
