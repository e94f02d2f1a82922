import { inject, linkedSignal, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Cart } from '#app/api/carts/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { selectContactOutlet, selectUserType } from '#app/core/auth-state/selectors';
import { CookieName } from '#app/core/config/cookie-name';
import { StorageKey } from '#app/core/config/storage-key';
import { selectHoldsAllStores } from '#app/core/features/feature-selector';
import { isOutletUser } from '#app/core/session/sides';
import { settingsChangeFfcId, settingsStorePending } from '#app/core/settings/actions';
import { selectFfc, selectOnline } from '#app/core/settings/selectors';
import { CookiesService } from '#app/core/storage/cookies-service';
import { StorageService } from '#app/core/storage/storage-service';
import { storedSignal } from '#app/core/storage/stored-signal';
import { depotChosen, depotTakenFromCart } from './actions';
import { DepotTrace } from './depot-trace';
import { selectWarehouses } from './selectors';

/**
 * The depot in force: who delivers the next order, whose cart is open and whose prices and rules hold. This alone
 * writes it down, in the store, the browser and the cookies from which the server knows it. Screens read `selectDepot`.
 *
 * It may be in force before anybody has chosen it: the server opens some depot's cart anyway.
 */
@Service()
export class CurrentDepot {
  private readonly cookies = inject(CookiesService);
  private readonly storage = inject(StorageService);
  private readonly store = inject(Store);
  private readonly trace = inject(DepotTrace);
  /** The store comes late while another action is being handled. */
  private readonly inForce = linkedSignal(this.store.selectSignal(selectFfc));
  private readonly holdsAllStores = this.store.selectSignal(selectHoldsAllStores);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly offered = this.store.selectSignal(selectWarehouses);
  private readonly outlet = this.store.selectSignal(selectContactOutlet);
  private readonly userType = this.store.selectSignal(selectUserType);
  private readonly chosen = storedSignal<FulfillmentCenter | null>(StorageKey.fulfillmentCenter, null);
  private readonly ofOutlets = storedSignal<Record<string, FulfillmentCenter>>(
    StorageKey.depotsOfOutlets,
    {},
  );

  /**
   * A person has chosen it, or a cart that holds something of it. The catalogue asks until then, and again once that
   * depot delivers to the outlet no longer.
   */
  get isChosen(): boolean {
    const { id } = this.chosen.now() ?? {};
    const offered = this.offered();
    return id !== undefined && (!offered.length || offered.some((depot) => depot.id === id));
  }

  /** The chosen one, else the last of the outlet. That one serves until the catalogue has asked about it. */
  get lastChosen(): FulfillmentCenter | undefined {
    return this.chosen.now() ?? this.lastOfOutlet();
  }

  /** Whose cart the server opens at this moment: another tab may have chosen a moment ago. */
  get openStoreId(): string | undefined {
    return this.cookies.getCookie(CookieName.CURRENT_STORE);
  }

  /** Goes on with the outlet's depot after a start or a sign-in, or on a customer's side. */
  resume(): void {
    const depot = this.lastChosen;
    if (!depot?.id) return;
    // The browser forgets cookies when it is closed. Those that are there may be lent to a request.
    if (!this.openStoreId) this.tellServer(depot);
    this.show(depot);
  }

  /**
   * Cart, catalogue and offers follow. Each store has a cart of its own, so whoever calls this asks `UnsentWork`
   * first.
   */
  choose(depot: FulfillmentCenter): void {
    this.keep(depot);
    this.enter(depot);
  }

  /** There was nothing to choose from. What is here already is mostly this depot's. */
  take(depot: FulfillmentCenter): void {
    if (this.inForce().id === depot.id) this.keep(depot);
    else this.choose(depot);
  }

  /** As long as nobody has chosen, the cart says who delivers. One that holds something counts as a choice. */
  takeFromCart(
    { items, storeId }: Pick<Cart, 'items' | 'storeId'>,
    depots: readonly FulfillmentCenter[],
  ): void {
    if (this.isChosen) return;
    const { id } = this.inForce();
    const ofStore = depots.filter((depot) => depot.storeId === storeId);
    // Depots of one store share its cart.
    const depot = ofStore.find((one) => one.id === id) ?? ofStore[0];
    if (!depot) return;
    if (items.length > 0 && !this.holdsAllStores()) {
      this.keep(depot);
      this.trace.note('setWarehouseFromCart');
    }
    if (depot.id !== id) this.show(depot);
    // Loads that had to name a depot before have taken the first.
    if (depot.id !== (id || depots[0]?.id)) this.store.dispatch(depotTakenFromCart(depot.id));
  }

  /** Another tab has chosen for this outlet. */
  follow(): void {
    const depot = this.lastOfOutlet();
    const { id } = this.inForce();
    if (!depot || depot.id === id) return;
    if (id) this.enter(depot, true);
    // This page is still loading, for whatever depot the server works with.
    else this.show(depot);
  }

  /** The network is back, and the server hears of what was chosen without it. */
  renewCookies(): void {
    const { id, storeId } = this.inForce();
    if (storeId) this.tellServer({ id, storeId });
  }

  /** The depot served the outlet that was left, or the user sells himself and orders from nobody. */
  forget(): void {
    this.storage.removeItem(StorageKey.fulfillmentCenter);
    this.cookies.deleteCookie(CookieName.CURRENT_FULFILLMENT_CENTER);
    this.cookies.deleteCookie(CookieName.CURRENT_STORE);
    this.show();
  }

  private keep(depot: FulfillmentCenter): void {
    if (this.isOnline()) this.tellServer(depot);
    this.chosen.set(depot);
    const { id } = this.outlet() ?? {};
    if (id) this.ofOutlets.set({ ...this.ofOutlets.now(), [id]: depot });
  }

  private enter(depot: FulfillmentCenter, isFollowed = false): void {
    const isOtherStore = this.inForce().storeId !== depot.storeId;
    this.show(depot);
    if (this.isOnline() && isOtherStore) this.store.dispatch(settingsStorePending(true));
    this.store.dispatch(depotChosen(depot.id, isOtherStore && !this.holdsAllStores(), isFollowed));
  }

  private show(depot?: FulfillmentCenter): void {
    this.inForce.set(depot ?? { id: '' });
    this.store.dispatch(settingsChangeFfcId(depot?.id ?? '', depot));
  }

  private tellServer({ id, storeId }: Pick<FulfillmentCenter, 'id' | 'storeId'>): void {
    this.cookies.setCookie(CookieName.CURRENT_FULFILLMENT_CENTER, id);
    this.cookies.setCookie(CookieName.CURRENT_STORE, storeId);
  }

  private lastOfOutlet(): FulfillmentCenter | undefined {
    const { id } = this.outlet() ?? {};
    return id && isOutletUser(this.userType()) ? this.ofOutlets.now()[id] : undefined;
  }
}
