import { Component, computed, inject, input } from '@angular/core';
import { Icon } from '#app/ui/icon/icon';
import { OrderStatusesTranslateService } from './order-statuses-translate-service';

/** Signs of the statuses, whose colours stand in the tokens. */
const icons: Readonly<Record<string, string>> = {
  saved: 'saved-icon',
  cancelled: 'cancelled-icon',
  blocked: 'cancelled-icon',
  'sent-to-distributor': 'placed-icon',
  'new-order': 'placed-icon',
  delivered: 'delivered-icon',
  pending: 'pending-icon',
  received: 'pending-icon',
  'on-the-way': 'on-the-way-icon',
  delayed: 'confirmed-icon',
  confirmed: 'confirmed-icon',
  'confirmed-delivery': 'confirmed-icon',
  'sent-to-customer': 'pending-icon',
};

/** Where an order stands: its sign and colour, and the word for it. */
@Component({
  selector: 'kav-order-status',
  imports: [Icon],
  template: `
    @if (style(); as style) {
      <span data-kav-tutorial="order-status" [class]="'order-status order-status--' + style.key">
        <span class="order-status__icon">
          <kav-icon [name]="style.icon" />
        </span>
        @if (showText()) {
          <span class="order-status__text">{{ text() }}</span>
        }
      </span>
    }
  `,
})
export class OrderStatusBadge {
  private readonly statusTexts = inject(OrderStatusesTranslateService);

  /** "On the way", or a code such as "received.distributor.default", which also says who has set it. */
  readonly orderStatus = input<string>();
  /** The status in the user's language, where it is no code. */
  readonly localizationOrderStatus = input<string>();
  readonly showText = input(true);

  protected readonly text = computed(() => {
    const status = this.orderStatus() ?? '';
    return status.includes('.') ? this.statusTexts.nameOf(status) : this.localizationOrderStatus() || status;
  });
  protected readonly style = computed(() => {
    const key = (this.orderStatus() ?? '').replaceAll(' ', '-').toLowerCase();
    const known = [key, key.split('.')[0] ?? ''].find((status) => Object.hasOwn(icons, status));
    return known && { key: known, icon: icons[known] ?? '' };
  });
}
