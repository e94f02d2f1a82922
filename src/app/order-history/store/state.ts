import type { CartValidationResult } from '#app/api/carts/types';
import type { OrderStatusReasonSet } from '#app/api/orders/requests';
import type { Order, OrderSearchCriteria, OrderSearchResult } from '#app/api/orders/types';
import { DataSlice, initialSlice } from '#app/core/store/data-slice';

export interface OrdersData {
  /** Those of the last three months. */
  previous: Order[];
  /** The latest one alone, or none. */
  latestOrder: Order[];
  /** The one whose details were opened last alone, or none. */
  openedOrder: Order[];
  ordersResponse: OrderSearchResult;
  /** Null until the orders page opens, and for a moment while they change. */
  searchOrdersCriteria: OrderSearchCriteria | null;
  customerOrderRejectReasons: OrderStatusReasonSet[];
}

export interface OrdersState extends DataSlice<OrdersData> {
  readonly havePreviousFailed: boolean;
  /** The latest order has been read, or cannot be. */
  readonly latestOrdersFetchStatus: boolean;
  readonly hasLatestOrderFailed: boolean;
  /** It was asked for since the user came to the present page. */
  readonly isLatestOrderNew: boolean;
  readonly orderSimulation: { readonly taxDetails: CartValidationResult };
}

export const initialOrdersState: OrdersState = {
  ...initialSlice<OrdersData>({
    previous: [],
    latestOrder: [],
    openedOrder: [],
    ordersResponse: { orders: [], statuses: [], totalCount: null },
    searchOrdersCriteria: null,
    customerOrderRejectReasons: [],
  }),
  havePreviousFailed: false,
  latestOrdersFetchStatus: false,
  hasLatestOrderFailed: false,
  isLatestOrderNew: false,
  orderSimulation: {
    taxDetails: {
      errorCodes: [],
      errors: [],
      warnings: [],
      newErrors: [],
      subtotalWithoutTax: 0,
      succeeded: false,
      totalWithTax: 0,
      validationTaxDetails: [],
      plant: '',
      deliveryMethod: '',
      paymentTerms: '',
    },
  },
};
