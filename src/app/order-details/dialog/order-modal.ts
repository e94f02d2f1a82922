import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { AlertService } from '#app/core/messages/alert-service';
import { OrderInformer } from '#app/order-history/index';
import { FailedPaymentNotice } from '#app/payments/index';
import { AlertComponent } from '#app/ui/alert/alert';
import { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { UnsavedDialog } from '#app/ui/modals/unsaved-dialog';
import { DeliveryConfirmation } from '../delivery/delivery-confirmation';
import { OrderDocuments } from '../documents/order-documents';
import { OrderEdit } from '../edit/order-edit';
import { CustomerNotes } from '../notes/customer-notes';
import { OrderTotals } from '../totals/order-totals';
import { IssueReport } from './issue-report';
import { OpenOrder } from './open-order';
import { OrderFoot } from './order-foot';
import { OrderedProducts } from './ordered-products';
import { OrderSummary } from './order-summary';

/** One order: what it holds, where it stands, and what can still be done with it. */
@Component({
  selector: 'kav-order-modal',
  imports: [
    AlertComponent,
    CustomerNotes,
    DeliveryConfirmation,
    FailedPaymentNotice,
    OrderDocuments,
    OrderFoot,
    OrderInformer,
    OrderedProducts,
    OrderSummary,
    OrderTotals,
    TranslatePipe,
  ],
  providers: [IssueReport, OpenOrder, OrderEdit],
  templateUrl: './order-modal.html',
  styleUrl: './order-modal.css',
})
export class OrderModal implements ClosingContent {
  private readonly alertService = inject(AlertService);
  private readonly modalService = inject(ModalService);
  private readonly content = viewChild<ElementRef<HTMLElement>>('content');
  protected readonly open = inject(OpenOrder);

  readonly order = input.required<Order>();
  /** The dialog opens with the papers. */
  readonly beginsWithDocuments = input(false);
  readonly isReadOnly = input(false);

  protected readonly asksAboutDelivery = computed(() => {
    const { status } = this.open.shown();
    const hasLeft = status === OrderStatus.OnTheWay || status === OrderStatus.ConfirmedDelivery;
    return this.open.features.ConfirmDelivery && hasLeft && !this.isReadOnly();
  });

  /** A step was on its way when the order was opened again. Until it is answered, most buttons are grey. */
  protected readonly awaitsAnswer = signal(false);

  constructor() {
    const { edit, features, isEditOver, isUnanswered, report, showsDocuments, stored, surroundings } =
      this.open;
    this.open.order = this.order;
    this.open.isReadOnly = this.isReadOnly;
    effect(() => showsDocuments.set(this.beginsWithDocuments()));
    const resumption = effect(() => {
      this.awaitsAnswer.set(isUnanswered());
      // Changes on their way may have been saved in a moment.
      if (isUnanswered()) return;
      resumption.destroy();
      untracked(() => void this.open.resumeEdit());
    });
    const unsaved = { hasChanges: () => edit.hasChanges() || report.hasChanges() };
    inject(UnsavedDialog).watch(unsaved, { id: ModalId.order, closeRequested: () => this.closeRequested() });
    // The products to report stand above the button that leads to it.
    effect(() => {
      if (report.isOn()) this.content()?.nativeElement.scrollTo({ top: 0 });
    });
    effect(() => {
      if (!isEditOver() || !edit.isOn() || edit.isSaving()) return;
      edit.end();
      this.alertService.say('error', 'order-details.edit.time-up', { about: this.open.name() });
    });
    // Once for each order: whoever does not want to rate it is not asked again, and whoever needs its papers not now.
    const prompt = effect(() => {
      const { orderRatingStatus } = surroundings().settings;
      if (!orderRatingStatus) return;
      prompt.destroy();
      const order = untracked(stored);
      const isDue = order.status === orderRatingStatus && !order.rating && order.isOrderRated === undefined;
      const isForSomethingElse = untracked(() => this.beginsWithDocuments() || this.isReadOnly());
      if (features.EnableRating && isDue && !isForSomethingElse)
        this.modalService.toggleModal(ModalId.orderRating, true, { order });
    });
  }

  async closeRequested(): Promise<void> {
    // "Leave without saving" would not hold back what is on its way. Its customer hears of it also without the dialog.
    if (this.open.edit.hasChanges() && !this.open.edit.isSaving()) {
      const answer = await this.modalService.ask(ModalId.confirmationModal);
      if (!answer || (answer.isAgreed && !(await this.open.saveEdit()))) return;
      this.open.edit.end();
    }
    const { isUnanswered, report } = this.open;
    if (report.hasChanges() && !isUnanswered() && !(await report.mayGo())) return;
    this.open.close();
  }
}
