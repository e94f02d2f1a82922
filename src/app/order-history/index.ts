export { CancellationRights } from './cancellation-rights';
export { selectMonthsKept } from './default-search-criteria';
export { PaymentTexts } from './payment-texts';
export { getOrderBrands } from './order-brands';
export { isWithoutPromise, tellsExpectedDay } from './expected-day';
export { OrderDelivered } from './delivered/order-delivered';
export {
  all,
  type FilterChoice,
  isSamePeriod,
  isUsual,
  type PeriodCriteria,
  rangeOf,
  withChosen,
} from './filters/filter-choice';
export { OrderFilters } from './filters/order-filters';
export { FilterReport } from './filters/filter-report';
export { platformChoice } from './filters/platform-choice';
export { statusChoice } from './filters/status-choice';
export { OrderInformer } from './informer/order-informer';
export { LightSearch } from './light-search/light-search';
export { OrderAmount, type PaymentText } from './order-amount';
export { hasEnded, hasPassed, isDateSet, OrderDates } from './order-dates';
export { getDisplayedTotalAmount, shownAmount } from './order-cost';
export { getPickup, hasDeliveredQuantities, isAccepted, isOrderedBy, isOver, outletOf } from './order-rules';
export { PaperChoice } from './paper-choice';
export { injectOrderName } from './order-name';
export { PaymentRights, paymentRightsOf, underWay } from './payment-rights';
export { OrderService } from './order-service';
export { OrdersBar } from './orders-bar';
export { hasBecome, isChanged, isChangedOrPaid } from './seen-order';
export { StoredFiles } from './stored-files';
export { injectTimeLeft, windowLength } from './time-left';
export { simulatesPrices } from './simulated-prices';
export { OrderStatusBadge } from './status/order-status';
export { OrderStatusesTranslateService } from './status/order-statuses-translate-service';
export {
  confirmOrderByCustomer,
  confirmOrderByCustomerSuccess,
  ordersChangeRating,
  ordersChangeStatus,
  ordersCustomerRejectReasons,
  orderSimulationFailure,
  orderSimulationReset,
  orderSimulationSuccessfulResponse,
  orderSimulationTaxcalculation,
  orderOpened,
  ordersError,
  ordersLastFetched,
  ordersLastPending,
  ordersNextPage,
  ordersPreviousPending,
  ordersRenewalPending,
  ordersResponseFetched,
  ordersResponsePending,
  ordersSetDefaultSearchCriteria,
  ordersUpdateSearchCriteria,
  orderSynchronize,
  rejectOrderByCustomer,
  updateOrder,
} from './store/actions';
export { arePreviousOrdersDue } from './store/kept-orders';
export {
  selectCustomerOrderRejectReasons,
  selectHasMoreOrders,
  selectKnownOrders,
  selectLatestOrder,
  selectLatestOrderFailed,
  selectLatestOrderIsNew,
  selectLatestOrdersFetchStatus,
  selectListedOrders,
  selectOrderSimulationErrorCodes,
  selectOrderSimulationSucceeded,
  selectOrderSimulationTaxDetails,
  selectOrders,
  selectOrdersFailed,
  selectOrdersFetched,
  selectOrdersPending,
  selectOrdersResponse,
  selectPreviousOrders,
  selectPreviousOrdersFailed,
  selectSearchOrdersCriteria,
} from './store/selectors';
