import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { fromEvent, merge } from 'rxjs';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { OrderLineItem } from '#app/api/orders/types';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { readRecord } from '#app/core/storage/storage-service';
import { selectDepot, selectWarehouses } from '#app/depots/index';
import { CartScope } from '../cart-scope';
import { type OrderedLine, toOrderedLine } from '../order-record/ordered-line';
import { OrderRecords } from '../order-record/order-records';
import { planRemovals, remainingLines } from '../order-record/removals';
import { asChanges, type LineComparison, tickLines } from '../products-buffer/cart-lines';
import { ProductsBuffer } from '../products-buffer/products-buffer';
import { isKnown } from '../products-buffer/wanted-cart';
import { selectCart, selectCartState } from '../store/selectors';
import { type CartItemChange, initialCartState, type LineTicks } from '../store/state';
import { LeftCarts } from './left-carts';
import {
  additionsTo,
  changesBetween,
  noObjections,
  type OfflineCart,
  priceOffline,
  selectOfflinePricing,
  takeAlong,
  ticksMadeIn,
  withChanges,
} from './offline-cart';

/** A large cart takes so long to write that the user would feel it at each press. */
const pause = 3000;

/** The cart on this device, from the moment when the network is left. All tabs share it. */
@Service()
export class OfflineCarts {
  private readonly leftCarts = inject(LeftCarts);
  private readonly productsBuffer = inject(ProductsBuffer);
  private readonly records = inject(OrderRecords);
  private readonly scope = inject(CartScope);
  private readonly store = inject(Store);
  private readonly outlet = this.store.selectSignal(selectContactOutlet);
  private readonly depot = this.store.selectSignal(selectDepot);
  private readonly cartState = this.store.selectSignal(selectCartState);
  private readonly depots = this.store.selectSignal(selectWarehouses);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly pricing = this.store.selectSignal(selectOfflinePricing);

  private unwritten: OfflineCart | null = null;
  private timer?: ReturnType<typeof setTimeout>;

  /** The outlet and the depot's store whose cart is open. */
  private get place(): Partial<Pick<Cart, 'outletId' | 'storeId'>> {
    const { id: outletId } = this.outlet() ?? {};
    const { storeId } = this.depot() ?? {};
    return { outletId, storeId };
  }

