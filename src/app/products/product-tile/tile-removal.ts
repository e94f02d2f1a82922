import { inject } from '@angular/core';
import { ProductService } from '#app/catalog/index';
import { ItemListLocation } from '#app/core/analytics/index';
import { PageName } from '#app/core/config/page-name';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { LineRemoval, RemovableLine } from '../remove-line/line-removal';
import type { Tile } from './tile';

/** What the delete icon does depends on whose list the line stands in. */
export class TileRemoval {
  private readonly lineRemoval = inject(LineRemoval);
  private readonly modalService = inject(ModalService);
  private readonly productService = inject(ProductService);

  constructor(private readonly tile: Tile) {}

  start(): void {
    const product = this.tile.record();
    const isCartPage = this.tile.context.url() === '/cart';
    const line = {
      product,
      pageName: isCartPage ? ItemListLocation.CART : this.tile.pageName(),
      staysInCart: this.tile.isOrderTemplate() || this.tile.pageName() === PageName.FASTORDERMODAL,
    };
    // What was counted down to 0 has left the cart before, and only its list still shows it.
    const isCountedDown = this.tile.isCartSidebarItem() && !line.staysInCart && !product.quantity;
    if (isCountedDown || this.tile.isVanSalesMan()) this.tile.removeFromCartVsm.emit();
    else if (this.tile.isBasketOverlay()) this.lineRemoval.remove(line);
    // An order that is being edited asks once, when it is saved.
    else if (this.tile.isDistributor() || this.tile.pageName() === PageName.ORDERMODAL)
      this.productService.removedProduct.next(product);
    else void this.ask(line);
  }

  private async ask(line: RemovableLine): Promise<void> {
    const answer = await this.modalService.ask(ModalId.clearCartConfirmationSingle, {
      content: line.staysInCart
        ? 'shared.modals.order-template.delete-product-text'
        : 'shared.cart-sidebar.clear-cart-confirmation-modal-single.content',
      name: line.product.name,
    });
    if (answer?.isAgreed) this.lineRemoval.remove(line);
  }
}
