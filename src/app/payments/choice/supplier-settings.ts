import { computed, inject, Service } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { createSelector, Store } from '@ngrx/store';
import { catchError, forkJoin, of, startWith, switchMap } from 'rxjs';
import { KavApiSettingsService } from '#app/api/settings/client';
import type { StoreSettings } from '#app/api/settings/types';
import { selectLinesToOrder } from '#app/cart/index';
import { selectHoldsAllStores } from '#app/core/features/feature-selector';
import { selectOnline, selectStoreSettings } from '#app/core/settings/selectors';
import { retryWithPauses } from '#app/core/store/operators';
import { selectDepot, selectWarehouses } from '#app/depots/index';

/** Ids of the depots that the next order goes to, in one text. Empty where that is the one in force. */
const selectSuppliers = createSelector(
  selectHoldsAllStores,
  selectLinesToOrder,
  selectDepot,
  selectWarehouses,
  selectOnline,
  (holdsAllStores, lines, inForce, depots, isOnline) => {
    const storeIds = holdsAllStores && isOnline ? [...new Set(lines.map(({ storeId }) => storeId))] : [];
    if (storeIds.every((storeId) => storeId === inForce?.storeId)) return '';
    return storeIds.flatMap((storeId) => depots.find((depot) => depot.storeId === storeId)?.id ?? []).join();
  },
);

/**
 * The settings by which the next order is paid: those of all who deliver a part of it. Where a cart holds the goods of
 * several, the depot in force may not be among them.
 */
@Service()
export class SupplierSettings {
  private readonly api = inject(KavApiSettingsService);
  private readonly store = inject(Store);
  private readonly ofDepot = this.store.selectSignal(selectStoreSettings);
  private readonly suppliers = this.store.selectSignal(selectSuppliers);
  private readonly ofSuppliers = toSignal(
    toObservable(this.suppliers).pipe(
      switchMap((ids) => {
        if (!ids) return of([]);
        const reads = ids.split(',').map((id) => this.api.getStoreSettings(id));
        // Those of the depot in force are better than none.
        return forkJoin(reads).pipe(
          retryWithPauses(2, 1000),
          startWith(null),
          catchError(() => of([])),
        );
      }),
    ),
  );

  /** Null until they are known. Who leaves nothing to choose has no say where others do. */
  readonly all = computed((): readonly StoreSettings[] | null => {
    const read = this.suppliers() ? this.ofSuppliers() : [];
    if (!read) return null;
    const all = read.length ? read : [this.ofDepot() ?? {}];
    const asking = all.filter(({ paymentMethodSelectionEnabled }) => paymentMethodSelectionEnabled);
    return asking.length ? asking : all.slice(0, 1);
  });
}
