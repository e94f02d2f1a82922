/*
 * Serves the checkout page behind the ordering and offline guards, and the landing page for
 * payments behind AuthGuard alone. Both groups have an empty path: for `digital-payment` the
 * router finds no child in the first and goes on to the second, so the ordering guards don't run
 * there.
 */
import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { AuthGuard, orderingGuards } from '#app/core/guards/guards';
import { OfflineModeGuard } from '#app/offline/index';
import { PlacingEffects } from './placing/placing-effects';

/** Payment providers send the user here; only the frame is to be seen. */
@Component({ selector: 'theme-nx-digital-payment-intermediate', template: '' })
class PaymentLanding {}

/**
 * AnalyticRouteService reads this from the route configuration, so both pages count as cart.
 */
const data = { analytics: { pageType: 'cart', primaryCategory: 'cart' } };

export const checkoutRoutes: Routes = [
  {
    path: '',
    canActivate: [...orderingGuards, OfflineModeGuard],
    providers: [provideEffects(PlacingEffects)],
    children: [
      {
        path: '',
        pathMatch: 'full',
        data,
        loadComponent: () => import('./page/checkout-page').then((m) => m.CheckoutPage),
      },
      // The payment is chosen on the page itself.
      { path: 'payment-method', redirectTo: '/checkout' },
    ],
  },
  {
    path: '',
    canActivate: [AuthGuard],
    children: [{ path: 'digital-payment', data, component: PaymentLanding }],
  },
];
