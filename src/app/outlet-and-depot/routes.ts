import { Routes } from '@angular/router';
import { AuthGuard, portalGuards, StoreSettingsLoadedGuard } from '#app/core/guards/guards';
import { Warehouses } from './warehouse-page/warehouses';

export const depotRoutes: Routes = [
  {
    path: '',
    component: Warehouses,
    canActivate: [AuthGuard, ...portalGuards, StoreSettingsLoadedGuard],
    runGuardsAndResolvers: 'always',
    data: { analytics: { pageType: 'warehouses', primaryCategory: 'warehouses' } },
  },
];
