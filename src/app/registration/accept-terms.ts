import { Component, inject, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { InputErrorsComponent } from '#app/ui/input-errors/input-errors';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** The box for the terms of use, which open beside it and can be accepted there too. */
@Component({
  selector: 'kav-accept-terms',
  imports: [CheckboxComponent, InputErrorsComponent, ReactiveFormsModule, TranslatePipe],
  template: `
    <kav-checkbox modifier="account" [formControl]="accepted()">
      @if (!caption()) {
        {{ 'account.change-password.i-accept' | translate }}
      }
      <button class="button button--link" type="button" (click)="$event.preventDefault(); read()">
        {{ caption() || 'shared.footer.terms-modal-title' | translate }}
      </button>
      *
    </kav-checkbox>
    <kav-input-errors [formController]="accepted()" />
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
  /** A translation key, where a page says it in one sentence. */
  readonly caption = input('');

  protected async read(): Promise<void> {
    const answer = await this.modalService.ask(ModalId.termsAndConditions, {
      from: 'self-registration',
      isAccepted: this.accepted().value,
    });
    if (answer) this.accepted().setValue(answer.isAccepted);
  }
}

/** Says under the box that nothing goes on without it, and gives these words back. */
export function demandTerms(accepted: FormControl<boolean>, translateService: TranslateService): string {
  const key = 'account.self-registration.patternErrors.terms-and-conditions-error';
  const custom = translateService.instant(key) as string;
  accepted.setErrors({ custom });
  return custom;
}
