/*
 * Three route lists, each with one page at the empty path that is loaded when it is first visited;
 * they differ in who may enter.
 */
import { Routes } from '@angular/router';
import { AnonymousOnlyGuard, AuthGuard } from '#app/core/guards/session-guards';

export const signInOidcRoutes: Routes = [
  {
    path: '',
    canActivate: [AnonymousOnlyGuard],
    loadComponent: () => import('./identity-provider/sign-in-oidc').then((m) => m.SignInOidcComponent),
  },
];

/**
 * No guard, since the page deals with a running session itself.
 */
export const externalAuthenticationRoutes: Routes = [
  {
    path: '',
    loadComponent: () => import('./external/external-authentication').then((m) => m.ExternalAuthentication),
  },
];

export const authenticationForExternalSystemRoutes: Routes = [
  {
    path: '',
    canActivate: [AuthGuard],
    loadComponent: () => import('./external/external-system').then((m) => m.ExternalSystem),
  },
];
