import { notBuiltRoutes } from '#app/core/pages/not-built/not-built';

export const vouchersRoutes = notBuiltRoutes;
export const rewardsRoutes = notBuiltRoutes;
