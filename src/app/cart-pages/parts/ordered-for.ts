import { Component, inject } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { OutletNames } from '#app/core/auth-state/outlet-names';
import { selectHoldsAllStores } from '#app/core/features/feature-selector';
import { depotName, selectDepot } from '#app/depots/index';

/** Where a cart holds the goods of several, its lines name them. */
const selectOnlyDepot = createSelector(selectDepot, selectHoldsAllStores, (depot, holdsAllStores) =>
  holdsAllStores ? undefined : depot,
);

/** For which outlet the cart is, and who delivers it. */
@Component({
  selector: 'kav-ordered-for',
  template: `
    <p class="ordered-for">
      <bdi>{{ outletNames.current() }}</bdi>
      @if (depot(); as depot) {
        • <bdi>{{ nameOf()(depot) }}</bdi>
      }
    </p>
  `,
  styles: `
    .ordered-for {
      font-size: var(--text-s);
      line-height: var(--line-s);
      color: var(--color-text-quiet);
    }
  `,
})
export class OrderedFor {
  protected readonly outletNames = inject(OutletNames);
  protected readonly depot = inject(Store).selectSignal(selectOnlyDepot);
  protected readonly nameOf = depotName();
}
