import {
  AfterContentChecked,
  booleanAttribute,
  computed,
  Directive,
  forwardRef,
  inject,
  Injector,
  input,
  Provider,
  signal,
  Type,
} from '@angular/core';
import { AbstractControl, ControlValueAccessor, NG_VALUE_ACCESSOR, NgControl } from '@angular/forms';
import { controlErrors } from './control-errors';

/** Makes a control the value accessor of its own element; stands among the control's providers. */
export const provideValueAccessor = (control: () => Type<unknown>): Provider => ({
  provide: NG_VALUE_ACCESSOR,
  useExisting: forwardRef(control),
  multi: true,
});

/** What the form controls share. It lets reactive and signal forms bind them alike. */
@Directive()
export abstract class ControlValueAccessorBase<T> implements ControlValueAccessor, AfterContentChecked {
  private readonly injector = inject(Injector);
  private readonly stored = signal<T | null | undefined>(undefined);
  private readonly disabledByForm = signal(false);
  private isHandingBack = false;

  protected onChange: (value: T | null | undefined) => void = () => undefined;
  protected onTouched: () => void = () => undefined;

  readonly disabled = input(false, { transform: booleanAttribute });
  protected readonly isDisabled = computed(() => this.disabled() || this.disabledByForm());

  /** The control of the form that this one is bound to, if any. */
  protected readonly control = signal<AbstractControl | null>(null);
  protected readonly errors = controlErrors(this.control);

  get value(): T | null | undefined {
    return this.stored();
  }
  set value(value: T | null | undefined) {
    if (value === this.stored()) return;
    this.stored.set(value);
    this.onChange(value);
  }

  ngAfterContentChecked(): void {
    this.control.set(this.ngControl?.control ?? null);
  }

  /**
   * Hands the value back, so that reactive forms count one set by code as edited: `FormValidationService` asks
   * for that. Signal forms keep their own account of it.
   */
  writeValue(value: T | null | undefined): void {
    this.stored.set(value);
    if (this.isHandingBack || !(this.ngControl instanceof NgControl)) return;
    this.isHandingBack = true;
    this.onChange(value);
    this.isHandingBack = false;
  }

  registerOnChange(onChange: (value: T | null | undefined) => void): void {
    this.onChange = onChange;
  }

  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }

  setDisabledState(isDisabled: boolean): void {
    this.disabledByForm.set(isDisabled);
  }

  /** Asked for late, since the form's directive asks for this control when it is made. */
  private get ngControl(): NgControl | null {
    return this.injector.get(NgControl, null, { self: true, optional: true });
  }
}
