/*
 * Writes the unit type in bold and the sizes after it, with a bar only between the two and a dash
 * when both are missing.
 */
import { Component, computed, inject, input } from '@angular/core';
import type { Measures } from '#app/catalog/index';
import { Tile } from '../tile';

/** "**Bottle** | 0.5 l ‐ Crate of 20" */
@Component({
  selector: 'kav-product-measures',
  template: `
    @let measures = shown();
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
  private readonly tile = inject(Tile, { optional: true });

  /** Outside of a tile, whose product it is. */
  readonly measures = input<Measures>();

  /**
   * Measures that are passed in win over those of the tile, which may be absent.
   */
  protected readonly shown = computed((): Measures => {
    return this.measures() ?? this.tile?.facts.measures() ?? { sizes: '' };
  });
}
