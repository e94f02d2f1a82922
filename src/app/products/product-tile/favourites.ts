/*
 * Keeps which products are starred and tells the server of each change. A toggle sets a local
 * mark, which outranks the record, and then sends it. One request per product runs at a time, and
 * its reply decides whether to turn back, send again or clear the cached lists.
 */
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, of } from 'rxjs';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import { KavApiCatalogService } from '#app/api/catalog/client';
import type { ProductRecord } from '#app/api/catalog/types';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { selectDepot } from '#app/depots/index';
import { cachedProducts } from './cached-products';
import { OwnMarks } from './own-marks';

/** The stars of the outlet's products. They turn at once, and back when the server refuses. */
@Service()
export class Favourites {
  private readonly apiCatalogService = inject(KavApiCatalogService);
  private readonly clearCacheService = inject(ClearCacheService);
  private readonly depot = inject(Store).selectSignal(selectDepot);
  private readonly outlet = inject(Store).selectSignal(selectContactOutlet);
  private readonly changed = new OwnMarks();
  /** Whose request is under way: what is changed meanwhile follows it. */
  private readonly sending = new Set<string>();

  has({ id, isFavorite }: ProductRecord): boolean {
    return this.changed.find(id) ?? Boolean(isFavorite);
  }

  toggle(product: ProductRecord): void {
    this.changed.set(product.id, !this.has(product));
    // During a request the new mark is just kept; the reply will find it.
    if (!this.sending.has(product.id)) this.send(product);
  }

  private send(product: ProductRecord): void {
    const { id, sku } = product;
    const isFavorite = this.has(product);
    this.sending.add(id);
    this.apiCatalogService
      .addOrDelete({
        StoreId: this.depot()?.storeId,
        ProductSku: sku,
        ProductId: id,
        OutletId: this.outlet()?.id,
        IsFavorite: isFavorite,
      })
      .pipe(catchError(() => of({ succeeded: false })))
      .subscribe(({ succeeded }) => {
        this.sending.delete(id);
        // A refusal restores the opposite of what was sent. After a success the mark may have
        // moved on: on was sent, off was clicked meanwhile, so off goes out next. The cached lists
        // are cleared once nothing is left to send.
        if (!succeeded) this.changed.set(id, !isFavorite);
        else if (this.changed.find(id) === !isFavorite) this.send(product);
        else void this.clearCacheService.deleteCacheByAPIUrl(cachedProducts);
      });
  }
}
