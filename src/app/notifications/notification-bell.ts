/*
 * Draws the header link to the notifications page with the number of unread ones. The number is a
 * signal from the store, so the badge and the spoken label change once a new list is stored.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { selectUnreadNotificationsCount } from './selectors';

/** Leads to the notifications and counts the unread ones. */
@Component({
  selector: 'kav-notifications',
  imports: [Icon, RouterLink, TranslatePipe],
  template: `
    <a
      class="header__button"
      data-kav-tutorial="notifications"
      routerLink="/notifications"
      [attr.aria-label]="'notification.bell' | translate: { count: count() }"
      [attr.data-tracking]="tracking"
    >
      <kav-icon name="notifications" />
      @if (count(); as count) {
        <span class="badge badge--news">{{ count }}</span>
      }
    </a>
  `,
})
export class NotificationBell {
  /**
   * At 0 the badge is left out, since the template tests the count itself; the label still gets
   * the 0.
   */
  protected readonly count = inject(Store).selectSignal(selectUnreadNotificationsCount);
  protected readonly tracking = trackingData('icon_click', 'Notification', 'Header');
}
