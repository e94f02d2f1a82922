import { inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormArray, FormControl, FormGroup } from '@angular/forms';
import { map } from 'rxjs';
import type { Order, OrderLineItem } from '#app/api/orders/types';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { OrderAnswers } from '../order-answers';

const control = (value = '') => new FormControl(value, { nonNullable: true });
const issueOf = ({ productId }: OrderLineItem) =>
  new FormGroup({ ProductId: control(productId), Reason: control(), Issue: control() });

/** What the customer writes about the products of an order until the report is sent. */
@Injectable()
export class IssueDraft {
  private readonly modalService = inject(ModalService);
  private readonly on = signal(false);
  /** The id of the order. */
  private sentOf?: string;

  readonly isOn = this.on.asReadonly();
  /** One for each line, in the order of the list. */
  readonly forms = new FormArray<ReturnType<typeof issueOf>>([]);
  /** Words alone do not tell the distributor what to do. */
  readonly hasReason = toSignal(
    this.forms.valueChanges.pipe(map((issues) => issues.some(({ Reason }) => Reason))),
    { initialValue: false },
  );

  /** Somebody has written something, and it would be lost. A look back at the order leaves it there. */
  readonly hasChanges = toSignal(
    this.forms.valueChanges.pipe(map((issues) => issues.some(({ Issue, Reason }) => Issue || Reason))),
    { initialValue: false },
  );

  constructor() {
    // Also after the question about it was closed.
    inject(OrderAnswers)
      .reported.pipe(takeUntilDestroyed())
      .subscribe((id) => {
        if (id !== this.sentOf) return;
        this.forms.clear();
        this.stop();
      });
  }

  /** What was written before a first look back is still there. */
  start(lines: readonly OrderLineItem[]): void {
    const isSame =
      this.forms.length === lines.length &&
      lines.every(({ productId }, index) => this.forms.at(index).value.ProductId === productId);
    if (!isSame) {
      this.forms.clear();
      this.forms.push(lines.map(issueOf));
    }
    this.on.set(true);
  }

  async mayGo(): Promise<boolean> {
    const answer = await this.modalService.ask(ModalId.confirmationModelCommon, {
      title: 'order-details.report.leave-title',
      content: 'order-details.report.leave-text',
      cancel: 'order-details.report.keep',
      confirm: 'order-details.report.leave',
    });
    return Boolean(answer?.isAgreed);
  }

  stop(): void {
    this.on.set(false);
  }

  async send(order: Order): Promise<void> {
    const issues = this.forms.getRawValue();
    this.sentOf = order.id;
    await this.modalService.ask(ModalId.reportIssueConfirmation, { order, issues });
    this.stop();
  }
}
