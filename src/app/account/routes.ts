import { CanActivateFn, Route, Routes } from '@angular/router';
import { AuthGuard, ConfiguredPageGuard, fieldSalesGuards, signedInGuards } from '#app/core/guards/guards';
import { OpenItemAccessGuard, ParentContactGuard, PricesGuard } from './permission-guards';

const page = (
  loadComponent: Route['loadComponent'],
  pageType: string,
  canActivate: CanActivateFn[],
  primaryCategory = pageType,
): Routes => [
  {
    path: '',
    pathMatch: 'full',
    loadComponent,
    canActivate,
    data: { analytics: { pageType, primaryCategory } },
  },
];

export const accountViewPageRoutes = page(
  () => import('./account-view/account-view-page').then((m) => m.AccountViewPage),
  'account view',
  [AuthGuard, ...fieldSalesGuards, ConfiguredPageGuard],
);
export const openInvoicesRoutes = page(
  () => import('./open-invoices/open-invoices-page').then((m) => m.OpenInvoicesPage),
  'open-invoices-history',
  [...signedInGuards, OpenItemAccessGuard],
);
export const billingDocumentRoutes = page(
  () => import('./billing-documents/billing-documents-page').then((m) => m.BillingDocumentsPage),
  'billing-document',
  [...signedInGuards, PricesGuard],
);
export const parentAccountManagementRoutes = page(
  () => import('./child-accounts/child-accounts-page').then((m) => m.ChildAccountsPage),
  'manage-account',
  [...signedInGuards, ParentContactGuard],
  'profile',
);
