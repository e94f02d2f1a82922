/*
 * Shows one notification as a row: its date, the order status if it has one, its text, with a link
 * where there is a page for it, and a link to follow the order. What the row says is computed from
 * the message input, with NotificationTargets for links and for promotions or articles that are
 * gone. Both links close the list through NotificationListState, and closing is what marks
 * notifications as read.
 */
import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { type NotificationMessage, NotificationMessageType } from '#app/api/notifications/types';
import { AnalyticService } from '#app/core/analytics/analytic-service';
import { onOwnClock } from '#app/core/dates/server-clock';
import { FeaturesService } from '#app/core/features/features-service';
import { injectCodeTexts, injectTexts } from '#app/core/language/texts';
import { countryDatePattern } from '#app/core/settings/date-pattern';
import { injectTimeLeft, OrderStatusBadge } from '#app/order-history/index';
import { DateFormatPipe } from '#app/ui/pipes/date-format';
import { NotificationListState } from './notification-list-state';
import { NotificationTargets } from './notification-targets';

/** The others bring a text of the server's. */
const ownTexts: Partial<Record<NotificationMessageType, string>> = {
  [NotificationMessageType.ORDERCREATEDDISTRIBUTOR]: 'notification.order-created-distributor-event.body',
  [NotificationMessageType.ORDERCANCELEDBYCUSTOMER]: 'notification.order-cancelled-by-customer-event.body',
  [NotificationMessageType.ORDERCANCELEDBYCUSTOMERDISTRIBUTOR]:
    'notification.order-cancelled-by-customer-distributor-event.body',
};
/**
 * The last resort in text, for a message with no body, no title and no known end, such as a
 * promotion while the promotions still load.
 */
const news = 'notification.news';
/**
 * Followed by 'status.' or 'body.' and then the status key.
 */
const changes = 'notification.order-status-changed-event.';

@Component({
  selector: 'kav-notification-row',
  imports: [DateFormatPipe, OrderStatusBadge, RouterLink, TranslatePipe],
  template: `
    <div class="facts">
      <time [attr.datetime]="message().createdDate">
        {{ message().createdDate | dateFormat: datePattern() }}
      </time>
      @if (message().orderStatus; as status) {
        <kav-order-status [localizationOrderStatus]="statusName()" [orderStatus]="status" />
      }
    </div>
    @if (link(); as link) {
      <a class="text" [routerLink]="link" (click)="list.close()">{{ text() }} {{ arrival() }}</a>
    } @else {
      <span class="text">{{ text() }} {{ arrival() }}</span>
    }
    @if (message().body && end(); as end) {
      <span>{{ end | translate }}</span>
    }
    @if (trackLink(); as link) {
      <a [routerLink]="link" (click)="track()">{{ 'notification.track-your-order' | translate }}</a>
    }
  `,
  styleUrl: './notification-row.css',
  host: { '[class.new]': '!message().isRead' },
})
export class NotificationRow {
  private readonly analyticService = inject(AnalyticService);
  private readonly isTracking = inject(FeaturesService).EnableGPSTracking;
  private readonly targets = inject(NotificationTargets);
  private readonly ownTextOf = injectTexts();
  private readonly textOf = injectCodeTexts();
  private readonly timeLeft = injectTimeLeft();
  protected readonly list = inject(NotificationListState);
  protected readonly datePattern = countryDatePattern();

  readonly message = input.required<NotificationMessage>();

  /**
   * Turns the status into the last part of a translation key: spaces become hyphens and capitals
   * go, so 'Some Status' gives 'some-status'. Without a status it is empty.
   */
  private readonly statusKey = computed(() =>
    (this.message().orderStatus ?? '').replaceAll(' ', '-').toLowerCase(),
  );
  protected readonly statusName = computed(() => this.textOf(`${changes}status.${this.statusKey()}`, ''));
  protected readonly link = computed(() => this.targets.linkOf(this.message()));
  protected readonly end = computed(() => this.targets.endOf(this.message()));
  protected readonly text = computed(() => {
    const { messageType, orderNumber, body = '' } = this.message();
    const values = { order_number: orderNumber, localized_order_status: this.statusName() };
    // Here the text depends on the status as well, so a single key in ownTexts would not do.
    if (messageType === NotificationMessageType.ORDERSTATUSCHANGED) {
      return this.textOf(`${changes}body.${this.statusKey()}`, body, values);
    }
    const key = ownTexts[messageType];
    if (key) return this.textOf(key, body, values);
    // Empty strings must fall through too, hence || for the body and the title. The end becomes
    // the text only when there is no body, and the template shows its separate line for the end
    // only when there is one, so it does not appear twice.
    return body || this.targets.announcedBy(this.message())?.title || this.ownTextOf(this.end() ?? news);
  });
  protected readonly arrival = computed(() => {
    const { messageType, createdDate, notificationMessageData } = this.message();
    const estimate = notificationMessageData?.estimatedTimeArrival?.value;
    const isTold = this.isTracking && messageType === NotificationMessageType.GPSCHANGEDEVENT;
    // Null is drawn as nothing by Angular, so the row then shows its text alone.
    return isTold && estimate ? this.timeLeft(estimate, onOwnClock(createdDate)) : null;
  });
  protected readonly trackLink = computed(() => {
    const { messageType, orderNumber } = this.message();
    // The order number is part of the test, so without one there is no link, rather than a path
    // with a gap in it.
    const isTracked = this.isTracking && messageType === NotificationMessageType.GPSADDEVENT && orderNumber;
    return isTracked ? ['/orders', orderNumber, 'track-order'] : null;
  });

  protected track(): void {
    this.analyticService.gpsTracking('notifications modal');
    this.list.close();
  }
}
