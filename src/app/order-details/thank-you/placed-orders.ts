import { computed, inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import {
  BehaviorSubject,
  catchError,
  combineLatest,
  EMPTY,
  expand,
  map,
  merge,
  Observable,
  of,
  OperatorFunction,
  scan,
  startWith,
  Subject,
  switchMap,
  tap,
  timer,
} from 'rxjs';
import { isUnknown } from '#app/api/lost-answer';
import { type Order, OrderStatus } from '#app/api/orders/types';
import type { KnownPayment } from '#app/cart/index';
import {
  AnalyticService,
  AppInsightsService,
  ItemLocationService,
  noUpdate,
  TelemetryEventName,
} from '#app/core/analytics/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { onOwnClock } from '#app/core/dates/server-clock';
import { FeaturesService } from '#app/core/features/features-service';
import {
  ordersChangeStatus,
  ordersLastPending,
  ordersPreviousPending,
  OrderService,
  PaymentRights,
} from '#app/order-history/index';
import { keepFresh } from '#app/ui/keep-fresh';
import { isAwaited, isUnheard, noteReturn } from '#app/payments/index';

interface Address {
  number: string;
  /** All orders that one press has placed, where it placed several. */
  numbers?: string[];
  paymentResult?: 'success' | 'failed';
  /** The number is that of an order which the server may have divided. */
  isDivided: boolean;
}

/**
 * "awaited": the customer has paid, as far as this browser knows, and the server has not heard of it. "unheard": nor will
 * it soon, so that he may pay again. "under-way": it has, and the money is on its way. "paid": long after it was placed.
 * "part-paid": the rest is still owed. "unread": nobody can say.
 */
type Standing =
  | 'placed'
  | 'paid'
  | 'part-paid'
  | 'under-way'
  | 'awaited'
  | 'unheard'
  | 'unpaid'
  | 'cancelled'
  | 'missing'
  | 'unread';

/** Whoever comes later has not just ordered. */
const longestOrdering = 60 * 60_000;
const isOlder = ({ createdDate }: Order): boolean => Date.now() - onOwnClock(createdDate) > longestOrdering;

/** By the id of the order. */
const unchanged: Partial<Record<string, Partial<Order>>> = {};

const betweenLooks = 3000;
const mostLooks = 20;

/** The orders that the address of a thank-you page names. */
@Service({ autoProvided: false })
export class PlacedOrders {
  private readonly analyticService = inject(AnalyticService);
  private readonly appInsightsService = inject(AppInsightsService);
  private readonly hasPurchaseNumbers = injectCountryRules().hasPurchaseNumbers;
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly orderService = inject(OrderService);
  private readonly features = inject(FeaturesService);
  private readonly navigation = inject(Router).currentNavigation();
  private readonly paymentRights = inject(PaymentRights);
  private readonly route = inject(ActivatedRoute);
  private readonly store = inject(Store);
  private readonly user = this.store.selectSignal(selectAuthUser);

  private readonly address$ = combineLatest([this.route.paramMap, this.route.fragment, this.route.data]).pipe(
    map(([parameters, fragment, data]): Address => ({
      number: parameters.get('orderNumber') ?? '',
      numbers: fragment?.split(','),
      paymentResult: data['paymentResult'] as Address['paymentResult'],
      isDivided: Boolean(data['isDivided']),
    })),
  );
  readonly address = toSignal(this.address$, { requireSync: true });
  private readonly tries = new BehaviorSubject(1);
  private readonly renewals = new Subject<void>();
  /** Null when the server could not say anything, nothing until it has. */
  private readonly answer = toSignal(
    combineLatest([this.address$, this.tries]).pipe(
      switchMap(([address]) =>
        merge(this.load(address).pipe(startWith(undefined)), this.renewals.pipe(this.renewed(address))),
      ),
    ),
  );
  /** An order can be cancelled from here, or from its dialog above this page. */
  private readonly changes = toSignal(
    inject(Actions).pipe(
      ofType(ordersChangeStatus),
      scan((all, { payload: { orderId, ...change } }) => ({ ...all, [orderId]: change }), unchanged),
    ),
    { initialValue: unchanged },
  );
  readonly isAnswered = computed(() => this.answer() !== undefined);
  readonly isUnread = computed(() => this.answer() === null);
  readonly orders = computed(() =>
    (this.answer() ?? []).map((order): Order => ({ ...order, ...this.changes()[order.id] })),
  );
  /** Nothing while it is unknown. Who comes from within the client has just placed them. */
  readonly standing = computed(() => {
    const answer = this.answer();
    if (answer) return this.standingOf(this.orders());
    // Anybody can write an address that tells of a payment.
    if (answer === null && this.address().paymentResult) return 'unread';
    return answer === null || this.navigation?.previousNavigation ? 'placed' : undefined;
  });
  /** The page is about one order that was placed alone. */
  readonly isSingle = computed(() => !this.address().numbers && !this.address().isDivided);
  /** The orders come from an uploaded sheet, each with a number and a day of its own. */
  readonly isMassOrder = computed(
    () =>
      this.hasPurchaseNumbers &&
      !this.isSingle() &&
      this.orders().some(({ purchaseOrderNumber }) => purchaseOrderNumber),
  );
  readonly numbers = computed(() =>
    this.orders().length
      ? this.orders().map(({ number }) => number)
      : (this.address().numbers ?? [this.address().number]),
  );

  constructor() {
    keepFresh(() => this.renewals.next());
  }

  readAgain(): void {
    this.tries.next(this.tries.value + 1);
  }

  private standingOf(orders: readonly Order[]): Standing {
    const left = orders.filter(({ status }) => status !== OrderStatus.Cancelled);
    if (!left.length) return orders.length ? 'cancelled' : 'missing';
    const { DoderIvizeCheckout, OrderPaymentsProcessing } = this.features;
    const takesPayments = DoderIvizeCheckout || OrderPaymentsProcessing;
    const known = this.navigation?.extras.info as KnownPayment | undefined;
    const isFromPayment = this.address().paymentResult === 'success';
    if (!takesPayments || known?.isPaid) return 'placed';
    const rights = left.map((order) => this.paymentRights.of(order, { isFromPayment }));
    const areOlder = known?.isLater || left.every(isOlder);
    if (areOlder && rights.every(({ isSettled }) => isSettled)) return 'paid';
    const isAboutPayment = areOlder || isFromPayment;
    if (isAboutPayment && rights.some(({ isUnderWay }) => isUnderWay)) return 'under-way';
    if (left.some(isAwaited)) return 'awaited';
    if (left.some(isUnheard)) return 'unheard';
    if (isAboutPayment && rights.some(({ isPartPaid }) => isPartPaid)) return 'part-paid';
    return rights.some(({ isDue }) => isDue) ? 'unpaid' : 'placed';
  }

  private load(address: Address): Observable<Order[] | null> {
    this.appInsightsService.startTrackingEvent(TelemetryEventName.OrderGetResponseTime);
    return this.request(address).pipe(
      tap((orders) => {
        this.appInsightsService.endTrackingEvent(TelemetryEventName.OrderGetResponseTime);
        this.appInsightsService.endTrackingEvent(TelemetryEventName.OrderCreateFullResponseTime);
        if (this.isSingle()) this.store.dispatch(ordersLastPending());
        this.store.dispatch(ordersPreviousPending());
        this.recordUnpaid(address, orders);
      }),
      // The provider may be slower to tell the server than to send the customer back.
      expand((orders, count) =>
        this.standingOf(orders) === 'awaited' && count < mostLooks
          ? timer(betweenLooks).pipe(switchMap(() => this.request(address)))
          : EMPTY,
      ),
      catchError((error: unknown) => of(isUnknown(error) ? [] : null)),
    );
  }

  /** Nobody has asked for this, so a failure leaves what stands. */
  private renewed(address: Address): OperatorFunction<void, Order[]> {
    return switchMap(() => this.request(address).pipe(catchError(() => EMPTY)));
  }

  private request(address: Address): Observable<Order[]> {
    return this.read(address).pipe(
      tap((orders) => address.paymentResult === 'success' && orders.forEach(noteReturn)),
    );
  }

  private read({ number, numbers, isDivided }: Address): Observable<Order[]> {
    if (isDivided) return this.orderService.getOrdersByOriginalNumber(number);
    if (numbers) {
      const place = (order: Order) => numbers.indexOf(order.number);
      // The server names the latest first, and numbers in sight would change places.
      const inOrder = map((orders: Order[]) => orders.toSorted((one, other) => place(one) - place(other)));
      return this.orderService.getOrdersByNumbers(numbers).pipe(inOrder);
    }
    return this.orderService.getOrder(number).pipe(map((order) => [order]));
  }

  /** Pilots of the digital payment have ordered, too, when the payment failed. Nothing else records it. */
  private recordUnpaid({ number, paymentResult }: Address, orders: readonly Order[]): void {
    const order = orders.find((placed) => placed.number === number);
    if (!order || paymentResult !== 'failed' || !this.user()?.isPopPilotUser) return;
    this.itemLocationService.addItemListLocation(order.items, noUpdate);
    this.analyticService.sendPurchaseEventInfo(order, localStorage.getItem(StorageKey.APMGateWayCode));
    localStorage.removeItem(StorageKey.APMGateWayCode);
    localStorage.removeItem(StorageKey.lastUsedPaymentMethod);
  }
}
