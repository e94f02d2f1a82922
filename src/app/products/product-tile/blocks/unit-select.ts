import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { UnitOfMeasure } from '#app/api/catalog/types';
import { ProductService } from '#app/catalog/index';
import { PageName } from '#app/core/config/page-name';
import { asServerCounts } from '#app/core/quantity/lines-in-packages';
import { ordersLoads } from '#app/core/quantity/loads';
import { trackingData } from '#app/ui/bem';
import { SelectComponent } from '#app/ui/select/select';
import { injectPackageNames } from '../../package-names';
import { Tile } from '../tile';
import { quantityInNewLoad } from '../units/load-change';
import { ProductUnits } from '../units/product-units';

/** The unit in which the product is ordered: a choice where there are several. */
@Component({
  selector: 'kav-product-unit',
  imports: [SelectComponent, TranslatePipe],
  template: `
    @if (choices().length === 1) {
      <span class="product__measures" [attr.data-tracking]="tracking()">{{ choices()[0]?.name }}</span>
    } @else if (selected(); as selected) {
      <kav-select
        hideLabel
        modifier="option"
        [attr.data-tracking]="tracking()"
        [items]="choices()"
        [label]="'shared.product.unit' | translate"
        [selected]="selected"
        (click)="$event.stopPropagation()"
        (optSelect)="choose($event.unit)"
      />
    }
  `,
  host: { class: 'product__unit' },
})
export class ProductUnit {
  private readonly units = inject(ProductUnits);
  private readonly productService = inject(ProductService);
  private readonly nameOf = injectPackageNames();
  private readonly tile = inject(Tile);

  protected readonly choices = computed(() =>
    (this.tile.record().unitsOfMeasure ?? []).map((unit) => ({ unit, name: this.nameOf(unit.packageType) })),
  );
  protected readonly selected = computed(() =>
    this.isInDetails() && this.tile.context.configuration === 'IT'
      ? undefined
      : this.choices().find(({ unit }) => unit === this.tile.record().unitCurrent),
  );
  private readonly isInDetails = computed(() => this.tile.pageName() === PageName.PRODUCTDETAILMODAL);
  protected readonly tracking = computed(() =>
    trackingData('Dropdown_click', this.tile.record().unitCurrent?.packageType, this.tile.pageName()),
  );

  protected choose(unit: UnitOfMeasure): void {
    const record = this.tile.record();
    this.units.choose(record, unit);
    // In the details the choice is only looked at.
    if (this.isInDetails() || !ordersLoads(this.tile.context.configuration)) return;
    const [from, to] = [record.packageTypeQel?.trim() || 'Unit', unit.packageType];
    if (from === to) return;
    const packages = quantityInNewLoad(record, unit.quantity, { from, to });
    if (!packages) return;
    const { UsePackagesWithCartsAndOrders } = this.tile.context.features;
    this.productService.setQuantity(
      { ...record, unitCurrent: unit, packageTypeQel: to },
      asServerCounts(packages, record.packageSize, UsePackagesWithCartsAndOrders),
    );
  }
}
