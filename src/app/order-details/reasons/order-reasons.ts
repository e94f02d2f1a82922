import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { FeaturesService } from '#app/core/features/features-service';
import { TranslateFallbackPipe } from '#app/core/language/translate-fallback';
import { isAccepted, isDateSet, isOver, OrderDates } from '#app/order-history/index';
import { injectPackageCounts } from '#app/products/index';

interface Reasons {
  /** Translation keys: who gives them, and for what. */
  from?: string;
  title: string;
  texts: string[];
}

interface Write {
  packages: ReturnType<typeof injectPackageCounts>;
  day: (date: string) => string;
}

const form = 'distributor.distributor-order-modal.';
const text = 'shared.modals.order.reason.';

/** The usual reasons have texts in the user's language; the others stand as they were written. */
const rejectionKeyOf = (reason: string): string =>
  `${form}rejection-reason.${reason.toLowerCase().replaceAll(' ', '-')}`;

/** What an order holds more of than its customer has ordered, or less of for the sign -1. */
const changed = ({ items = [] }: Partial<Order>, sign: 1 | -1, write: Write): string[] =>
  items.flatMap(({ name, originalQuantity, packageType, quantity }) => {
    const more = sign * (quantity - (originalQuantity ?? quantity));
    return more > 0 ? [`${name}: ${write.packages(more, packageType)}`] : [];
  });

/** The day for which the distributor has confirmed an order, where another one was asked for. */
function otherDay(order: Order, write: Write): string[] {
  const { deliveryDate, preferredDeliveryDate } = order;
  const isComing = isAccepted(order) && !isOver(order);
  if (!isComing || !isDateSet(deliveryDate) || !isDateSet(preferredDeliveryDate)) return [];
  const day = write.day(deliveryDate.value);
  return day === write.day(preferredDeliveryDate.value) ? [] : [day];
}

/** What is said of an order. Where the back office keeps codes, each reason is followed by its own. */
export function reasonsOf(order: Order, hasCodes: boolean, write: Write): Reasons[] {
  const { cancelReason, distributorRejectionReason, kavOrderRejectionReason = [], reasons = [] } = order;
  const withoutCode = (reason = '') => (hasCodes ? reason.split(',')[0] : reason) ?? '';
  const isCancelled = order.status === OrderStatus.Cancelled;
  const isCustomers = order.extendedStatus === 'delivered.distributor.partialdelivered';
  const groups: Reasons[] = [
    {
      title: `${form}reject-reason`,
      texts: [
        ...new Set([
          isCancelled ? withoutCode(distributorRejectionReason) : '',
          withoutCode(cancelReason),
          ...kavOrderRejectionReason.map(withoutCode),
        ]),
      ],
    },
    {
      from: `${text}confirmed-from-supplier`,
      title: `${text}distributor-for-edit`,
      texts: order.distributorAdjustmentReason?.split('|') ?? [],
    },
    { title: 'order-details.left-out', texts: isCancelled ? [] : changed(order, -1, write) },
    { title: 'order-details.added', texts: isCancelled ? [] : changed(order, 1, write) },
    { title: 'order-details.other-day', texts: otherDay(order, write) },
    {
      from: text + (isCustomers ? 'confirmed-from-customer' : 'confirmed-from-supplier'),
      title: `${text}partially-delivered`,
      texts: reasons,
    },
  ];
  return groups
    .map((group) => ({ ...group, texts: group.texts.filter(Boolean) }))
    .filter(({ texts }) => texts.length);
}

/** Why an order was cancelled, changed or delivered only in part, and what is different about it. */
@Component({
  selector: 'kav-order-reasons',
  imports: [TranslateFallbackPipe, TranslatePipe],
  template: `
    @for (group of reasons(); track group.title) {
      <div class="reasons">
        @if (group.from; as from) {
          <i>{{ from | translate }}</i>
        }
        {{ group.title | translate }}
        @for (reason of group.texts; track $index) {
          <b>{{ rejectionKeyOf(reason) | translateFallback: reason | translate }}</b>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      overflow-wrap: anywhere;
    }
    :host:empty {
      display: none;
    }
    .reasons {
      padding-block-start: var(--space-3);
    }
    i {
      display: block;
      color: var(--color-text-quiet);
      font-size: var(--text-s);
    }
    /* From right to left, the number of one product would stand beside the name of another. */
    b {
      unicode-bidi: isolate;
    }
    b + b::before {
      content: ', ';
    }
  `,
})
export class OrderReasons {
  private readonly dates = inject(OrderDates);
  private readonly hasCodes = inject(FeaturesService).EnableZADIntegration;
  private readonly write: Write = {
    packages: injectPackageCounts(),
    day: (date) => this.dates.deliveredOn(date),
  };

  readonly order = input.required<Order>();

  protected readonly reasons = computed(() => reasonsOf(this.order(), this.hasCodes, this.write));
  protected readonly rejectionKeyOf = rejectionKeyOf;
}
