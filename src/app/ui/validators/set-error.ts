import { AbstractControl } from '@angular/forms';

/** Adds one error to a control or takes it away, and leaves its other errors alone. */
export function setError(control: AbstractControl, name: string, isWrong: boolean): void {
  if (control.hasError(name) === isWrong) return;
  const { [name]: _, ...others } = control.errors ?? {};
  const errors = isWrong ? { ...others, [name]: true } : others;
  control.setErrors(Object.keys(errors).length ? errors : null);
}

/** Marks the second of two fields that should hold the same, unless it has an error of its own. */
export function setMismatch(
  first: AbstractControl | null,
  second: AbstractControl | null,
  name: string,
  read = (value: unknown) => value,
): void {
  if (!first || !second || (second.errors && !second.hasError(name))) return;
  setError(second, name, read(first.value) !== read(second.value));
}
