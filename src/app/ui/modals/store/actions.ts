import { createAction } from '@ngrx/store';
import { ModalEntry } from './state';

export const ModalActionType = { MODAL_TOGGLE: 'MODAL_TOGGLE' } as const;

export const modalToggle = createAction(ModalActionType.MODAL_TOGGLE, (payload: ModalEntry) => ({ payload }));
