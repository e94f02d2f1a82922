import { inject, Service, signal } from '@angular/core';
import { KavApiCatalogService } from '#app/api/catalog/client';
import type { ProductRecord } from '#app/api/catalog/types';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';
import { StoreService } from '#app/core/store/store-service';

/** The stars of the outlet's products. They turn at once, and back when the server refuses. */
@Service()
export class Favourites {
  private readonly apiCatalogService = inject(KavApiCatalogService);
  private readonly storeService = inject(StoreService);
  /** What the user changed since the products were loaded, by outlet and product. */
  private readonly changed = signal<Readonly<Record<string, boolean>>>({});

  has(product: ProductRecord): boolean {
    return this.changed()[this.keyOf(product)] ?? Boolean(product.isFavorite);
  }

  toggle(product: ProductRecord): void {
    const isFavorite = !this.has(product);
    const turn = (value: boolean) =>
      this.changed.update((changed) => ({ ...changed, [this.keyOf(product)]: value }));
    turn(isFavorite);
    this.apiCatalogService
      .addOrDelete({
        StoreId: readJson<{ storeId?: string }>(StorageKey.fulfillmentCenter)?.storeId,
        ProductSku: product.sku,
        ProductId: product.id,
        OutletId: this.outletId,
        IsFavorite: isFavorite,
      })
      .subscribe({
        next: ({ succeeded }) => succeeded || turn(!isFavorite),
        error: () => turn(!isFavorite),
      });
  }

  private get outletId(): string | undefined {
    return this.storeService.getSelector(selectContactOutlet)?.id;
  }

  private keyOf({ id }: ProductRecord): string {
    return `${this.outletId} ${id}`;
  }
}
