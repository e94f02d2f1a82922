/*
 * Shows the notifications below the bell, in short or in full. The store holds the messages,
 * NotificationListState decides between the latest one and the whole list, and NotificationTargets
 * finds the promotion or article behind a message. The full list is split in two by that answer,
 * so that a message stands in one part only. It is all computed from signals, so a reload in the
 * store changes both parts.
 */
import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { countryDatePattern } from '#app/core/settings/date-pattern';
import { Carousel } from '#app/ui/carousel/carousel';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { Icon } from '#app/ui/icon/icon';
import { DateFormatPipe } from '#app/ui/pipes/date-format';
import { notificationsPending } from '../actions';
import { selectNotifications, selectNotificationsFailed, selectNotificationsPending } from '../selectors';
import { NotificationListState } from './notification-list-state';
import { NotificationRow } from './notification-row';
import { NotificationTargets } from './notification-targets';

/** What has happened to the orders, and the new offers and articles beside it. */
@Component({
  selector: 'kav-notification-list',
  imports: [Carousel, DateFormatPipe, FailedLoad, Icon, NotificationRow, RouterLink, TranslatePipe],
  templateUrl: './notification-list.html',
  styleUrl: './notification-list.css',
})
export class NotificationList {
  private readonly store = inject(Store);
  private readonly targets = inject(NotificationTargets);
  private readonly notifications = this.store.selectSignal(selectNotifications);

  protected readonly list = inject(NotificationListState);
  protected readonly datePattern = countryDatePattern();
  protected readonly isPending = this.store.selectSignal(selectNotificationsPending);
  protected readonly hasFailed = this.store.selectSignal(selectNotificationsFailed);
  protected readonly isShort = computed(() => this.list.shown() === 'latest');
  /**
   * A message with nothing to announce gives null, which becomes an empty array and drops out of
   * the flat list.
   */
  protected readonly announced = computed(() =>
    this.isShort() ? [] : this.notifications().flatMap((message) => this.targets.announcedBy(message) ?? []),
  );
  /** Whatever has no picture above, so that nothing is counted and marked as read without being shown. */
  protected readonly rows = computed(() => {
    // Compared by reference, which works because announcedBy hands back the very message it was
    // given. With a copy there, messages would show twice.
    const announced = this.announced().map(({ message }) => message);
    // The reducer puts unread messages first, so the first entry is unread as long as any is.
    return this.isShort()
      ? this.notifications().slice(0, 1)
      : this.notifications().filter((message) => !announced.includes(message));
  });

  protected readAgain(): void {
    this.store.dispatch(notificationsPending());
  }
}
