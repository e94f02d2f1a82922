import { CanActivateFn, Routes } from '@angular/router';
import { orderingGuards } from '#app/core/guards/guards';
import { OfflineModeGuard } from '#app/offline/index';
import { isNotAwaited } from './awaited-payments';
import { mayPay } from './may-pay';

const data = { analytics: { pageType: 'cart', primaryCategory: 'cart' } };

const pages = (children: Routes, ...more: CanActivateFn[]): Routes => [
  {
    path: '',
    canActivate: [...orderingGuards, ...more],
    children: children.map((page) => ({ ...page, data, canActivate: [isNotAwaited] })),
  },
];

const paymentProcess = () => import('./pages/payment-process').then((m) => m.PaymentProcess);
const failedPayment = () => import('./pages/failed-payment-page').then((m) => m.FailedPaymentPage);

export const failedRoutes = pages([
  { path: '', pathMatch: 'full', loadComponent: failedPayment },
  { path: ':targetPage', loadComponent: failedPayment },
]);
export const smartFieldRoutes = pages(
  [{ path: '', loadComponent: () => import('./pages/card-fields').then((m) => m.CardFieldsPage) }],
  OfflineModeGuard,
  mayPay,
);
export const paymentProcessRoutes = pages(
  [
    { path: '', pathMatch: 'full', loadComponent: paymentProcess },
    { path: ':orderNumber', loadComponent: paymentProcess },
    { path: ':orderNumber/:amount', loadComponent: paymentProcess },
  ],
  mayPay,
);
export const retryPaymentRoutes = pages(
  [{ path: '', loadComponent: () => import('./pages/retry-payment').then((m) => m.RetryPayment) }],
  mayPay,
);
export const apmRedirectorRoutes = pages(
  [{ path: '', loadComponent: () => import('./pages/gateway-redirect').then((m) => m.GatewayRedirect) }],
  mayPay,
);
/** Without a guard: it opens inside a frame, and decides by itself whether it may do anything. */
export const digitalPaymentRoutes: Routes = [
  { path: '', loadComponent: () => import('./pages/new-card').then((m) => m.NewCard) },
];
