import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FeaturesService } from '#app/core/features/features-service';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { Icon } from '#app/ui/icon/icon';
import { LineSelection } from './line-selection';
import { SupplierGroup } from './supplier-groups';

/** Names the supplier of the lines below, and takes or leaves all of them. */
@Component({
  selector: 'kav-supplier-heading',
  imports: [CheckboxComponent, Icon, TranslatePipe],
  template: `
    @if (canSelect()) {
      <h3 class="supplier__name">
        <kav-icon name="ic-supplier" />
        {{ group().supplierName }}
      </h3>
      <kav-checkbox
        [disabled]="!group().productCount"
        [isChecked]="group().isSelected"
        (statusChanged)="selectGroup($event)"
      >
        {{ 'shared.cart-sidebar.select-all-products' | translate: counts() }}
      </kav-checkbox>
    } @else {
      <h3 class="supplier__name">{{ 'cart.summary-page.heading' | translate: counts() }}</h3>
      @if (group().supplierName; as name) {
        <p>{{ 'cart.summary-page.sold-by' | translate: { name } }}</p>
        @if (estimatedDeliveryDate() && !features.ShowAndCalculateExpectedDeliveryTime) {
          <p>
            {{
              'cart.summary-page.estimated-delivery-date'
                | translate: { date: estimatedDeliveryDate()?.formattedValue }
            }}
          </p>
        }
      }
    }
  `,
  styles: `
    :host {
      display: block;
      padding-block: var(--space-4) var(--space-2);
    }
    .supplier__name {
      display: flex;
      align-items: center;
      gap: var(--space-2);
    }
  `,
})
export class SupplierHeading {
  private readonly selection = inject(LineSelection);
  protected readonly features = inject(FeaturesService);

  readonly group = input.required<SupplierGroup>();
  readonly canSelect = input(false);
  readonly estimatedDeliveryDate = input<{ formattedValue: string }>();

  protected counts() {
    const { index, totalSupplier, productCount, totalQuantity } = this.group();
    return { index, totalSupplier, productCount, totalQuantity };
  }

  protected selectGroup(isSelected: boolean): void {
    this.selection.select(
      this.group().products.map(({ id }) => id),
      isSelected,
    );
  }
}
