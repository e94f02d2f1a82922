/*
 * Shows `kav-modal` in two uses: with head, content and foot, and around a risky question. A
 * button sets the signal of its dialog to true, and the frame asks by `toggleModal` to have it set
 * back, so the page owns the open state.
 */
import { Component, inject, signal } from '@angular/core';
import { AlertService } from '#app/core/messages/alert-service';
import { ButtonComponent } from '#app/ui/button/button';
import { Question } from '../question/question';
import { ModalComponent } from './modal';

@Component({
  selector: 'kav-modal-example',
  imports: [ButtonComponent, ModalComponent, Question],
  template: `
    <kav-button caption="Open" modifier="rounded bordered" (kavClick)="isOpen.set(true)" />
    <kav-modal [showModal]="isOpen()" (toggleModal)="isOpen.set(false)">
      <header class="modal__head"><h2 class="modal__title">Change the delivery day</h2></header>
      <div class="modal__content"><p>Friday 5 February instead of Thursday.</p></div>
      <footer class="modal__foot">
        <kav-button caption="Save" modifier="rounded common responsive" (kavClick)="fail()" />
      </footer>
    </kav-modal>
    <kav-button caption="Ask" modifier="rounded bordered" (kavClick)="isAsking.set(true)" />
    <kav-modal [isRisky]="true" [showModal]="isAsking()" (toggleModal)="isAsking.set(false)">
      <kav-question
        cancel="Keep them"
        confirm="Replace them"
        text="The products of this order take the place of those in your basket."
        title="Replace your basket?"
        (answered)="isAsking.set(false)"
      />
    </kav-modal>
  `,
})
export class ModalExample {
  private readonly alertService = inject(AlertService);

  protected readonly isOpen = signal(false);
  /**
   * Either answer and the closing by the frame all end in false here, as the example makes no use
   * of what was answered.
   */
  protected readonly isAsking = signal(false);

  /**
   * Leaves `isOpen` as it is, so the dialog stays open and the message can be seen in it.
   */
  protected fail(): void {
    this.alertService.error('That did not work. Please try again.');
  }
}
