/*
 * Shows a product's pictures in a large carousel with a strip of small ones below. The carousel
 * owns the movement: it is bound to the selected index both ways, whereas the strip only reads the
 * index and sends its clicks through the carousel's goTo.
 */
import { Component, computed, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Product, ProductRecord } from '#app/api/catalog/types';
import { Carousel } from '#app/ui/carousel/carousel';
import { ThumbPipe } from '#app/ui/pipes/asset-paths';
import { PictureStrip } from './picture-strip';
import { picturesOf } from './pictures';
import { ProductImage } from './product-image';

/** Shows the pictures of a product over the whole screen. */
@Component({
  selector: 'fullscreen-zoom-modal',
  imports: [Carousel, PictureStrip, ProductImage, ThumbPipe, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ name() }}</h2>
    </header>
    <div class="modal__content">
      <kav-carousel
        #carousel
        [hasButtons]="true"
        [label]="'shared.product.pictures' | translate"
        [(selected)]="selected"
      >
        @for (picture of pictures(); track $index) {
          <kav-product-image [imgURL]="picture | thumb: '220x220'" [srcSet]="picture | thumb: '440x440'" />
        }
      </kav-carousel>
      <kav-picture-strip
        [pictures]="pictures()"
        [selected]="selected()"
        (selectedChange)="carousel.goTo($event)"
      />
    </div>
  `,
})
export class FullscreenPictures {
  readonly product = input.required<ProductRecord>();

  /**
   * Counts from 0 and is the one index that carousel and strip share.
   */
  protected readonly selected = signal(0);
  /**
   * Never empty and at most three long, so index 0 exists.
   */
  protected readonly pictures = computed(() => picturesOf(this.product()));
  /**
   * An empty name also falls back to productName, which the record type lacks, hence the cast.
   */
  protected readonly name = computed(() => this.product().name || (this.product() as Product).productName);
}
