/*
 * Lists the routes for a single push message and for the choice of a country.
 */
import { Routes } from '@angular/router';
import {
  AnonymousOnlyGuard,
  AuthGuard,
  DistributorRouteGuard,
  StoreSettingsLoadedGuard,
} from '#app/core/guards/guards';
import { NativeShellGuard } from './select-country/native-shell-guard';
import { SelectCountryComponent } from './select-country/select-country';

/**
 * The redirect needs the full match, since an empty path is a prefix of every address and would
 * swallow the codes as well.
 */
export const notificationRoutes: Routes = [
  // Nothing stands here without a message.
  { path: '', pathMatch: 'full', redirectTo: '/' },
  {
    path: ':code',
    canActivate: [AuthGuard, DistributorRouteGuard, StoreSettingsLoadedGuard],
    // Fetched on the first visit, which keeps the page out of the initial bundle.
    loadComponent: () => import('./push-message/push-message-page').then((m) => m.PushMessagePage),
  },
];
export const nativeRoutes: Routes = [
  { path: '', component: SelectCountryComponent, canActivate: [AnonymousOnlyGuard, NativeShellGuard] },
];
