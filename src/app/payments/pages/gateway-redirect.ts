import { Location } from '@angular/common';
import { Component, DestroyRef, DOCUMENT, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { distinctUntilChanged, map } from 'rxjs';
import type { ProcessOrderPaymentResult } from '#app/api/orders/requests';
import { StorageKey } from '#app/core/config/storage-key';
import { coverPage } from '#app/core/loader/cover-page';
import { PaymentOutcome } from '../payment-outcome';
import { PaymentRollbackService } from '../payment-rollback-service';
import type { WayOn } from '../way-on';
import { handOver } from './hand-over';
import { PaymentStarter } from './payment-starter';
import { PaymentState } from './payment-state';

/** Leads to the page of a payment gateway, such as a phone wallet, and decides about the order when that has failed. */
@Component({
  selector: 'apm-redirector',
  imports: [PaymentState],
  template: `<kav-payment-state text="cart.summary-page.apm-redirector-text" [markup]="markup()" />`,
})
export class GatewayRedirect {
  private readonly destroyRef = inject(DestroyRef);
  private readonly document = inject(DOCUMENT);
  private readonly outcome = inject(PaymentOutcome);
  /** Of the order, where not all of it is paid now. The browser keeps it over a reload. */
  private readonly part = (inject(Location).getState() as { part?: number } | null)?.part ?? null;
  private readonly rollback = inject(PaymentRollbackService);
  private readonly router = inject(Router);
  private readonly starter = inject(PaymentStarter);
  private readonly uncover = coverPage();

  protected readonly markup = signal('');

  constructor() {
    const route = inject(ActivatedRoute);
    const orderNumber = route.snapshot.paramMap.get('orderNumber') ?? '';
    route.queryParamMap
      .pipe(
        map((parameters) => Boolean(parameters.get('error_code'))),
        distinctUntilChanged(),
        takeUntilDestroyed(),
      )
      .subscribe((hasFailed) => void this.goOn(orderNumber, hasFailed));
  }

  private async goOn(orderNumber: string, hasFailed: boolean): Promise<void> {
    const way = await this.findWay(orderNumber, hasFailed);
    if (way && !this.destroyRef.destroyed)
      await this.router.navigate(way.page, { ...way.extras, replaceUrl: true });
  }

  private findWay(orderNumber: string, hasFailed: boolean): Promise<WayOn | null> {
    if (hasFailed) {
      localStorage.removeItem(StorageKey.lastUsedPaymentMethod);
      return this.rollback.giveUp(orderNumber);
    }
    if (this.router.url.includes('/process-apm')) return this.start(orderNumber);
    return Promise.resolve({ page: ['/thank-you', orderNumber, 'payment-failed'] });
  }

  /** Nothing once the gateway's page is on its way. */
  private async start(orderNumber: string): Promise<WayOn | null> {
    const payment = await this.starter
      .startAtGateway(orderNumber, this.part)
      .catch((): ProcessOrderPaymentResult => ({ isSuccess: false }));
    if ('page' in payment) return payment;
    // Whoever has signed out or gone back meanwhile is not led away, and neither is the next user.
    if (this.destroyRef.destroyed) return null;
    // The address is for gateways that need no more than that.
    const { htmlForm, isSuccess } = payment;
    const start = htmlForm ? { isSuccess, htmlForm } : payment;
    const markup = isSuccess ? handOver(start, this.document, orderNumber) : null;
    if (markup) this.uncover();
    this.markup.set(markup ?? '');
    this.outcome.tell(markup === null);
    return markup === null ? this.rollback.giveUp(orderNumber) : null;
  }
}
