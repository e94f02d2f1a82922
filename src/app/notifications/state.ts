import type { NotificationMessage } from '#app/api/notifications/types';
import { DataSlice, initialSlice } from '#app/core/store/data-slice';

export interface NotificationsState extends DataSlice<{ notifications: NotificationMessage[] }> {
  /** The bell has opened its short list by itself since the sign-in. */
  readonly lastNotificationPopupShown: boolean;
  /** That short list has been closed again. */
  readonly lastNotificationRead: boolean;
}

export const initialNotificationsState: NotificationsState = {
  ...initialSlice({ notifications: [] as NotificationMessage[] }),
  lastNotificationPopupShown: false,
  lastNotificationRead: false,
};
