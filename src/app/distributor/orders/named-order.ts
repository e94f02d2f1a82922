import { Location } from '@angular/common';
import { effect, inject, signal, Signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EventType, Router } from '@angular/router';
import { filter } from 'rxjs';
import type { Order } from '#app/api/orders/types';

/** A notification may lead to the address that is open already. */
const arrivals: readonly EventType[] = [EventType.NavigationEnd, EventType.NavigationSkipped];

/**
 * Opens the order that an address names, as soon as it is listed, and only once each time that somebody goes there.
 * Once it is closed, the address is that of the list again.
 */
export function openNamedOrder(rows: Signal<readonly Order[]>, open: (order: Order) => Promise<void>): void {
  const location = inject(Location);
  const router = inject(Router);
  const named = () => decodeURIComponent(router.url.split(/[?#]/)[0]?.split('/')[3] ?? '');
  const wanted = signal(named());
  router.events
    .pipe(
      filter(({ type }) => arrivals.includes(type)),
      takeUntilDestroyed(),
    )
    .subscribe(() => wanted.set(named()));
  effect(() => {
    const order = rows().find(({ number }) => number === wanted());
    if (!order) return;
    wanted.set('');
    const address = location.path();
    void untracked(() => open(order)).then(() => {
      if (location.path() === address) {
        location.replaceState(address.slice(0, address.lastIndexOf('/')), '', location.getState());
      }
    });
  });
}
