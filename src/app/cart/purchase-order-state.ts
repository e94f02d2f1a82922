import { Service, signal } from '@angular/core';
import { Subject } from 'rxjs';
import type { PurchaseOrderValidationResult } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';

/** What happens to the purchase orders of an uploaded cart, for the checkout and the lists that show them. */
@Service()
export class PurchaseOrderState {
  readonly placed = signal<readonly Pick<Order, 'number' | 'purchaseOrderNumber'>[]>([]);
  readonly validated = signal<readonly PurchaseOrderValidationResult[]>([]);
  /** What is known of a placement speaks of the old numbers. */
  readonly renamed$ = new Subject<void>();
}
