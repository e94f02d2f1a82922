import {
  Component,
  computed,
  effect,
  ElementRef,
  forwardRef,
  inject,
  input,
  untracked,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { fromEvent } from 'rxjs';
import { OrderStatus } from '#app/api/orders/types';
import { OrderInformer } from '#app/order-history/index';
import { FailedPaymentNotice } from '#app/payments/index';
import { AlertComponent } from '#app/ui/alert/alert';
import { AlertService } from '#app/ui/alert/alert-service';
import { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { DeliveryConfirmation } from '../delivery/delivery-confirmation';
import { OrderDocuments } from '../documents/order-documents';
import { OrderEdit } from '../edit/order-edit';
import { OrderDetailsService } from '../order-details-service';
import { OrderTotals } from '../totals/order-totals';
import { IssueReport } from './issue-report';
import { OpenOrder } from './open-order';
import { OrderFacts } from './order-facts';
import { OrderFoot } from './order-foot';
import { OrderLines } from './order-lines';
import { OrderSummary } from './order-summary';

/** One order: what it holds, where it stands, and what can still be done with it. */
@Component({
  selector: 'kav-order-modal',
  imports: [
    AlertComponent,
    DeliveryConfirmation,
    FailedPaymentNotice,
    OrderDocuments,
    OrderFoot,
    OrderInformer,
    OrderLines,
    OrderSummary,
    OrderTotals,
    TranslatePipe,
  ],
  providers: [OrderEdit, IssueReport, { provide: OpenOrder, useExisting: forwardRef(() => OrderModal) }],
  templateUrl: './order-modal.html',
  styleUrl: './order-modal.css',
})
export class OrderModal extends OpenOrder implements ClosingContent {
  private readonly alertService = inject(AlertService);
  private readonly orderFacts = inject(OrderFacts);
  private readonly content = viewChild<ElementRef<HTMLElement>>('content');

  /** Opens at once with the papers. */
  readonly beginsWithDocuments = input(false);

  protected readonly notes = computed(() => this.orderFacts.notesOf(this.shown()));
  protected readonly asksAboutDelivery = computed(() => {
    const { status } = this.shown();
    const hasLeft = status === OrderStatus.OnTheWay || status === OrderStatus.ConfirmedDelivery;
    return this.features.ConfirmDelivery && hasLeft;
  });

  constructor() {
    super();
    effect(() => this.showsDocuments.set(this.beginsWithDocuments()));
    const { unsavedOrder } = inject(OrderDetailsService);
    effect((onCleanup) => {
      if (!this.edit.hasChanges()) return;
      unsavedOrder.set(this);
      // A reload, or the way back to another site.
      const leaving = fromEvent(window, 'beforeunload').subscribe((event) => event.preventDefault());
      onCleanup(() => {
        unsavedOrder.set(null);
        leaving.unsubscribe();
      });
    });
    // The products to report stand above the button that leads to it.
    effect(() => {
      if (this.report.isOn()) this.content()?.nativeElement.scrollTo({ top: 0 });
    });
    effect(() => {
      if (!this.isEditOver() || !this.edit.isOn() || this.edit.isSaving()) return;
      this.edit.end();
      this.alertService.error(null, false, 'order-details.edit.time-up');
    });
    // Once for each order: whoever does not want to rate it is not asked again, and whoever needs its papers not now.
    const prompt = effect(() => {
      const { orderRatingStatus } = this.surroundings().settings;
      if (!orderRatingStatus) return;
      prompt.destroy();
      const order = untracked(this.stored);
      const isDue = order.status === orderRatingStatus && !order.rating && order.isOrderRated === undefined;
      if (this.features.EnableRating && isDue && !untracked(this.beginsWithDocuments))
        this.modalService.toggleModal(ModalId.orderRating, true, { order });
    });
  }

  async closeRequested(): Promise<void> {
    if (this.edit.hasChanges()) {
      const answer = await this.modalService.ask(ModalId.confirmationModal);
      if (!answer || (answer.closeWithSave && !(await this.edit.save()))) return;
    }
    this.close();
  }
}
