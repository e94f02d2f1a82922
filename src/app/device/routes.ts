import {
  AnonymousOnlyGuard,
  AuthGuard,
  DistributorRouteGuard,
  StoreSettingsLoadedGuard,
} from '#app/core/guards/guards';
import { notBuilt } from '#app/general-pages/index';

export const notificationRoutes = notBuilt(AuthGuard, DistributorRouteGuard, StoreSettingsLoadedGuard);
export const nativeRoutes = notBuilt(AnonymousOnlyGuard);
