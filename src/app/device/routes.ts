import { notBuiltRoutes } from '#app/core/pages/not-built/not-built';

export const notificationRoutes = notBuiltRoutes;
export const nativeRoutes = notBuiltRoutes;
