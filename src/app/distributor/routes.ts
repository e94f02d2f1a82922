import { orderingGuards, SalesRepRouteGuard, VanSalesManRouteGuard } from '#app/core/guards/guards';
import { notBuilt } from '#app/general-pages/index';

export const distributorRoutes = notBuilt(...orderingGuards, SalesRepRouteGuard, VanSalesManRouteGuard);
export const salesRepRoutes = notBuilt(...orderingGuards, SalesRepRouteGuard, VanSalesManRouteGuard);
export const vsmRoutes = notBuilt(...orderingGuards, SalesRepRouteGuard, VanSalesManRouteGuard);
