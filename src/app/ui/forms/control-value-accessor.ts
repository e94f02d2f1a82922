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
import { take } from 'rxjs';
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
   * Reactive forms count a value set by code as edited: `FormValidationService` asks for that. A form that fills
   * itself sets it with `emitEvent: false`, tells nobody and is not edited. Signal forms keep their own account.
   */
  writeValue(value: T | null | undefined): void {
    this.stored.set(value);
    const { ngControl } = this;
    if (!(ngControl instanceof NgControl)) return;
    // What is told at all is told before the call that sets the value returns.
    const telling = ngControl.valueChanges?.pipe(take(1)).subscribe(() => this.onChange(value));
    queueMicrotask(() => telling?.unsubscribe());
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
