import { inject, Service } from '@angular/core';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';

/** What the home page tells the server about orders. */
@Service()
export class HomeOrders {
  private readonly kavApiOrdersService = inject(KavApiOrdersService);

  /** The server remembers that the user knows of the delivery. */
  closeBanner({ number, status }: Order): void {
    this.kavApiOrdersService
      .closeInformationBanner({ orderNumber: number, orderStatus: status })
      .subscribe({ error: () => undefined });
  }
}
