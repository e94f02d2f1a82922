import { inject, Service } from '@angular/core';
import { createEffect } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import {
  catchError,
  concatMap,
  delay,
  distinctUntilChanged,
  EMPTY,
  map,
  Observable,
  switchMap,
  tap,
} from 'rxjs';
import { KavApiCustomerService } from '#app/api/devices/client';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { NativeShell } from '#app/core/device/native-shell';
import { pushTokens } from './push-tokens';

/** Lets the server send push messages to the phone of the signed-in user. A browser has no part in it. */
@Service()
export class PushTokenEffects {
  private readonly kavApiCustomerService = inject(KavApiCustomerService);
  private readonly shell = inject(NativeShell, { optional: true });

  /** Each change of the user ends what was begun for the last one: a late token must not be saved for him. */
  readonly PushToken$ = createEffect(
    () =>
      inject(Store)
        .select(selectAuthUser)
        .pipe(
          map((user) => user?.id),
          distinctUntilChanged(),
          // The client first forgets what it has kept for the last user, such as the saved token.
          delay(0),
          switchMap((userId) =>
            this.shell && userId
              ? pushTokens(this.shell).pipe(concatMap((token) => this.save(userId, token)))
              : EMPTY,
          ),
        ),
    { dispatch: false },
  );

  /** What fails here is tried again with the next token. */
  private save(userId: string, token: string | null): Observable<unknown> {
    const saved = token?.trim();
    if (!token || !saved || saved === localStorage.getItem(StorageKey.fcmToken)) return EMPTY;
    return this.kavApiCustomerService.saveDeviceToken({ userId, token }).pipe(
      tap(() => localStorage.setItem(StorageKey.fcmToken, saved)),
      catchError(() => EMPTY),
    );
  }
}
