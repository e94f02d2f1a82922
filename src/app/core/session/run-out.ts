import { HttpErrorResponse } from '@angular/common/http';
import { StorageKey } from '#app/core/config/storage-key';

/** To be said before the token goes, at which the other tabs ask. */
export const noteRunOut = (): void => localStorage.setItem(StorageKey.sessionRunOut, 'true');

/** The last session has ended by itself, and nobody has signed in since. */
export const hasRunOut = (): boolean => localStorage.getItem(StorageKey.sessionRunOut) !== null;

/** Whether a request has failed for the session, which is over, or for the password. The sign-in page or a dialog says so. */
export const isAfterSession = (error: unknown): boolean =>
  error instanceof HttpErrorResponse && (error.status === 409 || (error.status === 401 && hasRunOut()));
