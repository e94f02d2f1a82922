import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type ModalAction, ModalFoot } from '#app/ui/modals/foot/modal-foot';
import { type GivenReasons, givenReasons, keepReasons } from './chosen-reasons';
import { ReasonFields } from './reason-fields';

/** The content of a dialog that goes on with at least one reason. What is put into it stands above the reasons. */
@Component({
  selector: 'kav-reason-choice',
  imports: [ModalFoot, ReasonFields, TranslatePipe],
  template: `
    <div class="modal__head">
      <h2 class="modal__title">{{ texts() + 'title' | translate }}</h2>
    </div>
    <div class="modal__content stack">
      <ng-content>
        <p>{{ texts() + 'title-text' | translate }}</p>
      </ng-content>
      <kav-reason-fields
        [legend]="texts() + 'reasons-title'"
        [otherReason]="texts() + other()"
        [placeholder]="texts() + placeholder()"
        [reasons]="reasons()"
        [(chosen)]="chosen"
      />
    </div>
    <kav-modal-foot [actions]="actions()" [missing]="isReady() ? null : 'order-details.reason-first'" />
  `,
})
export class ReasonChoice {
  readonly orderId = input.required<string>();
  readonly reasons = input.required<readonly string[]>();
  /** The beginning of all translation keys. */
  readonly texts = input.required<string>();
  /** Their ends. */
  readonly confirm = input.required<string>();
  readonly cancel = input('back-button');
  readonly other = input('reason-other-title');
  readonly placeholder = input('reason-other-placeholder');
  /** Whoever ticks the other reason has to name it, also beside listed ones. */
  readonly needsOther = input(false);
  readonly isWaiting = input(false);
  readonly given = output<GivenReasons>();
  readonly back = output();

  protected readonly chosen = keepReasons(this.texts, this.orderId);
  private readonly counting = computed(() => givenReasons(this.chosen(), this.reasons()));
  protected readonly isReady = computed(() => {
    const { listed, other } = this.counting();
    return Boolean(other) || (listed.length > 0 && !(this.chosen().hasOther && this.needsOther()));
  });
  protected readonly actions = computed((): ModalAction[] => [
    { caption: this.texts() + this.cancel(), look: 'other', run: () => this.back.emit() },
    {
      caption: this.texts() + this.confirm(),
      look: 'main',
      isBarred: this.isWaiting(),
      run: () => this.given.emit(this.counting()),
    },
  ]);
}
