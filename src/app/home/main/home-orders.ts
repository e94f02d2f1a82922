import { inject, Service } from '@angular/core';
import { catchError, EMPTY, map, Observable } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';

/** What the notices of the home page say of orders. Nobody has asked for them, so they fail without a word. */
@Service()
export class HomeOrders {
  private readonly kavApiOrdersService = inject(KavApiOrdersService);

  /** The number of an order whose payment has failed, if there is one. */
  unpaidNumber(): Observable<string | undefined> {
    return this.kavApiOrdersService.getLatestOrdersByStatus().pipe(
      map((orders) => orders?.[0]?.number),
      catchError(() => EMPTY),
    );
  }

  /** The server remembers that the user knows of the delivery. */
  closeBanner({ number, status }: Order): void {
    this.kavApiOrdersService
      .closeInformationBanner({ orderNumber: number, orderStatus: status })
      .subscribe({ error: () => undefined });
  }
}
