import { Component, computed, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { FactList } from '#app/ui/fact-list/fact-list';
import { asksForOrderNumber, selectOrderSituation } from '../placing/obstacles';
import { RemarksForm } from './remarks-form';

/** The remarks folded away for those who have none; what has been written stays in view. */
@Component({
  selector: 'kav-delivery-notes',
  imports: [ButtonComponent, FactList, RemarksForm, TranslatePipe],
  template: `
    @if (isOpen()) {
      <kav-remarks-form />
      <kav-button
        buttonType="button"
        modifier="rounded bordered"
        [caption]="'cart.remarks.save-notes' | translate"
        (kavClick)="isOpened.set(false)"
      />
    } @else if (canWrite()) {
      <kav-fact-list [facts]="written()" />
      <kav-button
        buttonType="button"
        modifier="rectangle-large light"
        icon="edit"
        [caption]="(written().length ? 'shared.delivery.change' : 'shared.delivery.add-note') | translate"
        [iconLeft]="true"
        (kavClick)="isOpened.set(true)"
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
export class DeliveryNotes {
  private readonly situation = inject(Store).selectSignal(selectOrderSituation);
  private readonly isNumberMissing = computed(() => {
    const { remarks, settings } = this.situation();
    return Boolean(
      settings?.purchaseOrderNumberRequired &&
      asksForOrderNumber(this.situation()) &&
      !remarks?.purchaseOrderNumber,
    );
  });

  /** Null until the user opens or closes them himself. */
  protected readonly isOpened = signal<boolean | null>(null);
  protected readonly isOpen = computed(() => this.isOpened() ?? this.isNumberMissing());
  protected readonly canWrite = computed(
    () => !this.situation().settings?.hideCommentOnCheckoutPage || this.isNumberMissing(),
  );
  protected readonly written = computed(() => {
    const { purchaseOrderNumber, comment } = this.situation().remarks ?? {};
    return [
      { icon: 'editicon', title: 'cart.remarks.po-number', lines: [purchaseOrderNumber] },
      { icon: 'editicon', title: 'cart.remarks.comment', lines: [comment] },
    ].filter(({ lines }) => lines.some(Boolean));
  });
}
