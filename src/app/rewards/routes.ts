import { Route, Routes } from '@angular/router';
import { orderingGuards } from '#app/core/guards/guards';
import { NotBuilt } from '#app/general-pages/index';
import { OfflineModeGuard } from '#app/offline/index';
import { RewardsAccessGuard } from './access/access-guard';
import { RewardsFulfillmentCenterGuard, RewardsWarehousesGuard } from './access/center-guards';
import { RewardShop } from './shop/reward-shop';

const centerGuards = [RewardsWarehousesGuard, RewardsFulfillmentCenterGuard];

const analytics = (name: string) => ({ analytics: { pageType: name, primaryCategory: name } });

const pages: Route[] = [
  {
    path: '',
    pathMatch: 'full',
    component: NotBuilt,
    data: { ...analytics('rewards'), tutorialPageName: 'loyalty' },
  },
  // Its centre is forgotten when it is left, and the guards around the area don't run between its pages.
  { path: 'shop', component: RewardShop, canActivate: centerGuards, data: analytics('rewards shop') },
  { path: 'mechanics', component: NotBuilt, data: analytics('rewards mechanics') },
  { path: 'history', component: NotBuilt, data: analytics('rewards history') },
  { path: 'voucher', component: NotBuilt, data: analytics('rewards voucher') },
];

/** Whoever may not see the rewards is not asked for their centre first, hence the levels. */
export const rewardsRoutes: Routes = [
  {
    path: '',
    canActivate: [OfflineModeGuard, ...orderingGuards],
    canActivateChild: [RewardsAccessGuard],
    children: [{ path: '', canActivate: centerGuards, children: pages }],
  },
];
