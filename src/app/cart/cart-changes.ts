import { inject, Service } from '@angular/core';
import { defer, Observable, tap } from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import { OutletNames } from '#app/core/auth-state/outlet-names';
import { StorageKey } from '#app/core/config/storage-key';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { OrderNotices } from './order-record/order-notices';

/** How often a tab of this browser has begun or ended a change. Others read the cart again when they hear of it. */
const readCount = (): number => Number(localStorage.getItem(StorageKey.cartChange));

/** Requests that change the cart. */
@Service()
export class CartChanges {
  private readonly notices = inject(OrderNotices);
  private readonly outletChoice = inject(OutletChoice);
  private readonly outletNames = inject(OutletNames);
  private known = readCount();

  /** Another tab of this browser has changed the cart since this one has read it. */
  get areByOtherTab(): boolean {
    return this.known !== readCount();
  }

  /** A request for the cart leaves. */
  beginReading(): void {
    this.known = readCount();
  }

  /** Fails where the answer is the cart of another outlet, to which a device of the user has just turned the server. */
  send<T>(request: Observable<T>): Observable<T> {
    return defer(() => {
      this.count();
      return request.pipe(
        tap((answer) => {
          const { outletId, outletName } = (answer ?? {}) as Partial<Cart>;
          if (!this.outletChoice.isElsewhere(outletId)) return;
          const outlet = this.outletNames.nameOf(outletId, outletName);
          this.notices.add({ outcome: 'basket-elsewhere', outlet });
          throw new Error('Another outlet has it');
        }),
        tap({ next: () => this.count(), error: () => this.count() }),
      );
    });
  }

  private count(): void {
    localStorage.setItem(StorageKey.cartChange, String(readCount() + 1));
    this.known++;
  }
}
