import { effect, inject, Injector, runInInjectionContext, signal, Signal, Type } from '@angular/core';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';

/** A part of the page that loads when it is first needed. (`@defer` would add its runtime to the first load.) */
export function lazyComponent(
  isNeeded: () => boolean,
  load: () => Promise<Type<unknown>>,
): Signal<Type<unknown> | null> {
  const injector = inject(Injector);
  const loadFailure = inject(LoadFailureService);
  const component = signal<Type<unknown> | null>(null);
  const waiting = effect(() => {
    if (!isNeeded()) return;
    waiting.destroy();
    loadFailure
      .load(() => runInInjectionContext(injector, load))
      .then(
        (loaded) => component.set(loaded),
        () => loadFailure.offerReload(),
      );
  });
  return component;
}
