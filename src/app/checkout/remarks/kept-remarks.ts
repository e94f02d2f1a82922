import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { fromEvent } from 'rxjs';
import type { CheckoutRemarks } from '#app/api/carts/types';
import { cartRemarksClear, selectCartRemarks } from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';

interface Kept {
  at: number;
  userId: string | null;
  remarks: CheckoutRemarks | null;
}

/** A reload takes seconds. Who comes back later begins anew. */
const keptFor = 60_000;

function takeKept(): CheckoutRemarks | null {
  const kept = JSON.parse(sessionStorage.getItem(StorageKey.checkoutRemarks) ?? 'null') as Kept | null;
  sessionStorage.removeItem(StorageKey.checkoutRemarks);
  const isValid = kept?.userId === localStorage.getItem(StorageKey.userId) && Date.now() - kept.at < keptFor;
  return isValid ? kept.remarks : null;
}

/** Begins each visit without remarks, except after a reload, with which for example the entry of a card ends. */
@Injectable()
export class KeptRemarks {
  readonly remarks = takeKept() ?? {};

  constructor() {
    const store = inject(Store);
    const current = store.selectSignal(selectCartRemarks);
    store.dispatch(cartRemarksClear(this.remarks));
    fromEvent(window, 'pagehide')
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        const userId = localStorage.getItem(StorageKey.userId);
        const kept: Kept = { at: Date.now(), userId, remarks: current() };
        sessionStorage.setItem(StorageKey.checkoutRemarks, JSON.stringify(kept));
      });
  }
}
