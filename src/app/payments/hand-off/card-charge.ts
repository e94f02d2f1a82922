import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, defer, firstValueFrom, of, switchMap, takeUntil, timeout } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { LoaderService } from '#app/core/loader/loader-service';
import { signedOut } from '#app/core/session/signed-in';
import { UnfinishedSteps } from '#app/core/session/unfinished-steps';
import { withBrowserLock } from '#app/core/storage/browser-lock';
import { awaitPayment, forgetPayment, wayToAwaited } from '../awaited-payments';
import { PayableAmount } from '../payable-amount';
import { PaymentCode } from '../payment-methods';
import { isOf, orderReturn } from '../returning-order';
import { CardProvider } from './card-provider';
import { CardReports } from './card-reports';

/** Some banks let customers confirm on their phone first. Others never answer. */
const longestCharge = 5 * 60_000;

/** Reserves the amount of an order on the customer's card. */
@Service()
export class CardCharge {
  private readonly cardProvider = inject(CardProvider);
  private readonly cardReports = inject(CardReports);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly loaderService = inject(LoaderService);
  private readonly payable = inject(PayableAmount);
  private readonly signedOut$ = signedOut();
  private readonly steps = inject(UnfinishedSteps);
  private readonly user = inject(Store).selectSignal(selectAuthUser);

  /**
   * Whatever goes wrong on the way to the card, the answer is that the order is not paid. There is none while nobody
   * knows whether the card was charged, while another tab charges it, nor once the customer has signed out: the next
   * user neither waits for it nor pays.
   */
  async charge(order: Order, orderNumber: string, part?: number): Promise<boolean | null> {
    this.loaderService.setLoadingText('payments.charging');
    const charge = defer(() => this.openInvoice(order, orderNumber, part)).pipe(
      switchMap((invoiceId) => {
        if (invoiceId === undefined) return of(false);
        const authorization = defer(() => this.authorize(invoiceId, order, orderNumber)).pipe(
          timeout({ first: longestCharge, with: () => of(null) }),
        );
        // Two tabs may be pressed at the same moment.
        return withBrowserLock(`kav-charge-${orderNumber}`, authorization);
      }),
      catchError(() => of(false)),
      takeUntil(this.signedOut$),
    );
    try {
      return await firstValueFrom(this.loaderService.covered(charge), { defaultValue: null });
    } finally {
      this.loaderService.clearLoadingText();
    }
  }

  private async openInvoice(
    order: Order,
    orderNumber: string,
    part: number | null = null,
  ): Promise<string | undefined> {
    if (!this.payable.covers(order, part)) return undefined;
    await this.cardProvider.load();
    const amount = this.payable.asked(order, part);
    const request = { orderNumber, selectedPaymentCode: PaymentCode.Card, ...amount };
    const { isSuccess, outerId } = await firstValueFrom(
      this.kavApiOrdersService.processOrderPayment(request),
    );
    return isSuccess ? outerId : undefined;
  }

  /** The charge runs to its end, also when nobody waits for it any more: the customer may have paid. */
  private async authorize(invoiceId: string, order: Order, orderNumber: string): Promise<boolean | null> {
    // Another tab was faster with its invoice, or takes the order back.
    if (wayToAwaited(orderNumber) || this.steps.has(orderReturn, isOf(orderNumber))) return null;
    const userId = this.user()?.id;
    const { id } = order;
    awaitPayment(order, orderNumber);
    this.cardReports.forget(id);
    const outcome = await this.cardProvider.authorize(invoiceId);
    if (outcome === 'unknown') return null;
    const isAuthorized = outcome === 'authorized';
    if (!isAuthorized) forgetPayment(orderNumber);
    const status = isAuthorized ? 'PreAuthorized' : 'PreAuthorizedFailed';
    this.cardReports.send({ id, orderNumber, status, userId });
    return isAuthorized;
  }
}
