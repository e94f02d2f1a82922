import { Component, inject } from '@angular/core';
import { Tile } from '../tile';

/** "**Bottle** | 0.5 l - Crate of 20" */
@Component({
  selector: 'kav-product-measures',
  template: `
    @let measures = tile.facts.measures();
    @if (measures.unitType) {
      <b>{{ measures.unitType }}</b>
      @if (measures.sizes) {
        &nbsp;|&nbsp;
      }
    }
    {{ measures.sizes || (measures.unitType ? '' : '-') }}
  `,
  host: { class: 'product__measures' },
})
export class ProductMeasures {
  protected readonly tile = inject(Tile);
}
