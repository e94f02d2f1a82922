import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import type { Order } from '#app/api/orders/types';
import { PaymentHandOff } from '#app/payments/index';

/** Leads from a placed order to its payment, or to the page that confirms it. */
@Service()
export class AfterOrder {
  private readonly paymentHandOff = inject(PaymentHandOff);
  private readonly router = inject(Router);

  /** Answers whether the cart is to be emptied: an order that could not be paid has given its lines back. */
  async goOn(orders: readonly Order[]): Promise<boolean> {
    const { page, extras, keepsCart = false } = await this.paymentHandOff.start(orders);
    await this.router.navigate(page, extras);
    return !keepsCart;
  }

  /** For orders that were found again, with the same answer. */
  async resume(orders: readonly Order[]): Promise<boolean> {
    const { page, extras } = this.paymentHandOff.resume(orders);
    await this.router.navigate(page, extras);
    return true;
  }
}
