export { getOrderBrands } from './order-brands';
export { OrderService } from './order-service';
export {
  confirmOrderByCustomer,
  orderSimulationReset,
  orderSimulationTaxcalculation,
  ordersChangeStatus,
  ordersCustomerRejectReasons,
  ordersLastPending,
  ordersNextPage,
  ordersPreviousPending,
  ordersResponseFetched,
  ordersResponsePending,
  ordersSetDefaultSearchCriteria,
  ordersUpdateSearchCriteria,
  orderSynchronize,
  rejectOrderByCustomer,
  type OrderStatusChange,
} from './store/actions';
export * from './store/selectors';
export { OrderStatusBadge } from './status/order-status';
export { OrderStatusesTranslateService, type StatusOption } from './status/order-statuses-translate-service';
