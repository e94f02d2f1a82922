import { createSelector } from '@ngrx/store';
import { FeatureName } from '#app/core/config/feature-name';
import { selectFeatures, selectStoreSettings } from '#app/core/settings/selectors';

const selectIsActive = (name: FeatureName) =>
  createSelector(selectFeatures, (features) =>
    features.some((feature) => feature.isActive && feature.name.toLowerCase() === name.toLowerCase()),
  );

/** The server counts packages itself, so screens show its quantities as they are. */
export const selectCountsPackages = selectIsActive(FeatureName.UsePackagesWithCartsAndOrders);
export const selectReturnsEmpties = selectIsActive(FeatureName.ReturnEmpties);
/** The cart holds the goods of several stores, which become orders of their own. */
export const selectHoldsAllStores = selectIsActive(FeatureName.SplitOrdersBySuppliersWhenCheckout);
const selectDistributorsControlSettings = selectIsActive(FeatureName.AllowDistributorsToControlStoreSettings);
/** Whether customers may order what is out of stock. */
export const selectSellsOutOfStock = createSelector(
  selectDistributorsControlSettings,
  selectStoreSettings,
  (isControlled, settings) => isControlled && Boolean(settings?.displayOutOfStockProductsInCustomersCatalog),
);
/** Several outlets share one credit. */
export const selectChecksOrganizationCredit = selectIsActive(FeatureName.OrganizationLevelCreditLimitCheck);
