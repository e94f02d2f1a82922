import { AnonymousOnlyGuard } from '#app/core/guards/guards';
import { notBuilt } from '#app/core/pages/not-built/not-built';

export const signInRoutes = notBuilt(AnonymousOnlyGuard);
export const signInOidcRoutes = notBuilt(AnonymousOnlyGuard);
export const externalAuthenticationRoutes = notBuilt();
export const authenticationForExternalSystemRoutes = notBuilt();
