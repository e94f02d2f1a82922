import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { Icon } from '#app/ui/icon/icon';

/** Where an order stands: its sign and colour, and the word for it. */
@Component({
  selector: 'kav-order-status',
  imports: [Icon, TranslatePipe],
  template: `
    @if (style(); as style) {
      <span data-kav-tutorial="order-status" [class]="'order-status order-status--' + style.key">
        <span class="order-status__icon">
          <kav-icon [name]="style.icon" />
        </span>
        @if (showText()) {
          <span class="order-status__text">
            {{
              isCode()
                ? ('shared.order-status.' + orderStatus() | translate)
                : localizationOrderStatus() || orderStatus()
            }}
          </span>
        }
      </span>
    }
  `,
})
export class OrderStatusBadge {
  private readonly styles = inject(ConfigurationService).getOrderStatuses();

  /** "On the way", or a code such as "received.distributor.default", which also says who has set it. */
  readonly orderStatus = input<string>();
  /** The status in the user's language, where it is no code. */
  readonly localizationOrderStatus = input<string>();
  readonly showText = input(true);

  protected readonly isCode = computed(() => this.orderStatus()?.includes('.'));
  protected readonly style = computed(() => {
    const key = (this.orderStatus() ?? '').replaceAll(' ', '-').toLowerCase();
    const find = (wanted: string) => this.styles.find((style) => style.key === wanted);
    return find(key) ?? find(key.split('.')[0] ?? '');
  });
}
