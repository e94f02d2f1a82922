import { Component, computed, inject, linkedSignal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { FactList } from '#app/ui/fact-list/fact-list';
import { asksForOrderNumber, selectOrderSituation } from '../placing/obstacles';
import { OrderRemarks } from './order-remarks';
import { RemarksForm } from './remarks-form';

/** The remarks folded away for those who have none; what has been written stays in view. */
@Component({
  selector: 'kav-folded-remarks',
  imports: [ButtonComponent, FactList, RemarksForm, TranslatePipe],
  template: `
    @if (isOpen()) {
      <kav-remarks-form />
      <kav-button
        buttonType="button"
        modifier="rounded bordered"
        [caption]="'cart.remarks.save-notes' | translate"
        (kavClick)="isOpen.set(false)"
      />
    } @else if (canWrite()) {
      <kav-fact-list [facts]="written()" />
      <kav-button
        buttonType="button"
        modifier="rectangle-large light"
        icon="edit"
        [caption]="(written().length ? 'shared.delivery.change' : 'shared.delivery.add-note') | translate"
        [iconLeft]="true"
        (kavClick)="isOpen.set(true)"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: start;
      gap: var(--space-3);
    }
    kav-remarks-form {
      justify-self: stretch;
    }
    /* In line with the words above, not its own edge. */
    kav-fact-list + kav-button {
      margin-inline-start: calc(-1 * var(--space-3));
    }
  `,
})
export class FoldedRemarks {
  private readonly remarks = inject(OrderRemarks);
  private readonly situation = inject(Store).selectSignal(selectOrderSituation);
  /** Without what is missing here, nobody can order. */
  private readonly isNeeded = computed(() => {
    const { settings } = this.situation();
    const { purchaseOrderNumber } = this.remarks.shown();
    const asksForNumber = settings?.purchaseOrderNumberRequired && asksForOrderNumber(this.situation());
    return Boolean(asksForNumber && !purchaseOrderNumber) || this.remarks.isPhoneWrong();
  });

  /** What is missing opens the form. Only its user closes it: the first letter of a number isn't all of it. */
  protected readonly isOpen = linkedSignal<boolean, boolean>({
    source: this.isNeeded,
    computation: (isNeeded, before) => isNeeded || Boolean(before?.value),
  });
  protected readonly written = computed(() => {
    const { comment, purchaseOrderNumber, receiverPhoneNumber } = this.remarks.shown();
    return [
      { icon: 'phone', title: 'cart.receiver-phone-number', lines: [receiverPhoneNumber] },
      { icon: 'editicon', title: 'cart.remarks.po-number', lines: [purchaseOrderNumber] },
      { icon: 'editicon', title: 'cart.remarks.comment', lines: [comment] },
    ].filter(({ lines }) => lines.some(Boolean));
  });
  protected readonly canWrite = computed(
    () =>
      !this.situation().settings?.hideCommentOnCheckoutPage || this.isNeeded() || this.written().length > 0,
  );
}
