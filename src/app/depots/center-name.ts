import { inject } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { selectSettingsData } from '#app/core/settings/selectors';

const selectCenterName = createSelector(
  selectSettingsData,
  ({ showDistributorNameOnMultiSupplierSections: showsStore }) =>
    (center: FulfillmentCenter): string =>
      (showsStore && center.storeName) || center.name,
);

/** How users know a centre: by its own name or, in some countries, by that of its store. */
export const centerName = () => inject(Store).selectSignal(selectCenterName);
