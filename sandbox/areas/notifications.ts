/*
 * Keeps the notifications of the sandbox in memory: personal messages by user name, general
 * notifications, and push messages by code. The routes pick a user's messages through the
 * signed-in account, and markAsRead changes them in place, so the next getLatestMessages shows the
 * new state.
 */
import { arbitraryNotificationOperations, notificationOperations } from '#app/api/notifications/operations';
import {
  type ArbitraryNotification,
  type MobilePushNotification,
  type NotificationMessage,
  NotificationMessageType,
} from '#app/api/notifications/types';
import type { Place } from '../countries/place.ts';
import { type ApiRoute, on, Refusal } from '../routes.ts';
import { hoursFromNow } from '../seeds.ts';

export interface NotificationsState {
  /** By user name. */
  notifications: Record<string, NotificationMessage[]>;
  /**
   * Not tied to a user: whoever asks gets the same list, which is empty after seeding.
   */
  arbitraryNotifications: ArbitraryNotification[];
  /** By code. */
  pushMessages: Record<string, MobilePushNotification>;
}

/**
 * The keys 'customer' and 'distributor' have to equal the userName of an account, or its messages
 * are never found. The data of 'n-2' and 'n-3' repeats ids from the marketing seed, so both sides
 * must change together.
 */
export const seedNotifications = ({ say }: Place): NotificationsState => ({
  notifications: {
    customer: [
      {
        id: 'n-1',
        messageType: NotificationMessageType.ORDERSTATUSCHANGED,
        isRead: true,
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
        isRead: true,
        createdDate: hoursFromNow(-1),
        orderNumber: 'CO1100',
        orderStatus: 'Received',
      },
    ],
  },
  arbitraryNotifications: [],
  pushMessages: {
    summer: {
      name: say('Summer barrels'),
      shortDescription: say('Order your barrels for the summer now'),
      detailDescription: `<p>${say('The first of June is the last day for <strong>30 litre barrels</strong>.')}</p>`,
      pushedDate: hoursFromNow(-5),
      desktopImageUrl: '/assets/static/images/keg-30.svg',
      mobileImageUrl: '/assets/static/images/keg-30.svg',
    },
  },
});

export const notificationRoutes: ApiRoute[] = [
  on(
    notificationOperations.getLatestMessages,
    ({ state, account }) => state.notifications[account.user.userName] ?? [],
  ),
  on(notificationOperations.markAsRead, ({ state, account, body }) => {
    // A user without an entry has nothing to mark and still gets the normal answer. Only the
    // user's own list is walked, so ids of somebody else's messages have no effect.
    for (const message of state.notifications[account.user.userName] ?? []) {
      if (body.includes(message.id)) message.isRead = true;
    }
    return {};
  }),
  on(notificationOperations.getPushMessage, ({ state, path }) => {
    const message = state.pushMessages[path['code'] ?? ''];
    // An unknown code ends in a 404, unlike an unknown user name above, which gives an empty list.
    if (!message) throw new Refusal(404);
    return message;
  }),
  on(arbitraryNotificationOperations.getActiveNotifications, ({ state }) => state.arbitraryNotifications),
];
