import { orderingGuards } from '#app/core/guards/guards';
import { notBuilt } from '#app/core/pages/not-built/not-built';
import { OfflineModeGuard } from '#app/device/index';

export const failedRoutes = notBuilt(...orderingGuards);
export const smartFieldRoutes = notBuilt(...orderingGuards, OfflineModeGuard);
export const paymentProcessRoutes = notBuilt(...orderingGuards);
export const retryPaymentRoutes = notBuilt(...orderingGuards);
export const apmRedirectorRoutes = notBuilt(...orderingGuards);
export const digitalPaymentRoutes = notBuilt();
