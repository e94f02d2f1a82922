/*
 * Picks the one reason to show while the checkout is blocked, and offers a button where
 * CheckoutRoad can lead to the trouble. The checks run from the most specific reason to the most
 * general, and the first that applies wins.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { CartChecks } from './cart-checks';
import { CheckoutRoad, type Trouble } from './checkout-road';
import { injectErrorSentences } from './inject-error-sentences';

interface Obstacle {
  text: string;
  params?: Record<string, unknown>;
  /** Where to do something about it. */
  way?: { caption: string; to: Trouble };
}

/** Beside the step to the checkout: why it cannot be taken, and the way to what is wrong. */
@Component({
  selector: 'kav-checkout-obstacle',
  imports: [MarkedText, TranslatePipe],
  template: `
    @if (obstacle(); as obstacle) {
      <div class="order-total__obstacle" role="status">
        <kav-marked-text [text]="obstacle.text" [values]="obstacle.params" />
        @if (obstacle.way; as way) {
          <button class="alert__action" type="button" (click)="road.show(way.to)">
            {{ way.caption | translate }}
          </button>
        }
      </div>
    }
  `,
})
export class CheckoutObstacle {
  private readonly checks = inject(CartChecks);
  private readonly errorSentences = injectErrorSentences();
  protected readonly road = inject(CheckoutRoad);

  /** Just there stands the list of what the server has against the cart. */
  readonly isBesideErrors = input(false);

  protected readonly obstacle = computed((): Obstacle | null => {
    // An empty cart is blocked too, but gets no explanation here.
    if (!this.checks.isCheckoutBlocked() || !this.checks.cart().items.length) return null;
    if (!this.checks.mayOrder()) return { text: 'cart-pages.obstacle.not-allowed' };
    const { length: count } = this.checks.faultyLines();
    // Mere information stops nobody, so it is no obstacle; CheckoutRoad draws the same line in
    // isClosed.
    const [error, ...others] = this.errorSentences().filter(({ icon }) => icon !== 'info');
    // Faulty lines come before the errors of the whole cart, and are named even beside the list of
    // errors.
    if (count) {
      const way = { caption: 'cart-pages.obstacle.show-lines', to: 'lines' as const };
      return { text: 'cart-pages.obstacle.lines', params: { count }, way };
    }
    if (error) {
      const way = { caption: 'cart-pages.obstacle.show-all', to: 'errors' as const };
      // Beside the list the sentence would stand there twice. Elsewhere the first is shown, with a
      // button only if there are more: with one error there is nothing further to see.
      return this.isBesideErrors() ? null : { ...error, way: others.length ? way : undefined };
    }
    if (this.checks.hasNothingSelected()) return { text: 'cart-pages.obstacle.nothing-selected' };
    if (!this.checks.canDeliverAny()) return { text: 'cart-pages.obstacle.nothing-in-stock' };
    // Reached when nothing above explains the block. Without any goods the cart holds only
    // empties.
    return {
      text: this.checks.cartItems().length ? 'cart-pages.obstacle.other' : 'cart.errors.only-empties',
    };
  });
}
