/*
 * Holds the list of notifications and the two marks of the bell's short list. Loading, answer and
 * failure go through the shared slice helpers, while setting a mark leaves the list as it is.
 */
import { createFeature, createReducer, on } from '@ngrx/store';
import type { NotificationMessage } from '#app/api/notifications/types';
import { failed, loaded, loading } from '#app/core/store/data-slice';
import * as notifications from './actions';
import { initialNotificationsState, NotificationsState } from './state';

/**
 * Each filter keeps the server's order: a read, b unread, c read, d unread gives b, d, a, c. The
 * bell relies on this, as it takes the first entry for the latest unread one.
 */
const unreadFirst = (messages: readonly NotificationMessage[]): NotificationMessage[] => [
  ...messages.filter((message) => !message.isRead),
  ...messages.filter((message) => message.isRead),
];

export const notificationsReducer = createReducer(
  initialNotificationsState,
  on(notifications.notificationsPending, (state): NotificationsState => loading(state)),
  on(notifications.notificationsFetched, (state, { payload }): NotificationsState =>
    loaded(state, { notifications: unreadFirst(payload) }),
  ),
  on(notifications.notificationsError, (state, { payload }): NotificationsState => failed(state, payload)),
  on(notifications.notificationsSetPopupShown, (state, { payload }): NotificationsState => ({
    ...state,
    lastNotificationPopupShown: payload,
  })),
  on(notifications.notificationsSetLastRead, (state, { payload }): NotificationsState => ({
    ...state,
    lastNotificationRead: payload,
  })),
);

export const notificationsFeature = createFeature({ name: 'notifications', reducer: notificationsReducer });
