import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { LineSelection } from './line-selection';

/** Takes or leaves the whole cart, and removes what is taken. */
@Component({
  selector: 'kav-selection-bar',
  imports: [ButtonComponent, CheckboxComponent, TranslatePipe],
  template: `
    <kav-checkbox [isChecked]="selection.hasAllSelected()" (statusChanged)="selection.selectAll($event)">
      {{ 'shared.cart-sidebar.select-all-from-supplier' | translate: { count: supplierCount() } }}
    </kav-checkbox>
    <kav-button
      buttonType="button"
      icon="delete"
      [iconLeft]="true"
      modifier="rectangle-large light"
      [caption]="'shared.cart-sidebar.delete' | translate"
      [disabled]="!selection.hasSelected()"
      (kavClick)="askToRemove()"
    />
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: var(--space-2);
    }
  `,
})
export class SelectionBar {
  private readonly modalService = inject(ModalService);
  protected readonly selection = inject(LineSelection);

  readonly supplierCount = input(1);

  protected askToRemove(): void {
    this.modalService.toggleModal(ModalId.removeSelectedItemCartConfirmationModal, true);
  }
}
