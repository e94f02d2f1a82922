import { notBuiltRoutes } from '#app/core/pages/not-built/not-built';

export const cartRoutes = notBuiltRoutes;
export const emptiesRoutes = notBuiltRoutes;
