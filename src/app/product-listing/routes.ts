/*
 * Maps the empty path to the page of brands and a single segment to the listing, where it is the
 * parameter `name`. Both routes load their component on demand and share their guards.
 */
import { Routes } from '@angular/router';
import { orderingGuards } from '#app/core/guards/guards';
import { FulfillmentCenterGuard } from '#app/outlet-and-depot/index';

/**
 * Order matters: where several guards refuse, Angular follows the one that stands first.
 */
const catalogGuards = [...orderingGuards, FulfillmentCenterGuard];

export const brandsRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    loadComponent: () => import('./brands-page/brands-page').then((m) => m.BrandsPage),
    canActivate: catalogGuards,
    data: { analytics: { pageType: 'plp', primaryCategory: 'brands' } },
  },
  {
    path: ':name',
    loadComponent: () => import('./listing/listing-page').then((m) => m.ListingPage),
    canActivate: catalogGuards,
    data: {
      analytics: { pageType: 'plp', primaryCategory: 'brand page' },
      tutorialPageName: 'new-order',
    },
  },
];
