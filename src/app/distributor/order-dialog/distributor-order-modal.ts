import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CustomerNotes, OrderEdit, OrderReasons, OrderTotals } from '#app/order-details/index';
import { OrderAmount, OrderStatusBadge } from '#app/order-history/index';
import { FactList } from '#app/ui/fact-list/fact-list';
import type { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { UnsavedDialog } from '#app/ui/modals/unsaved-dialog';
import { SeenStatus } from '../order-list/seen-status';
import { DayField } from './day-field';
import { ConfirmedDay } from './confirmed-day';
import { HandledOrder } from './handled-order';
import { PortalFacts } from './portal-facts';
import { PortalFoot } from './portal-foot';
import { PortalLines } from './portal-lines';
import type { PortalOrder } from './portal-order';

/** One order, for those who bring it: what it holds, where it goes, and what becomes of it next. */
@Component({
  selector: 'kav-distributor-order-modal',
  imports: [
    CustomerNotes,
    DayField,
    FactList,
    OrderReasons,
    OrderStatusBadge,
    OrderTotals,
    PortalFoot,
    PortalLines,
    TranslatePipe,
  ],
  providers: [ConfirmedDay, HandledOrder, OrderEdit],
  templateUrl: './distributor-order-modal.html',
  styleUrl: './distributor-order-modal.css',
})
export class DistributorOrderModal implements ClosingContent {
  private readonly portalFacts = inject(PortalFacts);
  protected readonly handled = inject(HandledOrder);
  protected readonly orderAmount = inject(OrderAmount);
  protected readonly seenStatus = inject(SeenStatus);

  readonly opened = input.required<PortalOrder>();

  protected readonly facts = computed(() =>
    this.portalFacts.of(this.handled.order(), this.opened(), this.handled.day.agreed()),
  );

  constructor() {
    const { day, edit } = this.handled;
    this.handled.opened = this.opened;
    day.order = computed(() => this.opened().order);
    const closeRequested = () => this.closeRequested();
    inject(UnsavedDialog).watch(edit, { id: ModalId.distributorOrder, closeRequested });
  }

  closeRequested(): Promise<void> {
    return this.handled.closeRequested();
  }
}
