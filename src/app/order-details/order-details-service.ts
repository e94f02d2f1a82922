import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { EMPTY, filter, finalize, from, Observable, of, switchMap, tap } from 'rxjs';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { type Order, OrderStatus } from '#app/api/orders/types';
import {
  cartAddPreviousOrder,
  cartAddPreviousOrderOffline,
  cartCreateReorder,
  cartOfflineClear,
  cartOfflineCreateReorder,
  selectCart,
  SharedCart,
} from '#app/cart/index';
import { OfflineCartLines } from '#app/catalog/index';
import { AnalyticService, ItemLocationService } from '#app/core/analytics/index';
import { OutletNames } from '#app/core/auth-state/outlet-names';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { injectTexts } from '#app/core/language/texts';
import { watchPage } from '#app/core/router-state/left-page';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { selectOnline, selectStoreSettings } from '#app/core/settings/selectors';
import { injectOrderName, ordersChangeStatus, orderSynchronize } from '#app/order-history/index';
import { DepotChange, KnownDepots } from '#app/depots/index';
import { AlertService } from '#app/core/messages/alert-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectModalEntry } from '#app/ui/modals/store/index';

/** As the reports know what was ordered again. */
const reordered = 'reorder modal';

const replacement = {
  title: 'shared.modals.reorder-confirmation.title',
  cancel: 'shared.modals.reorder-confirmation.no',
  confirm: 'shared.modals.reorder-confirmation.yes',
};

/** What a customer can do with an order, from whichever screen shows it. */
@Service()
export class OrderDetailsService {
  private readonly alertService = inject(AlertService);
  private readonly analyticService = inject(AnalyticService);
  private readonly featuresService = inject(FeaturesService);
  private readonly depotChange = inject(DepotChange);
  private readonly knownDepots = inject(KnownDepots);
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly modalService = inject(ModalService);
  private readonly nameOf = injectOrderName();
  private readonly offlineCartLines = inject(OfflineCartLines);
  private readonly outletChoice = inject(OutletChoice);
  private readonly outletNames = inject(OutletNames);
  private readonly router = inject(Router);
  private readonly sharedCart = inject(SharedCart);
  private readonly store = inject(Store);
  private readonly textOf = injectTexts();
  private readonly outlet = this.store.selectSignal(selectContactOutlet);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly settings = this.store.selectSignal(selectStoreSettings);

  /** A second press, while the first one waits for depots and cart, orders nothing more. */
  private isReordering = false;

  /** What was paid with points is not in the catalogue. */
  canAddToCart({ isBonusPointsOrder }: Order): boolean {
    return this.featuresService.Reorder && !isBonusPointsOrder;
  }

  /** What was ordered from a salesman makes no cart by itself. */
  canReorder(order: Order): boolean {
    return this.canAddToCart(order) && !order.isOfflineOrder;
  }

  /** A cart that holds something is replaced only when the customer agrees. */
  reorder(order: Order): void {
    if (this.isOnItsWay() || this.isReordering) return;
    this.isReordering = true;
    const isPageLeft = watchPage(this.router);
    this.isWantedHere(order)
      .pipe(
        switchMap(() => this.knownDepots.read({ mayGoOn: true })),
        filter(() => !isPageLeft()),
        switchMap((depots) => this.reorderFrom(depots, order)),
        finalize(() => (this.isReordering = false)),
      )
      .subscribe();
  }

  /**
   * A link or a notification may lead to an order of another outlet than the one whose cart is open. Ends unless the
   * customer wants it here.
   */
  private isWantedHere({ outletId, outletName }: Order): Observable<unknown> {
    const outlet = this.outlet();
    if (!this.outletChoice.isElsewhere(outletId) || outletId === outlet?.id) return of(true);
    const question = {
      title: 'order-details.reorder.other-outlet-title',
      content: 'order-details.reorder.other-outlet',
      values: {
        other: this.outletNames.nameOf(outletId, outletName),
        outlet: this.outletNames.current(),
      },
      confirm: 'order-details.dialog.order-again',
      isRisky: true,
    };
    return from(this.modalService.ask(ModalId.confirmationModelCommon, question)).pipe(
      filter((answer) => answer?.isAgreed === true),
    );
  }

  private reorderFrom(depots: readonly FulfillmentCenter[] | null, order: Order): Observable<unknown> {
    const depot = depots?.find(({ id }) => id === order.fulfillmentCenterId);
    if (depot) return this.fillOrAsk(order, depot);
    const reason = depots ? 'order-details.reorder.unknown-depot' : 'shared.errors.request-failed';
    this.alertService.say('error', reason);
    return EMPTY;
  }

