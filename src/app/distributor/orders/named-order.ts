import { Location } from '@angular/common';
import { effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EventType, Router } from '@angular/router';
import { filter, firstValueFrom, type Observable, of } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { injectTexts } from '#app/core/language/texts';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { leftOrders, UnansweredOrders } from '#app/order-details/index';
import type { PagedList } from '#app/ui/paged-list/paged-list';
import type { PortalOrder } from '../order-dialog/portal-order';

interface PageOrders {
  list: PagedList<Order>;
  /** The page's orders can be changed, so one may have been left unfinished. */
  hasChangeable: boolean;
  openOrder(order: Order): Promise<void>;
  /** An order that is not on the page's list, where there are others. */
  find?(number: string): Observable<PortalOrder | null>;
  open(order: PortalOrder): Promise<void>;
}

/** A notification may lead to the address that is open already. */
const arrivals: readonly EventType[] = [EventType.NavigationEnd, EventType.NavigationSkipped];

/**
 * Opens the order that an address names, as soon as it is listed, and only once each time that somebody goes there.
 * An order that came in after the list is looked for in a new one, and then wherever else it may stand. Afterwards the
 * address is that of the list again.
 * It also opens the order that somebody has left last with changes, unless they may be saved any moment.
 */
export function openNamedOrder(orders: PageOrders, renew: () => void): void {
  const alertService = inject(AlertService);
  const location = inject(Location);
  const router = inject(Router);
  const textOf = injectTexts();
  const unanswered = inject(UnansweredOrders);
  const { list } = orders;
  const named = () => decodeURIComponent(router.url.split(/[?#]/)[0]?.split('/')[3] ?? '');
  /** A sub-distributor may have left an order of his own on his other side, which has no day to pick. */
  const lastLeft = () =>
    leftOrders.find().findLast((order) => order.day !== undefined && !unanswered.has(order));
  const wanted = signal(named() || (orders.hasChangeable && lastLeft()?.number) || '');
  let isRenewed = false;

  const leave = (address: string) => {
    if (!named() || location.path() !== address) return;
    location.replaceState(address.slice(0, address.lastIndexOf('/')), '', location.getState());
  };
  const leaveAfter = async (dialog: Promise<void>) => {
    const address = location.path();
    await dialog;
    leave(address);
  };
  const openUnlisted = async (number: string) => {
    const address = location.path();
    const search = orders.find?.(number).pipe(tellFailure(alertService)) ?? of(null);
    // While nobody knows where the order is, its address stays for another try.
    const found = await firstValueFrom(search).catch(() => undefined);
    if (found === undefined || location.path() !== address) return;
    if (found) await leaveAfter(orders.open(found));
    else tellMissing(number);
  };
  const tellMissing = (number: string) => {
    const left = leftOrders.find().find((order) => order.number === number);
    if (left) leftOrders.take(left.id);
    alertService.error(textOf('distributor.distributor-orders-page.not-listed', { number }));
    leave(location.path());
  };

  router.events
    .pipe(
      filter(({ type }) => arrivals.includes(type)),
      takeUntilDestroyed(),
    )
    .subscribe(() => {
      isRenewed = false;
      wanted.set(named());
    });
  effect(() => {
    const number = wanted();
    const order = list.rows().find((listed) => listed.number === number);
    const isSettled = list.total() !== null && !list.isBeginning() && !list.isGrowing();
    if (!number || !(order || isSettled)) return;
    if (!order && !isRenewed) {
      isRenewed = true;
      untracked(renew);
      return;
    }
    wanted.set('');
    void untracked(() => (order ? leaveAfter(orders.openOrder(order)) : openUnlisted(number)));
  });
}
