import { DestroyRef, inject, Injectable, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { createSelector, Store } from '@ngrx/store';
import { filter, fromEvent, map, merge, withLatestFrom } from 'rxjs';
import type { CheckoutRemarks } from '#app/api/carts/types';
import { cartRemarksClear, selectCart, selectCartRemarks } from '#app/cart/index';
import { authUserLogout } from '#app/core/auth-state/actions';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { hasRunOut } from '#app/core/session/run-out';

interface Kept {
  until: number;
  userId: string;
  outletId?: string;
  remarks: CheckoutRemarks | null;
}

/** A reload takes seconds, and minutes where it asks for the password. Who comes back later begins anew. */
const forReload = 10 * 60_000;
/** Somebody whose session runs out on a Friday evening comes back on Monday. */
const forAbsence = 3 * 24 * 60 * 60_000;

const selectWritten = createSelector(
  selectAuthUser,
  selectCartRemarks,
  (user, remarks) => user && { userId: user.id, outletId: user.contact?.outlet?.id, remarks },
);

function takeKept(outletId: string | undefined): CheckoutRemarks | null {
  const kept = JSON.parse(sessionStorage.getItem(StorageKey.checkoutRemarks) ?? 'null') as Kept | null;
  sessionStorage.removeItem(StorageKey.checkoutRemarks);
  const isOwn = kept?.userId === localStorage.getItem(StorageKey.userId) && kept.outletId === outletId;
  return isOwn && Date.now() < kept.until ? kept.remarks : null;
}

/** What the basket held when the checkout was left; nothing after an order. */
@Service()
class LastVisit {
  lineIds: readonly string[] = [];
}

/**
 * Day, way of delivery and words belong to the purchase: they stay while the customer looks into his basket or the
 * catalogue and keeps something of it, and come back with an order that is taken back. They also outlive a reload, with
 * which for example the entry of a card ends, and a session that has run out. Otherwise a visit begins without them.
 */
@Injectable()
export class KeptRemarks {
  readonly remarks: CheckoutRemarks;

  constructor() {
    const store = inject(Store);
    const cart = store.selectSignal(selectCart);
    const lastVisit = inject(LastVisit);
    const lineIds = () => cart().items.map(({ id }) => id);
    const isSamePurchase =
      !lastVisit.lineIds.length || lineIds().some((id) => lastVisit.lineIds.includes(id));
    // What the back office has said of the basket may no longer hold.
    const { cartValidationMessages: _, ...written } =
      (isSamePurchase && store.selectSignal(selectCartRemarks)()) || {};
    this.remarks = takeKept(inject(OutletChoice).ownId) ?? written;
    store.dispatch(cartRemarksClear(this.remarks));
    inject(DestroyRef).onDestroy(() => {
      lastVisit.lineIds = lineIds();
      // A colleague may have ordered or emptied it.
      if (cart().id && !cart().items.length) store.dispatch(cartRemarksClear());
    });
    // The store forgets the remarks before anybody hears of a sign-out.
    const written$ = store.select(selectWritten).pipe(filter((written) => written !== null));
    const runOut$ = inject(Actions).pipe(ofType(authUserLogout), filter(hasRunOut));
    merge(fromEvent(window, 'pagehide').pipe(map(() => forReload)), runOut$.pipe(map(() => forAbsence)))
      .pipe(withLatestFrom(written$), takeUntilDestroyed())
      .subscribe(([time, written]) => {
        const kept: Kept = { ...written, until: Date.now() + time };
        sessionStorage.setItem(StorageKey.checkoutRemarks, JSON.stringify(kept));
      });
  }
}
