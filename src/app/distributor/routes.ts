import { notBuiltRoutes } from '#app/core/pages/not-built/not-built';

export const distributorRoutes = notBuiltRoutes;
export const salesRepRoutes = notBuiltRoutes;
export const vsmRoutes = notBuiltRoutes;
