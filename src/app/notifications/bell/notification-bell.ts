import { NgComponentOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { trackingData } from '#app/ui/bem';
import { ClickOutside } from '#app/ui/click-outside/click-outside';
import { closeOnRequest } from '#app/ui/float/close-request';
import { Icon } from '#app/ui/icon/icon';
import { lazyComponent } from '#app/ui/lazy-component';
import { selectUnreadNotificationsCount } from '../selectors';
import { NotificationListState } from './notification-list-state';

/** Counts the unread notifications, shows the latest one after the sign-in and all of them on a click. */
@Component({
  selector: 'kav-notifications',
  imports: [ClickOutside, Icon, NgComponentOutlet, TranslatePipe],
  providers: [NotificationListState],
  template: `
    <div (kavClickOutside)="list.close()">
      <button
        class="header__button"
        data-kav-tutorial="notifications"
        type="button"
        [attr.aria-expanded]="list.shown() !== 'none'"
        [attr.aria-label]="'notification.bell' | translate: { count: count() }"
        [attr.data-tracking]="tracking"
        (click)="press($event)"
      >
        <kav-icon name="notifications" />
        @if (count(); as count) {
          <span class="badge badge--news">{{ count }}</span>
        }
      </button>
      @if (list.shown() !== 'none' && listComponent(); as component) {
        <ng-container *ngComponentOutlet="component" />
      }
    </div>
  `,
})
export class NotificationBell {
  protected readonly list = inject(NotificationListState);
  protected readonly count = inject(Store).selectSignal(selectUnreadNotificationsCount);
  protected readonly tracking = trackingData('icon_click', 'Notification', 'Header');
  protected readonly listComponent = lazyComponent(
    () => this.list.shown() !== 'none',
    () => import('./notification-list').then((m) => m.NotificationList),
  );

  constructor() {
    // What has opened by itself keeps nobody from going back.
    closeOnRequest(
      () => this.list.shown() === 'all',
      () => this.list.close(),
    );
  }

  /** The second click of a double one would close the list, and mark as read what nobody has seen. */
  protected press({ detail }: MouseEvent): void {
    if (detail < 2) this.list.toggle();
  }
}
