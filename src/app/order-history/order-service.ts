/*
 * Fetches orders through the API clients and completes copies of them in steps. withTotals adds
 * the amount for lists, whether the order can be edited, and the lines in packages; withPayment
 * builds on it with payment flags and rights; withBrands adds the brand groups on top. Lists stop
 * at the second step, while single and edited orders take all three. Cancelling goes another way:
 * its outcome is settled by the order's own status where the answer leaves doubt.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, map, Observable, of, tap, throwError } from 'rxjs';
import type { AsServerCounts } from '#app/api/carts/types';
import { KavApiGroupAccountService, KavApiOrdersService } from '#app/api/orders/client';
import type {
  GroupAccountOrderSearchCriteria,
  OrderCancellation,
  OrderEditRequest,
} from '#app/api/orders/requests';
import type { GroupAccountStatistics, GroupAccountStatisticsRequest } from '#app/api/orders/statistics';
import {
  type Order,
  type OrderSearchCriteria,
  type OrderSearchResult,
  type OrderStatistics,
  OrderStatus,
  type Period,
  OrderLineItem,
} from '#app/api/orders/types';
import { settleOnce } from '#app/api/lost-answer';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { Attendance } from '#app/core/inactivity/attendance';
import { AlertService } from '#app/core/messages/alert-service';
import { tellDoubt } from '#app/core/messages/tell-doubt';
import { linesInPackages } from '#app/core/quantity/lines-in-packages';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { getDefaultOrderSearchCriteria } from './default-search-criteria';
import { getOrderBrands } from './order-brands';
import { CancellationRights } from './cancellation-rights';
import { getDisplayedTotalAmount, paymentOf } from './order-cost';
import { getPaymentFlags, isEditable } from './order-fields';
import { injectOrderName } from './order-name';
import { getBackOrder, isBeingPaid } from './order-rules';
import { PaymentRights } from './payment-rights';

/** Reads orders and adds what screens show of them but the server does not send. */
@Service()
export class OrderService {
  private readonly alertService = inject(AlertService);
  private readonly attendance = inject(Attendance);
  private readonly cancellationRights = inject(CancellationRights);
  /**
   * Country rules that name no number of months leave the default search at one.
   */
  private readonly usualMonths = injectCountryRules().monthsListed ?? 1;
  private readonly featuresService = inject(FeaturesService);
  private readonly kavApiGroupAccountService = inject(KavApiGroupAccountService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly nameOf = injectOrderName();
  private readonly outletChoice = inject(OutletChoice);
  private readonly paymentRights = inject(PaymentRights);
  /**
   * Read anew for each order. Before the store settings have come it gives undefined, and
   * displayedTotalAmount is then null, not a guess.
   */
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);

  getOrders(criteria: OrderSearchCriteria): Observable<OrderSearchResult> {
    // With the feature on, the request carries isOfflineOrder in every case, as false where the
    // criteria say nothing of external orders. The caller's criteria are copied, not changed.
    const wanted = this.featuresService.EnableREZIntegration
      ? { ...criteria, isOfflineOrder: criteria.isExternalOrders ?? false }
      : criteria;
    // The outlet is read from the first order of the answer; an empty list gives undefined here
    // instead of failing.
    return this.outletChoice
      .readOwn(this.kavApiOrdersService.searchOrders(wanted), ({ orders: [latest] }) => latest?.outletId)
      .pipe(map((result) => ({ ...result, orders: this.withPayments(result.orders) })));
  }

  getOrder(orderNumber: string): Observable<Order> {
    return this.kavApiOrdersService.getOrderByNumber({ orderNumber }).pipe(map(this.withBrands));
  }

  /** For a change that sends back all lines. Another tab or a colleague may have changed some since the list came. */
  getOrderNow(orderNumber: string): Observable<Order> {
    return this.kavApiOrdersService.getOrderNow(orderNumber).pipe(map(this.withBrands));
  }

  getOrdersByNumbers(orderNumbers: string[]): Observable<Order[]> {
    return this.kavApiOrdersService.searchOrdersByNumbers(orderNumbers).pipe(map(this.withPayments));
  }

  /** The orders into which the server has divided one, just after it was placed: their payment may be under way. */
  getOrdersByOriginalNumber(originalNumber: string): Observable<Order[]> {
    // The mark is set before withPayments, which copies the order's fields and so carries it
    // along. An unpaid order with a 'New' payment gets true; once it is paid or cancelled it gets
    // false.
    return this.kavApiOrdersService.getOrdersByOriginalNumber(originalNumber).pipe(
      map((orders) => orders.map((order) => ({ ...order, isPaymentProcessing: isBeingPaid(order) }))),
      map(this.withPayments),
    );
  }

  /** The orders of all outlets of the contact. */
  getGroupAccountOrders(criteria: GroupAccountOrderSearchCriteria): Observable<OrderSearchResult> {
    // Does without the outletChoice of getOrders, since these orders may belong to several
    // outlets.
    return this.kavApiGroupAccountService
      .searchOrders(criteria)
      .pipe(map((result) => ({ ...result, orders: this.withPayments(result.orders) })));
  }

