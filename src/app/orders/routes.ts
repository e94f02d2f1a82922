import { orderingGuards, signedInGuards } from '#app/core/guards/guards';
import { notBuilt } from '#app/core/pages/not-built/not-built';

export const orderPageRoutes = notBuilt(...orderingGuards);
export const groupAccountOrdersRoutes = notBuilt(...signedInGuards);
export const orderSummaryRoutes = notBuilt(...signedInGuards);
export const payOnDeliveryOrdersRoutes = notBuilt(...orderingGuards);
