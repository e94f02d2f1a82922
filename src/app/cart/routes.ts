import { orderingGuards } from '#app/core/guards/guards';
import { notBuilt } from '#app/core/pages/not-built/not-built';
import { OfflineModeGuard } from '#app/device/index';
import { FulfillmentCenterGuard } from '#app/outlet-and-depot/index';

export const cartRoutes = notBuilt(...orderingGuards, OfflineModeGuard);
export const emptiesRoutes = notBuilt(...orderingGuards, FulfillmentCenterGuard, OfflineModeGuard);
