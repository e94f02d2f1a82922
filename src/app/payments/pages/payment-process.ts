/*
 * Starts a payment as soon as the page is built, then leaves for the provider, moves on within the
 * shop or shows an error. The constructor passes the starter's answer to `goOn` and a failed start
 * to `fail`, and these two write the signals that the template shows. The cover laid over the page
 * at construction is lifted for an error or for markup that has to be seen.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, DestroyRef, DOCUMENT, inject, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { coverPage } from '#app/core/loader/cover-page';
import type { PaymentStart } from '../payment-start';
import { handOver } from './hand-over';
import { PaymentStarter, StartedPayment } from './payment-starter';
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
  private readonly destroyRef = inject(DestroyRef);
  private readonly document = inject(DOCUMENT);
  private readonly router = inject(Router);
  private readonly uncover = coverPage();

  protected readonly error = signal<string | null>(null);
  protected readonly markup = signal('');

  constructor() {
    const paysAllAtOnce = inject(FeaturesService).DoderIvizeCheckout;
    const { paramMap } = inject(ActivatedRoute).snapshot;
    const orderNumber = paramMap.get('orderNumber') ?? '';
    const starter = inject(PaymentStarter);
    // The first page of a visit is built when its navigation is over.
    const navigation = this.router.currentNavigation() ?? this.router.lastSuccessfulNavigation();
    const how = navigation?.extras.info as PaymentStart | undefined;
    const started = paysAllAtOnce
      ? starter.startAll()
      : starter.start(orderNumber, paramMap.get('amount'), how);
    // As the second argument, `fail` hears of a rejected start but not of an error thrown in
    // `goOn`.
    started.then(
      (payment) => this.goOn(payment, paysAllAtOnce ? null : orderNumber),
      (error: unknown) => this.fail(error),
    );
  }

  private goOn(payment: StartedPayment, orderNumber: string | null): void {
    // Whoever has signed out or gone back meanwhile is not led away, and neither is the next user.
    if (this.destroyRef.destroyed) return;
    // Comes after the check above: a page that was left early keeps the entry, and the next start
    // can still find it.
    sessionStorage.removeItem(StorageKey.startedPayment);
    if ('page' in payment) {
      void this.router.navigate(payment.page, { ...payment.extras, replaceUrl: true });
      return;
    }
    // Null from the hand-over counts as a failure like a refusal, whereas an empty text is no
    // error.
    const markup = payment.isSuccess ? handOver(payment, this.document, orderNumber) : null;
    if (markup === null) this.fail();
    else this.markup.set(markup);
    // The glass stays until the provider's page is there.
    if (markup) this.uncover();
  }

  private fail(error?: unknown): void {
    // A 404 keeps its own text; a 500, or a refusal without any error, gets the one for 400.
    const status =
      error instanceof HttpErrorResponse && explained.includes(error.status) ? error.status : 400;
    this.error.set(`${texts}${status}-error-text`);
    this.uncover();
  }
}
