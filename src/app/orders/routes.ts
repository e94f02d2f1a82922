import { Routes } from '@angular/router';
import { orderingGuards, signedInGuards } from '#app/core/guards/guards';
import { NotBuilt, notBuilt } from '#app/core/pages/not-built/not-built';

export const orderPageRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    component: NotBuilt,
    canActivate: orderingGuards,
    data: { tutorialPageName: 'previous-orders' },
  },
  ...notBuilt(...orderingGuards),
];
export const groupAccountOrdersRoutes = notBuilt(...signedInGuards);
export const orderSummaryRoutes = notBuilt(...signedInGuards);
export const payOnDeliveryOrdersRoutes = notBuilt(...orderingGuards);
