import { HttpErrorResponse } from '@angular/common/http';
import { Component, DOCUMENT, inject, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { ProcessOrderPaymentResult } from '#app/api/orders/requests';
import type { Order } from '#app/api/orders/types';
import { FeaturesService } from '#app/core/features/features-service';
import { coverPage } from '#app/core/loader/cover-page';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { isPaid, PaymentRollbackService } from '../payment-rollback-service';
import type { PaymentStart } from '../payment-start';
import { handOver } from './hand-over';
import { PaymentState } from './payment-state';

const texts = 'shared.order-list.payment-process.';
const explained = [401, 404];

/** Starts the payment of an order and leaves for the provider's page. */
@Component({
  selector: 'app-payment-process',
  imports: [PaymentState],
  template: `<kav-payment-state text="payments.leaving" [error]="error()" [markup]="markup()" />`,
})
export class PaymentProcess {
  private readonly document = inject(DOCUMENT);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly paysAllAtOnce = inject(FeaturesService).DoderIvizeCheckout;
  private readonly rollback = inject(PaymentRollbackService);
  private readonly router = inject(Router);
  private readonly storeService = inject(StoreService);
  private readonly uncover = coverPage();
  private readonly parameters = inject(ActivatedRoute).snapshot.paramMap;
  private readonly start = this.router.currentNavigation()?.extras.info as PaymentStart | undefined;

  protected readonly error = signal<string | null>(null);
  protected readonly markup = signal('');

  constructor() {
    const started = this.paysAllAtOnce
      ? firstValueFrom(this.kavApiOrdersService.processOrdersPayment())
      : this.startForOrder(this.parameters.get('orderNumber') ?? '');
    started.then(
      (result) => result && this.leave(result),
      (error: unknown) => this.fail(error),
    );
  }

  /** Nothing when the user goes elsewhere, since this order is not to be paid. */
  private async startForOrder(orderNumber: string): Promise<ProcessOrderPaymentResult | null> {
    const order = await firstValueFrom(this.kavApiOrdersService.getOrderNow(orderNumber));
    const amount = this.parameters.get('amount');
    if (amount === null ? isPaid(order) : order.isPaid) {
      await this.router.navigate(['/thank-you', order.number]);
      return null;
    }
    if (order.hasUnfinishedPayments) return this.endUnfinished(order);
    return firstValueFrom(
      this.kavApiOrdersService.processOrderPayment({
        ...this.start,
        orderNumber,
        ...(amount !== null && { amount: Number(amount) }),
      }),
    );
  }

  /** So it is when the user comes back from the provider without having paid. */
  private async endUnfinished(order: Order): Promise<ProcessOrderPaymentResult | null> {
    const settings = this.storeService.getSelector(selectStoreSettings);
    if (!settings?.allowUnfinishedPaymentsProcessing) return { isSuccess: false };
    const { page, extras } = await this.rollback.rollBackOrder(order);
    await this.router.navigate(page, extras);
    return null;
  }

  private leave(result: ProcessOrderPaymentResult): void {
    const markup = result.isSuccess ? handOver(result, this.document) : null;
    if (markup === null) this.fail();
    else this.markup.set(markup);
    // The glass stays until the provider's page is there.
    if (markup) this.uncover();
  }

  private fail(error?: unknown): void {
    const status =
      error instanceof HttpErrorResponse && explained.includes(error.status) ? error.status : 400;
    this.error.set(`${texts}${status}-error-text`);
    this.uncover();
  }
}
