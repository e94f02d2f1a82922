import { inject, Service, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { finalize, Observable, tap } from 'rxjs';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import type { ProductRecord } from '#app/api/catalog/types';
import { cartProductUpdate } from '#app/cart/index';
import { catalogItemChangeSubscription, ProductService, productsItemUpdate } from '#app/catalog/index';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { StoreService } from '#app/core/store/store-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { cachedProducts } from './cached-products';

/** Asks the server to write when a product can be had again. */
@Service()
export class BackInStock {
  private readonly alertService = inject(AlertService);
  private readonly clearCacheService = inject(ClearCacheService);
  private readonly features = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly productService = inject(ProductService);
  private readonly store = inject(Store);
  private readonly outlet = inject(StoreService).sharedSignal(selectContactOutlet);
  /** Since the page was loaded, by outlet and SKU: not every list of products learns of it. */
  private readonly asked = signal<readonly string[]>([]);
  /** Ids of the products whose request is under way. */
  private readonly asking = signal<readonly string[]>([]);

  isAsked(record: ProductRecord): boolean {
    return Boolean(record.isSubscribed) || this.asked().includes(this.keyOf(record));
  }

  isAsking({ id }: ProductRecord): boolean {
    return this.asking().includes(id);
  }

  ask(record: ProductRecord): void {
    if (this.features.BackInStockSubscriptionWithQuantity) {
      this.modalService.toggleModal(ModalId.notifyMe, true, record);
    } else {
      this.askAtOnce(record);
    }
  }

  /** Of some things nobody plans how many are needed. */
  askAtOnce(record: ProductRecord): void {
    if (this.isAsking(record)) return;
    this.asking.update((ids) => [...ids, record.id]);
    this.send(record, 0)
      .pipe(finalize(() => this.asking.update((ids) => ids.filter((id) => id !== record.id))))
      .subscribe({
        next: () => this.modalService.toggleModal(ModalId.notifyMe, true, { isNotification: true }),
        error: () => undefined,
      });
  }

  /** The wanted quantity helps the depot to plan; 0 leaves it open. */
  send(record: ProductRecord, quantity: number): Observable<unknown> {
    const { id, productId, unitCurrent } = record;
    return this.productService.tellWhenInStock(productId || unitCurrent?.id || id, quantity).pipe(
      tellFailure(this.alertService),
      tap(() => this.note(record)),
    );
  }

  /** Lets every tile of the product say so. */
  private note(record: ProductRecord): void {
    const id = record.productId ?? record.id;
    const changes = [
      catalogItemChangeSubscription(id),
      productsItemUpdate({ productId: id, isSubscribed: true }),
      cartProductUpdate({ id, isSubscribed: true }),
    ];
    for (const change of changes) this.store.dispatch(change);
    this.asked.update((keys) => [...keys, this.keyOf(record)]);
    void this.clearCacheService.deleteCacheByAPIUrl(cachedProducts);
  }

  /** Rewards have no SKU. */
  private keyOf({ id, sku }: ProductRecord): string {
    return `${this.outlet()?.id} ${sku || id}`;
  }
}
