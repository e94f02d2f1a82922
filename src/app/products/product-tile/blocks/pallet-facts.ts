/*
 * Lists the pallet figures that the record holds, each with a label, and the product's description
 * below them. Rows appear in the order of the array.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Tile } from '../tile';

/** How the product stands on a pallet. */
@Component({
  selector: 'kav-pallet-facts',
  imports: [TranslatePipe],
  template: `
    @for (fact of facts(); track fact.key) {
      <span class="product__measures">
        {{
          'ui.labelled'
            | translate: { label: 'shared.modals.product-details.' + fact.key | translate, value: fact.value }
        }}
      </span>
    }
    <span class="product__measures">{{ tile.record().productDescription }}</span>
  `,
  host: { class: 'product__meta' },
})
export class PalletFacts {
  protected readonly tile = inject(Tile);

  protected readonly facts = computed(() => {
    const record = this.tile.record();
    // `key` ends the translation key of the label and also tracks the row, so it must be unique.
    // Missing values and 0 are filtered out: 8 units per layer with 0 layers per pallet leaves one
    // row.
    return [
      { key: 'units-per-layer', value: record.unitsPerLayer },
      { key: 'sales-unit-type', value: record.salesUnitType },
      { key: 'layers-per-pallet', value: record.layersPerPallet },
      { key: 'hl-layer', value: record.hlPerLayer },
      { key: 'hl-pallet', value: record.hlPerPallet },
      { key: 'units-per-pack', value: record.unitsPerPack },
    ].filter(({ value }) => value);
  });
}
