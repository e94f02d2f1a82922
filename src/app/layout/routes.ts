/*
 * Hands five guards to `notBuilt`, in this order, and exports what it returns as the warehouse
 * routes.
 */
import {
  AuthGuard,
  DistributorRouteGuard,
  SalesRepRouteGuard,
  StoreSettingsLoadedGuard,
  VanSalesManRouteGuard,
} from '#app/core/guards/guards';
import { notBuilt } from '#app/core/pages/not-built/not-built';

export const warehouseRoutes = notBuilt(
  AuthGuard,
  DistributorRouteGuard,
  SalesRepRouteGuard,
  VanSalesManRouteGuard,
  StoreSettingsLoadedGuard,
);
