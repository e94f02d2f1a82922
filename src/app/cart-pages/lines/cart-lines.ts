/*
 * Draws a cart as up to two product lists, goods and empties, and sends each change on to
 * `CartOrdering`. Both lists are `StandingLines`, which keep a removed line in view at 0, so
 * taking one out has two sides: the view is counted down, and the cart loses the line. A mass
 * order in the wide sidebar shows a lazily loaded component in place of the goods list, fed with
 * the same lines.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type ListedItem, ProductList } from '#app/products/index';
import { FeaturesService } from '#app/core/features/features-service';
import { AlertComponent } from '#app/ui/alert/alert';
import { DividerComponent } from '#app/ui/divider/divider';
import { lazyComponent } from '#app/ui/lazy-component';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { CartViewState } from '../parts/cart-view';
import { CartOrdering } from './cart-ordering';
import { StandingLines } from './standing-lines';

/** What is ordered, and below it the empties that go back. */
@Component({
  selector: 'kav-cart-lines',
  imports: [AlertComponent, DividerComponent, NgComponentOutlet, ProductList, TranslatePipe],
  template: `
    @if (isNarrowMassOrder()) {
      <kav-alert [message]="{ info: ['cart-pages.purchase-orders.several-orders'] }" />
    }
    <ng-container *ngComponentOutlet="purchaseOrders(); inputs: { products: goods.shown() }" />
    @for (list of lists(); track list.isEmpties) {
      @if (list.isEmpties) {
        <kav-divider [caption]="'shared.totals.empties-returned' | translate" modifier="empties" />
      }
      <kav-product-list
        [pageName]="pageName()"
        [products]="list.lines.shown()"
        [massOrderPageCall]="massOrderPageCall()"
        [isCartSidebar]="true"
        [isBasketOverlay]="pageName() === 'BasketOverlay'"
        [isEmpties]="list.isEmpties"
        [canDelete]="!view.checks.isMassOrder()"
        [groupingBySupplier]="view.splitsBySupplier"
        (addToCart)="change(list.lines, $event)"
        (sendChangeQuantity)="change(list.lines, $event)"
        (removeFromCart)="countDown(list.lines, $event)"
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
  protected readonly ordering = inject(CartOrdering);
  protected readonly view = inject(CartViewState);

  readonly pageName = input<'CartSidebar' | 'BasketOverlay'>('CartSidebar');
  readonly massOrderPageCall = input<string>();

  /**
   * A cart split by supplier keeps its ordinary lists, even when it is a mass order.
   */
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
  /**
   * The condition is asked here too, so that a component already loaded goes away when, for
   * example, the window gets narrow.
   */
  protected readonly purchaseOrders = computed(() =>
    this.showsPurchaseOrders() ? this.purchaseOrderList() : null,
  );

  /**
   * `StandingLines` injects what it needs, so it has to be created while this component is
   * constructed, and after `view`, whose signals it takes.
   */
  protected readonly goods = new StandingLines(this.view.checks.cartItems);
  private readonly empties = new StandingLines(this.view.checks.emptiesReturnItems);
  /**
   * At most one list of each kind is left, which makes `isEmpties` a unique key for the loop.
   * Lines counted down to 0 still count as shown, so a list whose lines are all at 0 stays in
   * view.
   */
  protected readonly lists = computed(() =>
    [
      { lines: this.goods, isEmpties: false, isShown: !this.showsPurchaseOrders() },
      { lines: this.empties, isEmpties: true, isShown: this.features.ReturnEmpties },
    ].filter(({ lines, isShown }) => isShown && lines.shown().length > 0),
  );

  /** To 0 only by the bin of a line that was counted down before, which the cart has lost already. */
  protected change(lines: StandingLines, line: ListedItem): void {
    // A quantity of 0 only clears the line from view, and no order is sent. Any other quantity
    // goes to the cart, and the list follows from there.
    if (line.quantity) this.ordering.change(line);
    else lines.drop(line);
  }

  protected countDown(lines: StandingLines, line: ListedItem): void {
    // Has to come before the removal. The list keeps a line that has left the cart only if it
    // stood at 0 by then; one that still stood at 1 would vanish, and the count down would find
    // nothing.
    lines.countDown(line);
    this.ordering.remove(line);
  }
}
