import { HttpBackend, provideHttpClient } from '@angular/common/http';
import { ApplicationRef } from '@angular/core';
import { createApplication } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideStore, Store } from '@ngrx/store';
import { provideTranslateService } from '@ngx-translate/core';
import { finalize } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { LineItem } from '#app/api/carts/types';
import type { ProductRecord } from '#app/api/catalog/types';
import { catalogReducer } from '#app/catalog/store/reducer';
import { authUserEdit } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { UnsentWork } from '#app/core/session/unsent-work';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { OfflineWork } from '#app/start/offline-work';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { modalsReducer } from '#app/ui/modals/store/reducer';
import { settingsWith } from '../settings-with';
import { CartService } from '#app/cart/cart-service';
import { cartInProgress, cartPending } from '#app/cart/store/actions';
import { OrderPlacement } from '#app/cart/order-record/order-placement';
import { OrderRecordEffects } from '#app/cart/order-record/record-effects';
import { ProductsBufferEffects } from '#app/cart/store/buffer-effects';
import { CartChangeEffects } from '#app/cart/store/change-effects';
import {
  cartItemsRemoveGifts,
  cartOfflineChangeItem,
  cartOfflineRemoveItem,
} from '#app/cart/store/offline-actions';
import { OfflineCartEffects } from '#app/cart/store/offline-effects';
import { CartReadEffects } from '#app/cart/store/read-effects';
import { cartReducer } from '#app/cart/store/reducer';
import { selectCart, selectChosenLines, selectCartHasPendingChanges } from '#app/cart/store/selectors';
import type { ShakyServer } from './shaky-server';

/** One page of the browser with everything of the client that has to do with the cart. */
export class Tab {
  private static readonly opened = new Set<Tab>();

  private readonly app: ApplicationRef;
  private readonly server: ShakyServer;
  private readonly connection: ReturnType<ShakyServer['connect']>;
  private readonly store: Store;

  /** The page cannot say for which outlet the server works. */
  private isLost = false;

  private constructor(
    app: ApplicationRef,
    server: ShakyServer,
    connection: ReturnType<ShakyServer['connect']>,
  ) {
    this.app = app;
    this.server = server;
    this.connection = connection;
    this.store = app.injector.get(Store);
  }

  static async open(server: ShakyServer): Promise<Tab> {
    const connection = server.connect();
    const app = await createApplication({
      providers: [
        provideHttpClient(),
        { provide: HttpBackend, useValue: connection },
        provideRouter([]),
        { provide: UserDataLoader, useValue: { loadAnew: () => (tab.isLost = true) } },
        provideStore({
          auth: authReducer,
          cart: cartReducer,
          catalog: catalogReducer,
          modals: modalsReducer,
          settings: settingsReducer,
        }),
        provideEffects(
          CartChangeEffects,
          CartReadEffects,
          OfflineCartEffects,
          OrderRecordEffects,
          ProductsBufferEffects,
        ),
        provideTranslateService(),
      ],
    });
    const tab = new Tab(app, server, connection);
    Tab.opened.add(tab);
    // So that screens show what the server counts.
    tab.store.dispatch(settingsFetched(settingsWith('UsePackagesWithCartsAndOrders')));
    tab.begin();
    return tab;
  }

  /** What the client does for a signed-in user, and again for another outlet. */
  private begin(): void {
    const { customer } = this.server;
    if (customer) this.store.dispatch(authUserEdit(structuredClone(customer)));
    this.store.dispatch(cartPending());
    this.app.injector.get(OfflineWork).handOver();
  }

  static closeAll(): void {
    for (const tab of Tab.opened) tab.close();
  }

  close(): void {
    Tab.opened.delete(this);
    this.connection.close();
    this.app.destroy();
  }

  /** Nobody changes a cart that he has not seen. */
  get knowsCart(): boolean {
    return this.store.selectSignal(selectCart)().id !== '';
  }

  get quantities(): Record<string, number> {
    const { items } = this.store.selectSignal(selectCart)();
    return Object.fromEntries(items.map(({ productId, quantity }) => [productId, quantity]));
  }

  /** What its tile shows of a product, also before the cart has a line for it. */
  shows(productId: string): number {
    const lines = this.store.selectSignal(selectChosenLines)();
    return lines.find((line) => line.productId === productId)?.quantity ?? 0;
  }

  change(productId: string, quantity: number): void {
    this.store.dispatch(cartInProgress({ productId, quantity, packageSize: 0 }));
  }

  get isOrdering(): boolean {
    return this.app.injector.get(OrderPlacement).isUnderWay();
  }

  /** Presses the button of the checkout, where it can be pressed. */
  order(): void {
    const placement = this.app.injector.get(OrderPlacement);
    const isSaving = this.store.selectSignal(selectCartHasPendingChanges)();
    if (placement.isUnderWay() || isSaving || !Object.keys(this.quantities).length) return;
    placement.press();
    placement
      .place(this.app.injector.get(KavApiCartsService).createOrder({ body: {} }))
      .pipe(finalize(() => placement.release()))
      .subscribe({ error: () => undefined });
  }

  goOffline(): void {
    localStorage.setItem('mode', '{"online":false}');
    this.store.dispatch(cartItemsRemoveGifts());
  }

  /** Nobody tells the page what a colleague has done last. */
  readCart(): void {
    this.store.dispatch(cartPending(true));
  }

  changeOffline(productId: string, quantity: number): void {
    const product = { id: productId, quantity, listPrice: 1, salePrice: 1 } as ProductRecord & LineItem;
    if (quantity) this.store.dispatch(cartOfflineChangeItem(product));
    else this.store.dispatch(cartOfflineRemoveItem({ id: productId }));
  }

  goOnline(): void {
    localStorage.removeItem('mode');
    this.app.injector.get(OfflineWork).bringCart();
  }

  /** Ends with whether the server now works for the outlet; a user who is asked would rather stay. */
  switchOutlet(outletId: string): Promise<boolean> {
    return new Promise((resolve) =>
      this.app.injector
        .get(CartService)
        .switchOutlet(outletId)
        .subscribe({
          next: () => {
            this.begin();
            resolve(true);
          },
          error: () => resolve(this.isLost && this.findOutlet() === outletId),
          complete: () => resolve(false),
        }),
    );
  }

  /** The user presses "Try again" until the server has said it. */
  private findOutlet(): string | undefined {
    this.isLost = false;
    this.begin();
    return this.server.customer?.contact?.outlet?.id;
  }

  mayLeave(): Promise<boolean> {
    return new Promise((resolve) => this.app.injector.get(UnsentWork).mayLeave().subscribe(resolve));
  }

  /** The user stays when he hears that changes would be lost. */
  answerQuestions(): void {
    this.app.injector.get(ModalService).toggleModal(ModalId.unsentCartChanges, false);
  }
}
