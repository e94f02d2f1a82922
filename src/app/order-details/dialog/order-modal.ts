import {
  Component,
  computed,
  effect,
  ElementRef,
  forwardRef,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { OrderStatus } from '#app/api/orders/types';
import { OrderInformer } from '#app/order-history/index';
import { FailedPaymentNotice } from '#app/payments/index';
import { AlertComponent } from '#app/ui/alert/alert';
import { closeOnRequest } from '#app/ui/float/close-request';
import { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { UnsavedDialog } from '#app/ui/modals/unsaved-dialog';
import { DeliveryConfirmation } from '../delivery/delivery-confirmation';
import { OrderDocuments } from '../documents/order-documents';
import { OrderEdit } from '../edit/order-edit';
import { RemarksList } from '../remarks/remarks-list';
import { OrderTotals } from '../totals/order-totals';
import { IssueDraft } from './issue-draft';
import { OpenOrder } from './open-order';
import { OrderFoot } from './order-foot';
import { OrderedProducts } from './ordered-products';
import { OrderSummary } from './order-summary';
import { OverpaidNote } from './overpaid-note';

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
    OrderedProducts,
    OrderSummary,
    OrderTotals,
    OverpaidNote,
    RemarksList,
    TranslatePipe,
  ],
  providers: [{ provide: OpenOrder, useExisting: forwardRef(() => OrderModal) }, IssueDraft, OrderEdit],
  templateUrl: './order-modal.html',
  styleUrl: './order-modal.css',
})
export class OrderModal extends OpenOrder implements ClosingContent {
  private readonly content = viewChild<ElementRef<HTMLElement>>('content');

  /** The dialog opens with the papers. */
  readonly beginsWithDocuments = input(false);

  protected readonly asksAboutDelivery = computed(() => {
    const { status } = this.shown();
    const hasLeft = status === OrderStatus.OnTheWay || status === OrderStatus.ConfirmedDelivery;
    return this.features.ConfirmDelivery && hasLeft && !this.isReadOnly();
  });

  /** A step was on its way when the order was opened again. Until it is answered, most buttons are grey. */
  protected readonly awaitsAnswer = signal(false);

  constructor() {
    super();
    const { edit, features, isEditOver, isUnanswered, report, showsDocuments, stored, surroundings } = this;
    effect(() => showsDocuments.set(this.beginsWithDocuments()));
    // Whoever has opened the papers from the list goes back there.
    closeOnRequest(
      () => showsDocuments() && !this.beginsWithDocuments(),
      () => showsDocuments.set(false),
    );
    const resumption = effect(() => {
      this.awaitsAnswer.set(isUnanswered());
      // Changes on their way may have been saved in a moment.
      if (isUnanswered()) return;
      resumption.destroy();
      untracked(() => void this.resumeEdit());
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
      this.alertService.say('error', 'order-details.edit.time-up', { about: this.name() });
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
    if (this.edit.hasChanges() && !this.edit.isSaving()) {
      const answer = await this.modalService.ask(ModalId.confirmationModal);
      if (!answer || (answer.isAgreed && !(await this.saveEdit()))) return;
      this.edit.end();
    }
    const { isUnanswered, report } = this;
    if (report.hasChanges() && !isUnanswered() && !(await report.mayGo())) return;
    this.close();
  }
}
