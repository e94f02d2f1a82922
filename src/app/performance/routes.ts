import { notBuiltRoutes } from '#app/core/pages/not-built/not-built';

export const performanceRoutes = notBuiltRoutes;
export const performanceSdipRoutes = notBuiltRoutes;
export const tlpRoutes = notBuiltRoutes;
export const promotionTrackingRoutes = notBuiltRoutes;
