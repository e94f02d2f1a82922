/*
 * Declares what can happen to the notifications: a load with its reply or failure, marking as
 * read, and two flags that are set to true or false.
 */
import { createAction } from '@ngrx/store';
import type { NotificationMessage } from '#app/api/notifications/types';
import { withPayload } from '#app/core/store/operators';

export const notificationsPending = createAction('NOTIFICATIONS_PENDING');
export const notificationsFetched = createAction('NOTIFICATIONS_FETCHED', withPayload<NotificationMessage[]>);
export const notificationsError = createAction('NOTIFICATIONS_ERROR', withPayload<unknown>);
/** Takes the ids of the messages; without them, all are marked. */
export const notificationsMarkAsRead = createAction(
  'NOTIFICATIONS_MARK_AS_READ',
  (payload?: NotificationMessage['id'][]) => ({ payload }),
);
/**
 * With true set before the list is created, the latest message no longer opens by itself, as the
 * bell's tests show.
 */
export const notificationsSetPopupShown = createAction('NOTIFICATIONS_SET_POPUP_SHOWN', withPayload<boolean>);
export const notificationsSetLastRead = createAction('NOTIFICATIONS_SET_LAST_READ', withPayload<boolean>);
