/*
 * Shows a notice with a single button, which gives up the uploaded order: it requests an empty
 * cart through the store, resets the purchase orders in local storage and chooses the list view.
 */
import { Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { cartClearWithApiRequest } from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';
import { CatalogView } from '#app/layout/index';
import { ButtonComponent } from '#app/ui/button/button';
import { EmptyState } from '#app/ui/empty-state/empty-state';

/** A cart that was uploaded from a file takes no single products. */
@Component({
  selector: 'kav-mass-order-notice',
  imports: [ButtonComponent, EmptyState, TranslatePipe],
  template: `
    <kav-empty-state title="shared.mass-order.product-catalogue-not-available">
      <kav-button
        buttonType="button"
        modifier="rounded bordered"
        [caption]="'shared.mass-order.product-catalogue-desc' | translate"
        (kavClick)="clearCart()"
      />
    </kav-empty-state>
  `,
})
export class MassOrderNotice {
  private readonly store = inject(Store);
  private readonly view = inject(CatalogView);

  protected clearCart(): void {
    this.store.dispatch(cartClearWithApiRequest());
    // Holds the JSON text of an empty array, so that parsing the entry gives a list and not null.
    // It is written at once, whatever becomes of the cart request.
    localStorage.setItem(StorageKey.purchaseOrders, '[]');
    this.view.choose('list');
  }
}
