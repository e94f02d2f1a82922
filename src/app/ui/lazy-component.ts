import { effect, signal, Signal, Type } from '@angular/core';

/** A part of the root that loads when it is first needed. (`@defer` would add its runtime to the first load.) */
export function lazyComponent(
  isNeeded: () => boolean,
  load: () => Promise<Type<unknown>>,
  failed: () => void = () => undefined,
): Signal<Type<unknown> | null> {
  const component = signal<Type<unknown> | null>(null);
  const loading = effect(() => {
    if (!isNeeded()) return;
    loading.destroy();
    load().then((loaded) => component.set(loaded), failed);
  });
  return component;
}
