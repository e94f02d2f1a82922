import {
  AuthGuard,
  DistributorRouteGuard,
  orderingGuards,
  SalesRepRouteGuard,
  StoreSettingsLoadedGuard,
  VanSalesManRouteGuard,
} from '#app/core/guards/guards';
import { notBuilt } from '#app/core/pages/not-built/not-built';
import { OfflineModeGuard } from '#app/device/index';
import { FulfillmentCenterGuard } from '#app/layout/index';

const homeGuards = [
  AuthGuard,
  DistributorRouteGuard,
  SalesRepRouteGuard,
  VanSalesManRouteGuard,
  StoreSettingsLoadedGuard,
];

export const mainRoutes = notBuilt(...homeGuards, OfflineModeGuard);
export const dashboardMainRoutes = notBuilt(...homeGuards);
export const promotionRoutes = notBuilt(...orderingGuards, FulfillmentCenterGuard);
export const insightRoutes = notBuilt(
  AuthGuard,
  DistributorRouteGuard,
  FulfillmentCenterGuard,
  StoreSettingsLoadedGuard,
);
