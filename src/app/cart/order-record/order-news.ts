import { inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { OutletNames } from '#app/core/auth-state/outlet-names';
import { AlertService } from '#app/core/messages/alert-service';
import { Permissions } from '#app/core/session/permissions';
import { signedOut } from '#app/core/session/signed-in';
import { type OrderNotice, OrderNotices } from './order-notices';
import { isPaidWhileOrdering } from './order-record';

const numbersOf = (orders: readonly Order[]) => ({ numbers: orders.map(({ number }) => number) });
const arrival = (orders: readonly Order[]) => ({
  outcome: 'order-arrived' as const,
  ...numbersOf(orders),
  originalNumber: orders[0]?.originalNumber,
  isPaidOnline: orders.some(isPaidWhileOrdering),
});

const toOrders = { path: '/orders', text: 'cart.to-orders' };

/** Tells the customer what has become of an order where the page does not show it. */
@Service()
export class OrderNews {
  private readonly alertService = inject(AlertService);
  private readonly notices = inject(OrderNotices);
  private readonly outletNames = inject(OutletNames);
  private readonly permissions = inject(Permissions);
  private readonly translateService = inject(TranslateService);
  private readonly latest = signal<readonly Order[] | null>(null);
  private isUnknownTold = false;

  /** Orders of an earlier page or another tab that have been found, for the page that is open then. */
  readonly found = this.latest.asReadonly();

  constructor() {
    inject(Router)
      .events.pipe(takeUntilDestroyed())
      .subscribe((event) => {
        if (event instanceof NavigationStart) this.latest.set(null);
        if (event instanceof NavigationEnd) this.notices.see(event.urlAfterRedirects);
      });
    // Whoever signs in again hears of it again.
    signedOut()
      .pipe(takeUntilDestroyed())
      .subscribe(() => (this.isUnknownTold = false));
  }

  /** The next press makes up for what was lost, or it has come after all. */
  takeBackLost(): void {
    const isMadeUp = ({ outcome }: OrderNotice) => outcome === 'order-lost' || outcome === 'order-part';
    this.notices.remove(this.notices.own().filter(isMadeUp));
  }

  tellFound(orders: readonly Order[]): void {
    this.latest.set(orders);
    this.takeBackLost();
    this.keep(arrival(orders));
  }

  /** The customer is led to the page that thanks for them, or takes the payment, and may never reach it. */
  expectPage(orders: readonly Order[]): void {
    this.keep(arrival(orders));
  }

  /** The customer waits for the order, and is led to its page next. */
  tellArrived(orders: readonly Order[]): void {
    this.isUnknownTold = false;
    this.alertService.success(this.write('order-arrived', numbersOf(orders)), true);
  }

  tellPart(orders: readonly Order[]): void {
    this.takeBackLost();
    this.keep({ outcome: 'order-part', ...numbersOf(orders) });
  }

  tellLost(): void {
    this.keep({ outcome: 'order-lost' });
  }

  /** Once, however often the list of orders is asked. */
  tellUnknown(): void {
    if (this.isUnknownTold) return;
    this.isUnknownTold = true;
    this.alertService.say('error', 'cart.order-unknown', { isKept: true, link: toOrders });
  }

  /** Which order may go is for the customer to say: a colleague may have ordered the same. */
  tellTwins(orders: readonly Order[], twins: readonly Order[]): void {
    this.keep({ outcome: 'order-twice', ...numbersOf([...orders, ...twins]) });
  }

  /** An order that had been given up has come after the customer has ordered again. */
  tellLate(orders: readonly Order[], again: readonly string[]): void {
    this.keep({ outcome: 'order-late', ...numbersOf(orders), again });
  }

  /** Another device of the user had turned the server to its outlet in the moment before the order. */
  tellElsewhere(orders: readonly Order[]): void {
    const outlet = this.outletNames.nameOf(orders[0]?.outletId, orders[0]?.outletName);
    this.keep({ outcome: 'order-elsewhere', ...numbersOf(orders), outlet });
  }

  /** Prices and promotions may have changed since the network was left. */
  tellPrice(orders: readonly Order[], seenTotal: number): void {
    const total = orders.reduce((sum, order) => sum + order.total, 0);
    if (total !== seenTotal && this.permissions.maySeeMoney()) {
      this.keep({ outcome: 'order-price', ...numbersOf(orders), total, seenTotal });
    }
  }

  tellChanges(names: readonly string[]): void {
    this.alertService.error(this.write('changed-by-others', { names }));
  }

  /** Whoever orders the same once more has it twice. */
  tellEmptied(): void {
    this.alertService.say('error', 'cart.emptied-by-others', { link: toOrders });
  }

  takeBackUnknown(): void {
    this.isUnknownTold = false;
    this.alertService.withdraw('cart.order-unknown');
  }

  private keep(notice: Parameters<OrderNotices['add']>[0]): void {
    this.takeBackUnknown();
    this.notices.add(notice);
  }

  private write(text: string, lists: Record<string, readonly string[]>): string {
    return this.translateService.instant(`cart.${text}`, lists) as string;
  }
}
