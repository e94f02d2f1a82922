import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { StorageKey } from '#app/core/config/storage-key';
import { cartPending } from './store/actions';

/** All tabs of a browser share one cart. Each notes when it acted last, so that the others notice. */
@Service()
export class TabActivity {
  private readonly store = inject(Store);

  isOtherTabAhead(): boolean {
    return sessionStorage.getItem(StorageKey.tabTimestamp) !== localStorage.getItem(StorageKey.tabTimestamp);
  }

  /** Reads the cart again when another tab may have changed it. A new tab is about to read it anyway. */
  catchUp(): void {
    const isNew = sessionStorage.getItem(StorageKey.tabTimestamp) === null;
    if (!isNew && this.isOtherTabAhead()) this.store.dispatch(cartPending());
  }

  mark(): void {
    const now = String(Date.now());
    // The other tabs are told by the first of the two.
    localStorage.setItem(StorageKey.tabTimestamp, now);
    sessionStorage.setItem(StorageKey.tabTimestamp, now);
  }
}
