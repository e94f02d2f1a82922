import { inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import type { Observable } from 'rxjs';
import { authUserLogout } from '#app/core/auth-state/actions';
import { StorageKey } from '#app/core/config/storage-key';

/** Whether this browser has a session, which all its tabs share. Whether it still holds, the server says. */
export const isSignedIn = (): boolean => Boolean(localStorage.getItem(StorageKey.bearerToken));

/** Each time the user leaves, here or in another tab. */
export const signedOut = (): Observable<unknown> => inject(Actions).pipe(ofType(authUserLogout));
