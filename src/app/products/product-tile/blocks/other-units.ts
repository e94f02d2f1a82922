import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { injectPackageCounts } from '../../package-names';
import { Tile } from '../tile';

/** Says what the cart holds of the product in units that don't show: a pallet chosen by mistake would go unseen. */
@Component({
  selector: 'kav-product-other-units',
  imports: [TranslatePipe],
  template: `
    @if (packages().length) {
      <span class="product__measures">
        {{ 'products.also-in-basket' | translate: { packages: packages() } }}
      </span>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class OtherUnits {
  private readonly amountOf = injectPackageCounts();
  private readonly tile = inject(Tile);

  protected readonly packages = computed(() => {
    const { unitCurrent, unitsOfMeasure = [] } = this.tile.record();
    // In the cart each unit has a line of its own.
    if (!unitCurrent || this.tile.isCartSidebarItem()) return [];
    return unitsOfMeasure
      .filter(({ id, quantity }) => id !== unitCurrent.id && quantity > 0)
      .map(({ packageType, quantity }) => this.amountOf(quantity, packageType));
  });
}
