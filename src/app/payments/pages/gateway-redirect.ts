import { Component, DOCUMENT, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { firstValueFrom, map, distinctUntilChanged } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { PaymentMethod } from '#app/api/settings/types';
import { OrderCreationService } from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';
import { coverPage } from '#app/core/loader/cover-page';
import { isCard, lastUsedMethod, PaymentCode } from '../payment-methods';
import { isPaid, PaymentRollbackService } from '../payment-rollback-service';
import type { WayOn } from '../way-on';
import { handOver } from './hand-over';
import { PaymentState } from './payment-state';

/** Leads to the page of a payment gateway, such as a phone wallet, and takes back the order when that has failed. */
@Component({
  selector: 'apm-redirector',
  imports: [PaymentState],
  template: `<kav-payment-state text="cart.summary-page.apm-redirector-text" [markup]="markup()" />`,
})
export class GatewayRedirect {
  private readonly document = inject(DOCUMENT);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly orderCreationService = inject(OrderCreationService);
  private readonly rollback = inject(PaymentRollbackService);
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly uncover = coverPage();

  protected readonly markup = signal('');

  constructor() {
    const orderNumber = this.route.snapshot.paramMap.get('orderNumber') ?? '';
    this.route.queryParamMap
      .pipe(
        map((parameters) => Boolean(parameters.get('error_code'))),
        distinctUntilChanged(),
        takeUntilDestroyed(),
      )
      .subscribe((hasFailed) => void this.goOn(orderNumber, hasFailed));
  }

  private async goOn(orderNumber: string, hasFailed: boolean): Promise<void> {
    const way = await this.findWay(orderNumber, hasFailed);
    if (way) await this.router.navigate(way.page, way.extras);
  }

  private findWay(orderNumber: string, hasFailed: boolean): Promise<WayOn | null> {
    if (hasFailed) {
      localStorage.removeItem(StorageKey.lastUsedPaymentMethod);
      return this.rollback.takeBack(orderNumber);
    }
    if (this.router.url.includes('/process-apm')) return this.start(orderNumber);
    return Promise.resolve({ page: ['/thank-you', orderNumber, 'payment-failed'] });
  }

  /** Nothing once the gateway's page is on its way. */
  private async start(orderNumber: string): Promise<WayOn | null> {
    const method = lastUsedMethod();
    const order = await firstValueFrom(this.kavApiOrdersService.getOrderNow(orderNumber)).catch(() => null);
    if (order && isPaid(order)) return { page: ['/thank-you', orderNumber] };
    // The choice is gone after a sign-out, or was changed in another tab.
    if (!method || isCard(method)) return { page: ['/retry-payment', orderNumber] };
    const hasLeft = order !== null && (await this.leaveFor(method, orderNumber).catch(() => false));
    this.orderCreationService.paymentFailedErrorFlag.next(!hasLeft);
    return hasLeft ? null : this.rollback.takeBack(orderNumber);
  }

  private async leaveFor({ id, gatewayName }: PaymentMethod, orderNumber: string): Promise<boolean> {
    const result = await firstValueFrom(
      this.kavApiOrdersService.processOrderPayment({
        orderNumber,
        paymentGatewayId: id,
        paymentGatewayName: gatewayName,
        selectedPaymentCode: PaymentCode.Gateway,
      }),
    );
    const markup = result.isSuccess ? handOver(result, this.document) : null;
    if (markup) this.uncover();
    this.markup.set(markup ?? '');
    return markup !== null;
  }
}
