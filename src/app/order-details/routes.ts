import { Routes } from '@angular/router';
import { orderingGuards } from '#app/core/guards/guards';
import { OfflineModeGuard } from '#app/offline/index';

const loadComponent = () => import('./thank-you/thank-you-page').then((m) => m.ThankYouPage);
const analytics = { pageType: 'confirmation', primaryCategory: 'confirmation' };

export const thankYouRoutes: Routes = [
  {
    path: '',
    canActivate: [...orderingGuards, OfflineModeGuard],
    data: { analytics },
    children: [
      { path: '', pathMatch: 'full', loadComponent },
      { path: 'payment-successful', loadComponent, data: { paymentResult: 'success' } },
      { path: 'payment-failed', loadComponent, data: { paymentResult: 'failed' } },
    ],
  },
];
/** For an order that the server may have divided. */
export const thankYouPageRoutes: Routes = [
  { path: '', loadComponent, canActivate: orderingGuards, data: { analytics, isDivided: true } },
];
