import { Routes } from '@angular/router';
import { orderingGuards, signedInGuards } from '#app/core/guards/guards';
import { notBuilt } from '#app/core/pages/not-built/not-built';

const ordersPage = () => import('./page/orders-page').then((m) => m.OrdersPage);

export const orderPageRoutes: Routes = [
  { path: ':orderNumber/track-order', children: notBuilt(...orderingGuards) },
  {
    path: '',
    loadComponent: ordersPage,
    canActivate: orderingGuards,
    data: {
      tutorialPageName: 'previous-orders',
      analytics: { pageType: 'orders', primaryCategory: 'orders' },
    },
    // The page itself opens the order that the address names.
    children: [{ path: ':orderNumber', children: [] }],
  },
];
export const payOnDeliveryOrdersRoutes: Routes = [
  {
    path: '',
    loadComponent: ordersPage,
    canActivate: orderingGuards,
    data: {
      payOnDeliveryPage: true,
      analytics: { pageType: 'pay-on-delivery-orders', primaryCategory: 'orders' },
    },
    children: [{ path: ':orderNumber', children: [] }],
  },
];
export const groupAccountOrdersRoutes = notBuilt(...signedInGuards);
export const orderSummaryRoutes = notBuilt(...signedInGuards);
