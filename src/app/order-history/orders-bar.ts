import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * Stands at the foot of the window below a list of orders, as high as the foot of an order's dialog. So no row lies
 * where an opened order has its buttons: whoever presses on in one place confirms, delivers or pays nothing unread.
 */
@Component({
  selector: 'kav-orders-bar',
  imports: [TranslatePipe],
  template: `
    @if (count() !== 0) {
      <div class="order-total order-total--fixed">
        <div class="order-total__sum">
          <span class="order-total__label">{{ heading() | translate }}</span>
          <span class="order-total__amount">
            @if (count() !== null) {
              {{ 'order-history.count' | translate: { count: count() } }}
            }
          </span>
        </div>
      </div>
    }
  `,
  styleUrl: './orders-bar.css',
})
export class OrdersBar {
  /** The page's name, a translation key. */
  readonly heading = input.required<string>();
  /** Null as long as nobody knows. */
  readonly count = input.required<number | null>();
}
