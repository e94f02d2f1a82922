import { Routes } from '@angular/router';
import {
  AuthGuard,
  DistributorRouteGuard,
  orderingGuards,
  SalesRepRouteGuard,
  StoreSettingsLoadedGuard,
  VanSalesManRouteGuard,
} from '#app/core/guards/guards';
import { NotBuilt, notBuilt } from '#app/core/pages/not-built/not-built';
import { OfflineModeGuard } from '#app/device/index';
import { FulfillmentCenterGuard } from '#app/outlet-and-depot/index';

const homeGuards = [
  AuthGuard,
  DistributorRouteGuard,
  SalesRepRouteGuard,
  VanSalesManRouteGuard,
  StoreSettingsLoadedGuard,
];

export const mainRoutes: Routes = [
  {
    path: '',
    component: NotBuilt,
    canActivate: [...homeGuards, OfflineModeGuard],
    data: { tutorialPageName: 'home' },
  },
];
export const dashboardMainRoutes = notBuilt(...homeGuards);
export const promotionRoutes = notBuilt(...orderingGuards, FulfillmentCenterGuard);
export const insightRoutes = notBuilt(
  AuthGuard,
  DistributorRouteGuard,
  FulfillmentCenterGuard,
  StoreSettingsLoadedGuard,
);
