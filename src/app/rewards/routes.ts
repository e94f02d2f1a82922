import { AuthGuard, FeatureRouteGuard, orderingGuards } from '#app/core/guards/guards';
import { notBuilt } from '#app/core/pages/not-built/not-built';
import { OfflineModeGuard } from '#app/device/index';

export const vouchersRoutes = notBuilt(AuthGuard, FeatureRouteGuard);
export const rewardsRoutes = notBuilt(OfflineModeGuard, ...orderingGuards);
