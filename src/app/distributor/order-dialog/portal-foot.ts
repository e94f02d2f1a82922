/*
 * Turns the rights and the state of the handled order into the buttons of the modal's foot and a
 * hint at what is missing. While an edit has changes, the only choices are to discard them or to
 * go on with them; otherwise the rights decide. Presses go back to HandledOrder, whose signals
 * then bring the next set of buttons.
 */
import { Component, computed, inject } from '@angular/core';
import { type ModalAction, ModalFoot } from '#app/ui/modals/foot/modal-foot';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { HandledOrder } from './handled-order';

/** What can be done with the order now. */
@Component({
  selector: 'kav-portal-foot',
  imports: [ModalFoot],
  template: `
    <kav-modal-foot
      pageName="Distributor Order Modal"
      [actions]="actions()"
      [keepsHintPlace]="handled.edit.isOn()"
      [missing]="missing()"
    />
  `,
  host: { style: 'display: contents' },
})
export class PortalFoot {
  private readonly hasRoom = inject(ScreenDimensionService).upMd;
  protected readonly handled = inject(HandledOrder);

  protected readonly actions = computed(() =>
    this.handled.edit.hasChanges() ? this.withChanges() : this.usual(),
  );
  /**
   * The first reason that applies wins, so being offline hides all others. Null stands for no
   * hint.
   */
  protected readonly missing = computed(() => {
    const { edit, isOnline, isWaiting, missing, rights } = this.handled;
    // The hint is about the main step, so without one there is nothing to explain.
    if (!this.actions().some(({ look }) => look === 'main')) return null;
    if (!isOnline()) return 'order-details.dialog.offline';
    if (isWaiting()) return 'order-details.dialog.unanswered';
    if (edit.isLost()) return null;
    if (edit.hasChanges()) return missing() ?? edit.missing();
    return rights().canDecide || rights().canDeliver ? missing() : null;
  });

  private withChanges(): ModalAction[] {
    const { handled } = this;
    return [
      {
        caption: 'shared.modals.order.cancel-edit',
        look: 'other',
        isBarred: handled.edit.isSaving(),
        run: () => handled.discardChanges(),
      },
      handled.edit.isLost()
        ? this.step('ui.try-again', () => handled.edit.tryAgain())
        : this.step(handled.keeping(), () => handled.confirmChanged()),
    ];
  }

  private usual(): ModalAction[] {
    const { handled } = this;
    const rights = handled.rights();
    const text = 'shared.modals.order.';
    const other = (caption: string, run: () => Promise<void> | void): ModalAction => ({
      ...this.step(text + caption, run),
      look: 'other',
    });
    // The sequence counts: the last main step that is allowed becomes the next one below. Rights
    // that are lacking leave false behind, which the filter takes out.
    const actions = [
      rights.canDecide && other('reject-order', () => handled.reject()),
      rights.canDecide && this.step(`${text}confirm-order`, () => handled.confirm()),
      rights.canCancel && { ...other('cancel-button', () => handled.cancel()), pageName: '' },
      rights.canDispatch && this.step(`${text}dispatch-order`, () => handled.dispatch()),
      rights.canConfirmDelivery && {
        ...this.step(`${text}confirm-button`, () => handled.confirmDelivery()),
        pageName: '',
      },
      rights.canDeliver && this.step(`${text}vsm-delivery`, () => handled.deliver()),
    ].filter((action) => action !== false);
    // A van sales man may do all of it. What he has come for stands last. Phones have room for another step only where
    // "Discard changes" stands: whoever presses on there would send the order on its way.
    const next = actions.findLast(({ look }) => look === 'main');
    // Somebody who may confirm, dispatch and deliver gets delivery as his main button. The other
    // two turn quiet on a wide screen and vanish on a narrow one, while reject and cancel stay on
    // both.
    return actions.flatMap((action): ModalAction[] => {
      if (action === next || action.look === 'other') return [action];
      if (!this.hasRoom()) return [];
      // step() bars a button only while an answer is awaited, so what is missing has to be added
      // here.
      return [{ ...action, look: 'quiet', isBarred: action.isBarred || handled.missing() !== null }];
    });
  }

  /**
   * The promise is dropped, as isWaiting() already tells that a step is going on and bars the
   * button meanwhile.
   */
  private step(caption: string, run: () => Promise<void> | void): ModalAction {
    return { caption, look: 'main', isBarred: this.handled.isWaiting(), run: () => void run() };
  }
}
