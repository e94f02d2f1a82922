/*
 * Shows recommended products in a modal as a ready order, under words that are fetched separately.
 * Until those words arrive, or if fetching them fails, the list stands with an empty title and no
 * text. Taking the order, closing it and removing its last product all end in closing the modal.
 */
import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, of } from 'rxjs';
import type { Product } from '#app/api/catalog/types';
import { RecommendedProductService } from '#app/cart/index';
import type { OfferingPage } from '#app/marketing/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ReadyOrder } from './ready-order';
import { ReadyOrderToCart } from './ready-order-to-cart';

/** What the brewer's own system recommends to this outlet. */
@Component({
  selector: 'kav-recommended-order-modal',
  imports: [ReadyOrder],
  template: `
    <kav-ready-order
      [location]="location()"
      [products]="products()"
      [subTitle]="words()?.subTitle"
      [text]="words()?.productDescription"
      [title]="words()?.title ?? ''"
      (addProducts)="add($event)"
      (closed)="close()"
      (lastRemoved)="close()"
    />
  `,
})
export class RecommendedOrderModal {
  private readonly modalService = inject(ModalService);
  private readonly toCart = inject(ReadyOrderToCart);

  readonly products = input.required<readonly Product[]>();
  readonly location = input.required<OfferingPage>();

  /** They come with the recommendations; without them the products speak for themselves. */
  protected readonly words = toSignal(
    inject(RecommendedProductService)
      .getRecommendation()
      .pipe(catchError(() => of(undefined))),
  );

  /**
   * No distributor is named here, unlike in the fast-order modal: each product is ordered in its
   * own store, or in that of the present depot if it has none.
   */
  protected add(products: Product[]): void {
    this.toCart.add(products);
    this.close();
  }

  protected close(): void {
    this.modalService.toggleModal(ModalId.recommendedOrder, false);
  }
}
