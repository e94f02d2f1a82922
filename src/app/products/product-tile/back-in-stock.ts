/*
 * Sends the wish to hear of a product's return and makes the page show it at once. `ask` opens the
 * modal for a quantity or, without that feature, goes on to `askAtOnce`; the request itself is
 * made in `send`. After a successful answer `note` updates the store, sets an own mark and drops
 * cached products, and the tiles read the result through `isAsked` and `isAsking`.
 */
import { inject, Service, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { finalize, Observable, tap } from 'rxjs';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import type { ProductRecord } from '#app/api/catalog/types';
import { cartProductUpdate } from '#app/cart/index';
import { catalogItemChangeSubscription, ProductService, productsItemUpdate } from '#app/catalog/index';
import { FeaturesService } from '#app/core/features/features-service';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { cachedProducts } from './cached-products';
import { OwnMarks } from './own-marks';

/** Asks the server to write when a product can be had again. */
@Service()
export class BackInStock {
  private readonly alertService = inject(AlertService);
  private readonly clearCacheService = inject(ClearCacheService);
  private readonly features = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly productService = inject(ProductService);
  private readonly store = inject(Store);
  /** Not every list of products learns of it. */
  private readonly asked = new OwnMarks();
  /** Ids of the products whose request is under way. */
  private readonly asking = signal<readonly string[]>([]);

  /**
   * Either source is enough: the flag on the record, or the mark set here for records that don't
   * carry it yet.
   */
  isAsked(record: ProductRecord): boolean {
    return Boolean(record.isSubscribed) || Boolean(this.asked.find(keyOf(record)));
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
    // A second touch while the first request is under way sends nothing. `finalize` takes the id
    // out again after success and failure alike, so a failed request can be repeated.
    if (this.isAsking(record)) return;
    this.asking.update((ids) => [...ids, record.id]);
    this.send(record, 0)
      .pipe(finalize(() => this.asking.update((ids) => ids.filter((id) => id !== record.id))))
      .subscribe({
        next: () => this.modalService.toggleModal(ModalId.notifyMe, true, { isNotification: true }),
        // The failure has already passed through `tellFailure` in `send`. Without this handler
        // RxJS would throw it again as an unhandled error.
        error: () => undefined,
      });
  }

  /** The wanted quantity helps the depot to plan; 0 leaves it open. */
  send(record: ProductRecord, quantity: number): Observable<unknown> {
    const { id, productId, unitCurrent } = record;
    // `||` passes over an empty `productId` too, then tries the current unit's id and last the
    // record's own. `note` stands in a `tap` for values, so a failed request leaves no mark.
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
    this.asked.set(keyOf(record), true);
    // Not awaited: the tiles already follow the store and the mark, and the cache matters for
    // later loads.
    void this.clearCacheService.deleteCacheByAPIUrl(cachedProducts);
  }
}

/** Rewards have no SKU. */
const keyOf = ({ id, sku }: ProductRecord): string => sku || id;
