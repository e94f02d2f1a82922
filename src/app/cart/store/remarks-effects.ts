import { inject, Service } from '@angular/core';
import { createEffect } from '@ngrx/effects';
import { createSelector, Store } from '@ngrx/store';
import { filter, fromEvent, map, merge, pairwise, tap, withLatestFrom } from 'rxjs';
import { selectAuthUser, selectContactOutlet } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { keptWork } from '#app/core/session/kept-work';
import { mayBeSame } from '../products-buffer/cart-lines';
import { cartRemarksRestored } from './checkout-actions';
import { selectCartState } from './selectors';
import type { CartData } from './state';

type Written = Pick<CartData, 'purchase' | 'remarks'>;

interface Kept extends Written {
  until: number;
  /** An older release kept it in place of the purchase. */
  outletId?: string;
}

/** A reload takes seconds, and minutes where it asks for the password. Who comes back later begins anew. */
const forReload = 10 * 60_000;
/** Somebody whose session runs out on a Friday evening comes back on Monday. */
const forAbsence = 3 * 24 * 60 * 60_000;

const selectUserId = createSelector(selectAuthUser, (user) => user?.id);
const selectWritten = createSelector(
  selectUserId,
  selectCartState,
  (userId, { data: { purchase, remarks } }): Written | null => (userId ? { purchase, remarks } : null),
);

/** Brings what the next order carries over a reload, with which for example the entry of a card ends. */
@Service()
export class RemarksEffects {
  private readonly kept = keptWork<readonly Kept[]>(StorageKey.remarksOfOutlets);
  /** The last release kept what was written for one outlet. */
  private readonly keptOfOne = keptWork<Kept>(StorageKey.checkoutRemarks);
  private readonly store = inject(Store);
  private readonly outlet = this.store.selectSignal(selectContactOutlet);
  private readonly written$ = this.store.select(selectWritten);
  /** For the other outlets, each of which has a cart of its own. */
  private others: readonly Written[] = [];

  readonly restored$ = createEffect(() =>
    this.store.select(selectUserId).pipe(
      filter(Boolean),
      map(() => this.takeUp()),
      filter((kept) => kept !== undefined),
      map(({ purchase, remarks }) => cartRemarksRestored({ purchase, remarks })),
    ),
  );

  readonly left$ = createEffect(
    () => {
      const closed$ = fromEvent(window, 'pagehide').pipe(
        // The entry of a card ends with this client in a frame, where nobody has written anything.
        filter(() => window.parent === window),
        withLatestFrom(this.written$),
        map(([, written]) => ({ written, time: forReload })),
      );
      // The store forgets the remarks with the user.
      const sessionEnded$ = this.written$.pipe(
        pairwise(),
        filter(([, now]) => now === null),
        map(([written]) => ({ written, time: forAbsence })),
      );
      return merge(closed$, sessionEnded$).pipe(
        tap(({ time, written }) => written && this.leave([...this.others, written], time)),
      );
    },
    { dispatch: false },
  );

  private takeUp(): Kept | undefined {
    const kept = this.kept.take() ?? [this.keptOfOne.take() ?? []].flat();
    const usable = kept.filter(({ until }) => Date.now() < until);
    const isOwn = ({ outletId, purchase }: Kept) =>
      mayBeSame(purchase?.outletId ?? outletId, this.outlet()?.id);
    this.others = usable.filter((one) => !isOwn(one));
    return usable.find(isOwn);
  }

  /** The time begins anew for all of them: an order for another outlet takes longer than a reload. */
  private leave(written: readonly Written[], time: number): void {
    this.kept.keep(written.map((one) => ({ ...one, until: Date.now() + time })));
  }
}
