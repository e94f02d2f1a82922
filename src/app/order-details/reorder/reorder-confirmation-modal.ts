import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { Order } from '#app/api/orders/types';
import { depotName } from '#app/depots/index';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { OrderDetailsService } from '../order-details-service';

/** Asks before the lines of an old order take the place of what is in the cart. */
@Component({
  selector: 'kav-reorder-confirmation-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <div class="modal__head">
      <h2 class="modal__title">{{ 'shared.modals.reorder-confirmation.title' | translate }}</h2>
    </div>
    <div class="modal__content" tabindex="0">
      <p>{{ text() | translate: { depot: nameOf()(ffc()) } }}</p>
    </div>
    <div class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded bordered"
        pageName="Reorder Confirmation Modal"
        [caption]="'shared.modals.reorder-confirmation.no' | translate"
        (kavClick)="close()"
      />
      <kav-button
        buttonType="button"
        modifier="rounded common"
        pageName="Reorder Confirmation Modal"
        [caption]="'shared.modals.reorder-confirmation.yes' | translate"
        (kavClick)="reorder()"
      />
    </div>
  `,
})
export class ReorderConfirmationModal {
  private readonly modalService = inject(ModalService);
  private readonly orderDetailsService = inject(OrderDetailsService);

  readonly order = input.required<Order>();
  readonly ffc = input.required<FulfillmentCenter>();

  protected readonly nameOf = depotName();
  protected readonly text = computed(() =>
    this.orderDetailsService.hasOtherCart(this.ffc())
      ? 'order-details.reorder.other-depot'
      : 'shared.modals.reorder-confirmation.text',
  );

  protected close(): void {
    this.modalService.toggleModal(ModalId.reorderConfirmation, false);
  }

  protected reorder(): void {
    this.close();
    this.orderDetailsService.replaceCart(this.order(), this.ffc());
  }
}
