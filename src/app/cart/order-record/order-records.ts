import { computed, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { filter, map, Subject } from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import { selectAuthUser, selectContactOutlet } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { fromOtherTabs } from '#app/core/storage/other-tabs';
import { parseKept } from '#app/core/storage/storage-service';
import { storedSignal } from '#app/core/storage/stored-signal';
import { CartScope } from '../cart-scope';
import { type CartOwner, mayBeSame } from '../products-buffer/cart-lines';
import { selectCart } from '../store/selectors';
import { type LostOrder, withAgain } from './late-order';
import { isPaidWhileOrdering, isSameRecord, orderedLines, type OrderRecord } from './order-record';
import { type OrderedLine, toOrderedLine } from './ordered-line';
import { areRemoved, planRemovals } from './removals';

interface Stored {
  records: readonly OrderRecord[];
  /** Orders that were given up, remembered for a time. */
  lost: readonly LostOrder[];
  /** Numbers of the latest orders that were placed or found in this browser, and ids of those that were repeated. */
  placed: readonly string[];
  /** What the last press has placed, where it is one order that is to be paid at the checkout. */
  unpaid?: UnpaidOrder;
}

/** The order goes back into its cart when its payment is given up. */
interface UnpaidOrder extends CartOwner {
  userId: string;
  numbers: readonly string[];
  lines: readonly OrderedLine[];
  /** Kept without its lines, which stand beside it. */
  order: Order;
}

/** As many as are looked through for an order. */
const keptNumbers = 50;

const nothing: Stored = { records: [], lost: [], placed: [] };

/**
 * The orders whose lines have not left the cart yet, in the browser's storage: they outlive a reload and a sign-out,
 * and other tabs know of them.
 */
@Service()
export class OrderRecords {
  private readonly scope = inject(CartScope);
  private readonly store = inject(Store);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly outlet = this.store.selectSignal(selectContactOutlet);
  private readonly user = this.store.selectSignal(selectAuthUser);
  private readonly stored = storedSignal<Partial<Stored>>(StorageKey.orderRecords, {});
  /** The cart that was seen empty last. Each window notes it at any time, also while another one writes a record. */
  private readonly empty = storedSignal<(CartOwner & { at: number }) | null>(StorageKey.emptyCart, null);

  /** The user's, for the cart that is shown. */
  private readonly current = computed(() => this.find(this.cart(), this.stored().records ?? []));
  readonly isOpen = computed(() => this.current() !== undefined);
  /** Nobody knows yet whether the server has the order. */
  readonly isSent = computed(() => this.isOpen() && !this.current()?.numbers);

  /** An order from the cart that is shown was given up, and may arrive all the same. */
  readonly mayBeLate = computed(() => this.findLost(this.cart(), this.stored().lost ?? []).length > 0);

  private readonly accepted = new Subject<{ record: OrderRecord; orders: readonly Order[] }>();
  readonly accepted$ = this.accepted.asObservable();

  private readonly missed = new Subject<OrderRecord>();
  /** Others have taken their lines out of the server's cart, perhaps to order them. */
  readonly missed$ = this.missed.asObservable();

  /** Another tab has placed an order from the cart that is shown. */
  readonly placedElsewhere$ = fromOtherTabs(StorageKey.orderRecords).pipe(
    map(({ newValue }) => {
      const { records = [] } = parseKept<Partial<Stored>>(newValue) ?? {};
      return this.find(this.cart(), records);
    }),
    filter((record) => record !== undefined),
    filter(({ numbers, removals }) => numbers !== undefined && !removals),
  );

  /** The order is gone, so nothing more leaves the cart for it. Answers whether its lines are still there. */
  takeBack(orderNumber: string, cart: Cart): boolean {
    const record = this.now.records.find(({ numbers }) => numbers?.includes(orderNumber));
    if (!record) return false;
    this.strikeOff(record);
    return !areRemoved(cart, record.removals ?? planRemovals(cart, record.lines));
  }

  /** The last press in this browser has placed it, as its only order, and it was to be paid at the checkout. */
  findUnpaid(orderNumber: string): UnpaidOrder | undefined {
    const { unpaid } = this.now;
    return unpaid?.userId === this.userId && unpaid.numbers.includes(orderNumber) ? unpaid : undefined;
  }

  /** False spares a look at the server's cart, which alone says whose it is. */
  mayConcernCart(): boolean {
    return this.now.records.some(
      (record) => this.isOwn(record) && mayBeSame(record.outletId, this.outlet()?.id),
    );
  }

  findLost(cart: CartOwner, orders: readonly LostOrder[] = this.now.lost): LostOrder[] {
    return orders.filter((lost) => this.isOf(cart, lost));
  }

  /** An order of which nobody knows whether the server has it comes before those that are placed. */
  find(cart: CartOwner, records: readonly OrderRecord[] = this.now.records): OrderRecord | undefined {
    const [placed] = this.findPlaced(cart, records);
    return records.find((record) => this.isOf(cart, record) && !record.numbers) ?? placed;
  }

  findPlaced(cart: CartOwner, records: readonly OrderRecord[] = this.now.records): OrderRecord[] {
    return records.filter((record) => this.isOf(cart, record) && record.numbers);
  }

  /** The record of an order placed without the network, while its lines may still stand in the server's cart. */
  findWaiting(orderId: string): OrderRecord | undefined {
    return this.now.records.find(({ id }) => id === orderId);
  }

  begin(
    { outletId, storeId }: CartOwner,
    order: Omit<OrderRecord, 'outletId' | 'sentAt' | 'storeId' | 'userId'>,
  ): OrderRecord {
    const lines = order.lines.map(toOrderedLine);
    return this.keep({ ...order, lines, userId: this.userId, outletId, storeId, sentAt: Date.now() });
  }

  /** Placed on another way than from the server's cart, which these lines leave as soon as it can be reached. */
  leave(cart: CartOwner, ordered: readonly OrderedLine[], id: string = crypto.randomUUID()): OrderRecord {
    // A colleague may take a product out before and put it in again, under another id.
    const lines = ordered.map((line) => ({ ...line, id: '' }));
    return this.begin(cart, { id, lines, earlier: null, numbers: [] });
  }

  /** The server has said yes, or the list of orders shows it. */
  accept(record: OrderRecord, orders: readonly Order[]): OrderRecord {
    const found = orders.map(({ number }) => number);
    const [first] = orders;
    const numbers = [first?.number, first?.originalNumber].filter((number) => number !== undefined);
    this.noteAgain(record, orders);
    // Known by its lines alone, it may be a colleague's from the same cart, and this one may still come.
    if (record.lostAt) this.remember({ ...record, numbers: found, again: found });
    const lines = orderedLines(record.lines, orders);
    const { outletId, storeId, userId } = record;
    const unpaid =
      orders.length === 1 && first && isPaidWhileOrdering(first)
        ? { userId, numbers, outletId, storeId, lines, order: { ...first, items: [] } }
        : undefined;
    this.write({ unpaid });
    this.accepted.next({ record, orders });
    const placed = { ...record, lines, numbers: found };
    this.write({ records: [...this.without(record), placed] });
    this.know(found);
    return placed;
  }

  /** The customer has placed these orders here, or repeats them on purpose. */
  know(orders: readonly string[]): void {
    this.write({ placed: [...orders, ...this.now.placed].slice(0, keptNumbers) });
  }

  /** What the server's cart holds after that has been put in since. */
  noteEmpty({ outletId, storeId }: CartOwner): void {
    this.empty.set({ outletId, storeId, at: Date.now() });
  }

  emptyAt(cart: CartOwner): number | undefined {
    const empty = this.empty.now();
    return empty && this.scope.isSameCart(empty, cart) ? empty.at : undefined;
  }

  keep(record: OrderRecord): OrderRecord {
    this.write({ records: [...this.without(record), record] });
    return record;
  }

  /** Leaves out the orders of other presses in this browser. */
  withoutPlaced(latest: readonly Order[]): Order[] {
    const { placed } = this.now;
    return latest.filter(({ id, number }) => !placed.includes(number) && !placed.includes(id));
  }

  /** The server's cart as it was when the network came back. */
  reportMissing(record: OrderRecord, cart: Cart): void {
    const isThere = (line: OrderedLine) => planRemovals(cart, [line]).length > 0;
    const mustBeThere = ({ mayHold, quantity }: OrderedLine) => quantity > 0 && !mayHold?.includes(0);
    if (record.lines.some((line) => mustBeThere(line) && !isThere(line))) this.missed.next(record);
  }

  strikeOff(record: OrderRecord): void {
    this.write({ records: this.without(record) });
  }

  /** The order has not arrived, and the cart can be ordered again. */
  giveUp(record: OrderRecord): void {
    this.strikeOff(record);
    this.remember({ ...record, again: [] });
  }

  remember(lost: LostOrder): void {
    this.write({ lost: [...this.now.lost, lost] });
  }

  /** The orders are newer than one that seemed lost, and none that comes late. */
  noteAgain(record: OrderRecord, orders: readonly Order[]): void {
    this.write({ lost: this.now.lost.map((lost) => withAgain(lost, record, orders)) });
  }

  /** The order is no longer lost, or nobody asks for it any more. */
  forget({ sentAt }: LostOrder): void {
    this.write({ lost: this.now.lost.filter((lost) => lost.sentAt !== sentAt) });
  }

  private without(record: OrderRecord): OrderRecord[] {
    return this.now.records.filter((other) => !isSameRecord(other, record));
  }

  private get now(): Stored {
    return { ...nothing, ...this.stored.now() };
  }

  private get userId(): string {
    return this.user()?.id ?? '';
  }

  private isOf(cart: CartOwner, record: OrderRecord): boolean {
    return this.isOwn(record) && this.scope.isSameCart(record, cart);
  }

  private isOwn({ userId }: OrderRecord): boolean {
    return userId === this.userId;
  }

  private write(changes: Partial<Stored>): void {
    this.stored.set({ ...this.now, ...changes });
  }
}
