/*
 * Puts the version page on the empty path behind three guards and re-exports three other page
 * components. When the session is not authenticated, the first guard answers with toSignIn for the
 * requested address in place of true.
 */
import { inject } from '@angular/core';
import { CanActivateFn, Routes } from '@angular/router';
import { FeatureRouteGuard, StoreSettingsLoadedGuard, toSignIn } from '#app/core/guards/guards';
import { Session } from '#app/core/session/session';
import { Version } from './version/version';

export { LoginFailed } from './login-failed/login-failed';
export { NotFound } from './not-found/not-found';
export { OvaroMigration } from './ovaro-migration/ovaro-migration';

/** Stricter than for other pages: the stored token must be a usable one. */
const hasUsableToken: CanActivateFn = (_, { url }) => inject(Session).isAuthenticated() || toSignIn(url);

export const versionRoutes: Routes = [
  {
    path: '',
    canActivate: [hasUsableToken, FeatureRouteGuard, StoreSettingsLoadedGuard],
    component: Version,
  },
];
