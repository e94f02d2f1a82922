/*
 * Shows one card for each refused order, with its errors, and below them the other waiting orders.
 * Both lists come from the signals of WaitingOrders, so a change there redraws the cards without
 * any call from here. When both are empty, the effect closes the dialog.
 */
import { Component, computed, effect, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { WaitingOrders } from '#app/cart/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { WaitingOrderCard } from './waiting-order-card';

/** The orders placed without the network that have not arrived, and first those that need the customer. */
@Component({
  selector: 'kav-waiting-orders',
  imports: [TranslatePipe, WaitingOrderCard],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'offline.orders.title' | translate }}</h2>
    </header>
    <div class="modal__content">
      @for (refused of waiting.refused(); track refused.order.id) {
        <kav-waiting-order [order]="refused.order" [refusal]="refused.errors ?? []" />
      }
      @for (order of orders(); track order.id) {
        <kav-waiting-order [order]="order" />
      }
    </div>
  `,
  styles: `
    kav-waiting-order + kav-waiting-order {
      margin-block-start: var(--space-4);
      padding-block-start: var(--space-4);
      border-block-start: 1px solid var(--color-line);
    }
  `,
})
export class WaitingOrdersModal {
  private readonly modalService = inject(ModalService);

  protected readonly waiting = inject(WaitingOrders);
  /**
   * Undecided orders move to the front, and the filter keeps them from appearing twice: undecided
   * [B] and own [A, B, C] give B, A, C. The comparison is by object, not by id, so both signals
   * have to hold the same instances.
   */
  protected readonly orders = computed(() => {
    const undecided = this.waiting.undecided();
    return [...undecided, ...this.waiting.own().filter((order) => !undecided.includes(order))];
  });

  constructor() {
    effect(() => {
      if (this.waiting.refused().length + this.orders().length === 0) {
        this.modalService.toggleModal(ModalId.waitingOrders, false);
      }
    });
  }
}
