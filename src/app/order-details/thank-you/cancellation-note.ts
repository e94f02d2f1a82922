import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { format } from 'date-fns';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { isPast } from '#app/core/dates/is-past';
import { onOwnClock } from '#app/core/dates/server-clock';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { CancellationRights, PaymentRights } from '#app/order-history/index';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { PlacedOrders } from './placed-orders';

/** Says until when an order can be taken back, and goes with that time. */
@Component({
  selector: 'kav-cancellation-note',
  imports: [MarkedText, RouterLink, TranslatePipe],
  template: `
    @if (isRunning()) {
      <p>
        <kav-marked-text
          text="cart.thank-you-page.order-cancellation-note-interval"
          [values]="{ orderCancellationTimeout: endTime() }"
        />
        <!-- Between two blocks of the template a blank would be lost. -->
        &ngsp;
        @if (way() === 'dialog') {
          <button class="button button--link" type="button" (click)="cancel()">
            {{ 'cart.thank-you-page.cancel-order-interval' | translate }}
          </button>
        } @else if (way(); as address) {
          <a [routerLink]="address">{{ 'cart.thank-you-page.cancel-order-interval' | translate }}</a>
        }
      </p>
      @if (isPayable()) {
        <p>{{ 'order-details.thank-you.before-paying' | translate }}</p>
      }
    }
  `,
})
export class CancellationNote {
  private readonly rules = injectCountryRules();
  private readonly cancellationRights = inject(CancellationRights);
  private readonly modalService = inject(ModalService);
  private readonly paymentRights = inject(PaymentRights);
  private readonly placed = inject(PlacedOrders);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);

  private readonly order = computed(() => this.placed.orders()[0]);
  private readonly end = computed(() => {
    const { orderCancellationInterval: minutes = 0, showCancellationInformation } = this.settings() ?? {};
    const order = this.order();
    const { isDivided, paymentResult } = this.placed.address();
    if (!order || !showCancellationInformation || isDivided || minutes <= 0) return 0;
    const isPaymentAwaited = paymentResult === 'success' || this.placed.standing() === 'awaited';
    // The note goes with its time.
    const isOffered = this.cancellationRights.includes(order, { isPaymentAwaited, isTimeUp: false });
    return isOffered ? Date.parse(order.createdDate) + minutes * 60_000 : 0;
  });
  private readonly isOver = isPast(this.end);
  protected readonly endTime = computed(() => format(onOwnClock(this.end()), 'HH:mm'));
  protected readonly isRunning = computed(() => !this.isOver());
  /** Where several were placed, the list is the place to choose one. */
  protected readonly way = computed(() => {
    if (this.placed.isSingle()) {
      return this.rules.cancelsInOrder ? ['/orders', this.order()?.number] : 'dialog';
    }
    if (!this.rules.cancelsSeveralAfterOrdering) return null;
    return this.placed.orders().length === 1 ? 'dialog' : ['/orders'];
  });
  protected readonly isPayable = computed(() => {
    const order = this.order();
    return order !== undefined && this.paymentRights.mayBePaid(order);
  });

  protected cancel(): void {
    const order = this.order();
    if (!order) return;
    const id = this.settings()?.addReasonsByCustomerWhenCancelOrder
      ? ModalId.orderCancelModal
      : ModalId.cancelOrderConfirmation;
    this.modalService.toggleModal(id, true, { order, orderNumber: order.number });
  }
}
