/*
 * Shows a server-made order suggestion in a modal and hands what the user takes over to the cart.
 * The suggestion and the page it was opened on come in as inputs, the inner list gives back the
 * products as the user has left them, and both ways out end in the same closing call.
 */
import { Component, inject, input } from '@angular/core';
import type { Product } from '#app/api/catalog/types';
import type { OrderSuggestion } from '#app/api/marketing/types';
import type { OfferingPage } from '#app/marketing/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ReadyOrder } from './ready-order';
import { ReadyOrderToCart } from './ready-order-to-cart';

/** What the server suggests for the next order, from the distributor that it names. */
@Component({
  selector: 'kav-fast-order-modal',
  imports: [ReadyOrder],
  template: `
    @let suggested = orderSuggestion();
    <kav-ready-order
      [location]="location()"
      [products]="suggested.products"
      [subTitle]="suggested.subTitle"
      [text]="suggested.description"
      [title]="suggested.title"
      (addProducts)="add($event)"
      (closed)="close()"
    />
  `,
})
export class FastOrderModal {
  private readonly modalService = inject(ModalService);
  private readonly toCart = inject(ReadyOrderToCart);

  readonly orderSuggestion = input.required<OrderSuggestion>();
  readonly location = input.required<OfferingPage>();

  /**
   * The cart gets the distributor's id too, as the products alone may name another store. Adding
   * runs on after the modal has closed; an empty list adds nothing and just closes it.
   */
  protected add(products: Product[]): void {
    this.toCart.addFrom(this.orderSuggestion().fulfillmentCenterId, products);
    this.close();
  }

  protected close(): void {
    this.modalService.toggleModal(ModalId.fastOrder, false);
  }
}
