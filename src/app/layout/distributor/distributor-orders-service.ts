import { Service } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';
import type { Order } from '#app/api/orders/types';

/** Joins a distributor's list of orders with the bar that acts on all ticked ones. */
@Service()
export class DistributorOrdersService {
  readonly selectedOrders = new BehaviorSubject<readonly Order[]>([]);
  /** The list does the work when it hears these. */
  readonly confirmAllEvent = new Subject<true>();
  readonly dispatchAllEvent = new Subject<true>();
}
