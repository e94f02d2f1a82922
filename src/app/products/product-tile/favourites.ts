import { inject, Service, signal } from '@angular/core';
import { catchError, of } from 'rxjs';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import { KavApiCatalogService } from '#app/api/catalog/client';
import type { ProductRecord } from '#app/api/catalog/types';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { StoreService } from '#app/core/store/store-service';
import { selectDepot } from '#app/depots/index';
import { cachedProducts } from './cached-products';

/** The stars of the outlet's products. They turn at once, and back when the server refuses. */
@Service()
export class Favourites {
  private readonly apiCatalogService = inject(KavApiCatalogService);
  private readonly clearCacheService = inject(ClearCacheService);
  private readonly storeService = inject(StoreService);
  private readonly outlet = this.storeService.sharedSignal(selectContactOutlet);
  /** What the user changed since the products were loaded, by outlet and product. */
  private readonly changed = signal<Readonly<Record<string, boolean>>>({});
  /** Whose request is under way: what is changed meanwhile follows it. */
  private readonly sending = new Set<string>();

  has(product: ProductRecord): boolean {
    return this.changed()[this.keyOf(product)] ?? Boolean(product.isFavorite);
  }

  toggle(product: ProductRecord): void {
    const key = this.keyOf(product);
    this.turn(key, !this.has(product));
    if (!this.sending.has(key)) this.send(key, product);
  }

  private send(key: string, product: ProductRecord): void {
    const isFavorite = this.changed()[key];
    this.sending.add(key);
    this.apiCatalogService
      .addOrDelete({
        StoreId: this.storeService.getSelector(selectDepot)?.storeId,
        ProductSku: product.sku,
        ProductId: product.id,
        OutletId: this.outletId,
        IsFavorite: isFavorite,
      })
      .pipe(catchError(() => of({ succeeded: false })))
      .subscribe(({ succeeded }) => {
        this.sending.delete(key);
        if (!succeeded) this.turn(key, !isFavorite);
        else if (this.changed()[key] !== isFavorite) this.send(key, product);
        else void this.clearCacheService.deleteCacheByAPIUrl(cachedProducts);
      });
  }

  private turn(key: string, isFavorite: boolean): void {
    this.changed.update((changed) => ({ ...changed, [key]: isFavorite }));
  }

  private get outletId(): string | undefined {
    return this.outlet()?.id;
  }

  private keyOf({ id }: ProductRecord): string {
    return `${this.outletId} ${id}`;
  }
}
