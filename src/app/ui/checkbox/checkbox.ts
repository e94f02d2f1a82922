import {
  booleanAttribute,
  Component,
  computed,
  effect,
  forwardRef,
  input,
  model,
  output,
} from '@angular/core';
import { AbstractControl, NG_VALIDATORS, ValidationErrors, Validator } from '@angular/forms';
import { withModifiers } from '#app/ui/bem';
import { ControlValueAccessorBase, provideValueAccessor } from '#app/ui/forms/control-value-accessor';
import { Icon } from '#app/ui/icon/icon';

/**
 * One thing to tick. Its label stands between its tags. Bind it to a form, or give it `isChecked` and listen to
 * `statusChanged`. With `required` a form is invalid until it is ticked.
 */
@Component({
  selector: 'kav-checkbox',
  imports: [Icon],
  templateUrl: './checkbox.html',
  providers: [
    provideValueAccessor(() => CheckboxComponent),
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => CheckboxComponent), multi: true },
  ],
})
export class CheckboxComponent extends ControlValueAccessorBase<boolean> implements Validator {
  readonly isChecked = model(false);
  readonly required = input(false, { transform: booleanAttribute });
  /** The id of what is said about it. */
  readonly ariaDescribedBy = input<string>();
  readonly modifier = input('');
  readonly statusChanged = output<boolean>();

  private onValidatorChange: () => void = () => undefined;

  protected readonly classes = computed(() =>
    withModifiers('checkbox', this.modifier(), { disabled: this.isDisabled() }),
  );
  protected readonly markerClasses = computed(() =>
    withModifiers('checkbox__marker', this.modifier(), { withError: this.errors() !== null }),
  );

  constructor() {
    super();
    effect(() => {
      this.required();
      this.onValidatorChange();
    });
  }

  /** Unlike a text, a tick set by code does not count as edited. */
  override writeValue(value: boolean | null | undefined): void {
    this.isChecked.set(Boolean(value));
  }

  validate({ value }: AbstractControl): ValidationErrors | null {
    return this.required() && !value ? { required: true } : null;
  }

  registerOnValidatorChange(onValidatorChange: () => void): void {
    this.onValidatorChange = onValidatorChange;
  }

  protected changeStatus(isChecked: boolean): void {
    this.isChecked.set(isChecked);
    this.onChange(isChecked);
    this.statusChanged.emit(isChecked);
  }
}
