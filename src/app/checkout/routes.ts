import { notBuiltRoutes } from '#app/core/pages/not-built/not-built';

export const checkoutRoutes = notBuiltRoutes;
