import { notBuiltRoutes } from '#app/core/pages/not-built/not-built';

export const orderPageRoutes = notBuiltRoutes;
export const groupAccountOrdersRoutes = notBuiltRoutes;
export const orderSummaryRoutes = notBuiltRoutes;
export const payOnDeliveryOrdersRoutes = notBuiltRoutes;
