import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { UnitOfMeasure } from '#app/api/catalog/types';
import { ProductService } from '#app/catalog/index';
import { PageName } from '#app/core/config/page-name';
import { asServerCounts, packagesInLoad } from '#app/core/quantity/units';
import { trackingData } from '#app/ui/bem';
import { SelectComponent } from '#app/ui/select/select';
import { injectPackageNames } from '../../package-names';
import { Tile } from '../tile';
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
    this.isInDetails() && this.tile.context.rules.asksForUnitInDetails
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
    const { configuration, features, rules } = this.tile.context;
    if (this.isInDetails() || !rules.ordersLoads) return;
    const { unitCurrent } = record;
    // A unit that is sold under an id of its own has a line of its own.
    if (unit.packageType === unitCurrent?.packageType || unit.id !== unitCurrent?.id) return;
    // The cart stays as it is: 80 kegs are two pallets. What makes no whole ones waits for a new number.
    const packages = unit.quantity;
    if (!packages || packages % packagesInLoad(record, configuration, unit)) return;
    this.productService.setQuantity(
      { ...record, unitCurrent: unit, packageTypeQel: unit.packageType },
      asServerCounts(packages, record.packageSize, features.UsePackagesWithCartsAndOrders),
    );
  }
}
