/*
 * Declares the lazily loaded order pages as lists of routes: orders with their tracking, orders
 * paid on delivery, those of a group account, and the summary. Both lists of orders are built by
 * withOpenOrder, so the same page serves the bare address and the one with an order number. For
 * tracking, the order is resolved before the page is shown.
 */
import { inject } from '@angular/core';
import { Data, Route, Routes } from '@angular/router';
import { MultiOutletContactGuard, orderingGuards, signedInGuards } from '#app/core/guards/guards';
import { FeaturesService } from '#app/core/features/features-service';
import { mayLeaveDialog } from '#app/ui/modals/unsaved-dialog';
import { trackedOrder } from './track-order/tracked-order';

const ordersPage = () => import('./page/orders-page').then((m) => m.OrdersPage);

/** Without the feature the address leads nowhere. */
const hasTracking = () => inject(FeaturesService).EnableGPSTracking;

/**
 * Shared by the tracking page and the child route of an order, where it replaces the analytics
 * inherited from the list.
 */
const ofOneOrder: Data = { analytics: { pageType: 'order details', primaryCategory: 'order details' } };

/** The page itself opens the order that the address names. */
const withOpenOrder = (data: Data, dataOfOrder: Data = {}): Route => ({
  path: '',
  loadComponent: ordersPage,
  canActivate: orderingGuards,
  canDeactivate: [mayLeaveDialog],
  children: [{ path: ':orderNumber', canDeactivate: [mayLeaveDialog], children: [], data: dataOfOrder }],
  data,
});

/**
 * With the feature off the router skips the first route, and the second takes at most one segment,
 * so 12/track-order matches neither. The child route for an order inherits tutorialPageName,
 * because its parent has an empty path.
 */
export const orderPageRoutes: Routes = [
  {
    path: ':orderNumber/track-order',
    loadComponent: () => import('./track-order/track-order-page').then((m) => m.TrackOrderPage),
    canActivate: orderingGuards,
    canMatch: [hasTracking],
    resolve: { order: trackedOrder },
    data: ofOneOrder,
  },
  withOpenOrder(
    {
      tutorialPageName: 'previous-orders',
      analytics: { pageType: 'orders', primaryCategory: 'orders' },
    },
    ofOneOrder,
  ),
];
/**
 * No data is given for a single order, so the child route inherits payOnDeliveryPage and the
 * analytics of the list.
 */
export const payOnDeliveryOrdersRoutes: Routes = [
  withOpenOrder({
    payOnDeliveryPage: true,
    analytics: { pageType: 'pay-on-delivery-orders', primaryCategory: 'orders' },
  }),
];
export const groupAccountOrdersRoutes: Routes = [
  {
    path: '',
    loadComponent: () =>
      import('./group-account/group-account-orders-page').then((m) => m.GroupAccountOrdersPage),
    canActivate: [...signedInGuards, MultiOutletContactGuard],
    data: { analytics: { pageType: 'group account orders', primaryCategory: 'group account orders' } },
  },
];
export const orderSummaryRoutes: Routes = [
  {
    path: '',
    loadComponent: () => import('./order-summary/order-summary-page').then((m) => m.OrderSummaryPage),
    canActivate: [...signedInGuards, MultiOutletContactGuard],
    data: { analytics: { pageType: 'order summary', primaryCategory: 'order summary' } },
  },
];
