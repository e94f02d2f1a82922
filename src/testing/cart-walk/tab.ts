import { HttpBackend, provideHttpClient } from '@angular/common/http';
import { ApplicationRef } from '@angular/core';
import { createApplication } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideStore, Store } from '@ngrx/store';
import { provideTranslateService } from '@ngx-translate/core';
import { filter, finalize, fromEvent, type Subscription } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { CartLineAddition } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { catalogReducer } from '#app/catalog/store/reducer';
import { authUserEdit } from '#app/core/auth-state/actions';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { authReducer } from '#app/core/auth-state/reducer';
import { FeatureName } from '#app/core/config/feature-name';
import { serverErrorReducer } from '#app/core/server-error/reducer';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { UnsentWork } from '#app/core/session/unsent-work';
import { settingsFetched, settingsToggleOnline } from '#app/core/settings/actions';
import { isAppOnline } from '#app/core/settings/app-mode';
import { settingsReducer } from '#app/core/settings/reducer';
import { CurrentDepot, selectDepot, warehousesFetched } from '#app/depots/index';
import { warehousesFeature } from '#app/depots/reducer';
import { selectOnline } from '#app/core/settings/selectors';
import { OfflineWork } from '#app/start/offline-work';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { modalsReducer } from '#app/ui/modals/store/reducer';
import { settingsWith } from '../settings-with';
import { CartService } from '#app/cart/cart-service';
import { cartFeatures } from '#app/cart/features';
import {
  cartClearWithApiRequest,
  cartInProgress,
  cartItemsSelect,
  cartPending,
} from '#app/cart/store/actions';
import { OfflineOrders } from '#app/cart/offline/offline-orders';
import { WaitingOrders } from '#app/cart/offline/waiting-orders';
import { isSameCart } from '#app/cart/products-buffer/cart-lines';
import { OrderSender } from '#app/cart/order-record/order-sender';
import { cartItemsRemoveGifts } from '#app/cart/store/offline-actions';
import { cartCreateReorder } from '#app/cart/store/order-actions';
import { cartReducer } from '#app/cart/store/reducer';
import {
  selectCart,
  selectAllWantedLines,
  selectCartHasPendingChanges,
  selectLinesToOrder,
} from '#app/cart/store/selectors';
import { lineOf, type ShakyServer } from './shaky-server';

/** One page of the browser with everything of the client that has to do with the cart. */
export class Tab {
  private static readonly opened = new Set<Tab>();

  private readonly app: ApplicationRef;
  private readonly server: ShakyServer;
  private readonly connection: ReturnType<ShakyServer['connect']>;
  private readonly store: Store;
  private readonly modeChanges: Subscription;

  private constructor(
    app: ApplicationRef,
    server: ShakyServer,
    connection: ReturnType<ShakyServer['connect']>,
  ) {
    this.app = app;
    this.server = server;
    this.connection = connection;
    this.store = app.injector.get(Store);
    const modalService = app.injector.get(ModalService);
    // Nobody's cart stays full here after his order, so whatever is ordered again is meant.
    modalService.modalState$.subscribe((entry) => {
      if (entry?.isOpened && JSON.stringify(entry.data).includes('cart.ordered-already'))
        setTimeout(() =>
          modalService.toggleModal(ModalId.confirmationModelCommon, false, { isAgreed: true }),
        );
    });
    this.modeChanges = fromEvent<StorageEvent>(window, 'storage')
      .pipe(filter(({ key }) => key === 'mode'))
      .subscribe(() => this.followMode());
  }

