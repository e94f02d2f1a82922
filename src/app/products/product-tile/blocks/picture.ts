import { Component, inject } from '@angular/core';
import { ThumbPipe } from '#app/ui/pipes/asset-paths';
import { ProductImage } from '../../product-image/product-image';
import { Tile } from '../tile';

/** The picture of the tile's product; the views place it. */
@Component({
  selector: 'kav-product-picture',
  imports: [ProductImage, ThumbPipe],
  template: `
    @let picture = tile.facts.image() | thumb: '200x200';
    <kav-product-image [imgURL]="picture" [isImport]="!!tile.record().isForeign" [srcSet]="picture" />
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ProductPicture {
  protected readonly tile = inject(Tile);
}
