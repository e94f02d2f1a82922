/*
 * Declares the routes of the home page, the dashboard, the promotions and the trends, each group
 * to be mounted under a path of its own. Pages are loaded only when they are visited. Where a
 * group has several pages, the guards stand on a parent without a component, so that they cover
 * each child.
 */
import { Routes } from '@angular/router';
import { AuthGuard, orderingGuards, portalGuards, StoreSettingsLoadedGuard } from '#app/core/guards/guards';
import { OfflineModeGuard } from '#app/offline/index';
import { FulfillmentCenterGuard } from '#app/outlet-and-depot/index';

const homeGuards = [AuthGuard, ...portalGuards, StoreSettingsLoadedGuard];
/**
 * One name fills both fields: analytics('main') gives pageType and primaryCategory 'main'. It
 * returns a whole data object, which the main page spreads beside its tutorial name.
 */
const analytics = (name: string) => ({ analytics: { pageType: name, primaryCategory: name } });

export const mainRoutes: Routes = [
  {
    path: '',
    loadComponent: () => import('./main/main-page').then((m) => m.MainPage),
    canActivate: [...homeGuards, OfflineModeGuard],
    data: { tutorialPageName: 'home', ...analytics('main') },
  },
];
export const dashboardMainRoutes: Routes = [
  {
    path: '',
    loadComponent: () => import('./dashboard/dashboard-page').then((m) => m.DashboardPage),
    canActivate: homeGuards,
  },
];

/**
 * Shared by the list and by ':code', so the same page component has to serve with and without a
 * code.
 */
const promotions = () => import('./promotions-page/promotions-page').then((m) => m.PromotionsPage);
export const promotionRoutes: Routes = [
  {
    path: '',
    canActivate: [...orderingGuards, FulfillmentCenterGuard],
    children: [
      { path: '', pathMatch: 'full', loadComponent: promotions, data: analytics('promotions') },
      {
        path: 'history',
        // This route has to stay before ':code': the router takes the first match and would
        // otherwise read 'history' as a code.
        loadComponent: () =>
          import('./promotions-page/promotion-history-page').then((m) => m.PromotionHistoryPage),
        data: analytics('promotion history'),
      },
      { path: ':code', loadComponent: promotions, data: analytics('promotion details') },
    ],
  },
];

export const insightRoutes: Routes = [
  {
    path: '',
    canActivate: [...homeGuards, FulfillmentCenterGuard],
    children: [
      {
        path: '',
        pathMatch: 'full',
        loadComponent: () => import('./trends/insights-page').then((m) => m.InsightsPage),
        data: analytics('trends'),
      },
      {
        path: ':code',
        loadComponent: () => import('./trends/insight-page').then((m) => m.InsightPage),
        data: analytics('trend details'),
      },
    ],
  },
];
