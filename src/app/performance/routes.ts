import {
  AuthGuard,
  DistributorRouteGuard,
  orderingGuards,
  SalesRepRouteGuard,
  signedInGuards,
  StoreSettingsLoadedGuard,
  VanSalesManRouteGuard,
} from '#app/core/guards/guards';
import { notBuilt } from '#app/general-pages/index';

export const performanceRoutes = notBuilt(...orderingGuards, SalesRepRouteGuard, VanSalesManRouteGuard);
export const performanceSdipRoutes = notBuilt(...signedInGuards);
export const tlpRoutes = notBuilt(AuthGuard, DistributorRouteGuard, StoreSettingsLoadedGuard);
export const promotionTrackingRoutes = notBuilt(AuthGuard, DistributorRouteGuard, StoreSettingsLoadedGuard);
