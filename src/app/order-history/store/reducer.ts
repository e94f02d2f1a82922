import { routerRequestAction } from '@ngrx/router-store';
import { createFeature, createReducer, on } from '@ngrx/store';
import { type Order, type OrderSearchResult, OrderStatus } from '#app/api/orders/types';
import {
  cartAddPreviousOrder,
  cartClearWithApiRequest,
  cartCreateOrdersSuccess,
  cartCreateOrderSuccess,
  cartCreateReorder,
  cartDeleteCoupon,
  cartInProgress,
  cartItemRemove,
  cartItemsAdd,
  cartSetCoupon,
  cartUpdate,
} from '#app/cart/index';
import { signInPage } from '#app/core/routing/sign-in-page';
import { failed, loaded, loading } from '#app/core/store/data-slice';
import * as orders from './actions';
import { joinedPages } from './joined-pages';
import { initialOrdersState, OrdersData, OrdersState } from './state';

const withData = (state: OrdersState, data: Partial<OrdersData>): OrdersState => ({
  ...state,
  data: { ...state.data, ...data },
});

/** Changes an order wherever it is shown. */
function withOrder(state: OrdersState, id: string, change: (order: Order) => Order): OrdersState {
  const changed = (list: Order[]) => list.map((order) => (order.id === id ? change(order) : order));
  const { openedOrder, previous, latestOrder, ordersResponse } = state.data;
  return withData(state, {
    previous: changed(previous),
    latestOrder: changed(latestOrder),
    openedOrder: changed(openedOrder),
    ordersResponse: { ...ordersResponse, orders: changed(ordersResponse.orders) },
  });
}

/** An order leaves the list when the list is one of another status. */
function withStatus(state: OrdersState, id: string, change: (order: Order) => Order): OrdersState {
  const changed = withOrder(state, id, change);
  const { ordersResponse, searchOrdersCriteria } = changed.data;
  const wanted = searchOrdersCriteria?.statuses;
  if (!wanted?.length) return changed;
  const stays = (order: Order) =>
    order.id !== id || wanted.includes(order.status) || wanted.includes(order.extendedStatus);
  return withData(changed, {
    ordersResponse: { ...ordersResponse, orders: ordersResponse.orders.filter(stays) },
  });
}

const atPage = (state: OrdersState, change: (page: number) => number): OrdersState => {
  const { searchOrdersCriteria: criteria } = state.data;
  if (!criteria) return state;
  return withData(state, { searchOrdersCriteria: { ...criteria, pageNumber: change(criteria.pageNumber) } });
};

const withNextPage = (
  { searchOrdersCriteria, ordersResponse }: OrdersData,
  found: OrderSearchResult,
): OrderSearchResult =>
  (searchOrdersCriteria?.pageNumber ?? 1) === 1 ? found : joinedPages(ordersResponse, found);

export const ordersReducer = createReducer(
  initialOrdersState,
  on(orders.ordersResponsePending, (state): OrdersState => loading(state)),
  on(orders.ordersResponseFetched, (state, { payload }): OrdersState =>
    loaded(state, { ...state.data, ordersResponse: withNextPage(state.data, payload) }),
  ),
  // The page that did not arrive is asked for again by the next attempt.
  on(orders.ordersResponseError, (state, { payload }): OrdersState =>
    failed(
      atPage(state, (page) => Math.max(page - 1, 1)),
      payload,
    ),
  ),
  // A new record each time: the same criteria again ask for the same search again.
  on(orders.ordersUpdateSearchCriteria, (state, { payload }): OrdersState => ({
    ...withData(state, {
      searchOrdersCriteria: { ...payload, pageNumber: 1 },
      ordersResponse: { ...state.data.ordersResponse, orders: [], totalCount: null },
    }),
    fetched: false,
  })),
  on(orders.ordersRenewalPending, (state, { payload }): OrdersState =>
    withData(state, { searchOrdersCriteria: payload }),
  ),
  on(orders.ordersRenewed, (state, { payload }): OrdersState =>
    loaded(loading(state), { ...state.data, ordersResponse: payload }),
  ),
  on(orders.ordersNextPage, (state): OrdersState => atPage(state, (page) => page + 1)),

  on(orders.ordersPreviousFetched, (state, { payload }): OrdersState => ({
    ...withData(state, { previous: payload }),
    havePreviousFailed: false,
  })),
  on(orders.ordersPreviousError, (state): OrdersState => ({ ...state, havePreviousFailed: true })),
  on(orders.ordersLastPending, (state): OrdersState => ({
    ...state,
    latestOrdersFetchStatus: state.latestOrdersFetchStatus && !state.hasLatestOrderFailed,
    hasLatestOrderFailed: false,
    isLatestOrderNew: true,
  })),
  on(orders.ordersLastFetched, (state, { payload }): OrdersState => ({
    ...withData(state, { latestOrder: payload.latestOrder }),
    latestOrdersFetchStatus: true,
  })),
  // Whoever waits for the latest order waits no longer.
  on(orders.ordersLastError, (state): OrdersState => ({
    ...state,
    latestOrdersFetchStatus: true,
    hasLatestOrderFailed: true,
    isLatestOrderNew: false,
  })),
  // The first page after a sign-in shows what came with the user.
  on(routerRequestAction, (state, { payload }): OrdersState => ({
    ...state,
    isLatestOrderNew: state.isLatestOrderNew && payload.routerState.url.startsWith(signInPage),
  })),
  on(orders.ordersCustomerRejectReasonsSuccess, (state, { payload }): OrdersState =>
    withData(state, { customerOrderRejectReasons: payload }),
  ),
  on(orders.ordersError, (state, { payload }): OrdersState => ({ ...state, error: payload })),

  on(orders.ordersChangeStatus, (state, { payload: { orderId, ...change } }): OrdersState =>
    withStatus(state, orderId, (order) => ({
      ...order,
      ...change,
      isPaymentCanPay: order.isPaymentCanPay && change.status !== OrderStatus.Cancelled,
    })),
  ),
  on(orders.ordersChangeRating, (state, { payload: { orderId, ...rated } }): OrdersState =>
    withOrder(state, orderId, (order) => ({ ...order, ...rated })),
  ),
  on(orders.orderOpened, (state, { payload }): OrdersState => withData(state, { openedOrder: [payload] })),
  on(orders.updateOrder, (state, { payload }): OrdersState => withStatus(state, payload.id, () => payload)),

  on(orders.orderSimulationSuccessfulResponse, (state, { payload }): OrdersState => ({
    ...state,
    orderSimulation: { taxDetails: payload },
  })),
  // The totals of the last success stay on the screen, beside the errors.
  on(orders.orderSimulationFailure, (state, { payload }): OrdersState => {
    const { subtotalWithoutTax, totalWithTax, discount, validationTaxDetails } =
      state.orderSimulation.taxDetails;
    return {
      ...state,
      orderSimulation: {
        taxDetails: { ...payload, subtotalWithoutTax, totalWithTax, discount, validationTaxDetails },
      },
    };
  }),
  // Simulated prices and taxes are those of the cart as it was.
  on(
    orders.orderSimulationReset,
    cartAddPreviousOrder,
    cartClearWithApiRequest,
    cartCreateOrdersSuccess,
    cartCreateOrderSuccess,
    cartCreateReorder,
    cartDeleteCoupon,
    cartInProgress,
    cartItemRemove,
    cartItemsAdd,
    cartSetCoupon,
    cartUpdate,
    (state): OrdersState => ({ ...state, orderSimulation: initialOrdersState.orderSimulation }),
  ),
);

export const ordersFeature = createFeature({ name: 'orders', reducer: ordersReducer });
