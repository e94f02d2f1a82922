import { notBuiltRoutes } from '#app/core/pages/not-built/not-built';

export const thankYouRoutes = notBuiltRoutes;
export const thankYouPageRoutes = notBuiltRoutes;
