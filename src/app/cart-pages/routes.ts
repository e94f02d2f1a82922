/*
 * Defines three separate route lists, for the cart, the empties and the vouchers. Their paths are
 * empty, so the route that mounts a list decides its address. The pages are imported lazily, which
 * keeps them out of the bundle that holds these routes; a static import would undo that.
 */
import { Routes } from '@angular/router';
import { AuthGuard, FeatureRouteGuard, fieldSalesGuards, orderingGuards } from '#app/core/guards/guards';
import { OfflineModeGuard } from '#app/offline/index';
import { FulfillmentCenterGuard } from '#app/outlet-and-depot/index';

export const cartRoutes: Routes = [
  {
    path: '',
    loadComponent: () => import('./page/cart-page').then((m) => m.CartPage),
    canActivate: [...orderingGuards, OfflineModeGuard],
    data: { analytics: { pageType: 'my basket', primaryCategory: 'my basket' } },
  },
];

export const emptiesRoutes: Routes = [
  {
    path: '',
    loadComponent: () => import('./empties/empties-page').then((m) => m.EmptiesPage),
    canActivate: [...orderingGuards, FulfillmentCenterGuard, OfflineModeGuard],
    data: { analytics: { pageType: 'plp', primaryCategory: 'empties' } },
  },
];

/**
 * Unlike the other two lists, this one has neither the offline guard nor analytics data.
 */
export const vouchersRoutes: Routes = [
  {
    path: '',
    loadComponent: () => import('./coupons/vouchers-page').then((m) => m.VouchersPage),
    canActivate: [AuthGuard, FeatureRouteGuard, ...fieldSalesGuards],
  },
];
