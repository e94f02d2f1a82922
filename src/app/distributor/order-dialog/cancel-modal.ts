/*
 * Lets the distributor pick reasons, joins them into one text and sends the cancellation. The
 * reasons come from the server in sets per language, and the current language selects the set to
 * list. Sending goes through `unanswered`, which also tells the template whether this order still
 * waits, and the outcome is reported by `news`. The dialog is not closed by the sending itself:
 * that is left to the watch set up in the constructor.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { FeaturesService } from '#app/core/features/features-service';
import { injectTexts } from '#app/core/language/texts';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';
import {
  type GivenReasons,
  ReasonChoice,
  reasonsIn,
  UnansweredOrders,
  withCode,
} from '#app/order-details/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { OrderSteps } from './order-steps';
import { PaidNote } from './paid-note';
import { closeWhenAnswered, StepNews } from './step-news';

/** Takes back an order that the distributor has confirmed, or already sent on its way. */
@Component({
  selector: 'kav-theme-distributor-reject-list-modal',
  imports: [PaidNote, ReasonChoice, TranslatePipe],
  template: `
    <kav-reason-choice
      confirm="reject-button"
      texts="distributor.cancel-order."
      [isWaiting]="unanswered.has(order())"
      [orderId]="order().id"
      [reasons]="listed()"
      (back)="close()"
      (given)="cancel($event)"
    >
      <p>{{ 'distributor.cancel-order.title-text' | translate }}</p>
      <kav-paid-note [order]="order()" />
    </kav-reason-choice>
  `,
})
export class CancelModal {
  private readonly hasCodes = inject(FeaturesService).EnableZADIntegration;
  private readonly modalService = inject(ModalService);
  private readonly news = inject(StepNews);
  private readonly steps = inject(OrderSteps);
  private readonly textOf = injectTexts();
  private readonly language = inject(Store).selectSignal(selectCurrentLanguageCode);
  /**
   * Empty until the reasons arrive, so the dialog can open before that.
   */
  private readonly sets = toSignal(this.steps.getCancellationReasons(), { initialValue: [] });
  protected readonly unanswered = inject(UnansweredOrders);

  readonly order = input.required<Order>();

  /**
   * Kept with more than the text, because `cancel` needs the whole entries to find the codes.
   */
  private readonly reasons = computed(() => reasonsIn(this.sets(), this.language()));
  protected readonly listed = computed(() => this.reasons().map(({ text }) => text));

  constructor() {
    // Passes the signal and not its value, as a required input cannot be read yet in the
    // constructor.
    closeWhenAnswered(ModalId.distributorOrderRejectList, this.order);
  }

  protected close(): void {
    this.modalService.toggleModal(ModalId.distributorOrderRejectList, false);
  }

  protected async cancel({ listed, other }: GivenReasons): Promise<void> {
    const otherCode = this.textOf('shared.modals.distributor-order-reject.reasonCodes.other');
    // An empty own reason is filtered out, or the text would end in a stray bar. Reasons A and B
    // with nothing typed give `A|B`. Where codes are in use, a text goes through `withCode` first,
    // and the label for other reasons is handed along for what the list does not hold.
    const reason = [...listed, other]
      .filter(Boolean)
      .map((text) => (this.hasCodes ? withCode(text, this.reasons(), otherCode) : text))
      .join('|');
    // Read once, so the order that is sent and the order that is reported are the same even if the
    // input changes meanwhile.
    const order = this.order();
    await this.news.tell(order, this.unanswered.send(order, this.steps.cancel(order, reason)), 'cancelled');
  }
}
