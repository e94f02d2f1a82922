import { arbitraryNotificationOperations, notificationOperations } from '#app/api/notifications/operations';
import {
  type ArbitraryNotification,
  type NotificationMessage,
  NotificationMessageType,
} from '#app/api/notifications/types';
import { type ApiRoute, on } from '../routes.ts';
import { hoursFromNow } from '../seeds.ts';

export interface NotificationsState {
  /** By user name. */
  notifications: Record<string, NotificationMessage[]>;
  arbitraryNotifications: ArbitraryNotification[];
}

export const seedNotifications = (): NotificationsState => ({
  notifications: {
    customer: [
      {
        id: 'n-1',
        messageType: NotificationMessageType.ORDERSTATUSCHANGED,
        isRead: false,
        createdDate: hoursFromNow(-2),
        orderNumber: 'CO1099',
        orderStatus: 'On the way',
      },
      {
        id: 'n-2',
        messageType: NotificationMessageType.PROMOTION,
        isRead: true,
        createdDate: hoursFromNow(-30),
        notificationData: 'promotion-1',
      },
      {
        id: 'n-3',
        messageType: NotificationMessageType.INSIGHT,
        isRead: true,
        createdDate: hoursFromNow(-50),
        notificationData: 'insight-1',
      },
    ],
    distributor: [
      {
        id: 'n-4',
        messageType: NotificationMessageType.ORDERCREATEDDISTRIBUTOR,
        isRead: false,
        createdDate: hoursFromNow(-1),
        orderNumber: 'CO2',
      },
    ],
  },
  arbitraryNotifications: [],
});

export const notificationRoutes: ApiRoute[] = [
  on(
    notificationOperations.getLatestMessages,
    ({ state, account }) => state.notifications[account.user.userName] ?? [],
  ),
  on(notificationOperations.markAsRead, ({ state, account, body }) => {
    for (const message of state.notifications[account.user.userName] ?? []) {
      if (body.includes(message.id)) message.isRead = true;
    }
    return {};
  }),
  on(arbitraryNotificationOperations.getActiveNotifications, ({ state }) => state.arbitraryNotifications),
];
