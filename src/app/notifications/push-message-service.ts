/*
 * Fetches one pushed message by its code through the API client; it keeps no copy and leaves
 * failures to whoever subscribes.
 */
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { KavApiNotificationMessagesService } from '#app/api/notifications/client';
import type { MobilePushNotification } from '#app/api/notifications/types';

/** The messages that the server has pushed to phones. */
@Service()
export class PushMessageService {
  private readonly client = inject(KavApiNotificationMessagesService);

  getMessage(code: string): Observable<MobilePushNotification> {
    return this.client.getPushMessage(code);
  }
}
