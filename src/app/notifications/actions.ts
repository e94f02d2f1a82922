import { createAction } from '@ngrx/store';
import type { NotificationMessage } from '#app/api/notifications/types';

export const notificationsPending = createAction('NOTIFICATIONS_PENDING');
export const notificationsFetched = createAction(
  'NOTIFICATIONS_FETCHED',
  (payload: NotificationMessage[]) => ({ payload }),
);
export const notificationsError = createAction('NOTIFICATIONS_ERROR', (payload: unknown) => ({ payload }));
/** Takes the ids of the messages; without them, all are marked. */
export const notificationsMarkAsRead = createAction(
  'NOTIFICATIONS_MARK_AS_READ',
  (payload?: NotificationMessage['id'][]) => ({ payload }),
);
export const notificationsSetPopupShown = createAction(
  'NOTIFICATIONS_SET_POPUP_SHOWN',
  (payload: boolean) => ({ payload }),
);
export const notificationsSetLastRead = createAction('NOTIFICATIONS_SET_LAST_READ', (payload: boolean) => ({
  payload,
}));
