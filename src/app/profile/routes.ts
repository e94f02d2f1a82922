/*
 * Builds route lists that hold one lazily loaded page each. They all go through one helper, so
 * path, guards and analytics data have the same shape everywhere.
 */
import { Route, Routes } from '@angular/router';
import { AuthGuard, portalGuards, signedInGuards, StoreSettingsLoadedGuard } from '#app/core/guards/guards';

/**
 * Without a page type the data stays empty, and without guards none are added here. 'profile'
 * gives { analytics: { pageType: 'profile', primaryCategory: 'profile' } }.
 */
const page = (
  loadComponent: Route['loadComponent'],
  pageType?: string,
  canActivate: Route['canActivate'] = [],
): Routes => [
  {
    path: '',
    loadComponent,
    canActivate,
    data: pageType ? { analytics: { pageType, primaryCategory: pageType } } : {},
  },
];

export const profileRoutes = page(
  () => import('./page/profile-page').then((m) => m.ProfilePage),
  'profile',
  signedInGuards,
);
export const feedbackRoutes = page(
  () => import('./contact/feedback-page').then((m) => m.FeedbackPage),
  'contact us',
  [AuthGuard, ...portalGuards, StoreSettingsLoadedGuard],
);
/** Visitors read these too. */
export const privacyPolicyRoutes = page(() => import('./documents/privacy-page').then((m) => m.PrivacyPage));
export const cookiePolicyRoutes = page(() => import('./documents/cookie-page').then((m) => m.CookiePage));
