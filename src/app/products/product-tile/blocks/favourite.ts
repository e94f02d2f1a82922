/*
 * A button that shows and switches whether the tile's product is a favourite. It holds no state:
 * icon, class and `aria-pressed` all come from `favourites.has`, and a click goes to the same
 * service.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '#app/ui/icon/icon';
import { Favourites } from '../favourites';
import { Tile } from '../tile';

@Component({
  selector: 'kav-product-favourite',
  imports: [Icon, TranslatePipe],
  template: `
    @let isOn = favourites.has(tile.record());
    <button
      class="product__favourite"
      type="button"
      [attr.aria-label]="'shared.product.favourite' | translate: { name: tile.record().name }"
      [attr.aria-pressed]="isOn"
      [class.product__favourite--on]="isOn"
      (click)="toggle($event)"
    >
      <kav-icon [name]="isOn ? 'ic-favourite-solid' : 'ic-favourite-outline'" />
    </button>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ProductFavourite {
  protected readonly tile = inject(Tile);
  protected readonly favourites = inject(Favourites);

  protected toggle(event: Event): void {
    // The elements around the button must not take the click as their own.
    event.stopPropagation();
    this.favourites.toggle(this.tile.record());
  }
}
