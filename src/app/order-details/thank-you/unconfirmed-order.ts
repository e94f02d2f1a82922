/*
 * Turns what `PlacedOrders` knows into one screen: its standing picks the title and text, and its
 * orders fill the buttons. Computed signals derive the rest, so a change of standing, permissions
 * or address redraws only what depends on it. The amount still owed steers both the text and its
 * own line, though only the line needs the right to see prices. Paying is handed to
 * `OrderPayment`, order by order.
 */
import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { Permissions } from '#app/core/session/permissions';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { OrderAmount, OrderStatusBadge, PaymentRights } from '#app/order-history/index';
import { amountUnderWay, OrderPayment } from '#app/payments/index';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { MoneyBack } from '../cancel/money-back';
import { UnansweredOrders } from '../edit/unanswered-orders';
import { CancellationNote } from './cancellation-note';
import { PlacedOrders } from './placed-orders';

const texts = 'order-details.thank-you.';

/**
 * Stands in the place of thanks: the order is not there, was cancelled, waits for its payment, or was paid long after it
 * was placed, perhaps in part.
 */
@Component({
  selector: 'kav-unconfirmed-order',
  imports: [CancellationNote, CurrencyFormatPipe, MoneyBack, OrderStatusBadge, RouterLink, TranslatePipe],
  template: `
    <div class="empty-state">
      @let values = { count: placed.numbers().length, number: placed.numbers() };
      <h1 class="empty-state__title">{{ title() | translate: values }}</h1>
      <p class="empty-state__text">{{ text() | translate: values }}</p>
      @if (stillOwed(); as amount) {
        <p class="empty-state__text">
          {{ texts + 'still-owed' | translate: { amount: amount | currencyFormat: format() } }}
        </p>
      }
      @if (placed.standing() === 'cancelled') {
        @for (order of placed.orders(); track order.id) {
          <kav-money-back [order]="order" />
        }
      }
      @if (paid(); as first) {
        <kav-order-status [orderStatus]="first.extendedStatus" />
      } @else if (hasFailed()) {
        <p class="empty-state__text">{{ 'cart.thank-you-page.payment-failed' | translate }}</p>
      }
      <kav-cancellation-note />
      @for (order of payable(); track order.number) {
        <button
          class="button button--rounded button--common empty-state__action"
          type="button"
          [disabled]="unanswered.has(order)"
          (click)="orderPayment.payNow(order)"
        >
          <span class="button__caption">{{ payText() | translate: { number: order.number } }}</span>
        </button>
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
  /**
   * Paying takes the right to order: without it `payable` is empty and no pay button is drawn.
   */
  private readonly mayOrder = inject(Permissions).mayOrder;
  private readonly maySeePrices = inject(Permissions).maySeePrices;
  protected readonly format = inject(Store).selectSignal(selectCurrencyFormat);
  private readonly orderAmount = inject(OrderAmount);
  private readonly paymentRights = inject(PaymentRights);
  protected readonly orderPayment = inject(OrderPayment);
  protected readonly placed = inject(PlacedOrders);
  /**
   * While this has an order, the pay button of that order is disabled and cannot start `payNow` a
   * second time.
   */
  protected readonly unanswered = inject(UnansweredOrders);

  /**
   * A template reaches only members of its class, so the constant is handed on here.
   */
  protected readonly texts = texts;
  /**
   * Follows the standing alone, so an order whose payment is under way keeps its own title even
   * when the text below it switches to `part-paid`.
   */
  protected readonly title = computed(() => `${texts}${this.placed.standing()}-title`);
  /** Who pays a part by transfer still owes the rest. */
  protected readonly text = computed(() => texts + (this.rest() ? 'part-paid' : this.placed.standing()));
  /**
   * Just the first order, whose status badge then takes the place of the failure message.
   */
  protected readonly paid = computed(() =>
    this.placed.standing() === 'paid' ? this.placed.orders()[0] : null,
  );
  /**
   * Looks at the first order only. With 5000 owed and 3000 under way, 2000 is left; if the amount
   * under way is not known, it counts as all that is owed and leaves 0. Nought and null both make
   * `text` fall back to the standing and hide the amount, and `Math.max` keeps an excess from
   * turning negative.
   */
  private readonly rest = computed(() => {
    const [order] = this.placed.orders();
    const owed = order && this.orderAmount.owed(order);
    if (!owed) return null;
    switch (this.placed.standing()) {
      case 'part-paid':
        return owed;
      case 'under-way':
        return Math.max(0, owed - (amountUnderWay(order) ?? owed));
      default:
        return null;
    }
  });
  /**
   * Without the right to see prices the amount goes, while `text` still reads `rest` and says that
   * a part was paid.
   */
  protected readonly stillOwed = computed(() => (this.maySeePrices() ? this.rest() : null));
  /** Said of an order that is gone, or whose payment may still arrive, it would be wrong. */
  protected readonly hasFailed = computed(
    () =>
      this.placed.address().paymentResult === 'failed' &&
      ['unpaid', 'part-paid'].includes(this.placed.standing() ?? ''),
  );
  /** Several are paid one by one. */
  protected readonly payable = computed(() =>
    ['unpaid', 'unheard'].includes(this.placed.standing() ?? '') && this.mayOrder()
      ? this.placed.orders().filter((order) => this.paymentRights.mayBePaid(order))
      : [],
  );
  /**
   * Counts all the placed orders, not just the payable ones: of two orders with one left to pay,
   * the button still names its number.
   */
  protected readonly payText = computed(() =>
    this.placed.orders().length > 1 ? 'shared.order-list.pay-now-for' : 'shared.order-list.pay-now',
  );
  /**
   * A single order leads to its own page; none or several lead to the list.
   */
  protected readonly wayToOrders = computed(() => {
    const [order, ...others] = this.placed.orders();
    return order && !others.length ? ['/orders', order.number] : ['/orders'];
  });
}
