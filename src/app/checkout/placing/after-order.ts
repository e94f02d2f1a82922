import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import type { Order } from '#app/api/orders/types';
import { selectCartSelectedPaymentMethod } from '#app/cart/index';
import { FeaturesService } from '#app/core/features/features-service';
import { StoreService } from '#app/core/store/store-service';

/** Leads from a placed order to its payment, or to the page that confirms it. */
@Service()
export class AfterOrder {
  private readonly features = inject(FeaturesService);
  private readonly router = inject(Router);
  private readonly storeService = inject(StoreService);

  async goOn(orders: readonly Order[]): Promise<void> {
    const numbers = orders.map(({ number }) => number);
    const [first] = orders;
    if (!first) return;
    if (this.isPaidNow()) {
      await this.router.navigate(['/payment-process', numbers.join(',')]);
    } else if (orders.length > 1) {
      await this.router.navigate(['/thank-you', first.number], { fragment: numbers.join(',') });
    } else if (this.features.SplitOrdersByPromotionWhenCheckout) {
      // The server may have divided the order; the user knows it by its first number.
      await this.router.navigate(['/thank-you-page', first.originalNumber ?? first.number]);
    } else {
      await this.router.navigate(['/thank-you', first.number]);
    }
  }

  private isPaidNow(): boolean {
    const method = this.storeService.getSelector(selectCartSelectedPaymentMethod);
    return (
      (this.features.OrderPaymentsProcessing || this.features.DoderIvizeCheckout) &&
      method?.paymentHandlingOrderPhase === 'Checkout'
    );
  }
}
