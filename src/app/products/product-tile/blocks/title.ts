/*
 * Shows the product's formatted name as a level 3 heading, a button or plain text by isLink, both
 * with the same tracking data. Name, page and the opening of details come from the injected Tile.
 */
import { Component, computed, inject, input } from '@angular/core';
import { trackingData } from '#app/ui/bem';
import { GridProductNameFormatPipe } from '#app/ui/pipes/texts';
import { Tile } from '../tile';

/** The name; where the details are at hand it opens them. */
@Component({
  selector: 'kav-product-title',
  imports: [GridProductNameFormatPipe],
  template: `
    @let name = tile.record().name | gridProductNameFormat;
    @if (isLink()) {
      <button class="product__title" type="button" [attr.data-tracking]="tracking()" (click)="open($event)">
        {{ name }}
      </button>
    } @else {
      <span class="product__title" [attr.data-tracking]="tracking()">{{ name }}</span>
    }
  `,
  host: { role: 'heading', 'aria-level': '3' },
})
export class ProductTitle {
  protected readonly tile = inject(Tile);
  readonly isLink = input(true);
  protected readonly tracking = computed(() =>
    trackingData('Product_Title_click', this.tile.record().name, this.tile.pageName()),
  );

  protected open(event: Event): void {
    // The title may sit within something that takes clicks itself; this keeps the click from
    // reaching it too.
    event.stopPropagation();
    this.tile.openDetails();
  }
}
