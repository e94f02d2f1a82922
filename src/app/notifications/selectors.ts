/*
 * Reads the notifications slice for the components, the effects and the state of the bell. The
 * selectors build on one another, so the unread ids and their count are worked out anew only when
 * the list changes.
 */
import { createSelector } from '@ngrx/store';
import { notificationsFeature } from './reducer';

const selectNotificationsState = notificationsFeature.selectNotificationsState;

export const selectNotificationsPending = createSelector(selectNotificationsState, (state) => state.pending);
export const selectNotificationsFailed = createSelector(
  selectNotificationsState,
  ({ error }) => error !== null,
);
export const selectNotifications = createSelector(
  selectNotificationsState,
  (state) => state.data.notifications,
);
/**
 * Keeps the order of the list, so the first id is that of the first unread message; with none
 * unread the array is empty.
 */
export const selectUnreadNotificationIds = createSelector(selectNotifications, (notifications) =>
  notifications.filter((message) => !message.isRead).map((message) => message.id),
);
export const selectUnreadNotificationsCount = createSelector(
  selectUnreadNotificationIds,
  (ids) => ids.length,
);
export const selectLastNotificationPopupShown = createSelector(
  selectNotificationsState,
  (state) => state.lastNotificationPopupShown,
);
export const selectLastNotificationRead = createSelector(
  selectNotificationsState,
  (state) => state.lastNotificationRead,
);
