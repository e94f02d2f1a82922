/*
 * Works out the buttons below an open order and the hint that explains why the main one is grey.
 * The state lives in OpenOrder; signals derived from it pick one of three lists: for changes being
 * made, for a report being written, or the usual one. In the usual list several actions may ask to
 * be the main one, and a last step leaves a single main button and at most one other beside it.
 * Presses go back to OpenOrder, to the services for orders and payments, or to further modals.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ofType } from '@ngrx/effects';
import { ActionsSubject } from '@ngrx/store';
import { map } from 'rxjs';
import { cartSaveTemplateSuccess } from '#app/cart/index';
import { AlertService } from '#app/core/messages/alert-service';
import { OrderPayment } from '#app/payments/index';
import { type ModalAction, ModalFoot } from '#app/ui/modals/foot/modal-foot';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { OrderDetailsService } from '../order-details-service';
import { OpenOrder } from './open-order';

const texts = 'shared.modals.order.';

/** What the customer can do with the order now. */
@Component({
  selector: 'kav-order-foot',
  imports: [ModalFoot],
  template: `
    <kav-modal-foot
      pageName="Orders"
      [actions]="actions()"
      [keepsHintPlace]="open.edit.isOn()"
      [missing]="missing()"
    />
  `,
  host: { style: 'display: contents' },
})
export class OrderFoot {
  private readonly alertService = inject(AlertService);
  private readonly modalService = inject(ModalService);
  protected readonly open = inject(OpenOrder);
  private readonly orderDetailsService = inject(OrderDetailsService);
  private readonly orderPayment = inject(OrderPayment);
  /**
   * Turns true with the first success action heard while the foot exists and doesn't turn back,
   * which keeps the template button grey after saving. The subscription ends with the component.
   */
  private readonly isTemplate = toSignal(
    inject(ActionsSubject).pipe(
      ofType(cartSaveTemplateSuccess),
      map(() => true),
    ),
    { initialValue: false },
  );
  /** Whoever has saved his changes, and presses on there, closes the order, and doesn't begin to pay it. */
  private readonly isSaved = signal(false);
  private readonly isOffline = computed(() => !this.open.surroundings().isOnline);
  /**
   * Grey for two reasons: no network, or an earlier step that has not been answered yet.
   */
  private readonly isBarred = computed(() => this.isOffline() || this.open.isUnanswered());

  /**
   * Editing goes before reporting: if both are on, the buttons are those for the changes.
   */
  protected readonly actions = computed(() => {
    if (this.open.edit.isOn()) return this.withChanges();
    return this.open.report.isOn() ? this.withReport() : this.usual();
  });
  protected readonly missing = computed(() => {
    const { edit, report } = this.open;
    // Only a grey main button calls for the offline hint. If just quiet buttons are grey, the
    // checks below decide.
    const isBarred = this.actions().some(({ isBarred, look }) => isBarred && look === 'main');
    if (isBarred && this.isOffline()) return 'order-details.dialog.offline';
    if (edit.isOn()) return edit.isLost() ? null : edit.missing();
    if (!report.isOn() || report.hasReason()) return null;
    return report.hasChanges() ? 'order-details.reason-first' : 'order-details.report.reason-first';
  });

  private withChanges(): ModalAction[] {
    const { edit } = this.open;
    const next = edit.isLost()
      ? { caption: 'ui.try-again', run: () => edit.tryAgain() }
      : { caption: `${texts}save-edit`, run: () => void this.saveEdit() };
    // Cancelling waits only for a save that is on its way, so changes can be dropped without the
    // network too. Saving or trying again needs the network as well.
    return [
      {
        caption: `${texts}cancel-edit`,
        look: 'other',
        isBarred: edit.isSaving(),
        run: () => this.cancelEdit(),
      },
      { ...next, look: 'main', isBarred: edit.isSaving() || this.isOffline() },
    ];
  }

  private withReport(): ModalAction[] {
    const { report, shown } = this.open;
    return [
      {
        caption: 'order-details.report.cancel',
        look: 'other',
        run: () => report.stop(),
      },
      {
        caption: 'order-details.report.send',
        look: 'main',
        isBarred: this.isBarred(),
        // Reads the order at the press, so the report goes out with what is shown then.
        run: () => void report.send(shown()),
      },
    ];
  }

