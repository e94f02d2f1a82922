export { getOrderBrands } from './order-brands';
export { OrderService } from './order-service';
export {
  confirmOrderByCustomer,
  orderSimulationReset,
  orderSimulationTaxcalculation,
  ordersChangeStatus,
  ordersLastPending,
  ordersPreviousPending,
  ordersResponseFetched,
  ordersResponsePending,
  orderSynchronize,
  rejectOrderByCustomer,
  type OrderStatusChange,
} from './store/actions';
export * from './store/selectors';
