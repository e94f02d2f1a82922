/*
 * Shows a foot with one action of each look, where a checkbox decides whether something is
 * missing. Confirming clears the box, which bars the main step again.
 */
import { Component, computed, signal } from '@angular/core';
import { type ModalAction, ModalFoot } from './modal-foot';

@Component({
  selector: 'kav-modal-foot-example',
  imports: [ModalFoot],
  template: `
    <label><input type="checkbox" [checked]="hasDay()" (change)="hasDay.set(!hasDay())" /> Friday</label>
    <kav-modal-foot [actions]="actions()" [missing]="hasDay() ? null : 'Choose a delivery day first.'" />
  `,
})
export class ModalFootExample {
  protected readonly hasDay = signal(false);
  /**
   * The day is not read while this list is built, so ticking the box changes the hint alone.
   */
  protected readonly actions = computed((): ModalAction[] => [
    { caption: 'Save as template', look: 'quiet', icon: 'saved', run: () => undefined },
    { caption: 'Turn down', look: 'other', run: () => undefined },
    { caption: 'Confirm', look: 'main', run: () => this.hasDay.set(false) },
  ]);
}
