import { StorageKey } from '#app/core/config/storage-key';

/** To be said before the token goes, at which the other tabs ask. */
export const noteRunOut = (): void => localStorage.setItem(StorageKey.sessionRunOut, 'true');

/** The last session has ended by itself, and nobody has signed in since. */
export const hasRunOut = (): boolean => localStorage.getItem(StorageKey.sessionRunOut) !== null;
