import type { Product } from '#app/api/catalog/types';
import type { Order } from '#app/api/orders/types';
import type { UserGroupPrice } from '#app/api/prices/types';

export interface DistributorOrderSearchCriteria {
  startDate: string;
  endDate: string;
  statuses: string[];
  /** Null for all warehouses. */
  fulfillmentCenterIds: string[] | null;
  sort: 'CreatedDate:desc' | 'OutletName' | 'Total:desc';
  isBonusPointsOrder: boolean | null;
  isOpcoOrder: boolean | null;
  /** True for the orders that were placed on the external platform. */
  isExternalOrders?: boolean;
  /** Counted from 1. */
  pageNumber: number;
  pageSize: number;
}

/** The export takes the whole list. */
export type DistributorOrderExportCriteria = Omit<
  DistributorOrderSearchCriteria,
  'isExternalOrders' | 'pageNumber' | 'pageSize'
> & { keyword?: string };

export interface DistributorOrderSearchResult {
  totalCount: number;
  orders: Order[];
  /** The statuses that can be filtered by. */
  statuses: string[];
}

export interface OrderLineChange {
  sku: string;
  quantity: number;
  /** Absent for a product that is added to the order. */
  lineItemId?: string;
  isGift?: boolean;
}

export interface DistributorOrderUpdate {
  items: OrderLineChange[];
  /** Null where the store leaves it open. */
  deliveryDate: string | null;
  distributorAdjustmentReason?: string;
}

export interface BulkOrderResult {
  orderId: string;
  succeeded: boolean;
}

export interface OrderCancellation {
  orderId: string;
  /** Several reasons are joined by "|". */
  cancelReason: string;
}

export interface CancelledOrder extends Pick<Order, 'status' | 'extendedStatus'> {
  cancelledBy?: string;
  kavOrderRejectionReason?: string[];
}

export interface DeliveryConfirmation {
  orderId: string;
  isDeliveredInFull: boolean;
  items: { productId: string; isGift: boolean; quantity: number }[];
  /** Only of a partial delivery; several reasons are joined by "|". */
  reason?: string;
}

export interface DeliveryConfirmationReply {
  succeeded: boolean;
  errors?: string[];
}

export interface OrderStatusReasons {
  language: string;
  orderStatusReasons: { text: string; code: string }[];
}

export interface DeliveredOrdersStatistics {
  ordersCount: number;
  itemsQuantity: number;
  netTotal: number;
  bonusPointsTotal: number;
}

/** Cases: ordered in all, on this platform and elsewhere. */
export interface OrderChannelTotals {
  totalOrderStatistics: { totalQuantity: number };
  onlineOrderStatistics: { totalQuantity: number };
  offlineOrderStatistics: { totalQuantity: number };
}

export interface OutletOrderStatistics extends OrderChannelTotals {
  externalOutletId: string;
  outletName: string;
  outletType: string;
  /** The outlet has prices of its own. */
  setPrice: boolean;
}

export interface DistributorOrdersStatistics {
  /** One page of the outlets. */
  outletOrderStatistics: OutletOrderStatistics[];
  totalOrderStatistics: OrderChannelTotals;
  totalOutlets: number;
  totalOutletsSetProductPrice: number;
}

export interface OutletStatisticsQuery {
  StartDate: string;
  EndDate: string;
  /** Counted from 0. */
  Page: number;
  OutletKeyword?: string;
}

export interface DistributorSettings {
  displayOutOfStockProductsInCustomersCatalog: boolean;
  displayIndicatorForOutOfStockProductsInCustomersCatalog: boolean;
}

export interface ProductAvailability {
  productId: string;
  productName: string;
  sku: string;
  imageUrl?: string;
  /** In stock for customers. */
  isAvailable: boolean;
  allowPreorder: boolean;
  isActive: boolean;
  inStockQuantity?: number;
  packageWeight?: number;
  excise?: number;
  priceForAllCustomers?: number | null;
  userGroupPrices?: UserGroupPrice[];
  product?: Product;
}

export interface OrderPdfRequest {
  opcoConfigurationName: string;
  orderId: string;
  /** "8" for A4, "9" for A5. */
  renderOption: '8' | '9';
}
