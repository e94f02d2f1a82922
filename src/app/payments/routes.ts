import { notBuiltRoutes } from '#app/core/pages/not-built/not-built';

export const failedRoutes = notBuiltRoutes;
export const smartFieldRoutes = notBuiltRoutes;
export const paymentProcessRoutes = notBuiltRoutes;
export const retryPaymentRoutes = notBuiltRoutes;
export const apmRedirectorRoutes = notBuiltRoutes;
export const digitalPaymentRoutes = notBuiltRoutes;
