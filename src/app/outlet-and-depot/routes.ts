import { Routes } from '@angular/router';
import {
  AuthGuard,
  DistributorRouteGuard,
  SalesRepRouteGuard,
  StoreSettingsLoadedGuard,
  VanSalesManRouteGuard,
} from '#app/core/guards/guards';
import { Warehouses } from './warehouse-page/warehouses';

export const warehouseRoutes: Routes = [
  {
    path: '',
    component: Warehouses,
    canActivate: [
      AuthGuard,
      DistributorRouteGuard,
      SalesRepRouteGuard,
      VanSalesManRouteGuard,
      StoreSettingsLoadedGuard,
    ],
    runGuardsAndResolvers: 'always',
  },
];
