import { Component, computed, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { injectTexts } from '#app/core/language/texts';
import { controlErrors } from '#app/ui/forms/control-errors';
import { InputComponent } from '#app/ui/input/input';

/** A text field of a registration. It objects to its value once somebody has typed and left it. */
@Component({
  selector: 'kav-registration-field',
  imports: [InputComponent, ReactiveFormsModule],
  template: `
    @let isValid = !errors();
    @let isJudged = (isValid || control().touched) && control().dirty;
    <kav-input
      showErrorIcon
      [autocomplete]="isPhone() ? 'tel' : autocomplete()"
      [caption]="caption()"
      [checked]="isValid"
      [formControl]="control()"
      [hint]="isJudged || !isPhone() ? undefined : patternErrors().join(' · ')"
      [inputmode]="isPhone() ? 'tel' : inputmode()"
      [isSubmitted]="isJudged"
      [name]="name()"
      [patternErrors]="control().hasError('pattern') ? wrongForm() : []"
      [placeholder]="placeholder()"
      [readonly]="readonly()"
      [tooltip]="Boolean(explanation())"
      [tooltiptext]="explanation()"
      [type]="isPhone() ? 'tel' : type()"
    />
  `,
})
export class RegistrationField {
  readonly control = input.required<FormControl<string | null>>();
  readonly name = input.required<string>();
  readonly caption = input.required<string>();
  readonly type = input('text');
  readonly autocomplete = input('off');
  readonly inputmode = input<string>();
  readonly placeholder = input('');
  readonly readonly = input(false);
  readonly explanation = input<string>();
  /** What to say where the value has another form than it should. */
  readonly patternErrors = input<readonly string[]>([]);

  private readonly textOf = injectTexts();

  protected readonly Boolean = Boolean;
  protected readonly errors = controlErrors(this.control);
  /** Its forms are told before anybody types. */
  protected readonly isPhone = computed(() => this.type() === 'tel');
  /** Some countries name no form of their phone numbers. */
  protected readonly wrongForm = computed(() =>
    this.isPhone() && !this.patternErrors().length
      ? [this.textOf('account.self-registration.patternErrors.PhoneNumber')]
      : this.patternErrors(),
  );
}
