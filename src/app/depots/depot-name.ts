import { inject } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { selectSettingsData } from '#app/core/settings/selectors';

const selectDepotName = createSelector(
  selectSettingsData,
  ({ showDistributorNameOnMultiSupplierSections: showsStore }) =>
    (depot: FulfillmentCenter): string =>
      (showsStore && depot.storeName) || depot.name,
);

/** How users know a depot: by its own name or, in some countries, by that of its store. */
export const depotName = () => inject(Store).selectSignal(selectDepotName);
