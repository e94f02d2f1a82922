export * from './actions';
export * from './selectors';
export type { ModalEntry } from './state';
