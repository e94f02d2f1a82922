/*
 * Binds a checkbox to a form control that the parent owns, so the tick, the answer of the terms
 * dialog and the error all meet in that one control. The words marked as a link open the dialog,
 * and what is answered there is written back. For a submit without consent, demandTerms() puts an
 * error on the same control, and the component shows it under the box.
 */
import { Component, inject, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { TranslateService } from '@ngx-translate/core';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { controlErrors } from '#app/ui/forms/control-errors';
import { InputErrorsComponent } from '#app/ui/input-errors/input-errors';
import { Mark } from '#app/ui/marked-text/mark';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { uniqueId } from '#app/ui/unique-id';

/** The box for the terms of use, which open beside it and can be accepted there too. */
@Component({
  selector: 'kav-accept-terms',
  imports: [CheckboxComponent, InputErrorsComponent, Mark, MarkedText, ReactiveFormsModule],
  template: `
    <kav-checkbox
      modifier="account"
      [ariaDescribedBy]="errors() ? errorsId : undefined"
      [formControl]="accepted()"
    >
      <kav-marked-text [text]="text()">
        <button
          *kavMark="'link'; let words"
          class="button button--link"
          type="button"
          (click)="$event.preventDefault(); read()"
        >
          {{ words }}
        </button>
      </kav-marked-text>
      *
    </kav-checkbox>
    @if (errors()) {
      <kav-input-errors role="alert" [formController]="accepted()" [id]="errorsId" />
    }
  `,
  styles: `
    /* As high as a thumb, and on the line of the words beside it. */
    .button--link {
      margin-block: calc(-1 * var(--space-2));
    }
  `,
})
export class AcceptTerms {
  private readonly modalService = inject(ModalService);

  readonly accepted = input.required<FormControl<boolean>>();
  /** A translation key. The words that open the terms are marked as a link. */
  readonly text = input('account.change-password.i-accept');

  protected readonly errors = controlErrors(this.accepted);
  /**
   * Goes both to the error element and to the checkbox, which refers to it only while there are
   * errors and the element exists.
   */
  protected readonly errorsId = uniqueId('terms');

  protected async read(): Promise<void> {
    const answer = await this.modalService.ask(ModalId.termsAndConditions, {
      from: 'self-registration',
      isAccepted: this.accepted().value,
    });
    // No answer leaves the box as it was, while an answer may tick or untick it. setValue() also
    // runs the validators again, which drops an error that demandTerms() has set.
    if (answer) this.accepted().setValue(answer.isAccepted);
  }
}

/** Says under the box that nothing goes on without it, and gives these words back. */
export function demandTerms(accepted: FormControl<boolean>, translateService: TranslateService): string {
  const key = 'account.self-registration.patternErrors.terms-and-conditions-error';
  // instant() looks only at translations that are already loaded, and gives back the key where it
  // finds none.
  const custom = translateService.instant(key) as string;
  // Set by hand and not by a validator, so it lasts until the control is next validated, for
  // example when the box is ticked.
  accepted.setErrors({ custom });
  return custom;
}
