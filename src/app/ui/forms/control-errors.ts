import { computed, effect, Signal, signal } from '@angular/core';
import { AbstractControl, ValidationErrors } from '@angular/forms';

/** The errors of a control as a signal, which reactive forms don't offer. */
export function controlErrors(
  control: Signal<AbstractControl | null | undefined>,
): Signal<ValidationErrors | null> {
  const changes = signal(0);
  const count = () => changes.update((number) => number + 1);
  effect((onCleanup) => {
    // Fields of signal forms have no events: their errors are signals already.
    const subscription = control()?.events?.subscribe(count);
    count();
    onCleanup(() => subscription?.unsubscribe());
  });
  return computed(() => {
    changes();
    return control()?.errors ?? null;
  });
}
