import { Location } from '@angular/common';
import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  untracked,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { debounceTime, map, tap } from 'rxjs';
import type { Order, OrderSearchCriteria } from '#app/api/orders/types';
import { AnalyticService } from '#app/core/analytics/index';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { DateService } from '#app/core/dates/date-service';
import { FileDownloadUtil } from '#app/core/files/file-download-util';
import { selectOnline, selectStoreSettings } from '#app/core/settings/selectors';
import { BasePage, PageContent } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { InputComponent } from '#app/ui/input/input';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { ordersToCsv } from '../export/orders-csv';
import { countFilters, typeOfCriteria } from '../filters/order-type';
import { OrderFilters } from '../filters/order-filters';
import {
  ordersNextPage,
  ordersResponsePending,
  ordersSetDefaultSearchCriteria,
  ordersUpdateSearchCriteria,
  OrderService,
  selectHasMoreOrders,
  selectOrdersFailed,
  selectOrdersFetched,
  selectOrdersPending,
  selectOrdersResponse,
  selectPreviousOrders,
  selectSearchOrdersCriteria,
} from '#app/order-history/index';
import { OrderList } from '../list/order-list';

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
    EmptyState,
    InputComponent,
    OrderFilters,
    OrderList,
    PageContent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './orders-page.html',
  styleUrl: './orders-page.css',
})
export class OrdersPage {
  private readonly analyticService = inject(AnalyticService);
  private readonly dateFormats = inject(DateFormatParserService);
  private readonly dateService = inject(DateService);
  private readonly fileDownloadUtil = inject(FileDownloadUtil);
  private readonly location = inject(Location);
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);
  private readonly isWide = inject(ScreenDimensionService).upLg;
  private readonly end = viewChild<ElementRef<HTMLElement>>('end');

  protected readonly isPayOnDelivery = Boolean(inject(ActivatedRoute).snapshot.data['payOnDeliveryPage']);
  private readonly address = this.isPayOnDelivery ? '/pay-on-delivery-orders' : '/orders';
  protected readonly defaults = inject(OrderService).getDefaultSearchCriteria();

  protected readonly isOnline = this.store.selectSignal(selectOnline);
  protected readonly criteria = this.store.selectSignal(selectSearchOrdersCriteria);
  protected readonly response = this.store.selectSignal(selectOrdersResponse);
  protected readonly hasFailed = this.store.selectSignal(selectOrdersFailed);
  private readonly isPending = this.store.selectSignal(selectOrdersPending);
  private readonly isFetched = this.store.selectSignal(selectOrdersFetched);
  private readonly hasMore = this.store.selectSignal(selectHasMoreOrders);
  private readonly previous = this.store.selectSignal(selectPreviousOrders);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly details = this.store.selectSignal(selectModalEntry(ModalId.order));

  protected readonly search = new FormControl('', { nonNullable: true });
  private readonly searched = toSignal(
    this.search.valueChanges.pipe(
      debounceTime(300),
      map((text) => text.trim().toLowerCase()),
      tap((text) => this.reportFilters(text)),
    ),
    { initialValue: '' },
  );

  private readonly orders = computed(() => {
    if (!this.isOnline()) return this.isPayOnDelivery ? [] : this.previous();
    const { orders } = this.response();
    return this.isPayOnDelivery ? orders.filter((order) => order.isPaymentCanPay) : orders;
  });
  /** Only what is loaded is searched: it answers while the user types. */
  protected readonly rows = computed(() =>
    this.orders().filter(({ number }) => number.toLowerCase().includes(this.searched())),
  );
  protected readonly isNarrowed = computed(() => {
    const criteria = this.criteria();
    const isUsual = criteria?.startDate.slice(0, 10) === this.defaults.startDate.slice(0, 10);
    return Boolean(this.searched()) || !isUsual || countFilters(criteria ?? this.defaults) > 1;
  });
  protected readonly isSettled = computed(() => !this.isOnline() || (this.isFetched() && !this.loadsMore()));
  protected readonly loadsMore = computed(
    () => this.isOnline() && this.hasMore() && !this.isPending() && !this.searched(),
  );
  protected readonly canExport = computed(
    () => Boolean(this.settings()?.enableOrderExport) && !this.isPayOnDelivery,
  );

  constructor() {
    effect(() => {
      // Today's orders too, when the client has been open since yesterday.
      if (this.isOnline()) untracked(() => this.store.dispatch(ordersSetDefaultSearchCriteria()));
    });
    let wasOpen = false;
    effect(() => {
      const orders = this.orders();
      const isOpen = Boolean(this.details()?.isOpened);
      const number = this.namedOrder();
      if (wasOpen && !isOpen && number) this.location.replaceState(this.address);
      const named = !wasOpen && !isOpen && orders.find((order) => order.number === number);
      wasOpen = isOpen;
      if (named) untracked(() => this.showDetails(named));
    });
    // The browser's own way back leads from the order to the list.
    const left = this.location.subscribe(() => {
      if (!this.namedOrder()) this.closeDetails();
    });
    inject(DestroyRef).onDestroy(() => {
      left.unsubscribe();
      this.closeDetails();
    });
    afterRenderEffect((onCleanup) => {
      const end = this.end()?.nativeElement;
      if (!end) return;
      const observer = new IntersectionObserver(
        ([entry]) => entry?.isIntersecting && this.store.dispatch(ordersNextPage()),
        { rootMargin: '600px' },
      );
      observer.observe(end);
      onCleanup(() => observer.disconnect());
    });
  }

  protected open(order: Order): void {
    const address = `${this.address}/${order.number}`;
    if (this.isWide()) this.location.replaceState(address);
    else this.location.go(address);
    this.showDetails(order);
  }

  protected filter(criteria: OrderSearchCriteria): void {
    this.search.setValue('');
    this.store.dispatch(ordersUpdateSearchCriteria(criteria));
    this.reportFilters('');
  }

  protected loadAgain(): void {
    this.store.dispatch(this.response().orders.length ? ordersNextPage() : ordersResponsePending());
  }

  protected exportAll(): void {
    const text = ordersToCsv(this.rows(), (date) => this.dateFormats.exportWeekDays(date));
    void this.fileDownloadUtil.fileDownload(new Blob([text], { type: 'text/csv' }), 'Orders.csv');
  }

  private showDetails(order: Order): void {
    this.modalService.toggleModal(ModalId.order, true, { order });
  }

  private closeDetails(): void {
    if (this.details()?.isOpened) this.modalService.toggleModal(ModalId.order, false);
  }

  private reportFilters(number: string): void {
    const criteria = this.criteria();
    if (!criteria) return;
    const day = (date: string) => this.dateService.toAnalyticsDateFormat(new Date(date));
    this.analyticService.sendFilterOrders([
      {
        filterAttributes: [
          { name: 'ordernumber', filter: number ? [number] : '' },
          { name: 'orderstatus', value: [criteria.statuses ?? this.response().statuses] },
          { name: 'ordertype', filter: [[typeOfCriteria(criteria)]] },
          { name: 'date', value: [day(criteria.startDate), day(criteria.endDate)] },
        ],
      },
    ]);
  }

  private namedOrder(): string | undefined {
    const [, area, number] = this.location.path().split(/[?#]/)[0]?.split('/') ?? [];
    return `/${area}` === this.address && number ? decodeURIComponent(number) : undefined;
  }
}
