import { NgComponentOutlet } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, type Signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { LineItem } from '#app/api/carts/types';
import { ProductList } from '#app/products/index';
import { FeaturesService } from '#app/core/features/features-service';
import { AlertComponent } from '#app/ui/alert/alert';
import { DividerComponent } from '#app/ui/divider/divider';
import { lazyComponent } from '#app/ui/lazy-component';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { CART_VIEW } from '../checks/cart-checks';
import { CartViewState } from '../parts/cart-view';
import { LineChanges } from './line-changes';

/**
 * Lines stay where they stood, and new ones come below: what a colleague adds would move the others away from under a
 * finger.
 */
function keepPlaces(lines: Signal<LineItem[]>): Signal<LineItem[]> {
  // Beside the catalogue, whoever adds a product looks for it at the top.
  if (inject(CART_VIEW) === 'sidebar') return lines;
  return linkedSignal<LineItem[], LineItem[]>({
    source: lines,
    computation: (now, before) => {
      const places = new Map(before?.value.map(({ id }, place) => [id, place]));
      const placeOf = ({ id }: LineItem) => places.get(id) ?? places.size;
      return now.toSorted((one, other) => placeOf(one) - placeOf(other));
    },
  });
}

/** What is ordered, and below it the empties that go back. */
@Component({
  selector: 'kav-cart-lines',
  imports: [AlertComponent, DividerComponent, NgComponentOutlet, ProductList, TranslatePipe],
  template: `
    @if (isNarrowMassOrder()) {
      <kav-alert [message]="{ info: ['cart-pages.purchase-orders.several-orders'] }" />
    }
    <ng-container *ngComponentOutlet="purchaseOrders(); inputs: { products: view.checks.cartItems() }" />
    @for (list of lists(); track list.isEmpties) {
      @if (list.isEmpties) {
        <kav-divider [caption]="'shared.totals.empties-returned' | translate" modifier="empties" />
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
    @if (view.isSaving()) {
      <p class="totals__note" role="status">{{ 'cart.saving' | translate }}</p>
    }
  `,
})
export class CartLines {
  private readonly features = inject(FeaturesService);
  private readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly changes = inject(LineChanges);
  protected readonly view = inject(CartViewState);

  readonly pageName = input<'CartSidebar' | 'BasketOverlay'>('CartSidebar');
  readonly massOrderPageCall = input<string>();

  private readonly isMassOrder = computed(
    () =>
      this.features.EnableMassOrderUpload && this.view.checks.isMassOrder() && !this.view.splitsBySupplier,
  );
  protected readonly isNarrowMassOrder = computed(() => this.isMassOrder() && !this.isWide());
  private readonly showsPurchaseOrders = computed(
    () => this.isMassOrder() && this.isWide() && this.pageName() === 'CartSidebar',
  );
  private readonly purchaseOrderList = lazyComponent(this.showsPurchaseOrders, () =>
    import('../purchase-orders/purchase-orders').then((m) => m.PurchaseOrders),
  );
  protected readonly purchaseOrders = computed(() =>
    this.showsPurchaseOrders() ? this.purchaseOrderList() : null,
  );

  private readonly goods = keepPlaces(this.view.checks.cartItems);
  private readonly empties = keepPlaces(this.view.checks.emptiesReturnItems);
  protected readonly lists = computed(() => [
    ...(this.goods().length && !this.showsPurchaseOrders()
      ? [{ lines: this.goods(), isEmpties: false }]
      : []),
    ...(this.view.showsEmpties() ? [{ lines: this.empties(), isEmpties: true }] : []),
  ]);
}
