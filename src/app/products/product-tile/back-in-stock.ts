import { inject, Service, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { finalize } from 'rxjs';
import type { ProductRecord } from '#app/api/catalog/types';
import { cartProductUpdate } from '#app/cart/index';
import { catalogItemChangeSubscription, ProductService, productsItemUpdate } from '#app/catalog/index';
import { FeaturesService } from '#app/core/features/features-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** Asks the server to write when a product can be had again. */
@Service()
export class BackInStock {
  private readonly features = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly productService = inject(ProductService);
  private readonly store = inject(Store);
  private readonly latest = toSignal(this.productService.inStockSubscription$, { initialValue: null });
  /** Ids of the products whose request is under way. */
  private readonly asking = signal<readonly string[]>([]);

  isAsked({ isSubscribed, sku }: ProductRecord): boolean {
    const latest = this.latest();
    return latest?.sku === sku ? latest.isSubscribed : Boolean(isSubscribed);
  }

  isAsking({ id }: ProductRecord): boolean {
    return this.asking().includes(id);
  }

  ask(record: ProductRecord): void {
    if (this.features.BackInStockSubscriptionWithQuantity) {
      this.modalService.toggleModal(ModalId.notifyMe, true, record);
      return;
    }
    if (this.isAsking(record)) return;
    this.asking.update((ids) => [...ids, record.id]);
    this.productService
      .putProductSubscription(subscriptionId(record))
      .pipe(finalize(() => this.asking.update((ids) => ids.filter((id) => id !== record.id))))
      .subscribe({
        next: () => {
          this.note(record);
          this.modalService.toggleModal(ModalId.notifyMe, true, { isNotification: true });
        },
        // The request pipeline has told the user; the button asks again.
        error: () => undefined,
      });
  }

  /** Lets every tile of the product say so. */
  note(record: ProductRecord): void {
    const { productId, sku } = record;
    const id = productId ?? record.id;
    const changes = [
      catalogItemChangeSubscription(id),
      productsItemUpdate({ productId: id, isSubscribed: true }),
      cartProductUpdate({ id, isSubscribed: true }),
    ];
    for (const change of changes) this.store.dispatch(change);
    this.productService.inStockSubscription$.next({ sku, isSubscribed: true });
  }
}

/** The product of a line, else the chosen unit, else the product itself. */
export const subscriptionId = ({ id, productId, unitCurrent }: ProductRecord): string =>
  productId || unitCurrent?.id || id;
