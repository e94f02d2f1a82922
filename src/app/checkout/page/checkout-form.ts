/*
 * Lays out the checkout's choices and leaves the decisions to the injected services. Where pick-up
 * is offered, the shipment choice comes first, and the delivery part waits until a method is
 * chosen; the payment step depends on the order road alone. The stylesheet hides a disclaimer
 * without content, which would otherwise take up a gap in the grid.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PaymentStep } from '#app/payments/index';
import { SwitchComponent } from '#app/ui/switch/switch';
import { DayChoice } from '../delivery/day-choice';
import { Delivery } from '../delivery/delivery';
import { DeliveryDay } from '../delivery/delivery-day';
import { ShipmentChoice } from '../delivery/shipment-choice';
import { CheckoutOrder } from '../placing/checkout-order';
import { FoldedRemarks } from '../remarks/folded-remarks';
import { OrderRemarks } from '../remarks/order-remarks';
import { RemarksForm } from '../remarks/remarks-form';
import { CheckoutState } from './checkout-state';
import { CartDisclaimer } from './cart-disclaimer';
import { InvoiceChoice } from './invoice-choice';
import { OrderRoad } from './order-road';

/** How, when and with which words the order comes, and how it is paid. */
@Component({
  selector: 'kav-checkout-form',
  imports: [
    CartDisclaimer,
    DayChoice,
    Delivery,
    FoldedRemarks,
    InvoiceChoice,
    PaymentStep,
    RemarksForm,
    ShipmentChoice,
    SwitchComponent,
    TranslatePipe,
  ],
  template: `
    @if (state.offersPickUp()) {
      <kav-shipment-choice />
    }
    @if (state.showsDelivery()) {
      @if (remarks.asksForInvoice) {
        <kav-invoice-choice />
      }
      <kav-delivery [customerPickUpEnabled]="state.offersPickUp()" />
      @if (day.canBeChosen() && !state.isMassOrder()) {
        <kav-day-choice />
      }
      @if (state.isOnePage()) {
        <kav-folded-remarks />
      } @else {
        <kav-remarks-form />
      }
      <kav-cart-disclaimer />
      @if (state.canSeparate()) {
        <div class="checkout-form__separate">
          <span>{{ 'cart.summary-page.separate-text' | translate }}</span>
          <kav-switch
            [label]="'cart.summary-page.separate-text' | translate"
            [value]="checkoutOrder.isSeparateOrder()"
            (valueChanged)="checkoutOrder.isSeparateOrder.set($event)"
          />
        </div>
      }
    }
    @if (road.asksForPayment()) {
      <kav-payment-method />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-5);
    }
    .checkout-form__separate {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--space-4);
    }
    kav-cart-disclaimer:not(:has(*)) {
      display: none;
    }
  `,
})
export class CheckoutForm {
  /**
   * A day can be picked only if canBeChosen() agrees and the cart is not a mass order, whose lines
   * have days of their own.
   */
  protected readonly day = inject(DeliveryDay);
  /**
   * The switch writes straight into isSeparateOrder. CheckoutState sets that signal to its
   * starting value when it is created, so a switch from an earlier visit does not carry over.
   */
  protected readonly checkoutOrder = inject(CheckoutOrder);
  protected readonly remarks = inject(OrderRemarks);
  protected readonly road = inject(OrderRoad);
  /**
   * Passes offersPickUp() to the delivery facts too, so the shipment choice and those facts agree
   * on whether there is a choice.
   */
  protected readonly state = inject(CheckoutState);
}
