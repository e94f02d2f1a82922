/*
 * Takes single orders through their life on the distributor's side: adjusting, confirming,
 * rejecting, shipping, cancelling and delivering them, with a shorter path for van sales. A
 * handler looks the order up through the portal helpers, changes that object in place and calls
 * setStatus last or nearly so. The recalculate routes only reply with the computed order, while
 * the update routes assign the result to it.
 */
import { distributorOperations } from '#app/api/distributor/operations';
import { vanSalesOperations } from '#app/api/field-sales/operations';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { pdf } from '../files.ts';
import {
  forPortal,
  portalOrder,
  portalOrderIn,
  withDelivered,
  withLines,
  withOriginals,
} from '../orders/portal.ts';
import { partialDeliveryReasons, rejectionReasons } from '../orders/reasons.ts';
import { dayValue, forDistributor, newStatuses, setStatus, writeInvoice } from '../orders/write.ts';
import { type ApiRoute, on, Refusal } from '../routes.ts';

export interface DistributorState {
  /** User name of a sub-distributor → the side on which it works now. */
  subDistributorSides: Record<string, 'customer' | 'distributor'>;
}

export const seedDistributor = (): DistributorState => ({ subDistributorSides: {} });

const { Cancelled, Confirmed, ConfirmedDelivery, Delivered, OnTheWay } = OrderStatus;

/**
 * Gives each line a delivered quantity before the status changes. The lines are copied, so objects
 * held from the old list stay as they were.
 */
function deliver(order: Order, quantityOf: (line: Order['items'][number]) => number): void {
  order.items = order.items.map((line) => ({ ...line, deliveredQuantity: quantityOf(line) }));
  setStatus(order, Delivered);
}

export const distributorRoutes: ApiRoute[] = [
  on(distributorOperations.changeSubDistributorUserType, ({ state, account, path }) => {
    // Case does not matter in the path, but a side other than the two is refused before the state
    // is touched.
    const side = path['userType']?.toLowerCase();
    if (side !== 'customer' && side !== 'distributor') throw new Refusal(400);
    state.subDistributorSides[account.user.userName] = side;
    return {};
  }),
  on(distributorOperations.getDistributorCarouselBanners, ({ state }) => state.distributorBanners),
  on(distributorOperations.getOrderRejectionReasons, rejectionReasons),
  on(distributorOperations.getOrderPartialDeliveryReasons, partialDeliveryReasons),
  on(distributorOperations.getOrderById, (request) => forPortal(forDistributor(portalOrder(request)))),
  on(distributorOperations.recalculateOrder, (request) =>
    forPortal(withLines(request.state, forDistributor(portalOrder(request)), request.body.items)),
  ),
  on(distributorOperations.updateOrder, (request) => {
    const order = portalOrderIn(request, ...newStatuses);
    const { deliveryDate, distributorAdjustmentReason, items } = request.body;
    // The arguments are evaluated before the assignment, so withOriginals still gets the order as
    // it was, next to the newly computed lines.
    Object.assign(order, withOriginals(order, withLines(request.state, order, items)), {
      distributorAdjustmentReason,
    });
    // Without a day in the body the order keeps the one that it has.
    if (deliveryDate) order.deliveryDate = dayValue(deliveryDate, request.state.country);
    setStatus(order, Confirmed);
    return {};
  }),
  on(distributorOperations.confirmOrder, (request) => {
    const order = portalOrderIn(request, ...newStatuses);
    if (request.body.deliveryDate)
      order.deliveryDate = dayValue(request.body.deliveryDate, request.state.country);
    setStatus(order, Confirmed);
    return {};
  }),
  on(distributorOperations.rejectOrder, (request) => {
    const order = portalOrderIn(request, ...newStatuses);
    order.distributorRejectionReason = request.body.rejectionReason;
    setStatus(order, Cancelled);
    return {};
  }),
  on(distributorOperations.shipOrder, (request) => {
    const order = portalOrderIn(request, Confirmed);
    // The flag goes with the move to OnTheWay, the one status from which the distributor's
    // delivery confirmation below goes through.
    order.deliveryCanBeConfirmedByDistributor = true;
    setStatus(order, OnTheWay);
    return {};
  }),
  on(distributorOperations.cancelOrder, (request) => {
    const order = portalOrder(request, request.body.orderId);
    order.cancelledBy = 'Distributor';
    // Several reasons arrive as one string, so 'a|b' becomes ['a', 'b'].
    order.kavOrderRejectionReason = request.body.cancelReason.split('|');
    setStatus(order, Cancelled);
    // Picked after setStatus, so that the reply carries the state after the cancellation.
    const { cancelledBy, extendedStatus, kavOrderRejectionReason, status } = order;
    return { cancelledBy, extendedStatus, kavOrderRejectionReason, status };
  }),
  on(distributorOperations.confirmOrderDeliveryByDistributor, (request) => {
    const { isDeliveredInFull, items, orderId, reason } = request.body;
    const order = portalOrder(request, orderId);
    // A wrong status is an ordinary reply with succeeded set to false here, not a thrown Refusal,
    // and leaves the order unchanged.
    if (order.status !== OnTheWay) {
      return { succeeded: false, errors: ['Order delivery cannot be confirmed in current order status'] };
    }
    // Lines match on product and gift flag together, since a product can be both bought and given
    // in one order. A line that the body leaves out counts as 0 delivered.
    deliver(
      order,
      ({ isGift = false, productId }) =>
        items.find((item) => item.productId === productId && item.isGift === isGift)?.quantity ?? 0,
    );
    // The flag decides only on the status text and the reasons; the quantities come from the items
    // either way.
    if (!isDeliveredInFull) {
      // Has to follow deliver, so that this more exact value is the one that stays.
      order.extendedStatus = 'delivered.distributor.partialdelivered';
      order.reasons = reason?.split('|') ?? [];
    }
    return { succeeded: true, errors: [] };
  }),
  on(distributorOperations.exportOrderToPDF, (request) => pdf([[request.body.orderId]])),
  on(vanSalesOperations.recalculateOrder, (request) =>
    forPortal(withDelivered(request.state, portalOrder(request), request.body.items)),
  ),
  on(vanSalesOperations.updateOrder, (request) => {
    const order = portalOrderIn(request, Confirmed, OnTheWay);
    Object.assign(order, withDelivered(request.state, order, request.body.items));
    return {};
  }),
  on(vanSalesOperations.confirmOrder, (request) => {
    // Van sales can finish an order straight from Confirmed, without shipping it first, and ends
    // in ConfirmedDelivery instead of Delivered.
    const order = portalOrderIn(request, Confirmed, OnTheWay);
    setStatus(order, ConfirmedDelivery);
    writeInvoice(order);
    return {};
  }),
];
