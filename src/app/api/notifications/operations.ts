/*
 * Describes the notification requests in two tables, one for messages and push messages and one
 * for arbitrary notifications. Marking as read posts a plain array as its body, so one call can
 * cover several messages.
 */
import { get, post } from '#app/api/operation';
import type { ArbitraryNotification, MobilePushNotification, NotificationMessage } from './types';

export const notificationOperations = {
  getLatestMessages: get<NotificationMessage[]>('/storefrontapi/kav/notifications/latest'),
  /** Takes the ids of the messages. */
  markAsRead: post<unknown, string[]>('/storefrontapi/kav/notifications/read', { body: true }),
  getPushMessage: get<MobilePushNotification, string>(
    '/storefrontapi/kav/notifications/mobile-push-notification/{code}',
  ),
};

export const arbitraryNotificationOperations = {
  getActiveNotifications: get<ArbitraryNotification[]>('/storefrontapi/kav/arbitrary-notifications'),
};
