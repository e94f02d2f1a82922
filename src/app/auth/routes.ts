import { Route, Routes } from '@angular/router';
import { AnonymousOnlyGuard, AuthGuard } from '#app/core/guards/session-guards';

const signInPage: Route = {
  path: '',
  canActivate: [AnonymousOnlyGuard],
  loadComponent: () => import('./sign-in/login').then((m) => m.Login),
};

export const signInRoutes: Routes = [signInPage];

export const signInOidcRoutes: Routes = [
  {
    path: '',
    canActivate: [AnonymousOnlyGuard],
    loadComponent: () => import('./identity-provider/sign-in-oidc').then((m) => m.SignInOidcComponent),
  },
];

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
