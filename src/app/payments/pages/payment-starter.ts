import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { ProcessOrderPaymentResult } from '#app/api/orders/requests';
import type { Order } from '#app/api/orders/types';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { isCard, lastUsedMethod, PaymentCode } from '../payment-methods';
import { isPaid, PaymentRollbackService } from '../payment-rollback-service';
import type { PaymentStart } from '../payment-start';
import type { WayOn } from '../way-on';

/** The provider's answer, or the page on which the user goes on without one. */
export type StartedPayment = ProcessOrderPaymentResult | WayOn;

/** Starts the payment of an order, once it is sure that it is still to be paid. */
@Service()
export class PaymentStarter {
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly rollback = inject(PaymentRollbackService);
  private readonly storeService = inject(StoreService);

  /** For all orders that wait for it. */
  startAll(): Promise<StartedPayment> {
    return firstValueFrom(this.kavApiOrdersService.processOrdersPayment());
  }

  /** The amount is a part of the total, so what has been paid of the order before does not count. */
  async start(orderNumber: string, amount: string | null, how?: PaymentStart): Promise<StartedPayment> {
    const order = await this.readOrder(orderNumber);
    if (amount === null ? isPaid(order) : order.isPaid) return { page: ['/thank-you', order.number] };
    if (order.hasUnfinishedPayments) return this.endUnfinished(order);
    const part = amount === null ? {} : { amount: Number(amount) };
    return firstValueFrom(this.kavApiOrdersService.processOrderPayment({ ...how, orderNumber, ...part }));
  }

  /** With the gateway that the customer has chosen for it. */
  async startAtGateway(orderNumber: string): Promise<StartedPayment> {
    const method = lastUsedMethod();
    if (isPaid(await this.readOrder(orderNumber))) return { page: ['/thank-you', orderNumber] };
    // The choice is gone after a sign-out, or was changed in another tab.
    if (!method || isCard(method)) return { page: ['/retry-payment', orderNumber] };
    return firstValueFrom(
      this.kavApiOrdersService.processOrderPayment({
        orderNumber,
        paymentGatewayId: method.id,
        paymentGatewayName: method.gatewayName,
        selectedPaymentCode: PaymentCode.Gateway,
      }),
    );
  }

  private readOrder(orderNumber: string): Promise<Order> {
    return firstValueFrom(this.kavApiOrdersService.getOrderNow(orderNumber));
  }

  /** So it is when the user comes back from the provider without having paid. */
  private async endUnfinished(order: Order): Promise<StartedPayment> {
    const settings = this.storeService.getSelector(selectStoreSettings);
    return settings?.allowUnfinishedPaymentsProcessing
      ? this.rollback.rollBackOrder(order)
      : { isSuccess: false };
  }
}
