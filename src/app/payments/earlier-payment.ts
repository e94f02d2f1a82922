import { computed, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import { StorageKey } from '#app/core/config/storage-key';
import { writeLocal } from '#app/core/dates/date-reading';
import { onOwnClock } from '#app/core/dates/server-clock';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { UnfinishedSteps } from '#app/core/session/unfinished-steps';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { PaymentRights } from '#app/order-history/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { isUnheard, longestWait, wayToAwaited } from './awaited-payments';
import { isOf, orderReturn } from './returning-order';

/**
 * An attempt that was left half-way stands in the way of the next. It may also be open in another window, or on a
 * colleague's phone, so it ends only when the customer says so.
 */
@Service()
export class EarlierPayment {
  private readonly alertService = inject(AlertService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly modalService = inject(ModalService);
  private readonly paymentRights = inject(PaymentRights);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);
  private readonly steps = inject(UnfinishedSteps);
  private readonly translateService = inject(TranslateService);

  /** Some stores end no payment, and then it has to end by itself. */
  readonly mayEnd = computed(() => this.settings()?.allowUnfinishedPaymentsProcessing ?? false);

  /** An earlier payment may still take the customer's money. */
  isOpen(order: Order): boolean {
    return this.paymentRights.of(order).asksFirst || isUnheard(order);
  }

  /** The customer wants to begin anew all the same, in this tab, or has never seen the page of the last one. */
  isPassed({ number }: Order): boolean {
    return sessionStorage.getItem(StorageKey.startedPayment) === number;
  }

  /** Whether the next one may begin. If not, it is the customer's wish, or he has read why. */
  async mayPass(order: Order): Promise<boolean> {
    if (!this.isOpen(order)) return true;
    if (this.endOf(order)) {
      this.tellOpen(order, false);
      return false;
    }
    const { isUnderWay } = this.paymentRights.of(order);
    const mayBeCharged = isUnderWay || isUnheard(order) || !this.mayEnd();
    const answer = await this.modalService.ask(ModalId.orderHasUnfinishedPayments, { mayBeCharged });
    return answer?.isAgreed ?? false;
  }

  /** False when it could not be ended, and the customer has been told, or when another tab has gone on with it. */
  async pass(order: Order): Promise<boolean> {
    const { number } = order;
    if (wayToAwaited(number)) return false;
    // Whoever pays an order keeps it, also where he had given it up before.
    if (!(await firstValueFrom(this.steps.withdraw(orderReturn, isOf(number))))) {
      this.alertService.say('error', 'payments.not-taken-back');
      return false;
    }
    if (!this.isOpen(order)) return true;
    if (order.hasUnfinishedPayments && this.mayEnd()) {
      const ended = this.kavApiOrdersService.cancelUnfinishedPayments(number);
      const hasEnded = await firstValueFrom(ended.pipe(tellFailure(this.alertService))).then(
        () => true,
        () => false,
      );
      if (!hasEnded) return false;
    }
    sessionStorage.setItem(StorageKey.startedPayment, number);
    return true;
  }

  /** Says that a payment is still open: on the next page too, where the customer is led away. */
  tellOpen(order: Order, isLedAway: boolean): void {
    const end = this.endOf(order);
    const key = end ? 'payments.open-until' : 'payments.still-open';
    const values = { number: order.number, time: writeLocal(end, 'HH:mm') };
    this.alertService.error(this.translateService.instant(key, values) as string, isLedAway);
  }

  /** Until then the customer has to wait. Nothing where he may begin anew. */
  private endOf({ payments = [] }: Order): Date | null {
    const open = payments.findLast(({ status }) => status === 'New' || status === 'Pending');
    const end = new Date(onOwnClock(open?.paymentAttemptDate) + longestWait);
    return !this.mayEnd() && end.getTime() > Date.now() ? end : null;
  }
}
