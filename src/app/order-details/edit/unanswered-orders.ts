import { inject, Service, signal } from '@angular/core';
import { firstValueFrom, Observable } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { injectOrderName } from '#app/order-history/index';

/** In milliseconds. Some requests are never answered. */
const longestWait = 120_000;

type Orders = readonly Pick<Order, 'id' | 'number'>[];

/**
 * Orders with a change or another step on its way to the server, whichever dialog has sent it. Until it is answered,
 * nobody in this tab can tell how they stand, so nothing else is done with them.
 */
@Service()
export class UnansweredOrders {
  private readonly alertService = inject(AlertService);
  private readonly nameOf = injectOrderName();
  private readonly groups = signal<readonly Orders[]>([]);

  has({ id }: Pick<Order, 'id'>): boolean {
    return this.groups().some((orders) => orders.some((order) => order.id === id));
  }

  /** From now on something of these orders is on its way, until the returned function is called. */
  add(...orders: Orders): () => void {
    // What was said of the steps before is over.
    for (const order of orders) this.alertService.reset(this.nameOf(order));
    const end = () => {
      clearTimeout(timeout);
      this.groups.update((groups) => groups.filter((group) => group !== orders));
    };
    const timeout = setTimeout(end, longestWait);
    this.groups.update((groups) => [...groups, orders]);
    return end;
  }

  /** Sends a step, once for each press. Null when nothing was done, which its user has read, or when he has signed out. */
  async send<Answer>(order: Order, request: Observable<Answer>): Promise<Answer | null> {
    if (this.has(order)) return null;
    const end = this.add(order);
    try {
      return await firstValueFrom(request.pipe(tellFailure(this.alertService, this.nameOf(order))));
    } catch {
      return null;
    } finally {
      end();
    }
  }
}
