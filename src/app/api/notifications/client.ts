import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { notificationOperations, arbitraryNotificationOperations } from './operations';

@Service()
export class KavApiNotificationMessagesService extends restClient(notificationOperations) {}

@Service()
export class ArbitraryNotificationClient extends restClient(arbitraryNotificationOperations) {}
