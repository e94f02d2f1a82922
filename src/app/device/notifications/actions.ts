/*
 * Defines the NgRx actions for fetching notifications, marking them as read and keeping two flags
 * about them. Creators that take an argument wrap it as `payload`, so whoever handles the action
 * reads it from there.
 */
import { createAction } from '@ngrx/store';
import type { NotificationMessage } from '#app/api/notifications/types';

/**
 * The `as const` keeps each value a literal type instead of a plain string, which lets NgRx tell
 * the actions, and with them their payloads, apart by type.
 */
export const NotificationsActionType = {
  NOTIFICATIONS_PENDING: 'NOTIFICATIONS_PENDING',
  NOTIFICATIONS_FETCHED: 'NOTIFICATIONS_FETCHED',
  NOTIFICATIONS_ERROR: 'NOTIFICATIONS_ERROR',
  NOTIFICATIONS_MARK_AS_READ: 'NOTIFICATIONS_MARK_AS_READ',
  NOTIFICATIONS_SET_POPUP_SHOWN: 'NOTIFICATIONS_SET_POPUP_SHOWN',
  NOTIFICATIONS_SET_LAST_READ: 'NOTIFICATIONS_SET_LAST_READ',
} as const;

const Type = NotificationsActionType;

export const notificationsPending = createAction(Type.NOTIFICATIONS_PENDING);
export const notificationsFetched = createAction(
  Type.NOTIFICATIONS_FETCHED,
  (payload: NotificationMessage[]) => ({ payload }),
);
/**
 * What was thrown can be anything, so a handler has to narrow it before use.
 */
export const notificationsError = createAction(Type.NOTIFICATIONS_ERROR, (payload: unknown) => ({ payload }));
/** Takes the ids of the messages; without them, all are marked. */
export const notificationsMarkAsRead = createAction(
  Type.NOTIFICATIONS_MARK_AS_READ,
  (payload?: NotificationMessage['id'][]) => ({ payload }),
);
export const notificationsSetPopupShown = createAction(
  Type.NOTIFICATIONS_SET_POPUP_SHOWN,
  (payload: boolean) => ({ payload }),
);
export const notificationsSetLastRead = createAction(
  Type.NOTIFICATIONS_SET_LAST_READ,
  (payload: boolean) => ({ payload }),
);
