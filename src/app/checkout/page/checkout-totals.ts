/*
 * A mass order gets a totals block of its own, while the cart's totals stand for an ordinary
 * order, or beside that block when the goods are split by supplier. The figures, the currency
 * format and the online state come from CheckoutState; OrderSimulation adds whether a simulation
 * has passed. Nothing is kept or changed here.
 */
import { Component, inject } from '@angular/core';
import { CartTotals, MassOrderTotals } from '#app/cart-pages/index';
import { OrderSimulation } from '../placing/order-simulation';
import { CheckoutState } from './checkout-state';

/** What the order comes to. */
@Component({
  selector: 'kav-checkout-totals',
  imports: [CartTotals, MassOrderTotals],
  template: `
    <section class="panel panel--sunken">
      @if (state.isMassOrder()) {
        <kav-mass-order-totals />
      }
      @if (!state.isMassOrder() || state.splitsBySupplier) {
        <kav-cart-totals
          pageName="checkout"
          [cart]="state.totals()"
          [cartItems]="state.goods()"
          [currencyFormat]="state.shown().currencyFormat"
          [isAppOnline]="state.shown().isOnline"
          [isCouponHidden]="true"
          [isOrderSimulationSuccess]="simulation.isPassed()"
          [showPalletTotal]="true"
        />
      }
    </section>
  `,
})
export class CheckoutTotals {
  protected readonly simulation = inject(OrderSimulation);
  protected readonly state = inject(CheckoutState);
}
