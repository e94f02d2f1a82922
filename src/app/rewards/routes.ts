import { Routes } from '@angular/router';
import { AuthGuard, FeatureRouteGuard, orderingGuards } from '#app/core/guards/guards';
import { NotBuilt, notBuilt } from '#app/general-pages/index';
import { OfflineModeGuard } from '#app/offline/index';

export const vouchersRoutes = notBuilt(AuthGuard, FeatureRouteGuard);
export const rewardsRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    component: NotBuilt,
    canActivate: [OfflineModeGuard, ...orderingGuards],
    data: { tutorialPageName: 'loyalty' },
  },
  ...notBuilt(OfflineModeGuard, ...orderingGuards),
];
