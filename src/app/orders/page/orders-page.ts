/*
 * Lists orders from the store and lets the user filter, search, export and page through them. A
 * filter is dispatched as search criteria and its result comes back through selectors, while typed
 * text narrows only the loaded orders, on the way from `orders` through `rows` to `drawnRows`. The
 * search begins whenever the client comes online; offline the list shows kept orders instead.
 * `defaults` holds the usual criteria, by which the page tells whether something is filtered, so
 * `showAll` and `renew` set it anew before they search.
 */
import { Component, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, debounceTime, EMPTY, Observable, of, switchMap } from 'rxjs';
import type { Order, OrderSearchCriteria, OrderStatistics, Period } from '#app/api/orders/types';
import { UserType } from '#app/api/security/types';
import { OutletNames } from '#app/core/auth-state/outlet-names';
import { selectUserType } from '#app/core/auth-state/selectors';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { selectOnline, selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { cleanSearch, searchFor } from '#app/core/text/string-helpers';
import { Permissions } from '#app/core/session/permissions';
import { BasePage, NewOrderLink, PageContent } from '#app/layout/index';
import { ConnectionService } from '#app/offline/index';
import {
  confirmOrderByCustomerSuccess,
  FilterReport,
  isSamePeriod,
  isUsual,
  OrderDelivered,
  OrderFilters,
  OrdersBar,
  ordersChangeStatus,
  OrderService,
  ordersNextPage,
  ordersPreviousPending,
  ordersRenewalPending,
  ordersResponsePending,
  ordersSetDefaultSearchCriteria,
  ordersUpdateSearchCriteria,
  PaymentRights,
  rangeOf,
  selectHasMoreOrders,
  selectMonthsKept,
  selectOrdersFailed,
  selectOrdersFetched,
  selectOrdersPending,
  selectOrdersResponse,
  selectPreviousOrders,
  selectPreviousOrdersFailed,
  selectSearchOrdersCriteria,
} from '#app/order-history/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { ComingRows } from '#app/ui/empty-state/coming-rows';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { Icon } from '#app/ui/icon/icon';
import { keepFresh } from '#app/ui/keep-fresh';
import { InputComponent } from '#app/ui/input/input';
import { Printing } from '#app/ui/long-list/printing';
import { ComingPage } from '#app/ui/paged-list/coming-page';
import { EndWatch } from '#app/ui/paged-list/end-watch';
import { OrdersExport } from '../export/orders-export';
import { OrderChoices } from '../filters/order-choices';
import { OrderList } from '../list/order-list';
import { PurchaseOrderList } from '../purchase-orders/purchase-order-list';
import { ChosenPeriod } from './chosen-period';
import { OrderInAddress } from './order-in-address';

/**
 * Statistics need settings that don't hide them and one of two user types. The store settings may
 * be missing, which means no export, but the settings data is destructured and has to be an
 * object.
 */
const selectOffers = createSelector(
  selectSettingsData,
  selectStoreSettings,
  selectUserType,
  ({ hideMyOrderStatics }, settings, userType) => ({
    canExport: Boolean(settings?.enableOrderExport),
    hasStatistics:
      !hideMyOrderStatics && (userType === UserType.Customer || userType === UserType.SubDistributor),
  }),
);

/**
 * Both the first portion and the step by which it grows: of 120 rows, 50 are drawn, then 100, then
 * all.
 */
const drawnAtOnce = 50;

/**
 * What the outlet has ordered, the latest first. The address of an order opens its details over the list.
 * Without the network the page lists the orders of the last months that this device has kept.
 */
@Component({
  selector: 'app-orders-page',
  imports: [
    BackButton,
    BasePage,
    ButtonComponent,
    ComingPage,
    ComingRows,
    EmptyState,
    EndWatch,
    Icon,
    InputComponent,
    NewOrderLink,
    OrderDelivered,
    OrderFilters,
    OrderList,
    OrdersBar,
    FailedLoad,
    PageContent,
    PurchaseOrderList,
    ReactiveFormsModule,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './orders-page.html',
  providers: [OrderInAddress],
})
export class OrdersPage {
  private readonly chosenPeriod = inject(ChosenPeriod);
  private readonly features = inject(FeaturesService);
  private readonly filterReport = inject(FilterReport);
  private readonly paymentRights = inject(PaymentRights);
  private readonly orderService = inject(OrderService);
  private readonly store = inject(Store);
  protected readonly orderInAddress = inject(OrderInAddress);
  protected readonly ordersExport = inject(OrdersExport);
  protected readonly mayOrder = inject(Permissions).mayOrder;
  protected readonly outletNames = inject(OutletNames);

  protected readonly isPayOnDelivery = Boolean(inject(ActivatedRoute).snapshot.data['payOnDeliveryPage']);
  protected readonly heading = `order.orders-page.${this.isPayOnDelivery ? 'pay-on-delivery' : 'my-orders'}-title`;
  protected readonly listsPurchases = injectCountryRules().hasPurchaseNumbers;
  protected readonly paysAllAtOnce =
    this.features.DoderIvizeCheckout && this.features.OrderPaymentsProcessing;
  private readonly orderChoices = inject(OrderChoices);
  protected readonly choices = this.orderChoices.choices;
  private readonly monthsKept = this.store.selectSignal(selectMonthsKept);
  /**
   * On the pay-on-delivery page the number of months lives and ends with the component. Elsewhere
   * it is the shared signal, so what `showAll` sets there outlasts the page.
   */
  private readonly months = this.isPayOnDelivery
    ? signal<number | undefined>(undefined)
    : this.chosenPeriod.months;
  protected readonly defaults = signal(this.orderService.getDefaultSearchCriteria(this.months()));

  private readonly hasNetwork = inject(ConnectionService).hasNetwork;
  protected readonly isOnline = this.store.selectSignal(selectOnline);
  protected readonly criteria = this.store.selectSignal(selectSearchOrdersCriteria);
  private readonly hasSearchFailed = this.store.selectSignal(selectOrdersFailed);
  private readonly havePreviousFailed = this.store.selectSignal(selectPreviousOrdersFailed);
  /**
   * Offline the rows come from the kept orders, so only a failure to load those counts.
   */
  protected readonly hasFailed = computed(() =>
    this.isOnline() ? this.hasSearchFailed() : this.havePreviousFailed(),
  );
  private readonly response = this.store.selectSignal(selectOrdersResponse);
  protected readonly isPending = this.store.selectSignal(selectOrdersPending);
  private readonly isFetched = this.store.selectSignal(selectOrdersFetched);
  protected readonly hasMore = this.store.selectSignal(selectHasMoreOrders);
  private readonly previous = this.store.selectSignal(selectPreviousOrders);
  protected readonly offers = this.store.selectSignal(selectOffers);

  protected readonly search = new FormControl('', { nonNullable: true });
  /** The number, or a part of it, that the rows are narrowed to. */
  private readonly searched = signal('');
  /**
   * From the first `begin` on, coming online again repeats the current criteria instead of the
   * first ones.
   */
  private hasBegun = false;
  private readonly freshness = keepFresh(() => this.renew());

  /**
   * Payable orders are picked here and not by the search, so the total of the server doesn't fit
   * the pay-on-delivery page.
   */
  private readonly isListed = (order: Order): boolean =>
    !this.isPayOnDelivery || this.paymentRights.isPayable(order);
  /**
   * Offline, `isListed` isn't applied: the list has either all kept orders or, for pay on
   * delivery, none.
   */
  private readonly orders = computed(() => {
    if (!this.isOnline()) return this.isPayOnDelivery ? [] : this.previous();
    return this.response().orders.filter(this.isListed);
  });
  protected readonly hasPurchaseNumbers = computed(() =>
    this.orders().some(({ purchaseOrderNumber }) => purchaseOrderNumber),
  );
  private readonly listsByPurchase = computed(() => this.listsPurchases && this.hasPurchaseNumbers());
  /**
   * The search is prepared once for all rows, not once per order. Where purchases are listed, an
   * order without a purchase number drops out even if its invoice number fits or nothing is typed.
   */
  private readonly fits = computed(() => {
    const isFound = searchFor(this.searched());
    const byPurchase = this.listsByPurchase();
    return ({ invoiceNumber, number, purchaseOrderNumber = '' }: Order): boolean => {
      const known = byPurchase ? purchaseOrderNumber : number;
      return Boolean(known) && (isFound(known) || isFound(invoiceNumber ?? ''));
    };
  });
  /** What is loaded answers while the user types. Later pages follow. */
  protected readonly rows = computed(() => this.orders().filter(this.fits()));
  /** What the rows are narrowed by here, the server doesn't count. */
  protected readonly orderCount = computed(() => {
    // With 20 of 65 orders loaded and nothing typed this gives 65; once a text fits 3 of them it
    // gives 3. Null means that no row has been found yet but one may still come, so 0 appears only
    // when the list is settled.
    const isCountedHere = this.isPayOnDelivery || this.searched() || !this.hasMore();
    if (!isCountedHere) return this.response().totalCount;
    return this.isSettled() || this.rows().length ? this.rows().length : null;
  });
  protected readonly isPrinting = inject(Printing).isRunning;
  /** Phones draw a thousand rows too slowly to answer while the user types, so the list grows as it is read. */
  private readonly drawnCount = linkedSignal({ source: this.searched, computation: () => drawnAtOnce });
  protected readonly drawnRows = computed(() =>
    this.isPrinting() ? this.rows() : this.rows().slice(0, this.drawnCount()),
  );
  /**
   * Inside the function, `isUsual` is the imported one; the field of the same name is reached only
   * through `this`.
   */
  private readonly isUsual = computed(() =>
    isUsual(this.choices(), this.criteria() ?? this.defaults(), this.defaults()),
  );
  protected readonly isNarrowed = computed(() => Boolean(this.searched()) || !this.isUsual());
  /** Whoever comes back finds other rows. */
  protected readonly isForgotten = computed(() => {
    // Measured against what the next visit begins with, not against `defaults`, because
    // `chosenPeriod` brings a noted period back.
    const first = this.firstCriteria() ?? this.defaults();
    return Boolean(this.searched()) || !isUsual(this.choices(), this.criteria() ?? first, first);
  });
  /**
   * While another page can be loaded, it may still bring a row that fits, so an empty result isn't
   * final.
   */
  protected readonly isSettled = computed(() => !this.isOnline() || (this.isFetched() && !this.loadsMore()));
  protected readonly loadsMore = computed(() => this.isOnline() && this.hasMore() && !this.isPending());
  /**
   * Another outlet's, or one of another time. The server finds it by its whole number, of which people type the digits:
   * all begin as those in the list do.
   */
  protected readonly namedOrder = computed(() => {
    // If the first order is AB-1001, the typed 1002 becomes AB-1002, and ab-1002 is only put in
    // capitals since it begins with a letter. With an empty list there is no beginning to borrow
    // and the digits stay as typed.
    if (!this.isOnline() || this.listsByPurchase() || !/\d/.test(this.searched())) return null;
    const [beginning = ''] = /^\D*/.exec(this.orders()[0]?.number ?? '') ?? [];
    return this.searched()
      .toUpperCase()
      .replace(/^\W*(?=\d)/, beginning);
  });

  protected readonly hasStatistics = computed(
    () =>
      this.features.DeliveredOrdersStatisticsForCustomer &&
      this.offers().hasStatistics &&
      this.isOnline() &&
      !this.isPayOnDelivery,
  );
  /**
   * Raising this makes `countedPeriod` differ although its dates are the same, which is how a
   * count is repeated.
   */
  private readonly counts = signal(1);
  private readonly countedPeriod = computed(
    () => {
      const criteria = this.hasStatistics() && this.criteria();
      const count = this.counts();
      return criteria ? { startDate: criteria.startDate, endDate: criteria.endDate, count } : null;
    },
    {
      // A new object is built at each computation. Without this comparison, a change of the status
      // alone would request the same figures again.
      equal: (a, b) => a?.startDate === b?.startDate && a?.endDate === b?.endDate && a?.count === b?.count,
    },
  );
  /**
   * Undefined until the first answer, null after a failure. A new period drops the request still
   * running, and without a period the last figures stay.
   */
  protected readonly statistics = toSignal(
    toObservable(this.countedPeriod).pipe(switchMap((period) => (period ? this.count(period) : EMPTY))),
  );

  constructor() {
    // Only `isOnline` may start this. `begin` reads criteria that its own search changes, so
    // tracking them would start it again.
    effect(() => {
      if (this.isOnline()) untracked(() => this.begin());
    });
    // Runs when the network changes, not when a count fails: if `statistics` were tracked, a
    // failure would be answered by another request at once. A count without an answer yet is
    // undefined, not null, and is left alone.
    effect(() => {
      if (this.hasNetwork() && untracked(this.statistics) === null) untracked(() => this.countAgain());
    });
    effect(() => {
      // The list may have grown old behind an open order.
      if (!this.orderInAddress.number()) untracked(() => this.freshness.catchUp());
    });
    this.search.valueChanges.pipe(debounceTime(300), takeUntilDestroyed()).subscribe(() => this.narrow());
    inject(Actions)
      .pipe(ofType(confirmOrderByCustomerSuccess, ordersChangeStatus), takeUntilDestroyed())
      .subscribe(() => this.countAgain());
  }

  protected drawMore(): void {
    // The count may exceed the number of rows, which `slice` allows. A new search text sets it
    // back to 50.
    this.drawnCount.update((count) => count + drawnAtOnce);
  }

  protected loadNextPage(): void {
    this.store.dispatch(ordersNextPage());
  }

  protected filter(criteria: OrderSearchCriteria): void {
    // Clearing the field without an event spares the detour through `narrow`, so the searched text
    // has to be emptied here as well.
    this.search.setValue('', { emitEvent: false });
    this.searched.set('');
    this.chosenPeriod.note(criteria, this.defaults());
    // Compared by identity: the very object from the store causes no request, an equal copy does.
    if (criteria !== this.criteria()) this.store.dispatch(ordersUpdateSearchCriteria(criteria));
    this.report('');
  }

  /** Whoever looks for an older order goes on to look among those of a year. */
  protected showAll(): void {
    // At most a year: 6 months kept give 6, 24 give 12. The order matters, as `defaults` is made
    // from `months`, and `filter` then takes the longer period for the usual one and doesn't note
    // it as chosen.
    this.months.set(Math.min(12, this.monthsKept()));
    this.defaults.set(this.orderService.getDefaultSearchCriteria(this.months()));
    this.filter(this.defaults());
  }

  protected export({ detail: clicks }: MouseEvent): void {
    // The second one of a double click.
    if (clicks > 1) return;
    const criteria = this.criteria();
    // While pages are missing or a request is running, the loaded rows aren't the whole result, so
    // the export gets the criteria to search by. Otherwise it takes all rows, also those not drawn
    // yet.
    const isPartial = this.isOnline() && (this.hasMore() || this.isPending());
    // Taken at the click, so text typed during the export doesn't change which orders go into it.
    const fits = this.fits();
    const isListed = (order: Order) => this.isListed(order) && fits(order);
    if (criteria && isPartial) this.ordersExport.saveFound(criteria, isListed);
    else this.ordersExport.save(this.rows());
  }

  protected loadAgain(): void {
    if (!this.isOnline()) return this.store.dispatch(ordersPreviousPending());
    // What failed together is tried again together.
    if (this.statistics() === null) this.countAgain();
    // Orders on hand mean that a later page is missing, so only the next one is requested; an
    // empty list starts over.
    this.store.dispatch(this.response().orders.length ? ordersNextPage() : ordersResponsePending());
  }

  private countAgain(): void {
    this.counts.update((count) => count + 1);
  }

  /**
   * The failure is caught in here because it would otherwise end the stream behind `statistics`,
   * and no later period would be counted. Only the dates are passed on, not the counter.
   */
  private count({ startDate, endDate }: Period): Observable<OrderStatistics | null> {
    return this.orderService.getDeliveredStatistics({ startDate, endDate }).pipe(catchError(() => of(null)));
  }

  /**
   * Null where nothing is remembered, and for pay on delivery in general; `begin` then asks for
   * the default criteria.
   */
  private firstCriteria(): OrderSearchCriteria | null {
    return this.isPayOnDelivery ? null : this.chosenPeriod.criteria();
  }

  /**
   * The list has today's orders too when the client has been open since yesterday. After a pause of the network the
   * filters stay as they were.
   */
  private begin(): void {
    const criteria = this.hasBegun ? this.criteria() : this.firstCriteria();
    this.hasBegun = true;
    this.freshness.noteRead();
    this.store.dispatch(criteria ? ordersUpdateSearchCriteria(criteria) : ordersSetDefaultSearchCriteria());
  }

  private renew(): void {
    const before = this.criteria();
    // Without criteria there is no search to repeat, and a running one isn't doubled.
    if (!before || this.isPending()) return;
    this.countAgain();
    // A period that nobody has chosen goes on with the time, also under a chosen status.
    const hasUsualPeriod = isSamePeriod(rangeOf(before), rangeOf(this.defaults()));
    // Has to follow the comparison above, which needs the old value: after midnight the new usual
    // period may differ from yesterday's, and an untouched period would pass for a chosen one.
    this.defaults.set(this.orderService.getDefaultSearchCriteria(this.months()));
    const { startDate, endDate } = hasUsualPeriod ? this.defaults() : before;
    this.store.dispatch(ordersRenewalPending({ ...before, startDate, endDate }));
  }

  /**
   * Reads the field after the wait instead of the emitted value, so it sees when `filter` has
   * emptied the field meanwhile. Text that is the same after cleaning isn't reported twice.
   */
  private narrow(): void {
    const text = cleanSearch(this.search.value);
    if (text === this.searched()) return;
    this.searched.set(text);
    this.report(text);
  }

  private report(number: string): void {
    const criteria = this.criteria();
    const { status, type } = this.orderChoices;
    if (criteria) this.filterReport.send(criteria, number, status(), type());
  }
}
