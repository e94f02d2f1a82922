import { get, post } from '#app/api/operation';
import type { ArbitraryNotification, NotificationMessage } from './types';

export const notificationOperations = {
  getLatestMessages: get<NotificationMessage[]>('/storefrontapi/kav/notifications/latest'),
  /** Takes the ids of the messages. */
  markAsRead: post<unknown, string[]>('/storefrontapi/kav/notifications/read', { body: true }),
};

export const arbitraryNotificationOperations = {
  getActiveNotifications: get<ArbitraryNotification[]>('/storefrontapi/kav/arbitrary-notifications'),
};
