import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { Permissions } from '#app/core/session/permissions';
import { OrderPayment } from '#app/payments/index';
import { CancellationNote } from './cancellation-note';
import { PlacedOrders } from './placed-orders';

const texts = 'order-details.thank-you.';

/** In the place of thanks: the order is not there, was cancelled, or waits for its payment. */
@Component({
  selector: 'kav-unconfirmed-order',
  imports: [CancellationNote, RouterLink, TranslatePipe],
  template: `
    <div class="empty-state">
      <h1 class="empty-state__title">{{ text() + '-title' | translate }}</h1>
      <p class="empty-state__text">{{ text() | translate: { number: placed.numbers() } }}</p>
      @if (placed.address().paymentResult === 'failed') {
        <p class="empty-state__text">{{ 'cart.thank-you-page.payment-failed' | translate }}</p>
      }
      <kav-cancellation-note />
      @if (payable(); as order) {
        @if (isPilot()) {
          <a
            class="button button--rounded button--common empty-state__action"
            [routerLink]="['/retry-payment', order.number]"
          >
            <span class="button__caption">{{ 'shared.order-list.pay-now' | translate }}</span>
          </a>
        } @else {
          <button
            class="button button--rounded button--common empty-state__action"
            type="button"
            (click)="orderPayment.payNow(order)"
          >
            <span class="button__caption">{{ 'shared.order-list.pay-now' | translate }}</span>
          </button>
        }
      }
      <a class="button button--rounded button--bordered empty-state__action" [routerLink]="wayToOrders()">
        <span class="button__caption">{{ texts + 'orders' | translate }}</span>
      </a>
      <a class="reach empty-state__action" routerLink="/">{{
        'cart.thank-you-page.back-button' | translate
      }}</a>
    </div>
  `,
})
export class UnconfirmedOrder {
  private readonly mayOrder = inject(Permissions).mayOrder;
  private readonly user = inject(Store).selectSignal(selectAuthUser);
  protected readonly orderPayment = inject(OrderPayment);
  protected readonly placed = inject(PlacedOrders);

  protected readonly texts = texts;
  protected readonly text = computed(() => texts + this.placed.standing());
  protected readonly isPilot = computed(() => Boolean(this.user()?.isPopPilotUser));
  /** Several are paid one by one, from the list. */
  protected readonly payable = computed(() => {
    const [order, ...others] = this.placed.orders();
    const isUnpaid = this.placed.standing() === 'unpaid' && order?.isPaymentCanPay;
    return isUnpaid && !others.length && this.mayOrder() ? order : null;
  });
  protected readonly wayToOrders = computed(() => {
    const [order, ...others] = this.placed.orders();
    return order && !others.length ? ['/orders', order.number] : ['/orders'];
  });
}
