import { AuthGuard } from './session-guards';
import { FeatureRouteGuard, StoreSettingsLoadedGuard } from './settings-guards';
import { DistributorRouteGuard } from './user-type-guards';

export { CanDeactivateGuard } from './can-deactivate-guard';
export { AnonymousOnlyGuard, AuthGuard, toSignIn } from './session-guards';
export { ConfiguredPageGuard, FeatureRouteGuard, StoreSettingsLoadedGuard } from './settings-guards';
export {
  DistributorRouteGuard,
  MultiOutletContactGuard,
  SalesRepRouteGuard,
  VanSalesManRouteGuard,
} from './user-type-guards';

/** Most pages of signed-in users. */
export const signedInGuards = [AuthGuard, FeatureRouteGuard, StoreSettingsLoadedGuard];

/** Most pages around ordering, where distributors have no business. */
export const orderingGuards = [AuthGuard, FeatureRouteGuard, DistributorRouteGuard, StoreSettingsLoadedGuard];
