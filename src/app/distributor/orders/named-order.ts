import { effect, inject, signal, Signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EventType, Router } from '@angular/router';
import { filter } from 'rxjs';
import type { Order } from '#app/api/orders/types';

/** A notification may lead to the address that is open already. */
const arrivals: readonly EventType[] = [EventType.NavigationEnd, EventType.NavigationSkipped];

/** Opens the order that an address names, as soon as it is listed, and only once each time that somebody goes there. */
export function openNamedOrder(rows: Signal<readonly Order[]>, open: (order: Order) => void): void {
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
    untracked(() => open(order));
  });
}
