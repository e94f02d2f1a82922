import { Routes } from '@angular/router';
import { orderingGuards } from '#app/core/guards/guards';
import { NotBuilt, notBuilt } from '#app/core/pages/not-built/not-built';
import { FulfillmentCenterGuard } from '#app/outlet-and-depot/index';

const catalogGuards = [...orderingGuards, FulfillmentCenterGuard];

export const brandsRoutes: Routes = [
  {
    path: ':name',
    component: NotBuilt,
    canActivate: catalogGuards,
    data: { tutorialPageName: 'new-order' },
  },
  ...notBuilt(...catalogGuards),
];
