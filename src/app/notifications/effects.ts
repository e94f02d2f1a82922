/*
 * Keeps the notifications in step with the server. The list is requested on a timer or by a
 * dispatched action, and the answer or failure goes back to the store as another action. Marking
 * as read sends the ids and then asks for the list again, so the read state on show comes from the
 * server and not from a local change.
 */
import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, interval, map, mergeMap, switchMap } from 'rxjs';
import { KavApiNotificationMessagesService } from '#app/api/notifications/client';
import { selectAuthLoggedIn } from '#app/core/auth-state/selectors';
import { failureTo, payload } from '#app/core/store/operators';
import * as notifications from './actions';
import { selectUnreadNotificationIds } from './selectors';

/**
 * In milliseconds, so a little over eight minutes. interval waits this long before its first
 * value, so the first load must be dispatched elsewhere.
 */
const refreshEvery = 500_000;

@Service()
export class NotificationsEffects {
  private readonly actions$ = inject(Actions);
  private readonly kavApiNotificationMessagesService = inject(KavApiNotificationMessagesService);
  private readonly isSignedIn = inject(Store).selectSignal(selectAuthLoggedIn);
  private readonly unreadIds = inject(Store).selectSignal(selectUnreadNotificationIds);

  readonly refresh$ = createEffect(() =>
    interval(refreshEvery).pipe(map(() => notifications.notificationsPending())),
  );

  /**
   * switchMap drops a running request when a newer one is asked for, so an older answer cannot
   * overwrite a newer one.
   */
  readonly NotificationsGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(notifications.notificationsPending),
      // The refresh goes on while nobody is signed in.
      filter(() => this.isSignedIn()),
      switchMap(() =>
        this.kavApiNotificationMessagesService.getLatestMessages().pipe(
          map((messages) => notifications.notificationsFetched(messages)),
          failureTo((error) => notifications.notificationsError(error)),
        ),
      ),
    ),
  );

  /** The server keeps the marks, so they come back with the next list. */
  readonly NotificationsMarkAsRead$ = createEffect(() =>
    this.actions$.pipe(
      ofType(notifications.notificationsMarkAsRead),
      payload(),
      map((ids) => {
        // No ids means all unread ones. Given ids count only while unread: with b and d unread,
        // ['a', 'b'] sends ['b'], and ['a'] sends nothing.
        const unread = this.unreadIds();
        return ids ? unread.filter((id) => ids.includes(id)) : unread;
      }),
      filter((ids) => ids.length > 0),
      mergeMap((ids) =>
        this.kavApiNotificationMessagesService.markAsRead(ids).pipe(
          map(() => notifications.notificationsPending()),
          failureTo((error) => notifications.notificationsError(error)),
        ),
      ),
    ),
  );
}
