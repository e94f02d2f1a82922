import { computed, inject, Service, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { BehaviorSubject, Subject } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { FeaturesService } from '#app/core/features/features-service';
import { routerUrlSelector } from '#app/core/router-state/router-state';

/** Joins a distributor's list of orders with the bar that acts on all ticked ones. */
@Service()
export class DistributorOrdersService {
  private readonly features = inject(FeaturesService);
  private readonly url = inject(Store).selectSignal(routerUrlSelector);

  readonly selectedOrders = new BehaviorSubject<readonly Order[]>([]);
  /** So many of them are not among the rows that their user sees. */
  readonly hiddenCount = signal(0);
  /** The list does the work when it hears these. */
  readonly confirmAllEvent = new Subject<true>();
  readonly dispatchAllEvent = new Subject<true>();
  /** The list waits for the server's answer. */
  readonly isWaiting = signal(false);

  /** What can be done with several orders at once on the page that is open. */
  readonly bulkAction = computed<'confirm' | 'dispatch' | null>(() => {
    const isOn = (page: string) => this.url().includes(`/distributor/${page}`);
    if (this.features.AllowDispatchingMultipleOrders && isOn('confirmed-orders')) return 'dispatch';
    return this.features.AllowConfirmingMultipleOrdersForNewOrders && isOn('new-orders') ? 'confirm' : null;
  });
}
