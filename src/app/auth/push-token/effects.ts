import { computed, inject, Service } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { createEffect } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import {
  catchError,
  concatMap,
  delay,
  distinctUntilChanged,
  EMPTY,
  filter,
  map,
  merge,
  Observable,
  of,
  switchMap,
  tap,
} from 'rxjs';
import { KavApiCustomerService } from '#app/api/devices/client';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { NativeShell } from '#app/core/device/native-shell';
import { StandingPage } from '#app/core/router-state/standing-page';
import { pathOf } from '#app/core/routing/path-of';
import { pushTokens } from './push-tokens';

/** Lets the server send push messages to the phone of the signed-in user. A browser has no part in it. */
@Service()
export class PushTokenEffects {
  private readonly kavApiCustomerService = inject(KavApiCustomerService);
  private readonly shell = inject(NativeShell, { optional: true });
  private readonly page = inject(StandingPage).url;

  private readonly visitsOfHome = toObservable(
    computed(() => ['/home', '/ordering'].includes(pathOf(this.page()))),
  ).pipe(filter(Boolean));
  /** Who has refused may have changed his mind by his next visit, and what has failed may work. */
  private readonly askings = merge(
    of(true),
    this.visitsOfHome.pipe(filter(() => !localStorage.getItem(StorageKey.fcmToken))),
  );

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
              ? pushTokens(this.shell, this.askings).pipe(concatMap((token) => this.save(userId, token)))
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
