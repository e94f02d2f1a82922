/*
 * Shows the goods of the order read-only, and below them the empties, if the feature is on and
 * there are some. A mass order is laid out by purchase orders, another order as a product list
 * that can be grouped by supplier. The lines and these choices come from CheckoutState.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PurchaseOrders } from '#app/cart-pages/index';
import { FeaturesService } from '#app/core/features/features-service';
import { ProductList } from '#app/products/index';
import { DividerComponent } from '#app/ui/divider/divider';
import { DayCheck } from '../delivery/day-check';
import { CheckoutState } from './checkout-state';

/** What is ordered, and the empties that go back; the cart is the place to change them. */
@Component({
  selector: 'kav-ordered-lines',
  imports: [DividerComponent, ProductList, PurchaseOrders, TranslatePipe],
  template: `
    @if (state.isMassOrder()) {
      @for (offer of [dayCheck.gone()]; track offer) {
        <kav-purchase-orders pageName="Summary" [products]="state.goods()" [readonly]="true" />
      }
    } @else {
      <kav-product-list
        pageName="Summary"
        [groupingBySupplier]="state.splitsBySupplier"
        [products]="state.goods()"
        [readonly]="true"
        [useSeparateByAlcoType]="state.canSeparate()"
      />
    }
    @if (returnsEmpties && state.empties().length) {
      <kav-divider modifier="empties" [caption]="'shared.totals.empties-returned' | translate" />
      <kav-product-list
        pageName="Summary"
        [groupingBySupplier]="state.splitsBySupplier"
        [isEmpties]="true"
        [products]="state.empties()"
        [readonly]="true"
      />
    }
  `,
})
export class OrderedLines {
  /**
   * The template loops over gone() as a list of one, tracked by its value. A different value
   * destroys the purchase orders block and builds it anew instead of updating it, so a plain
   * binding would not do the same.
   */
  protected readonly dayCheck = inject(DayCheck);
  protected readonly returnsEmpties = inject(FeaturesService).ReturnEmpties;
  protected readonly state = inject(CheckoutState);
}
