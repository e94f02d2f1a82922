/*
 * Cancels an order, but only after reading it anew and finding it as the customer has seen it. The
 * main button runs cancelOrder, which sends cancelAsSeen through UnansweredOrders and then marks
 * the order as cancelled or tells the refusal. With an answer the dialog closes and may lead on to
 * another page; without one it stays open for a new decision. The input order stays what the
 * caller gave, while current follows the latest reading.
 */
import { LiveAnnouncer } from '@angular/cdk/a11y';
import { Component, computed, DestroyRef, inject, input, linkedSignal, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { ignoreElements, type Observable, of, switchMap, timer } from 'rxjs';
import type { OrderCancellation } from '#app/api/orders/requests';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { AlertService } from '#app/core/messages/alert-service';
import { isServerCode } from '#app/core/messages/server-code';
import {
  CancellationRights,
  injectOrderName,
  isChangedOrPaid,
  OrderService,
  updateOrder,
} from '#app/order-history/index';
import { isAwaited } from '#app/payments/index';
import { type ModalAction, ModalFoot } from '#app/ui/modals/foot/modal-foot';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { readingTime } from '#app/ui/reading-time';
import { UnansweredOrders } from '../edit/unanswered-orders';
import { OrderDetailsService } from '../order-details-service';
import { ReasonPick } from '../reasons/reason-pick';
import { injectMoney, MoneyBack } from './money-back';
import { RejectionReasons, withoutCommas } from './rejection-reasons';

/**
 * Compared word for word with the errors of the answer. If the wording differed, it would be shown
 * to the customer like any other reason, unless isServerCode recognises it.
 */
const refusedByStatus = 'Order delivery cannot be confirmed in current order status';
const isCancelled = 'order-details.thank-you.cancelled-title';
/**
 * Ends of translation keys, used only where the distributor's reasons have no codes.
 */
const ownReasons = ['change-of-mind', 'mistakenly-ordered', 'wrong-address', 'other'];

/** Takes an order back, and asks why where the distributor wants to know. */
@Component({
  selector: 'kav-order-cancel-modal',
  imports: [ModalFoot, MoneyBack, ReasonPick, TranslatePipe],
  templateUrl: './order-cancel-modal.html',
})
export class OrderCancelModal {
  private readonly alertService = inject(AlertService);
  private readonly announcer = inject(LiveAnnouncer);
  private readonly cancellationRights = inject(CancellationRights);
  private readonly destroyRef = inject(DestroyRef);
  private readonly modalService = inject(ModalService);
  private readonly moneyOf = injectMoney();
  private readonly nameOf = injectOrderName();
  private readonly orderDetailsService = inject(OrderDetailsService);
  private readonly orderService = inject(OrderService);
  private readonly router = inject(Router);
  private readonly rejectionReasons = inject(RejectionReasons);
  private readonly store = inject(Store);
  private readonly translateService = inject(TranslateService);
  private readonly unanswered = inject(UnansweredOrders);
  private readonly leadsBack = injectCountryRules().returnsToListAfterCancel;

  readonly order = input.required<Order>();
  readonly orderNumber = input<string>();
  readonly asksWhy = input.required<boolean>();

  /** Somebody else may have changed or paid the order since the screen has read it. */
  protected readonly current = linkedSignal(() => this.order());
  /**
   * Compares the latest reading with the one before it, not with the input. A second press
   * therefore measures against what the first has brought.
   */
  protected readonly isChanged = signal(false);

  protected readonly other = this.text('reasons.other');
  protected readonly reasons = computed(() =>
    this.rejectionReasons.hasCodes
      ? this.rejectionReasons.texts()
      : ownReasons.map((reason) => this.text(`reasons.${reason}`)),
  );
  protected readonly reason = signal('');
  /**
   * True from the start where no reason is asked for, otherwise as soon as the reason is not
   * empty.
   */
  protected readonly hasReason = computed(() => !this.asksWhy() || Boolean(this.reason()));
  /**
   * The first action closes without an answer, which tells the opener that nothing was sent.
   */
  protected readonly actions = computed((): ModalAction[] => [
    { caption: 'shared.modals.order-cancel.buttons.cancel', look: 'other', run: () => this.close() },
    {
      caption: 'shared.modals.order-cancel.buttons.reject',
      look: 'main',
      isBarred: this.unanswered.has(this.order()),
      className: 'pop-up-cancel-confirmation',
      run: () => void this.cancelOrder(),
    },
  ]);

  constructor() {
    // Only reasons with codes come from the store; load itself does nothing if they are already
    // there.
    if (this.rejectionReasons.hasCodes) this.rejectionReasons.load();
  }

  /**
   * The same component is opened under two ids, and asksWhy tells which. The wrong id would leave
   * this dialog open.
   */
  private close(answer?: OrderCancellation): void {
    const id = this.asksWhy() ? ModalId.orderCancelModal : ModalId.cancelOrderConfirmation;
    this.modalService.toggleModal(id, false, answer);
  }

  private async cancelOrder(): Promise<void> {
    const reason = this.asksWhy() ? this.sentReason() : undefined;
    const answer = await this.unanswered.send(this.order(), this.cancelAsSeen(reason));
    // The order turned out to be different, so the dialog stays open and the next press starts
    // from the new reading.
    if (!answer) return;
    if (answer.succeeded) this.orderDetailsService.markCancelled(this.order(), reason);
    else this.showRefusal(answer.errors ?? []);
    // The answer may arrive after the dialog has gone. Closing and navigating would then disturb
    // another screen, so only a success is still reported; a refusal has been told just above.
    if (!this.destroyRef.destroyed) return this.leave(answer);
    // Whoever has gone on with something else meanwhile stays there.
    if (answer.succeeded) this.alertService.say('success', isCancelled, { about: this.nameOf(this.order()) });
  }

  /** No answer comes where the customer learns only now what has become of the order, and decides anew. */
  private cancelAsSeen(reason?: string): Observable<OrderCancellation> {
    const seen = this.current();
    // moneyOf builds a new array at each call, so the two results are compared as text; comparing
    // the arrays themselves would find a difference every time.
    const money = JSON.stringify(this.moneyOf(seen));
    return this.orderService.getOrderNow(seen.number).pipe(
      switchMap((order) => {
        // An earlier press may have done it, and nobody heard of it.
        if (order.status === OrderStatus.Cancelled) return of({ succeeded: true });
        // Set before the checks below, so that current holds the new state even when the order can
        // no longer be cancelled.
        this.current.set(order);
        this.isChanged.set(isChangedOrPaid(order, seen));
        const moment = { isTimeUp: false, isPaymentAwaited: isAwaited(order) };
        // The right is asked for as though the time were not up. Without it no cancellation is
        // sent, and the failure carries no errors, which showRefusal treats as an order that has
        // moved on.
        if (!this.cancellationRights.includes(order, moment)) return of({ succeeded: false });
        // The request goes out only if neither the order nor the texts about its money differ from
        // what was seen at the press.
        if (!this.isChanged() && JSON.stringify(this.moneyOf(order)) === money)
          return this.orderService.cancelOrder(order, reason);
        this.store.dispatch(updateOrder(order));
        // Stays open for readingTime and then completes without a value, since ignoreElements
        // drops the timer's tick. That is how cancelOrder comes to have no answer.
        return timer(readingTime).pipe(ignoreElements());
      }),
    );
  }

  /** Leads on from the dialog, and answers what the server has said. */
  private leave(answer: OrderCancellation): void {
    this.close(answer);
    const number = this.orderNumber();
    // A refusal leaves the order's own dialog open beneath.
    if (answer.succeeded) {
      this.modalService.toggleModal(ModalId.order, false);
      this.announce();
    }
    // With a number, success leads to that order's page and a refusal leads nowhere. Without one,
    // only the dialog that asks why leads to the list: after success, or after a refusal where the
    // country's rules say so.
    if (answer.succeeded && number) void this.router.navigate(['/orders', number]);
    else if (!number && this.asksWhy() && (answer.succeeded || this.leadsBack)) this.leadToList();
  }

  /** Whoever looks finds it in the list, from which a message would push the order away. */
  private announce(): void {
    const value = this.translateService.instant(isCancelled) as string;
    const news = { label: this.nameOf(this.order()), value };
    void this.announcer.announce(this.translateService.instant('ui.labelled', news) as string);
  }

  /** Whoever comes from the list keeps his place in it. */
  private leadToList(): void {
    // On '/orders/12' or '/pay-on-delivery-orders?page=2' nothing happens, while '/cart' leads to
    // '/orders'.
    if (!/^\/(pay-on-delivery-)?orders\b/.test(this.router.url)) void this.router.navigateByUrl('/orders');
  }

  /**
   * Server codes are dropped and the rest is joined: 'Too late' and 'Driver gone' become 'Too
   * late. Driver gone.' If nothing is left, or the status was the cause, the text says that the
   * order has changed, or is left out if no change was seen.
   */
  private showRefusal(errors: string[]): void {
    const reasons = errors.filter((error) => !isServerCode(error));
    const hasMovedOn = errors.includes(refusedByStatus) || !reasons.length;
    const movedOn = this.isChanged() ? 'order-history.changed-since-read' : undefined;
    this.orderDetailsService.tellMovedOn(
      this.order(),
      'shared.modals.cancel-order-confirmation.notification.title',
      hasMovedOn ? movedOn : `${reasons.join('. ')}.`,
    );
  }

  /**
   * With codes, write appends the code after a comma. Without them only the commas are replaced,
   * so 'Late, warm' becomes 'Late  warm' with two spaces.
   */
  private sentReason(): string {
    return this.rejectionReasons.hasCodes
      ? this.rejectionReasons.write(this.reason())
      : withoutCommas(this.reason());
  }

  private text(key: string): string {
    return this.translateService.instant(`shared.modals.order-cancel.${key}`) as string;
  }
}