  static async open(server: ShakyServer): Promise<Tab> {
    const connection = server.connect();
    const app = await createApplication({
      providers: [
        provideHttpClient(),
        { provide: HttpBackend, useValue: connection },
        provideRouter([{ path: '**', children: [] }]),
        provideStore({
          auth: authReducer,
          cart: cartReducer,
          catalog: catalogReducer,
          modals: modalsReducer,
          serverError: serverErrorReducer,
          settings: settingsReducer,
          warehouses: warehousesFeature.reducer,
        }),
        provideEffects(...cartFeatures.effects),
        provideTranslateService(),
      ],
    });
    const tab = new Tab(app, server, connection);
    Tab.opened.add(tab);
    // Screens show what the server counts where both count packages.
    const features: FeatureName[] = [FeatureName.UsePackagesWithCartsAndOrders];
    if (server.isSplit) features.push(FeatureName.SplitOrdersBySuppliersWhenCheckout);
    tab.store.dispatch(settingsFetched(settingsWith(...features)));
    tab.store.dispatch(warehousesFetched(server.state.fulfillmentCenters));
    tab.store.dispatch(settingsToggleOnline(isAppOnline()));
    tab.begin();
    return tab;
  }

  /** What the client does for a signed-in user. */
  private begin(): void {
    const user = structuredClone(this.server.customer);
    const currentDepot = this.app.injector.get(CurrentDepot);
    if (user?.contact?.outlet) {
      const outletChoice = this.app.injector.get(OutletChoice);
      const { lastId } = outletChoice;
      user.contact.outlet = outletChoice.missedBy(user.contact) ?? user.contact.outlet;
      this.store.dispatch(authUserEdit(user));
      if (lastId && lastId !== user.contact.outlet.id) currentDepot.forget();
      outletChoice.confirm(user.contact.outlet.id).subscribe({ error: () => undefined });
    }
    currentDepot.resume();
    this.store.dispatch(cartPending());
    this.app.injector.get(OfflineWork).handOver();
  }

  static closeAll(): void {
    for (const tab of Tab.opened) tab.close();
  }

  close(): void {
    // The browser takes the focus from a page before it takes the page away.
    window.dispatchEvent(new Event('blur'));
    Tab.opened.delete(this);
    this.modeChanges.unsubscribe();
    this.connection.close();
    this.app.destroy();
  }

  /** All tabs leave the network and come back together. */
  private followMode(): void {
    const isOnline = isAppOnline();
    if (isOnline === this.store.selectSignal(selectOnline)()) return;
    this.store.dispatch(settingsToggleOnline(isOnline));
    if (!isOnline) return;
    this.app.injector.get(CurrentDepot).renewCookies();
    this.app.injector.get(OfflineWork).bringCart();
  }

  /** Nobody changes a cart that he has not seen, and that of another depot may stand there for a moment. */
  get knowsCart(): boolean {
    const cart = this.store.selectSignal(selectCart)();
    return cart.id !== '' && isSameCart({ storeId: this.storeId }, cart, this.server.isSplit);
  }

  get outletId(): string | undefined {
    return this.store.selectSignal(selectContactOutlet)()?.id;
  }

  /** Where no depot is in force yet, the server opens the first one's cart. */
  get storeId(): string {
    return this.store.selectSignal(selectDepot)()?.storeId ?? 'store-1';
  }

  get quantities(): Record<string, number> {
    const { items } = this.store.selectSignal(selectCart)();
    const bought = items.filter(({ isGift }) => !isGift);
    return Object.fromEntries(bought.map(({ productId, quantity }) => [productId, quantity]));
  }

  /** What is chosen of all depots, also before the cart has lines for it. */
  get chosen(): Record<string, number> {
    const lines = this.store
      .selectSignal(selectAllWantedLines)()
      .filter(({ isGift }) => !isGift);
    return Object.fromEntries(lines.map((line) => [this.server.nameOf(line), line.quantity]));
  }

  shows(name: string): number {
    return this.chosen[name] ?? 0;
  }

  /** What the checkout lists. */
  get listed(): string[] {
    const lines = this.store.selectSignal(selectLinesToOrder)();
    return lines.filter(({ isGift }) => !isGift).map(this.server.nameOf);
  }

  /** Types a number, which holds whatever the page knows of the cart. */
  change(name: string, quantity: number): void {
    const line = lineOf(name);
    const product = this.server.state.products[line.productId];
    this.store.dispatch(cartInProgress({ ...line, quantity, packageSize: 0, product, isTyped: true }));
  }

