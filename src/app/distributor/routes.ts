/*
 * Builds the route tables of three portals: one with several pages for distributors, and two with
 * a single page each for people in the field. Guards for signing in to a portal stand on the
 * outermost route, while guards for leaving stand on the pages that need them. Page components are
 * imported only when their route is opened.
 */
import { Route } from '@angular/router';
import { UserType } from '#app/api/security/types';
import { CanDeactivateGuard, orderingGuards, portalOf } from '#app/core/guards/guards';
import { mayLeaveDialog } from '#app/ui/modals/unsaved-dialog';
import { orderPages } from './orders/order-pages';

/**
 * The general ordering guards are listed before the one for the portal, and the page can be left
 * only if the dialog guard agrees.
 */
const fieldPage = (user: UserType, loadComponent: Route['loadComponent']): Route[] => [
  {
    path: '',
    pathMatch: 'full',
    loadComponent,
    canActivate: [...orderingGuards, portalOf(user)],
    canDeactivate: [mayLeaveDialog],
  },
];

/** Each list also takes the number of an order to open. */
const orderLists = Object.entries(orderPages).map(([pageType, { path }]): Route => ({
  path,
  // One component serves all the lists, and pageType in the data tells them apart. The child route
  // for a number has no component of its own, so opening an order keeps the list in place.
  loadComponent: () => import('./orders/orders-page').then((m) => m.DistributorOrdersPage),
  canDeactivate: [mayLeaveDialog],
  children: [{ path: ':orderNumber', canDeactivate: [mayLeaveDialog], children: [] }],
  data: { pageType },
}));

/**
 * Matches only when nothing is left of the address, so it does not answer for its sibling pages.
 */
const homePage: Route = {
  path: '',
  pathMatch: 'full',
  loadComponent: () => import('./home/home-page').then((m) => m.HomePage),
};

const catalogPage: Route = {
  path: 'catalog',
  loadComponent: () => import('./catalog/catalog-page').then((m) => m.CatalogPage),
  canDeactivate: [CanDeactivateGuard],
};

/**
 * Unlike the order lists, it is left through the general guard, not the one for dialogs.
 */
const pricesPage: Route = {
  path: 'manage-pricing',
  loadComponent: () => import('./prices/manage-prices-page').then((m) => m.ManagePricesPage),
  canDeactivate: [CanDeactivateGuard],
};

const reportPage: Route = {
  path: 'performance-report',
  loadComponent: () => import('./report/report-page').then((m) => m.ReportPage),
};

/** No page of these portals has a name in the reports, which count customers. */
export const distributorRoutes: Route[] = [
  {
    path: '',
    canActivate: [
      ...orderingGuards,
      portalOf(UserType.Distributor, UserType.OpcoDistributor, UserType.SubDistributor),
    ],
    children: [homePage, catalogPage, pricesPage, reportPage, ...orderLists],
  },
];
export const salesRepRoutes = fieldPage(UserType.SalesRepresentative, () =>
  import('./sales-rep/sales-rep-page').then((m) => m.SalesRepPage),
);
export const vsmRoutes = fieldPage(UserType.VanSalesMan, () =>
  import('./van-sales/van-sales-page').then((m) => m.VanSalesPage),
);
