import { inject, Service, type Signal, signal, untracked, type WritableSignal } from '@angular/core';
import { StateObservable, Store } from '@ngrx/store';

type Selector<T> = (state: object) => T;

/** For what hundreds of rows read of the store. All else takes `Store.selectSignal`. */
@Service()
export class StoreService {
  private readonly store = inject(Store);
  private readonly shared = new Map<Selector<unknown>, WritableSignal<unknown>>();

  constructor() {
    inject(StateObservable).subscribe((state) =>
      this.shared.forEach((value, selector) => value.set(selector(state))),
    );
  }

  getSelector<T>(selector: Selector<T>): T {
    return this.store.selectSignal(selector)();
  }

  /**
   * One for all who ask for this selector. It speaks only when its value is another, where a signal of the store has all
   * of them look again at each action. It stays for good, so no selector may be made for a single row.
   */
  sharedSignal<T>(selector: Selector<T>): Signal<T> {
    const known = this.shared.get(selector) as WritableSignal<T> | undefined;
    if (known) return known;
    const value = signal(untracked(() => this.getSelector(selector)));
    this.shared.set(selector, value as WritableSignal<unknown>);
    return value;
  }
}
