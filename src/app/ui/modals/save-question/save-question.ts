import { Component, output } from '@angular/core';
import { Question } from '../question/question';

/** Asks whether unsaved changes are to be saved; the answer is whether they are. */
@Component({
  selector: 'kav-save-question',
  imports: [Question],
  template: `
    <kav-question
      cancel="shared.modals.transition-confirmation.dont-save"
      confirm="shared.modals.transition-confirmation.save"
      text="shared.modals.transition-confirmation.content"
      title="shared.modals.transition-confirmation.title"
      (answered)="answered.emit($event)"
    />
  `,
})
export class SaveQuestion {
  readonly answered = output<boolean>();
}