  get isOrdering(): boolean {
    return this.app.injector.get(OrderSender).isUnderWay();
  }

  /** Presses the button of the checkout, where it can be pressed. Drinks without alcohol may become an order apart. */
  order(isSeveral = false): void {
    const sender = this.app.injector.get(OrderSender);
    const isSaving = this.store.selectSignal(selectCartHasPendingChanges)();
    if (sender.isUnderWay() || isSaving || !Object.keys(this.quantities).length) return;
    sender.press();
    const carts = this.app.injector.get(KavApiCartsService);
    const request = isSeveral
      ? carts.createOrders({ body: { splitAlcoholicNonAlcoholicProducts: true } })
      : carts.createOrder({ body: {} });
    sender
      .place(request, { isSeveral })
      .pipe(finalize(() => sender.release()))
      .subscribe({ error: () => undefined });
  }

  goOffline(): void {
    localStorage.setItem('mode', '{"online":false}');
    this.store.dispatch(cartItemsRemoveGifts());
  }

  /** Orders the cart without the network. False when something stands in its way. */
  keepOrder(): boolean {
    return this.app.injector.get(OfflineOrders).keepOrder({});
  }

  /** The customer reads what his orders cost by now, and wants them all the same. */
  acceptPrices(): void {
    const waiting = this.app.injector.get(WaitingOrders);
    for (const order of waiting.undecided()) if (order.newTotal) waiting.agree(order);
  }

  /** Nobody tells the page what a colleague has done last. */
  readCart(): void {
    this.store.dispatch(cartPending(true));
  }

  changeOffline(name: string, quantity: number): void {
    const line = lineOf(name);
    const product = this.server.state.products[line.productId];
    this.store.dispatch(cartInProgress({ ...line, quantity, product }));
  }

  /** Takes a line into the next order, or leaves it out. */
  tick(name: string): void {
    const { items } = this.store.selectSignal(selectCart)();
    const line = items.find((other) => this.server.nameOf(other) === name);
    if (line) this.store.dispatch(cartItemsSelect({ itemIds: [line.id], isSelected: !line.isSelected }));
  }

  goOnline(): void {
    localStorage.setItem('mode', '{"online":true}');
  }

  /**
   * The answer says whether the server now works for the outlet, for which a new page has to open. A user who is asked
   * would rather stay.
   */
  switchOutlet(outletId: string): Promise<boolean> {
    return new Promise((resolve) =>
      this.app.injector
        .get(CartService)
        .switchOutlet(outletId)
        .subscribe({
          next: () => resolve(true),
          error: () => resolve(false),
          complete: () => resolve(false),
        }),
    );
  }

  /** An earlier order takes the place of what the cart holds. */
  orderAgain({ id, items }: Order): void {
    this.store.dispatch(cartCreateReorder(id, items));
  }

  /** An order file takes the place of what the cart holds. */
  upload(lines: readonly CartLineAddition[]): void {
    this.app.injector
      .get(CartService)
      .takeUpload(lines, true)
      .subscribe({ error: () => undefined });
  }

  clear(): void {
    this.store.dispatch(cartClearWithApiRequest());
  }

  /** Each store has a cart of its own. False when the user is asked, and would rather stay. */
  chooseDepot(depot: FulfillmentCenter): Promise<boolean> {
    return new Promise((resolve) => {
      this.app.injector
        .get(UnsentWork)
        .mayLeave()
        .subscribe((mayLeave) => {
          if (mayLeave) this.app.injector.get(CurrentDepot).choose(depot);
          resolve(mayLeave);
        });
    });
  }

  mayLeave(): Promise<boolean> {
    return new Promise((resolve) => this.app.injector.get(UnsentWork).mayLeave().subscribe(resolve));
  }

  /** The user stays when he hears that changes would be lost. */
  answerQuestions(): void {
    this.app.injector.get(ModalService).toggleModal(ModalId.confirmationModelCommon, false);
  }
}
