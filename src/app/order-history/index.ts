export { getOrderBrands } from './order-brands';
export { OrderService } from './order-service';
export { OrderStatusBadge } from './status/order-status';
export { OrderStatusesTranslateService, type StatusOption } from './status/order-statuses-translate-service';
export {
  type OrderStatusChange,
  confirmOrderByCustomer,
  orderSimulationReset,
  orderSimulationTaxcalculation,
  orderSynchronize,
  ordersChangeStatus,
  ordersCustomerRejectReasons,
  ordersLastPending,
  ordersNextPage,
  ordersPreviousPending,
  ordersResponseFetched,
  ordersResponsePending,
  ordersSetDefaultSearchCriteria,
  ordersUpdateSearchCriteria,
  rejectOrderByCustomer,
} from './store/actions';
export {
  selectCustomerOrderRejectReasons,
  selectHasMoreOrders,
  selectHasOrders,
  selectLatestOrder,
  selectLatestOrdersFetchStatus,
  selectOrderSimulation,
  selectOrderSimulationErrorCodes,
  selectOrderSimulationErrors,
  selectOrderSimulationSucceeded,
  selectOrderSimulationTaxDetails,
  selectOrderStatistics,
  selectOrders,
  selectOrdersFailed,
  selectOrdersFetched,
  selectOrdersPending,
  selectOrdersResponse,
  selectPreviousOrders,
  selectSearchOrdersCriteria,
} from './store/selectors';
