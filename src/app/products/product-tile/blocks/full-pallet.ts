import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Tile } from '../tile';

/** Where whole pallets are ordered, it says of what. */
@Component({
  selector: 'kav-product-full-pallet',
  imports: [TranslatePipe],
  template: `
    @if (tile.context.rules.namesFullPallets) {
      <span class="product__measures">{{ 'shared.product.full-pallet' | translate }} {{ type() }}</span>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class FullPallet {
  protected readonly tile = inject(Tile);
  /** What stands for a product without a package type. */
  readonly fallback = input('');

  protected readonly type = computed(() => {
    const source = this.tile.context.settings()?.calculatedPackageValueSource;
    const isNamed = source === 'Weight' || source === 'Pallets';
    return isNamed ? this.tile.record().packageType || this.fallback() : '';
  });
}
