import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { trackingData } from '#app/ui/bem';
import { ThumbPipe } from '#app/ui/pipes/asset-paths';
import { ProductImage } from '../../product-image/product-image';
import { Tile } from '../tile';

/** The picture of the tile's product; the views place it. For keyboards the name beside it leads on. */
@Component({
  selector: 'kav-product-picture',
  imports: [ProductImage, ThumbPipe],
  template: `
    @let picture = tile.facts.image() | thumb: '200x200';
    <kav-product-image
      [imgURL]="picture"
      [isImport]="namesImport() && !!tile.record().isForeign"
      [srcSet]="picture"
    />
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
  host: { '[attr.data-tracking]': 'tracking()', '(click)': 'open($event)' },
})
export class ProductPicture {
  protected readonly tile = inject(Tile);
  readonly isLink = input(false);
  /** In the catalogue, and until the order is placed. */
  readonly namesImport = input(false, { transform: booleanAttribute });
  protected readonly tracking = computed(() =>
    this.isLink() ? trackingData('Product_Title_click', 'Image', this.tile.pageName()) : null,
  );

  protected open(event: Event): void {
    if (!this.isLink()) return;
    event.stopPropagation();
    this.tile.openDetails();
  }
}