  private fillOrAsk(order: Order, ffc: FulfillmentCenter): Observable<unknown> {
    return this.sharedCart.isStillEmpty().pipe(
      // Something may have been left in the cart of another depot.
      switchMap((isEmpty) =>
        isEmpty && this.hasOtherCart(ffc) ? this.sharedCart.isEmptyAt(ffc) : of(isEmpty),
      ),
      switchMap((isEmpty) => {
        if (isEmpty) return this.depotChange.to(ffc).pipe(tap(() => this.joinCart(order)));
        this.modalService.toggleModal(ModalId.reorderConfirmation, true, { order, ffc });
        return EMPTY;
      }),
    );
  }

  /** The customer has read whose cart makes way. */
  replaceCart(order: Order, depot: FulfillmentCenter): void {
    if (this.isOnItsWay()) return;
    // Of another depot's cart he has seen nothing.
    const agreed = this.hasOtherCart(depot) ? of(true) : this.sharedCart.mayGoOn(replacement);
    agreed.pipe(switchMap(() => this.depotChange.to(depot))).subscribe(() => {
      this.itemLocationService.deleteProductUsingOutletId();
      this.reportReorder(order);
      if (this.isOnline()) {
        this.store.dispatch(cartCreateReorder(order.id, asCartsCount(order)));
      } else {
        for (const action of [cartOfflineClear(), cartOfflineCreateReorder(asCartsCount(order))]) {
          this.store.dispatch(action);
        }
        this.offlineCartLines.keepOfflineCartLineItems();
        void this.router.navigateByUrl('/cart');
      }
      this.modalService.toggleModal(ModalId.order, false);
    });
  }

  /** Tells whether this depot fills another cart: each store keeps its own, unless one holds the goods of all. */
  hasOtherCart({ storeId }: FulfillmentCenter): boolean {
    const { storeId: openStoreId } = this.cart();
    return (
      !this.featuresService.SplitOrdersBySuppliersWhenCheckout &&
      Boolean(openStoreId) &&
      openStoreId !== storeId
    );
  }

  private reportReorder(order: Order): void {
    const lines = asCartsCount(order);
    this.itemLocationService.addItemListLocation(lines, reordered);
    this.analyticService.sendAddCartEventInfo(lines, reordered);
  }

  private joinCart(order: Order): void {
    // With the network, the cart's answer says what has come.
    if (!this.isOnline()) this.reportReorder(order);
    this.fillCart(order, { place: reordered, isForEmptyCart: true });
  }

  /** Puts the products of an order beside those in the cart. */
  addToCart(order: Order): void {
    this.isWantedHere(order)
      .pipe(switchMap(() => this.sharedCart.mayAdd('shared.modals.order.add-to-cart-button')))
      .subscribe(() => this.fillCart(order));
  }

  private fillCart(order: Order, more?: { place: string; isForEmptyCart: boolean }): void {
    if (this.isOnline()) {
      this.store.dispatch(
        cartAddPreviousOrder({ id: order.id, ...more, route: '/cart' }, asCartsCount(order)),
      );
    } else {
      this.store.dispatch(cartAddPreviousOrderOffline(asCartsCount(order)));
      this.offlineCartLines.keepOfflineCartLineItems();
    }
    this.modalService.toggleModal(ModalId.order, false);
  }

  cancelOrder(order: Order): void {
    const asksWhy = this.settings()?.addReasonsByCustomerWhenCancelOrder;
    const id = asksWhy ? ModalId.orderCancelModal : ModalId.cancelOrderConfirmation;
    this.modalService.toggleModal(id, true, { order });
  }

  markCancelled({ id, number }: Order, cancelReason?: string): void {
    this.store.dispatch(
      ordersChangeStatus({
        orderId: id,
        number,
        status: OrderStatus.Cancelled,
        extendedStatus: 'cancelled.customer.default',
        cancelReason,
      }),
    );
  }

  /** The server refused what it was asked for, so the order is not what the screen shows. */
  tellMovedOn(
    order: Order,
    refusal: string,
    content = 'shared.modals.cancel-order-confirmation.order-changed',
  ): void {
    this.store.dispatch(orderSynchronize(order));
    // Its customer may have gone on to another one.
    const entry = this.store.selectSignal(selectModalEntry(ModalId.order))();
    if (entry?.data?.order.id === order.id) this.modalService.toggleModal(ModalId.order, false);
    const title = this.textOf('ui.labelled', { label: this.nameOf(order), value: this.textOf(refusal) });
    this.modalService.toggleModal(ModalId.notifyMe, true, { isNotification: true, title, content });
  }

  /** The first click of a double click has filled the cart and leads there. */
  private isOnItsWay(): boolean {
    return this.router.currentNavigation() !== null;
  }
}

const orderedLines = ({ items }: Order) => items.filter(({ isGift, quantity }) => !isGift && quantity > 0);

/** Orders on screen count packages. */
const asCartsCount = (order: Order) =>
  orderedLines(order).map(({ quantity, storedQuantity = quantity, ...line }) => ({
    ...line,
    quantity: storedQuantity,
  }));
