import { Location } from '@angular/common';
import { computed, DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { ActivatedRoute, EventType, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { catchError, EMPTY, filter, Observable, of, skip, startWith, switchMap, throwError } from 'rxjs';
import { isRefused } from '#app/api/lost-answer';
import type { Order } from '#app/api/orders/types';
import { AnalyticRouteService, type PageAnalytics } from '#app/core/analytics/index';
import { injectTexts } from '#app/core/language/texts';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { OrderService, selectListedOrders, updateOrder } from '#app/order-history/index';
import { keepLayerFresh } from '#app/ui/keep-fresh';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { UnsavedDialog } from '#app/ui/modals/unsaved-dialog';

/** Marks the page of the history that phones get for an order, so that the way back closes it. */
const ownPage = { isOpenOrder: true };

/**
 * Keeps the address and the open details of an order in step, without a navigation that would lose the list. An
 * address that names an order opens it, closing an order takes its number off the address.
 */
@Service({ autoProvided: false })
export class OrderInAddress {
  private readonly alertService = inject(AlertService);
  private readonly analyticRouteService = inject(AnalyticRouteService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly location = inject(Location);
  private readonly modalService = inject(ModalService);
  private readonly orderService = inject(OrderService);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly textOf = injectTexts();
  private readonly unsavedDialog = inject(UnsavedDialog);
  private readonly isWide = inject(ScreenDimensionService).upLg;
  private readonly listed = this.store.selectSignal(selectListedOrders);
  private readonly route = inject(ActivatedRoute).snapshot;
  private readonly list = this.route.data['payOnDeliveryPage'] ? '/pay-on-delivery-orders' : '/orders';
  /** What the reports call an order that an address opens. */
  private readonly ownReport = this.route.routeConfig?.children?.[0]?.data?.['analytics'] as
    PageAnalytics | undefined;

  private readonly entry = this.store.selectSignal(selectModalEntry(ModalId.order));
  /** The number of the order that is open. */
  readonly number = computed(() => {
    const entry = this.entry();
    return entry?.isOpened ? entry.data.order.number : undefined;
  });

  constructor() {
    keepLayerFresh(
      () => this.renew(),
      () => Boolean(this.number()),
    );
    // A link, a reload or a notification, also to the order that was closed just now.
    this.router.events
      .pipe(
        filter((event) => event.type === EventType.NavigationEnd),
        // The page may be built when the navigation to it is over.
        startWith(null),
        switchMap(() => this.findNamed()),
        takeUntilDestroyed(),
      )
      .subscribe((order) => this.show(order));
    toObservable(this.number)
      .pipe(
        skip(1),
        filter((number) => !number),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.leaveAddress());
    const steps = this.location.subscribe(() => this.followStep());
    this.destroyRef.onDestroy(() => {
      steps.unsubscribe();
      this.close();
    });
  }

  open(order: Order, showsDocuments = false): void {
    const address = this.addressOf(order.number);
    if (this.isWide()) this.replaceAddress(address);
    else {
      this.location.go(address, '', { ...this.historyState(), ...ownPage });
      this.analyticRouteService.reportPage(this.ownReport);
    }
    this.show(order, showsDocuments);
  }

  /** Its distributor may have moved on with it. Nobody has asked for this, so a failure needs no words. */
  private renew(): void {
    const number = this.number();
    if (!number || this.unsavedDialog.exists()) return;
    this.orderService
      .getOrderNow(number)
      .pipe(
        catchError(() => EMPTY),
        filter(() => this.number() === number && !this.unsavedDialog.exists()),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((order) => this.store.dispatch(updateOrder(order)));
  }

  private show(order: Order, showsDocuments = false): void {
    this.modalService.toggleModal(ModalId.order, true, { order, showsDocuments });
  }

  private close(): void {
    if (this.number()) this.modalService.toggleModal(ModalId.order, false);
  }

  /** The list may not have come yet, or may have it on a later page. */
  private findNamed(): Observable<Order> {
    const number = this.named();
    if (!number || number === this.number()) return EMPTY;
    const order = this.listed().find((one) => one.number === number);
    if (order) return of(order);
    return this.orderService.getOrder(number).pipe(
      catchError((error: unknown) => (isRefused(error) ? this.tellMissing(number) : throwError(() => error))),
      tellFailure(this.alertService),
      catchError(() => EMPTY),
      filter(() => this.named() === number),
    );
  }

  /** A link that a colleague has sent, or one for another account of the same customer. */
  private tellMissing(number: string): Observable<never> {
    if (this.named() === number) {
      this.alertService.error(this.textOf('orders.not-yours', { number }));
      this.replaceAddress(this.list);
    }
    return EMPTY;
  }

  /** The customer has closed the details. A step back would end the way that leads from them to another page. */
  private leaveAddress(): void {
    if (!this.named() || this.router.currentNavigation()) return;
    if (this.historyState()?.isOpenOrder) this.location.back();
    else this.replaceAddress(this.list);
  }

  private replaceAddress(address: string): void {
    this.location.replaceState(address, '', this.historyState());
  }

  /** Names the navigation, by which the way back from another page finds the place in the list. */
  private historyState(): Partial<typeof ownPage> | null {
    return this.location.getState() as Partial<typeof ownPage> | null;
  }

  /** The browser's way back has left the address of the order. What was asked about it closes, too. */
  private followStep(): void {
    if (this.named() || !this.number()) return;
    if (!this.unsavedDialog.exists()) this.modalService.closeAll();
    // Where the router has to go elsewhere, it asks by itself.
    else if (this.router.url === this.location.path()) this.returnAndAsk(this.number());
  }

  /** The order keeps its address until the customer has said what becomes of the changes. */
  private returnAndAsk(number = ''): void {
    // The router deals with the step first, and would take a new address for one that it has to leave.
    setTimeout(() => {
      this.location.go(this.addressOf(number), '', { ...this.historyState(), ...ownPage });
      void this.unsavedDialog.mayLeave();
    });
  }

  private addressOf(number: string): string {
    return `${this.list}/${number}`;
  }

  private named(): string | undefined {
    const [, area, number] = this.location.path().split(/[?#]/)[0]?.split('/') ?? [];
    return `/${area}` === this.list && number ? decodeURIComponent(number) : undefined;
  }
}
