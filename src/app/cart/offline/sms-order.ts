import { computed, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { readRecord } from '#app/core/storage/storage-service';
import { storedSignal } from '#app/core/storage/stored-signal';
import { CartScope } from '../cart-scope';
import { linesToOrder, type OrderedLine, toOrderedLine } from '../order-record/ordered-line';
import { selectCart } from '../store/selectors';

interface Written {
  userId: string;
  outletId: string;
  storeId: string;
  lines: readonly OrderedLine[];
}

/** Carts written into text messages. Only the customer knows whether he has sent them. */
@Service()
export class SmsOrder {
  private readonly scope = inject(CartScope);
  private readonly store = inject(Store);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly user = this.store.selectSignal(selectAuthUser);
  private readonly written = storedSignal<readonly Written[]>(StorageKey.smsOrder, []);

  /** What the message orders of the cart that is shown; null once the customer has answered. */
  readonly unanswered = computed(() => this.written().find((one) => this.isShown(one))?.lines ?? null);

  constructor() {
    // An older release kept a single one.
    const single = readRecord<Written>(StorageKey.smsOrder, 'lines');
    if (single) this.written.set([single]);
  }

  /** To be said before the message is opened: the phone may end the page meanwhile. */
  begin(): void {
    const { outletId, storeId } = this.cart();
    const lines = linesToOrder(this.cart(), this.scope.holdsAllStores()).map(toOrderedLine);
    this.written.set([...this.others, { userId: this.user()?.id ?? '', outletId, storeId, lines }]);
  }

  end(): void {
    this.written.set(this.others);
  }

  private get others(): Written[] {
    return this.written.now().filter((one) => !this.isShown(one));
  }

  private isShown(written: Written): boolean {
    return written.userId === this.user()?.id && this.scope.isSameCart(written, this.cart());
  }
}