  private usual(): ModalAction[] {
    const order = this.open.shown();
    const { canConfirm, canPay, canReportIssue } = this.open.rights();
    // What is half written stays within reach, also once the delivery is confirmed.
    const canReport = canReportIssue || this.open.report.hasChanges();
    const isBarred = this.isBarred();
    const ask = async (
      question: typeof ModalId.rejectListModal | typeof ModalId.customerOrderConfirmModal,
    ) => {
      // The answer closes the order.
      const { report } = this.open;
      // A half-written report is asked about first; if the customer would rather stay with it, the
      // question doesn't open.
      if (report.hasChanges() && !(await report.mayGo())) return;
      this.modalService.toggleModal(question, true, { order });
    };
    // The order of this list matters: the last main action becomes the next step. Confirming
    // therefore goes before paying, and closing after a save before both.
    const actions: ModalAction[] = [
      ...(canConfirm && !this.open.features.StoreIsRequiredForOutlet ? [] : this.besides()),
      canReport && this.quiet('order-details.report.start', () => this.open.report.start(this.open.goods())),
      canConfirm && {
        caption: `${texts}reject-button`,
        look: 'other' as const,
        isBarred,
        run: () => void ask(ModalId.rejectListModal),
      },
      // Not beside the amount: whoever has opened the order, and presses on, would begin to pay.
      canPay &&
        this.open.mayOrder() && {
          caption: 'shared.order-list.pay-now',
          look: 'main' as const,
          isBarred,
          run: () => void this.orderPayment.payNow(order),
        },
      canConfirm && {
        caption: `${texts}confirm-button`,
        look: 'main' as const,
        isBarred,
        run: () => void ask(ModalId.customerOrderConfirmModal),
      },
      this.isSaved() && {
        caption: `${texts}buttons.ok`,
        look: 'main' as const,
        run: () => this.open.close(),
      },
    ].filter((action) => action !== false);
    // There is one next step, the last, and one other way beside it. With more of them, the foot would cover small phones.
    const next = actions.findLast(({ look }) => look === 'main');
    const other = actions.find((action) => action !== next && action.look !== 'quiet');
    // With order again, pay now and OK in the list, OK stays main, order again becomes the other,
    // and pay now turns quiet. With reject, pay now and confirm, confirm is main, reject the
    // other, and pay now quiet again.
    const looks = new Map([
      [next, 'main' as const],
      [other, 'other' as const],
    ]);
    // The map is keyed by the action objects themselves, so the look has to be found with the
    // original and not with its copy.
    return actions.map((action) => ({ ...action, look: looks.get(action) ?? 'quiet' }));
  }

  /** What is left out while the customer is to say whether the order has arrived. */
  private besides(): ModalAction[] {
    const { features, mayOrder, rights } = this.open;
    const { canBecomeTemplate, canCancel } = rights();
    const order = this.open.shown();
    const ordersAgain = features.StoreIsRequiredForOutlet
      ? this.orderDetailsService.canAddToCart(order) && {
          caption: `${texts}add-to-cart-button`,
          look: 'main' as const,
          run: () => this.orderDetailsService.addToCart(order),
        }
      : this.orderDetailsService.canReorder(order) && {
          caption: 'order-details.dialog.order-again',
          look: 'main' as const,
          icon: 'repeat',
          run: () => this.orderDetailsService.reorder(order),
        };
    // For the template, the later isBarred replaces the one from quiet: an unanswered step doesn't
    // matter there, but the right to order does, and so does a template already saved.
    return [
      canCancel && this.quiet(`${texts}cancel-button`, () => this.orderDetailsService.cancelOrder(order)),
      canBecomeTemplate && {
        ...this.quiet(`${texts}save-order-button`, () => this.saveAsTemplate()),
        icon: 'saved',
        explanation: 'order-details.dialog.template-hint',
        isBarred: this.isOffline() || !mayOrder() || this.isTemplate(),
      },
      ordersAgain,
    ].filter((action) => action !== false);
  }

  private quiet(caption: string, run: () => void): ModalAction {
    return { caption, look: 'quiet', isBarred: this.isBarred(), run };
  }

  private saveAsTemplate(): void {
    const { id } = this.open.shown();
    this.modalService.toggleModal(ModalId.orderTemplates, true, {
      modalType: 'create',
      orderId: id,
    });
  }

  private cancelEdit(): void {
    this.open.edit.end();
    // Takes the OK button away again, so that the next step is once more one of the usual ones.
    this.isSaved.set(false);
    this.tell('order.orders-page.cancelled-message');
  }

  private async saveEdit(): Promise<void> {
    // Without success nothing is announced, and isSaved stays as it was.
    if (!(await this.open.saveEdit())) return;
    this.isSaved.set(true);
    this.tell('order.orders-page.saved-message');
  }

  private tell(text: string): void {
    this.alertService.say('success', text, { about: this.open.name() });
  }
}
