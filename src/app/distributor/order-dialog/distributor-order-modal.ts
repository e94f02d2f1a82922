import { Component, computed, forwardRef, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { OrderEdit, OrderReasons, OrderTotals, RemarksList } from '#app/order-details/index';
import { OrderAmount, OrderStatusBadge } from '#app/order-history/index';
import { FactList } from '#app/ui/fact-list/fact-list';
import type { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { UnsavedDialog } from '#app/ui/modals/unsaved-dialog';
import { SeenStatus } from '../order-list/seen-status';
import { DayField } from './day-field';
import { HandledOrder } from './handled-order';
import { PortalFacts } from './portal-facts';
import { PortalFoot } from './portal-foot';
import { PortalLines } from './portal-lines';

/** One order, for those who bring it: what it holds, where it goes, and what becomes of it next. */
@Component({
  selector: 'kav-distributor-order-modal',
  imports: [
    DayField,
    FactList,
    OrderReasons,
    OrderStatusBadge,
    OrderTotals,
    PortalFoot,
    PortalLines,
    RemarksList,
    TranslatePipe,
  ],
  providers: [{ provide: HandledOrder, useExisting: forwardRef(() => DistributorOrderModal) }, OrderEdit],
  templateUrl: './distributor-order-modal.html',
  styleUrl: './distributor-order-modal.css',
})
export class DistributorOrderModal extends HandledOrder implements ClosingContent {
  private readonly portalFacts = inject(PortalFacts);
  protected readonly orderAmount = inject(OrderAmount);
  protected readonly seenStatus = inject(SeenStatus);

  protected readonly facts = computed(() => {
    const order = this.order();
    // Nothing is to be paid for an order of nothing. Without that fact, the rows would move as the last one is counted down.
    const { total } = order.items.length ? order : this.opened().order;
    return this.portalFacts.of({ ...order, total }, this.opened(), this.day.agreed());
  });

  constructor() {
    super();
    const closeRequested = () => this.closeRequested();
    inject(UnsavedDialog).watch(this.edit, { id: ModalId.distributorOrder, closeRequested });
  }
}
