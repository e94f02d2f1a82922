import { notBuiltRoutes } from '#app/core/pages/not-built/not-built';

export const signInRoutes = notBuiltRoutes;
export const signInOidcRoutes = notBuiltRoutes;
export const externalAuthenticationRoutes = notBuiltRoutes;
export const authenticationForExternalSystemRoutes = notBuiltRoutes;
