import { Routes } from '@angular/router';
import { orderingGuards } from '#app/core/guards/guards';
import { OfflineModeGuard } from '#app/device/index';

const thankYou = () => import('./thank-you/thank-you-page').then((m) => m.ThankYouPage);
const data = { analytics: { pageType: 'thank you page', primaryCategory: 'thank you page' } };

export const thankYouRoutes: Routes = [
  { path: '', loadComponent: thankYou, canActivate: [...orderingGuards, OfflineModeGuard], data },
];
export const thankYouPageRoutes: Routes = [
  { path: '', loadComponent: thankYou, canActivate: orderingGuards, data },
];
