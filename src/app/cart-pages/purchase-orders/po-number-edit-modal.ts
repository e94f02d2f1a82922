/*
 * Asks for a new number for one purchase order and carries it into both places that know the old
 * one: the stored delivery days and the cart. Confirming trims the input, moves the day, renames
 * in the cart and closes; cancelling only closes. The days have to move first, since the list of
 * orders tidies them by the numbers in the cart.
 */
import { Component, inject, input } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { cartRenamePurchaseOrder } from '#app/cart/index';
import { ButtonComponent } from '#app/ui/button/button';
import { InputComponent } from '#app/ui/input/input';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { PurchaseOrderDays } from './purchase-order-days';

/** Gives a purchase order of an uploaded cart another number. */
@Component({
  selector: 'kav-po-number-edit-modal',
  imports: [ButtonComponent, InputComponent, ReactiveFormsModule, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'shared.mass-order.po-number-title' | translate }}</h2>
    </header>
    <form (submit)="confirm($event)">
      <div class="modal__content">
        <kav-input
          name="ponumber"
          [caption]="'shared.mass-order.po-number-heading' | translate"
          [formControl]="number"
        />
      </div>
      <footer class="modal__foot">
        <kav-button
          buttonType="button"
          modifier="rounded bordered responsive"
          pageName="Cart Confirmation Modal"
          [caption]="'shared.mass-order.modal-cancel' | translate"
          (kavClick)="close()"
        />
        <kav-button
          modifier="rounded common responsive"
          pageName="Cart Confirmation Modal"
          [caption]="'shared.mass-order.modal-confirm' | translate"
        />
      </footer>
    </form>
  `,
})
export class PoNumberEditModal {
  private readonly days = inject(PurchaseOrderDays);
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);

  /**
   * The number as it is in the cart now, by which the order is found. The input field itself
   * starts empty.
   */
  readonly purchaseOrderNumber = input.required<string>();

  protected readonly number = new FormControl('', { nonNullable: true, validators: Validators.required });

  protected confirm(submit: Event): void {
    // Without this the browser would submit the form itself and reload the page.
    submit.preventDefault();
    const newNumber = this.number.value.trim();
    // The required validator lets blanks through, so the trimmed value is checked here. The dialog
    // then stays open and nothing is changed.
    if (!newNumber) return;
    const number = this.purchaseOrderNumber();
    // Must come before the dispatch: once the cart has the new number, PurchaseOrders records the
    // days for its current numbers and drops the rest, and the chosen day would be lost with the
    // old number.
    this.days.rename(number, newNumber);
    this.store.dispatch(cartRenamePurchaseOrder({ number, newNumber }));
    this.close();
  }

  protected close(): void {
    this.modalService.toggleModal(ModalId.poNumberEditModal, false);
  }
}
