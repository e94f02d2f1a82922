import { computed, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { filter, fromEvent } from 'rxjs';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { selectHoldsAllStores } from '#app/core/features/feature-selector';
import { readJson } from '#app/core/storage/storage-service';
import { type OrderedLine, toOrderedLine } from '../order-record/ordered-line';
import { isSameCart } from '../products-buffer/cart-lines';
import { selectCart } from '../store/selectors';

interface Written {
  userId: string;
  outletId: string;
  storeId: string;
  lines: readonly OrderedLine[];
}

const read = (): Written | null => readJson<Written>(StorageKey.smsOrder);

/** A basket written into a text message. Only the customer knows whether he has sent it. */
@Service()
export class SmsOrder {
  private readonly store = inject(Store);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly holdsAllStores = this.store.selectSignal(selectHoldsAllStores);
  private readonly user = this.store.selectSignal(selectAuthUser);
  private readonly written = signal(read());

  /** What the message orders of the basket that is shown; null once the customer has answered. */
  readonly unanswered = computed(() => {
    const written = this.written();
    const isShown =
      written?.userId === this.user()?.id &&
      written !== null &&
      isSameCart(written, this.cart(), this.holdsAllStores());
    return isShown ? written.lines : null;
  });

  constructor() {
    fromEvent<StorageEvent>(window, 'storage')
      .pipe(
        filter(({ key }) => key === StorageKey.smsOrder),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.written.set(read()));
  }

  /** To be said before the message is opened: the phone may end the page meanwhile. */
  begin(): void {
    const { items, outletId, storeId } = this.cart();
    const lines = items.filter(({ isGift }) => !isGift).map(toOrderedLine);
    this.keep({ userId: this.user()?.id ?? '', outletId, storeId, lines });
  }

  end(): void {
    this.keep(null);
  }

  private keep(written: Written | null): void {
    localStorage.setItem(StorageKey.smsOrder, JSON.stringify(written));
    this.written.set(written);
  }
}
