import { notBuiltRoutes } from '#app/core/pages/not-built/not-built';

export const mainRoutes = notBuiltRoutes;
export const dashboardMainRoutes = notBuiltRoutes;
export const promotionRoutes = notBuiltRoutes;
export const insightRoutes = notBuiltRoutes;
