import { createSelector } from '@ngrx/store';
import type { OrdersData } from './state';
import { ordersFeature } from './reducer';

const selectOrdersState = ordersFeature.selectOrdersState;
const selectOrdersData = createSelector(selectOrdersState, (state) => state.data);
const field = <Key extends keyof OrdersData>(key: Key) =>
  createSelector(selectOrdersData, (data) => data[key]);

export const selectOrdersFetched = createSelector(selectOrdersState, (state) => state.fetched);
export const selectOrdersPending = createSelector(selectOrdersState, (state) => state.pending);
export const selectOrdersFailed = createSelector(
  selectOrdersState,
  ({ error, fetched, pending }) => error !== null && !fetched && !pending,
);
export const selectOrdersResponse = field('ordersResponse');
export const selectOrders = createSelector(selectOrdersResponse, (response) => response.orders);
export const selectSearchOrdersCriteria = field('searchOrdersCriteria');
export const selectHasMoreOrders = createSelector(
  selectOrdersResponse,
  selectSearchOrdersCriteria,
  ({ totalCount }, criteria) =>
    criteria !== null && (totalCount ?? 0) > criteria.pageNumber * criteria.pageSize,
);
export const selectPreviousOrders = field('previous');
/** Those that were read before still serve. */
export const selectPreviousOrdersFailed = createSelector(
  selectOrdersState,
  ({ data, havePreviousFailed }) => havePreviousFailed && !data.previous.length,
);
export const selectLatestOrder = field('latestOrder');
export const selectLatestOrdersFetchStatus = createSelector(
  selectOrdersState,
  (state) => state.latestOrdersFetchStatus,
);
export const selectLatestOrderIsNew = createSelector(selectOrdersState, (state) => state.isLatestOrderNew);
export const selectLatestOrderFailed = createSelector(
  selectOrdersState,
  (state) => state.hasLatestOrderFailed,
);
export const selectListedOrders = createSelector(
  selectOrders,
  selectPreviousOrders,
  selectLatestOrder,
  (found, previous, latest) => [...found, ...previous, ...latest],
);
/** Every order that some screen may show now. */
export const selectKnownOrders = createSelector(
  selectListedOrders,
  field('openedOrder'),
  (listed, opened) => [...listed, ...opened],
);
export const selectCustomerOrderRejectReasons = field('customerOrderRejectReasons');

const selectOrderSimulation = createSelector(selectOrdersState, (state) => state.orderSimulation);
export const selectOrderSimulationTaxDetails = createSelector(
  selectOrderSimulation,
  (simulation) => simulation.taxDetails,
);
export const selectOrderSimulationSucceeded = createSelector(
  selectOrderSimulationTaxDetails,
  (details) => details.succeeded,
);
export const selectOrderSimulationErrorCodes = createSelector(
  selectOrderSimulationTaxDetails,
  (details) => details.errorCodes,
);
