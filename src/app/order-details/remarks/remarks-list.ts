import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { FeaturesService } from '#app/core/features/features-service';

const text = 'distributor.distributor-order-modal.';

/** What was written down with an order for those who deliver it, and whom they can call. */
@Component({
  selector: 'kav-remarks-list',
  imports: [TranslatePipe],
  template: `
    <dl class="stack stack--close">
      @for (remark of remarks(); track remark.title) {
        <div>
          <dt>{{ remark.title | translate }}</dt>
          <dd>
            @if (remark.isPhone) {
              <a class="reach" dir="ltr" [href]="'tel:' + remark.value">{{ remark.value }}</a>
            } @else {
              {{ remark.value }}
            }
          </dd>
        </div>
      }
    </dl>
  `,
  styles: `
    dd {
      overflow-wrap: anywhere;
    }
    dt {
      color: var(--color-text-quiet);
      font-size: var(--text-s);
      line-height: var(--line-s);
    }
  `,
})
export class RemarksList {
  private readonly features = inject(FeaturesService);

  readonly order = input.required<Order>();

  protected readonly remarks = computed(() => {
    const { ShowReceiverPhoneNumberAtCheckOutPage, ShowSalesRepPhoneNumber } = this.features;
    const { comment, purchaseOrderNumber, receiverPhoneNumber, salesRepresentativePhoneNumber } =
      this.order();
    return [
      {
        title: `${text}receiver-phone-number`,
        value: ShowReceiverPhoneNumberAtCheckOutPage && receiverPhoneNumber,
        isPhone: true,
      },
      {
        title: `${text}sales-reps-phone-number`,
        value: ShowSalesRepPhoneNumber && salesRepresentativePhoneNumber,
        isPhone: true,
      },
      { title: `${text}po-number`, value: purchaseOrderNumber, isPhone: false },
      { title: `${text}remarks`, value: comment, isPhone: false },
    ].filter(({ value }) => value);
  });
}
