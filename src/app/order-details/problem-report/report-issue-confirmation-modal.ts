import { Component, DestroyRef, inject, input } from '@angular/core';
import type { ReportOrderIssueRequest } from '#app/api/orders/requests';
import type { Order } from '#app/api/orders/types';
import { AlertService } from '#app/core/messages/alert-service';
import { injectOrderName } from '#app/order-history/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';
import { UnansweredOrders } from '../edit/unanswered-orders';
import { OrderAnswers } from '../order-answers';

/** Asks once more before a report about the products of an order goes out. */
@Component({
  selector: 'kav-report-issue-confirmation-modal',
  imports: [Question],
  template: `
    <kav-question
      cancel="order-details.report.not-yet"
      confirm="order-details.report.send"
      text="shared.modals.order.confirmation-text"
      title="shared.modals.order.report-issue"
      (answered)="answer($event)"
    />
  `,
})
export class ReportIssueConfirmationModal {
  private readonly alertService = inject(AlertService);
  private readonly answers = inject(OrderAnswers);
  private readonly destroyRef = inject(DestroyRef);
  private readonly modalService = inject(ModalService);
  private readonly nameOf = injectOrderName();
  private readonly unanswered = inject(UnansweredOrders);

  readonly order = input.required<Order>();
  /** One for each line; those without a word stay here. */
  readonly issues = input.required<ReportOrderIssueRequest['productIssues']>();

  protected async answer(isAgreed: boolean): Promise<void> {
    if (!isAgreed) return this.close();
    const productIssues = this.issues().filter(({ Issue, Reason }) => Issue || Reason);
    if (!productIssues.length) return;
    const report = this.answers.reportIssues({ orderId: this.order().id, productIssues });
    if (!(await this.unanswered.send(this.order(), report))) return;
    if (this.destroyRef.destroyed) {
      // Whoever has gone on with something else meanwhile stays there.
      const text = 'shared.modals.order.issue-reported';
      return this.alertService.say('success', text, { about: this.nameOf(this.order()) });
    }
    this.close();
    this.modalService.toggleModal(ModalId.reportIssueThanks, true);
  }

  private close(): void {
    this.modalService.toggleModal(ModalId.reportIssueConfirmation, false);
  }
}
