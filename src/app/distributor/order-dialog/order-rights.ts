import { type Order, OrderStatus } from '#app/api/orders/types';
import type { StoreSettings } from '#app/api/settings/types';
import { UserType } from '#app/api/security/types';
import type { FeaturesService } from '#app/core/features/features-service';
import type { PortalOrder } from './portal-order';

/** What decides, besides the order itself, about what can be done with it. */
export interface Circumstances {
  features: Pick<
    FeaturesService,
    | 'AddReasonsByCustomerWhenCancelOrder'
    | 'AllowDistributorsToCancelOrdersAfterConfirmation'
    | 'ManageOrdersOnDistributorPortalByDistributor'
    | 'ShipOrderByDistributor'
  >;
  settings: StoreSettings;
  userType: UserType | null;
  /** In one country some distributors only look at their orders. */
  onlyLooks: boolean;
}

const over: readonly OrderStatus[] = [
  OrderStatus.Cancelled,
  OrderStatus.Delivered,
  OrderStatus.ConfirmedDelivery,
];

/** What the dialog offers now. */
export function rightsOf(order: Order, opened: PortalOrder, circumstances: Circumstances) {
  const { features, onlyLooks, settings, userType } = circumstances;
  const { canManage = false, isVanSalesManMode = false } = opened;
  const { isBonusPointsOrder, status } = order;
  const mayAct = !opened.isExternalPlatformSelected && !onlyLooks;
  const isNew = status === OrderStatus.NewOrder;
  const dispatches = mayAct && canManage && features.ShipOrderByDistributor;
  const canDispatch = dispatches && status === OrderStatus.Confirmed;
  const isOnItsWay = dispatches && status === OrderStatus.OnTheWay;
  // A sub-distributor takes it back only where customers say why they cancel.
  const canTakeBack =
    isOnItsWay && (userType === UserType.Distributor || features.AddReasonsByCustomerWhenCancelOrder);
  const canDeliver = mayAct && isVanSalesManMode && !over.includes(status);
  const usesCalendar =
    userType === UserType.SubDistributor ||
    (userType === UserType.Distributor && features.ManageOrdersOnDistributorPortalByDistributor);
  const canDecide = mayAct && isNew && (canManage || Boolean(opened.isOpcoDistributorMode));
  return {
    /** Change its lines. What was paid with points stays as it is. */
    canEdit: mayAct && Boolean(opened.canManageItems) && !isBonusPointsOrder && (isNew || canDeliver),
    /** Confirm it or turn it down. */
    canDecide,
    choosesDay:
      canDecide &&
      usesCalendar &&
      !isVanSalesManMode &&
      Boolean(settings.distributorPortalSelectDeliveryDate),
    canDispatch,
    canCancel: (canDispatch || canTakeBack) && features.AllowDistributorsToCancelOrdersAfterConfirmation,
    canConfirmDelivery: isOnItsWay && Boolean(order.deliveryCanBeConfirmedByDistributor),
    /** As a van sales man, who brings it himself. */
    canDeliver,
  };
}
