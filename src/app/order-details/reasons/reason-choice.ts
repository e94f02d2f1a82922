import { Component, computed, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { type ChosenReasons, noReasons, ReasonFields } from './reason-fields';

/** The content of a dialog that goes on with at least one reason. */
@Component({
  selector: 'kav-reason-choice',
  imports: [ButtonComponent, ReasonFields, TranslatePipe],
  template: `
    <div class="modal__head">
      <h2 class="modal__title">{{ texts() + 'title' | translate }}</h2>
    </div>
    <div class="modal__content stack">
      <p>{{ texts() + 'title-text' | translate }}</p>
      <kav-reason-fields
        [legend]="texts() + 'reasons-title'"
        [otherReason]="texts() + 'reason-other-title'"
        [placeholder]="texts() + 'reason-other-placeholder'"
        [reasons]="reasons()"
        [(chosen)]="chosen"
      />
    </div>
    <div class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded bordered responsive"
        [caption]="texts() + 'back-button' | translate"
        (kavClick)="back.emit()"
      />
      <kav-button
        buttonType="button"
        modifier="rounded common responsive"
        [caption]="texts() + confirm() | translate"
        [disabled]="!isReady() || isWaiting()"
        (kavClick)="given.emit(chosen())"
      />
    </div>
  `,
})
export class ReasonChoice {
  readonly reasons = input.required<readonly string[]>();
  /** The beginning of all translation keys. */
  readonly texts = input.required<string>();
  /** Its end for the button that goes on. */
  readonly confirm = input.required<string>();
  readonly isWaiting = input(false);
  readonly given = output<ChosenReasons>();
  readonly back = output();

  protected readonly chosen = signal(noReasons);
  protected readonly isReady = computed(() => {
    const { listed, other } = this.chosen();
    return listed.length > 0 || Boolean(other.trim());
  });
}
