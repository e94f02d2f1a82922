import { AuthGuard } from './session-guards';
import { FeatureRouteGuard, StoreSettingsLoadedGuard } from './settings-guards';
import { DistributorRouteGuard, SalesRepRouteGuard, VanSalesManRouteGuard } from './user-type-guards';

export { CanDeactivateGuard } from './can-deactivate-guard';
export { AnonymousOnlyGuard, AuthGuard, toSignIn } from './session-guards';
export { ConfiguredPageGuard, FeatureRouteGuard, StoreSettingsLoadedGuard } from './settings-guards';
export {
  DistributorRouteGuard,
  MultiOutletContactGuard,
  portalOf,
  SalesRepRouteGuard,
  VanSalesManRouteGuard,
} from './user-type-guards';

/** People who visit outlets have a page of their own, and are led there from those of customers. */
export const fieldSalesGuards = [SalesRepRouteGuard, VanSalesManRouteGuard];

/** So have distributors. */
export const portalGuards = [DistributorRouteGuard, ...fieldSalesGuards];

/** Most pages of signed-in users. */
export const signedInGuards = [AuthGuard, FeatureRouteGuard, ...fieldSalesGuards, StoreSettingsLoadedGuard];

/** Most pages around ordering, where distributors have no business either. */
export const orderingGuards = [AuthGuard, FeatureRouteGuard, ...portalGuards, StoreSettingsLoadedGuard];
