import { Routes } from '@angular/router';
import {
  AnonymousOnlyGuard,
  AuthGuard,
  DistributorRouteGuard,
  StoreSettingsLoadedGuard,
} from '#app/core/guards/guards';
import { notBuilt } from '#app/general-pages/index';

export const notificationRoutes: Routes = [
  // Nothing stands here without a message.
  { path: '', pathMatch: 'full', redirectTo: '/' },
  {
    path: ':code',
    canActivate: [AuthGuard, DistributorRouteGuard, StoreSettingsLoadedGuard],
    loadComponent: () => import('./push-message/push-message-page').then((m) => m.PushMessagePage),
  },
];
export const nativeRoutes = notBuilt(AnonymousOnlyGuard);
