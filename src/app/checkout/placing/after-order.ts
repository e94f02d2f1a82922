import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import type { Order } from '#app/api/orders/types';
import { PaymentHandOff } from '#app/payments/index';

/** Leads from a placed order to its payment, or to the page that confirms it. */
@Service()
export class AfterOrder {
  private readonly paymentHandOff = inject(PaymentHandOff);
  private readonly router = inject(Router);

  async goOn(orders: readonly Order[]): Promise<void> {
    const way = await this.paymentHandOff.start(orders);
    if (way) await this.router.navigate(way.page, way.extras);
  }

  /** For orders that were found again: their payment may have begun. */
  async resume(orders: readonly Order[]): Promise<void> {
    const { page, extras } = this.paymentHandOff.resume(orders);
    await this.router.navigate(page, extras);
  }
}
