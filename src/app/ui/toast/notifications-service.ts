import { Service } from '@angular/core';
import { Observable, Subject } from 'rxjs';

/** Carries one short message, a text or its translation key, to the place that shows it. Nobody hears of an earlier one. */
abstract class NotificationsService {
  private readonly notifications$ = new Subject<string | null>();

  getNotifications(): Observable<string | null> {
    return this.notifications$.asObservable();
  }

  showNotification(key: string): void {
    this.notifications$.next(key);
  }

  hideNotification(): void {
    this.notifications$.next(null);
  }
}

/** Shown in the header of every page. */
@Service()
export class HeaderNotificationsService extends NotificationsService {}

/** Shown in the details of an order; on narrow screens in the header above them. */
@Service()
export class OrderDetailsNotificationsService extends NotificationsService {}
