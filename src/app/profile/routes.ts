import {
  AuthGuard,
  DistributorRouteGuard,
  SalesRepRouteGuard,
  signedInGuards,
  StoreSettingsLoadedGuard,
  VanSalesManRouteGuard,
} from '#app/core/guards/guards';
import { notBuilt } from '#app/general-pages/index';

export const profileRoutes = notBuilt(...signedInGuards);
export const feedbackRoutes = notBuilt(
  AuthGuard,
  DistributorRouteGuard,
  SalesRepRouteGuard,
  VanSalesManRouteGuard,
  StoreSettingsLoadedGuard,
);
export const privacyPolicyRoutes = notBuilt();
export const cookiePolicyRoutes = notBuilt();
