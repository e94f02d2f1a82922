import { Route, Routes } from '@angular/router';
import { orderingGuards } from '#app/core/guards/guards';
import { OfflineModeGuard } from '#app/offline/index';
import { RewardsAccessGuard } from './access/access-guard';
import { RewardsFulfillmentCenterGuard, RewardsWarehousesGuard } from './access/depot-guards';
import { RewardHistory } from './history/reward-history';
import { RewardsPage } from './home/rewards-page';
import { RewardMechanics } from './mechanics/reward-mechanics';
import { RewardShop } from './shop/reward-shop';
import { RewardVoucher } from './vouchers/reward-voucher';

const depotGuards = [RewardsWarehousesGuard, RewardsFulfillmentCenterGuard];

const analytics = (name: string) => ({ analytics: { pageType: name, primaryCategory: name } });

const pages: Route[] = [
  {
    path: '',
    pathMatch: 'full',
    component: RewardsPage,
    data: { ...analytics('rewards'), tutorialPageName: 'loyalty' },
  },
  // Its depot is forgotten when it is left, and the guards around the area don't run between its pages.
  { path: 'shop', component: RewardShop, canActivate: depotGuards, data: analytics('rewards shop') },
  { path: 'mechanics', component: RewardMechanics, data: analytics('rewards mechanics') },
  { path: 'history', component: RewardHistory, data: analytics('rewards history') },
  { path: 'voucher', component: RewardVoucher, data: analytics('rewards voucher') },
];

/** Whoever may not see the rewards is not asked for their depot first, hence the levels. */
export const rewardsRoutes: Routes = [
  {
    path: '',
    canActivate: [OfflineModeGuard, ...orderingGuards],
    canActivateChild: [RewardsAccessGuard],
    children: [{ path: '', canActivate: depotGuards, children: pages }],
  },
];
