/*
 * A button that starts the removal of the tile's product; what follows is up to `tile.removal`. A
 * locked cart disables it only while `isOfCart` is true, the default, so a view that shows the
 * lines of an order has to set it to false.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { Tile } from '../tile';

@Component({
  selector: 'kav-product-delete',
  imports: [Icon, TranslatePipe],
  template: `
    <button
      class="product__delete"
      type="button"
      [attr.aria-label]="'shared.product.delete' | translate: { name: tile.record().name }"
      [attr.data-tracking]="tracking()"
      [disabled]="isOfCart() && tile.context.isCartLocked()"
      (click)="tile.removal.start()"
    >
      <kav-icon name="delete" />
    </button>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ProductDelete {
  protected readonly tile = inject(Tile);
  /** The lines of an order can go whatever the cart holds. */
  readonly isOfCart = input(true);
  protected readonly tracking = computed(() => trackingData('icon_click', 'Delete', this.tile.pageName()));
}
