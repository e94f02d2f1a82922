import { ConfiguredPageGuard, orderingGuards } from '#app/core/guards/guards';
import { notBuilt } from '#app/core/pages/not-built/not-built';
import { OfflineModeGuard } from '#app/device/index';
import { FulfillmentCenterGuard } from '#app/outlet-and-depot/index';

export const massOrderUploadRoutes = notBuilt(...orderingGuards);
export const orderTemplateRoutes = notBuilt(OfflineModeGuard, ...orderingGuards, FulfillmentCenterGuard);
export const orderSuggestionsRoutes = notBuilt(
  OfflineModeGuard,
  ...orderingGuards,
  FulfillmentCenterGuard,
  ConfiguredPageGuard,
);
