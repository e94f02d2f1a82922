/*
 * Shows the distributor's display settings as switches and reports a flip to the parent without
 * keeping it. The values come in through `display`, and the new one goes out through `chosen`, so
 * a switch and the condition around the second one follow what the parent passes back.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DistributorSettings } from '#app/api/distributor/types';
import { SwitchComponent } from '#app/ui/switch/switch';

/** What a distributor's customers see of products that are out of stock. */
@Component({
  selector: 'kav-display-settings',
  imports: [SwitchComponent, TranslatePipe],
  template: `
    @let texts = 'distributor.catalog.settings.';
    @let listed = texts + 'display-out-of-stock' | translate;
    @let marked = texts + 'display-oos-banner' | translate;
    <h2>{{ texts + 'title' | translate }}</h2>
    <p>
      {{ listed }}
      <kav-switch
        [label]="listed"
        [value]="display().displayOutOfStockProductsInCustomersCatalog"
        (valueChanged)="chosen.emit({ displayOutOfStockProductsInCustomersCatalog: $event })"
      />
    </p>
    @if (display().displayOutOfStockProductsInCustomersCatalog) {
      <p>
        {{ marked }}
        <kav-switch
          [label]="marked"
          [value]="display().displayIndicatorForOutOfStockProductsInCustomersCatalog"
          (valueChanged)="chosen.emit({ displayIndicatorForOutOfStockProductsInCustomersCatalog: $event })"
        />
      </p>
    }
  `,
  styles: `
    :host {
      display: block;
      margin-block-end: var(--space-4);
      padding: var(--space-3) var(--space-4);
      border-radius: var(--radius-l);
      background: var(--color-sunken);
    }
    h2 {
      font-size: var(--text-m);
    }
    p {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--space-3);
    }
  `,
})
export class DisplaySettings {
  /**
   * Must be set before the first rendering, since the template reads it at once.
   */
  readonly display = input.required<DistributorSettings>();
  /**
   * Carries just the key that was flipped, so the parent has to merge it into the rest. Hiding the
   * second switch emits nothing, which leaves its value as it was.
   */
  readonly chosen = output<Partial<DistributorSettings>>();
}
