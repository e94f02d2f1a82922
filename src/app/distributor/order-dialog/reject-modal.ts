/*
 * Lets the distributor pick a reason and rejects an order with it. The picked text lands in the
 * `reason` signal, which decides whether the foot still reports something missing, and `reject`
 * turns it into what is sent. The request runs through `UnansweredOrders`, which also bars the
 * main button while it holds the order, and `StepNews` tells the result. Cancel closes the dialog
 * directly; a rejection closes it only through the action that follows an answer.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { FeaturesService } from '#app/core/features/features-service';
import { injectTexts } from '#app/core/language/texts';
import { ReasonPick, UnansweredOrders, withCode, withoutCommas } from '#app/order-details/index';
import { type ModalAction, ModalFoot } from '#app/ui/modals/foot/modal-foot';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { OrderSteps } from './order-steps';
import { PaidNote } from './paid-note';
import { closeWhenAnswered, StepNews } from './step-news';

const texts = 'shared.modals.distributor-order-reject.';
/**
 * 'other' has to stay last, because `other` below takes the last text of the list for it. Each
 * name is also the end of two translation keys: 'not-available' gives `reasons.not-available` and
 * `reasonCodes.not-available`.
 */
const names = ['credit-issues', 'not-available', 'request-to-cancel', 'other'] as const;

/** Turns a new order down, and says why. */
@Component({
  selector: 'kav-distributor-order-reject-modal',
  imports: [ModalFoot, PaidNote, ReasonPick, TranslatePipe],
  template: `
    <div class="modal__head">
      <h2 class="modal__title">{{ texts + 'title' | translate }}</h2>
    </div>
    <div class="modal__content stack">
      <kav-paid-note [order]="order()" />
      <kav-reason-pick
        [orderId]="order().id"
        [other]="other()"
        [reasons]="listed()"
        [texts]="texts"
        [(given)]="reason"
      />
    </div>
    <kav-modal-foot
      pageName="Order Rejection Modal"
      [actions]="actions()"
      [missing]="reason() ? null : 'order-details.reason-first'"
    />
  `,
})
export class RejectModal {
  private readonly hasCodes = inject(FeaturesService).EnableZADIntegration;
  private readonly modalService = inject(ModalService);
  private readonly news = inject(StepNews);
  private readonly steps = inject(OrderSteps);
  private readonly textOf = injectTexts();
  protected readonly unanswered = inject(UnansweredOrders);

  readonly order = input.required<Order>();

  protected readonly texts = texts;
  private readonly reasons = computed(() =>
    names.map((name) => ({
      text: this.textOf(`${texts}reasons.${name}`),
      code: this.textOf(`${texts}reasonCodes.${name}`),
    })),
  );
  protected readonly listed = computed(() => this.reasons().map(({ text }) => text));
  protected readonly other = computed(() => this.listed().at(-1) ?? '');
  /**
   * Empty until a reason is given; for so long the foot gets 'order-details.reason-first' as what
   * is missing.
   */
  protected readonly reason = signal('');
  protected readonly actions = computed((): ModalAction[] => [
    { caption: `${texts}buttons.cancel`, look: 'other', run: () => this.close() },
    {
      caption: `${texts}buttons.reject`,
      look: 'main',
      isBarred: this.unanswered.has(this.order()),
      run: () => void this.reject(),
    },
  ]);

  constructor() {
    // Runs in the constructor because the helper injects services and ends its subscription with
    // this component.
    closeWhenAnswered(ModalId.distributorOrderReject, this.order);
  }

  protected close(): void {
    this.modalService.toggleModal(ModalId.distributorOrderReject, false);
  }

  protected async reject(): Promise<void> {
    const reason = this.reason();
    const otherCode = this.textOf(`${texts}reasonCodes.other`);
    // The feature flag chooses the form of the reason. With codes, the pairs of text and code go
    // along, and the code of 'other' besides; without them only the text is sent, passed through
    // `withoutCommas`.
    const sent = this.hasCodes ? withCode(reason, this.reasons(), otherCode) : withoutCommas(reason);
    const order = this.order();
    await this.news.tell(order, this.unanswered.send(order, this.steps.reject(order, sent)), 'rejected');
  }
}