  getGroupAccountStatistics(request: GroupAccountStatisticsRequest): Observable<GroupAccountStatistics> {
    return this.kavApiGroupAccountService.getOrdersStatistics(request);
  }

  /** Counted beside the list, so it covers nothing. */
  getDeliveredStatistics(period: Period): Observable<OrderStatistics> {
    const counting = this.kavApiOrdersService.getDeliveredOrdersStatistics(period);
    return this.attendance.unasked(this.outletChoice.atOwn(counting));
  }

  cancelOrder({ id, number }: Order, cancelReason?: string): Observable<OrderCancellation> {
    const cancelling = this.kavApiOrdersService.cancelOrder({ orderId: id, cancelReason }).pipe(
      tap((answer) => {
        // A refusal can come as a successful answer. It is thrown in the shape of an HTTP error,
        // so that settleOnce treats it as a failure and catchError below finds the answer under
        // its error field.
        if (!answer.succeeded) throw new HttpErrorResponse({ status: 400, error: answer });
      }),
    );
    // The second look goes by number, while the cancellation goes by id, so the order that is
    // passed in needs both.
    const order = this.attendance.unasked(this.kavApiOrdersService.getOrderNow(number));
    // This outweighs a refusal. If the browser sends the request twice, the first may cancel the
    // order and the second be refused for that very reason; the status then shows that the
    // customer got what was asked for.
    const isCancelled = ({ status }: Order) => status === OrderStatus.Cancelled;
    const patience = tellDoubt(this.alertService, this.nameOf({ number }));
    // What settleOnce emits is replaced by one plain success, so callers need not know whether the
    // answer or the second look has settled it.
    return settleOnce(cancelling, order, isCancelled, patience).pipe(
      map(() => ({ succeeded: true })),
      catchError((error: unknown) => {
        // After a cut connection the error field holds an event, and it may also be null, so it is
        // read with care.
        const answer = (error as { error?: OrderCancellation | null }).error;
        // Only an explicit false is a refusal, which callers get as a value with its errors.
        // Anything else is thrown on: nobody knows then what has become of the order.
        return answer?.succeeded === false ? of(answer) : throwError(() => error);
      }),
    );
  }

  /** What an edit makes of an order. What was paid may be enough for it now. */
  editOrder(order: Order, body: OrderEditRequest): Observable<Order> {
    // The payment fields are spread last, so they win over the answer. They must be there before
    // withBrands runs, since the flags and rights are worked out from them; without them a
    // part-paid order would look unpaid. Callers therefore pass the order as it was read, payments
    // included.
    return this.kavApiOrdersService
      .editOrder({ orderId: order.id, body })
      .pipe(map((edited) => this.withBrands({ ...edited, ...paymentOf(order) })));
  }

  getDefaultSearchCriteria(months = this.usualMonths): OrderSearchCriteria {
    return getDefaultOrderSearchCriteria(months);
  }

  /** Completes an answer of the server whose lines nobody has turned into packages yet. */
  withTotals(order: Order): Order {
    // An answer without lines gets an empty list, so withPayment can map over the items.
    const items = (order.items ?? []) as (OrderLineItem & AsServerCounts)[];
    // Whether the order is editable is worked out at this moment; the copy does not change when
    // the deadline passes, and only a new pass through here tells.
    return {
      ...order,
      displayedTotalAmount: getDisplayedTotalAmount(order, this.settings()),
      editable: isEditable(order),
      items: linesInPackages(items, this.featuresService.UsePackagesWithCartsAndOrders),
    };
  }

  /** Orders with all that their details need, wherever they are opened. */
  readonly withPayments = (orders: Order[]) => orders.map((order) => this.withPayment(order));

  /**
   * An arrow property, like withPayments, so that map can be given it by name and it still finds
   * this service. The brands are taken from the server's lines, as packages make no difference to
   * them.
   */
  private readonly withBrands = (order: Order): Order => ({
    ...this.withPayment(order),
    brands: getOrderBrands(order.items),
  });

  /**
   * The flags and rights are asked of the order as the server sent it, and the results are laid
   * over the copy with totals.
   */
  private withPayment(order: Order): Order {
    const shown = this.withTotals(order);
    // Later entries replace earlier ones, so the items have to be built from shown: taking them
    // from order would undo the packages. Each line also gets the order's hasInvoice, so it can be
    // shown without the order at hand. The back order fields are added only with the feature on
    // and a late line; otherwise the spread adds nothing.
    return {
      ...shown,
      ...getPaymentFlags(
        order,
        this.paymentRights.of(order),
        this.featuresService.ShowPayNowAtReceivedStatus,
      ),
      isPaymentCanPay: this.paymentRights.isPayable(order),
      cancellable: this.cancellationRights.isOpen(order),
      items: shown.items.map((line) => ({ ...line, hasInvoice: order.hasInvoice })),
      ...(this.featuresService.ShowStockLevelOnLineItems && getBackOrder(order)),
    };
  }
}
