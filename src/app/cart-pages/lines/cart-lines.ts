import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ProductList } from '#app/products/index';
import { DividerComponent } from '#app/ui/divider/divider';
import { CartViewState } from '../parts/cart-view';
import { LineChanges } from './line-changes';

/** What is ordered, and below it the empties that go back. */
@Component({
  selector: 'kav-cart-lines',
  imports: [DividerComponent, ProductList, TranslatePipe],
  template: `
    @for (list of lists(); track list.isEmpties) {
      @if (list.isEmpties) {
        <kav-divider [caption]="'catalog.empties.divider' | translate" modifier="empties" />
      }
      <kav-product-list
        [pageName]="pageName()"
        [products]="list.lines"
        [massOrderPageCall]="massOrderPageCall()"
        [isCartSidebar]="true"
        [isBasketOverlay]="pageName() === 'BasketOverlay'"
        [isEmpties]="list.isEmpties"
        [groupingBySupplier]="view.splitsBySupplier"
        (addToCart)="changes.add($event)"
        (sendChangeQuantity)="changes.change($event)"
        (removeFromCart)="changes.remove($event)"
      />
    }
  `,
})
export class CartLines {
  protected readonly changes = inject(LineChanges);
  protected readonly view = inject(CartViewState);

  readonly pageName = input<'CartSidebar' | 'BasketOverlay'>('CartSidebar');
  readonly massOrderPageCall = input<string>();

  protected readonly lists = computed(() => {
    const { cartItems, emptiesReturnItems } = this.view.checks;
    return [
      ...(cartItems().length ? [{ lines: cartItems(), isEmpties: false }] : []),
      ...(this.view.showsEmpties() ? [{ lines: emptiesReturnItems(), isEmpties: true }] : []),
    ];
  });
}
