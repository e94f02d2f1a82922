import { orderingGuards } from '#app/core/guards/guards';
import { notBuilt } from '#app/core/pages/not-built/not-built';
import { FulfillmentCenterGuard } from '#app/layout/index';

export const brandsRoutes = notBuilt(...orderingGuards, FulfillmentCenterGuard);
