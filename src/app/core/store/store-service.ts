import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';

/** Reads the store at once, for services that need a value inside ordinary code. */
@Service()
export class StoreService {
  private readonly store = inject(Store);

  getSelector<T>(selector: (state: object) => T): T {
    return this.store.selectSignal(selector)();
  }
}
