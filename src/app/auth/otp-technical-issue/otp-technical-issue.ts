/*
 * Shows a question with the support phone in its text and reloads the page once it is answered or
 * asked to close. The reload drops the state held in memory, which is what lets the user start
 * over.
 */
import { Component, DOCUMENT, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectSupportPhone } from '#app/core/settings/selectors';
import { leftToRight } from '#app/core/text/string-helpers';
import { ClosingContent } from '#app/ui/modals/modal-definition';
import { Question } from '#app/ui/modals/question/question';

/** After too many codes there is no way on but to begin again. */
@Component({
  selector: 'kav-otp-technical-issue-modal',
  imports: [Question],
  template: `
    <kav-question
      confirm="shared.modals.otp-technical-issue.buttons.confirm"
      pageName="Modal"
      text="shared.modals.otp-technical-issue.text"
      title="shared.modals.otp-technical-issue.title"
      [textParameters]="{ phoneNumber: leftToRight(phone()) }"
      (answered)="closeRequested()"
    />
  `,
})
export class OtpTechnicalIssueModal implements ClosingContent {
  private readonly document = inject(DOCUMENT);

  /**
   * A template reaches only members of its class, so the imported function needs a field.
   */
  protected readonly leftToRight = leftToRight;
  /**
   * As a signal it updates the text when the settings change while the dialog is open.
   */
  protected readonly phone = inject(Store).selectSignal(selectSupportPhone);

  closeRequested(): void {
    // A document without a window has a null defaultView, and then nothing happens.
    this.document.defaultView?.location.reload();
  }
}
