/*
 * Shows the facts of a delivery in panels and decides which placed orders share one. A mass order
 * gets a panel with a link for each order, while other orders are merged where their days and
 * purchase order number agree. The groups are computed from the signals of PlacedOrders, so they
 * follow when those change, and ThankYouFacts fills them.
 */
import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { trackingData } from '#app/ui/bem';
import { FactList } from '#app/ui/fact-list/fact-list';
import { PlacedOrders } from './placed-orders';
import { ThankYouFacts } from './thank-you-facts';

/** The orders of an uploaded file may each have a day and a number of their own. */
const deliveryOf = ({ estimatedDeliveryDate, preferredDeliveryDate, purchaseOrderNumber }: Order): string =>
  [estimatedDeliveryDate?.value, preferredDeliveryDate?.value, purchaseOrderNumber].join();

/** When, where and from whom placed orders come. */
@Component({
  selector: 'kav-thank-you-delivery',
  imports: [FactList, RouterLink, TranslatePipe],
  template: `
    @for (group of groups(); track group.order.id) {
      <section class="panel">
        <kav-fact-list [facts]="group.facts" />
        @if (isMassOrder()) {
          <a [attr.data-tracking]="tracking" [routerLink]="['/orders', group.order.number]">
            {{ 'cart.thank-you-page.view-order' | translate }}
          </a>
        }
      </section>
    }
  `,
  styles: `
    .panel {
      display: grid;
      gap: var(--space-3);
      margin-block-end: var(--space-4);
      padding: var(--space-4);
      border-radius: var(--radius-m);
      background: var(--color-sunken);
    }
    /* The tab for help lies over the edge of phones. */
    @media (min-width: 20em) and (max-width: 990.98px) {
      .panel {
        padding-inline-end: calc(11 * var(--step));
      }
    }
  `,
})
export class ThankYouDelivery {
  private readonly facts = inject(ThankYouFacts);
  private readonly placed = inject(PlacedOrders);

  protected readonly isMassOrder = this.placed.isMassOrder;
  protected readonly tracking = trackingData('link_click', 'View Order Details', 'Thank You Page');
  protected readonly groups = computed(() => {
    const orders = this.placed.orders();
    if (this.isMassOrder()) return orders.map((order) => ({ order, facts: this.facts.ofMassOrder(order) }));
    // Orders A, B and C with the keys k1, k1 and k2 give two panels, one for A and B and one for
    // C. A missing day or number joins as an empty part, so two orders that both lack it still
    // match.
    return [...new Set(orders.map(deliveryOf))].flatMap((delivery) => {
      const together = orders.filter((order) => deliveryOf(order) === delivery);
      // The key comes from one of these orders, so slice yields exactly one: the first speaks for
      // its group.
      return together.slice(0, 1).map((order) => ({ order, facts: this.facts.of(order, together) }));
    });
  });
}
