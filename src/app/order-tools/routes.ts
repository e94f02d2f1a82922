/*
 * Gives the pages for upload, templates and suggestions their routes. Each page is loaded when its
 * route is first opened, and carries the page type that analytics reads.
 */
import { Routes } from '@angular/router';
import { ConfiguredPageGuard, orderingGuards } from '#app/core/guards/guards';
import { OfflineModeGuard } from '#app/offline/index';
import { FulfillmentCenterGuard } from '#app/outlet-and-depot/index';

/**
 * Shared by templates and suggestions. The upload lists its guards itself, without the one for
 * fulfillment centers, so a guard added here does not reach it.
 */
const guards = [OfflineModeGuard, ...orderingGuards, FulfillmentCenterGuard];

export const massOrderUploadRoutes: Routes = [
  {
    path: '',
    loadComponent: () => import('./upload/order-upload-page').then((m) => m.OrderUploadPage),
    canActivate: [OfflineModeGuard, ...orderingGuards],
    data: { analytics: { pageType: 'mass order upload', primaryCategory: 'mass order upload' } },
  },
];
export const orderTemplateRoutes: Routes = [
  {
    path: '',
    loadComponent: () => import('./templates-page/order-templates-page').then((m) => m.OrderTemplatesPage),
    canActivate: guards,
    data: { analytics: { pageType: 'templates', primaryCategory: 'templates' } },
  },
];
/**
 * Has the guards of the templates and one more, `ConfiguredPageGuard`.
 */
export const orderSuggestionsRoutes: Routes = [
  {
    path: '',
    loadComponent: () => import('./suggestions/order-suggestions-page').then((m) => m.OrderSuggestionsPage),
    canActivate: [...guards, ConfiguredPageGuard],
    data: { analytics: { pageType: 'suggestions', primaryCategory: 'suggestions' } },
  },
];
