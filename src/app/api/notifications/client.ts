/*
 * Makes two separate injectable clients, one for notification messages and one for arbitrary
 * notifications, each from its own operations and reply shapes.
 */
import { Service } from '@angular/core';
import { arbitraryNotificationReplies, notificationReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { notificationOperations, arbitraryNotificationOperations } from './operations';

@Service()
export class KavApiNotificationMessagesService extends restClient(
  notificationOperations,
  notificationReplies,
) {}

@Service()
export class ArbitraryNotificationClient extends restClient(
  arbitraryNotificationOperations,
  arbitraryNotificationReplies,
) {}