  constructor() {
    // Whoever acts in another tab or closes the page has left this one before. Phones only say that it is hidden.
    merge(fromEvent(window, 'blur'), fromEvent(window, 'pagehide'), fromEvent(document, 'visibilitychange'))
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.write());
  }

  /** Null where nobody has left the network. */
  read(): OfflineCart | null {
    if (this.unwritten) return this.unwritten;
    const kept = readRecord<Cart & Partial<OfflineCart>>(StorageKey.offlineCart, 'items');
    // An older release did not say what the server's cart held. It may have been all of it.
    const toServed = (line: LineItem) => ({ ...toOrderedLine(line), mayHold: [0] });
    return kept && { ...kept, served: kept.served ?? kept.items.map(toServed) };
  }

  /** The network is left, and what is on the screen comes along. */
  begin(): Cart {
    const { data, ticksUnderWay } = this.cartState();
    const { cart, changesBuffer } = data;
    const { changedItems, pending, processing } = changesBuffer;
    // The last time, the server's cart may not have come before the network went again.
    const left = this.read() ?? (isKnown(cart) ? null : this.takeUp(this.place));
    this.productsBuffer.pause();
    const { unsent } = this.productsBuffer;
    // What still waits on this screen and in no tab has been sent by another one.
    const arrived = [...changedItems, ...processing, ...pending].filter(
      (change) => !unsent.some((other) => this.scope.isSameLine(other, change)),
    );
    const changes = left ? { served: left.served, unsent } : { arrived, unsent };
    const along = takeAlong(left ?? cart, changes, this.scope.holdsAllStores());
    this.keepAtOnce({ ...along, items: ticksUnderWay.reduce(tickLines, along.items) });
    // The screen may still show the cart of a depot that was just left.
    return this.turnToDepot();
  }

  /** The network was left while the server's cart was still on its way. */
  receive(served: Cart): Cart {
    const current = this.current();
    if (current.id || !this.scope.isSameCart(served, current)) return current;
    this.productsBuffer.countFrom(served);
    const cart = takeAlong(served, { unsent: this.unsentOf(current) }, this.scope.holdsAllStores());
    // What the server's cart held before has been ordered or taken out by now.
    const chosen = current.items.filter(
      (line) => !this.isIn(cart.items, line) && !this.isIn(current.served, line),
    );
    return this.keepAtOnce({ ...cart, items: [...cart.items, ...chosen] });
  }

  /** What was chosen at another depot, without opening it. */
  leftAt({ storeId }: Pick<Cart, 'storeId'>): Cart | undefined {
    return this.leftCarts.find({ outletId: this.current().outletId, storeId });
  }

  /** Another depot has been chosen. Each store has a cart of its own. */
  turnToDepot(): Cart {
    const current = this.current();
    const { storeId = '' } = this.place;
    if (this.scope.isSameCart({ storeId }, current)) return current;
    const { outletId, outletName } = current;
    const unknown = { ...initialCartState.data.cart, outletId, outletName, storeId, served: [], unsent: [] };
    const { unsent, ...next } = this.leftCarts.take({ outletId, storeId }) ?? unknown;
    this.leftCarts.put({ ...current, unsent: this.unsentOf(current) });
    this.productsBuffer.forget();
    this.productsBuffer.note(unsent);
    return this.keepAtOnce(next);
  }

  /** The server hears of what was changed, not of the whole cart: others may change theirs meanwhile. */
  change(toChanged: (current: Cart) => Partial<Cart>): Cart {
    const current = this.current();
    const changed = { ...current, ...noObjections, ...toChanged(current) };
    const changes = changesBetween(current.items, changed.items);
    const concernsServer = (change: CartItemChange) =>
      change.quantity > 0 || this.isIn(current.served, change);
    // What came and went here alone is none of its business.
    this.productsBuffer.drop(changes.filter((change) => !concernsServer(change)));
    // Of a cart that has never been seen here, nobody knows what it holds already. One that was read before a failure
    // has lost its id alone.
    const toCount = (change: CartItemChange) =>
      current.id || this.isIn(current.served, change)
        ? change
        : { ...change, seen: undefined, isOnTop: true };
    this.productsBuffer.note(changes.filter(concernsServer).map(toCount));
    return this.keep(changed);
  }

  /** New quantities, as the server takes them when the network is there. */
  take(changes: readonly CartItemChange[]): Cart {
    const { isSameLine } = this.scope;
    const depot = this.depot();
    const made = changes.map((change) => ({ ...change, storeId: change.storeId ?? depot?.storeId }));
    const { id, items } = this.current();
    const { unsent } = this.productsBuffer;
    const depots = this.depots();
    const supplierOf = (line: LineItem) => depots.find(({ storeId }) => storeId === line.storeId)?.storeName;
    // Chosen before the network was left, and perhaps on their way since then; or nobody here knows the product.
    const others = made.filter(
      (change) =>
        !items.some((line) => isSameLine(line, change)) &&
        (change.quantity ? !change.product : unsent.some((other) => isSameLine(other, change))),
    );
    // A known cart shows none of them. Whatever others have put in meanwhile is theirs.
    this.productsBuffer.note(id ? others.map((change) => ({ ...change, seen: [0] })) : others);
    return this.change((current) => {
      const { isValid, items } = withChanges(current, made, this.scope.holdsAllStores());
      const kept = items.filter(({ quantity }) => quantity > 0);
      return { isValid, items: kept.map((line) => ({ supplierName: supplierOf(line), ...line })) };
    });
  }

  /** Adds the lines to what the cart holds of their products. */
  add(lines: readonly OrderLineItem[]): Cart {
    return this.take(additionsTo(this.current(), lines, this.scope.isSameLine));
  }

  /** Some products can only be ordered with the network. Their lines wait on the server. */
  leaveOnServer(lines: readonly LineItem[]): Cart {
    const { items, served, ...current } = this.current();
    const stays = (line: OrderedLine) => !lines.some((other) => this.scope.isSameLine(other, line));
    return this.keep({ ...current, items: items.filter(stays), served: served.filter(stays) });
  }

  /** They have become an order. Of the server's cart only what was theirs leaves: others may have added to it. */
  takeOut(ordered: readonly OrderedLine[], orderId?: string): Cart {
    const current = this.current();
    const isOrdered = (line: OrderedLine) => this.isIn(ordered, line);
    const leaving = current.served.filter(isOrdered);
    if (leaving.length) this.records.leave(current, leaving, orderId);
    const rest = this.strikeOff(ordered);
    this.productsBuffer.drop(ordered);
    const left = asChanges(rest.items.filter(isOrdered));
    this.productsBuffer.note(left.map((change) => ({ ...change, seen: [0] })));
    return rest;
  }

  /** Ordered lines leave the cart of this device. The server's cart loses them by a record of their order. */
  strikeOff(ordered: readonly OrderedLine[]): Cart {
    const current = this.current();
    const items = remainingLines(current, planRemovals(current, ordered));
    const served = current.served.filter((line) => !this.isIn(ordered, line));
    return this.keepAtOnce({ ...current, ...noObjections, items, served });
  }

  /** The network is back. */
  end(): void {
    const left = this.read();
    if (left) this.productsBuffer.note(this.unsentOf(left));
    this.write();
  }

  /**
   * The server's cart takes its place, with what was changed in it before another depot was chosen. It has yet to hear of
   * these ticks.
   */
  giveWay(served: Cart): LineTicks[] {
    const left = this.read();
    this.forget();
    // A page may still hear of the cart of an outlet or depot that is not open.
    if (!this.scope.isSameCart(this.place, served)) return [];
    this.takeUp(served);
    if (!left || !this.scope.holdsAllStores()) return [];
    // Those that were made since the network is back are newer.
    const { ticksUnderWay } = this.cartState();
    const items = ticksUnderWay.reduce(tickLines, left.items);
    return ticksMadeIn({ ...left, items }, served, this.scope.isSameLine);
  }

  /** Nobody wants the cart of this device any more. */
  forget(): void {
    this.unwritten = null;
    clearTimeout(this.timer);
    localStorage.removeItem(StorageKey.offlineCart);
  }

  /** A cart that was left is open again. What has been changed since then is newer. */
  private takeUp(place: Partial<Pick<Cart, 'outletId' | 'storeId'>>): OfflineCart | null {
    const left = this.leftCarts.take(place);
    if (!left) return null;
    const { unsent, ...cart } = left;
    const newer = this.productsBuffer.unsent;
    this.productsBuffer.forget();
    this.productsBuffer.add(...unsent, ...newer);
    return cart;
  }

  /** With the products: what was added here may have to leave it again before the server's cart has it. */
  private unsentOf({ items }: Cart): CartItemChange[] {
    return this.productsBuffer.unsent.map((change) => {
      const product = items.find((line) => this.scope.isSameLine(line, change));
      if (!product) return change;
      const { isSelected, packageSize } = product;
      return { ...change, isSelected, packageSize, product };
    });
  }

  private isIn(lines: readonly OrderedLine[], line: Parameters<LineComparison>[0]): boolean {
    return lines.some((other) => this.scope.isSameLine(other, line));
  }

  /** The slice comes late while another action is being handled. */
  private current(): OfflineCart {
    return this.read() ?? { ...this.cart(), served: [] };
  }

  /** One that the server has never shown belongs to the outlet and the depot for which it was begun. */
  private keep(changed: OfflineCart): Cart {
    const [firstDepot] = this.depots();
    const { outletId = '', storeId = firstDepot?.storeId ?? '' } = this.place;
    this.unwritten = {
      ...changed,
      ...priceOffline(changed, this.pricing()),
      outletId: changed.outletId || outletId,
      storeId: changed.storeId || storeId,
    };
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.write(), pause);
    return this.unwritten;
  }

  private keepAtOnce(changed: OfflineCart): Cart {
    const kept = this.keep(changed);
    this.write();
    return kept;
  }

  private write(): void {
    clearTimeout(this.timer);
    if (this.unwritten) localStorage.setItem(StorageKey.offlineCart, JSON.stringify(this.unwritten));
    this.unwritten = null;
  }
}
