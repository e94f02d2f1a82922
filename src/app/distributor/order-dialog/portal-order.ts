import type { DistributorOrderExportCriteria } from '#app/api/distributor/types';
import type { Order } from '#app/api/orders/types';
import type { OrderStage } from '../orders/portal-exports';

/**
 * An order of a portal's list, and what may be done with it. `ListedOrders` opens it, and follows `portalOrderAnswered`.
 * The order is one that went through `shownOrder`, as all of a portal's lists. The page's route asks `mayLeaveDialog`.
 */
export interface PortalOrder {
  order: Order;
  /** The page lists orders that wait for an answer of the distributor. */
  useNewOrders?: boolean;
  /** Confirm, reject, dispatch, cancel and deliver; without it the order is only looked at. */
  canManage?: boolean;
  canManageItems?: boolean;
  isOpcoDistributorMode?: boolean;
  isVanSalesManMode?: boolean;
  /** Another system keeps these orders. */
  isExternalPlatformSelected?: boolean;
  /** The list that the order comes from; with it the order can be saved as a file. */
  list?: { stage: OrderStage; criteria: DistributorOrderExportCriteria };
}
