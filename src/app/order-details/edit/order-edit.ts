import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import {
  BehaviorSubject,
  EmptyError,
  firstValueFrom,
  Observable,
  Subject,
  switchMap,
  takeUntil,
  timer,
} from 'rxjs';
import type { Product } from '#app/api/catalog/types';
import { isRefused } from '#app/api/lost-answer';
import type { Order, OrderLineItem } from '#app/api/orders/types';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { atQuantity } from '#app/core/quantity/line-cost';
import { injectOrderName } from '#app/order-history/index';
import type { ListedItem } from '#app/products/index';
import { leftOrders } from './left-orders';
import { changesAny, type LineChanges, withChanges } from './line-changes';
import type { EditedLine, OrderEditor } from './order-editor';
import { UnansweredOrders } from './unanswered-orders';

const requestFailed = 'shared.errors.request-failed';

type Lines = readonly EditedLine[];
type LineName = Pick<OrderLineItem, 'isGift' | 'productId'> &
  Pick<ListedItem, 'purchaseOrderNumber' | 'storeId'> & { id?: string };
type Change = (lines: Lines) => Lines;

interface Session {
  before: Order;
  editor: OrderEditor;
}

/** A product that is chosen beside the order, and not added to it yet. */
interface JoiningProduct {
  add: () => void;
  forget: () => void;
}

/**
 * The changes to one order before they are saved. Each goes to the server, which answers with what it would make of
 * the order: one after another, so that none is made without those before it.
 */
@Injectable()
export class OrderEdit {
  private readonly alertService = inject(AlertService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly nameOf = injectOrderName();
  private readonly unanswered = inject(UnansweredOrders);

  private readonly session = signal<Session | null>(null);
  private readonly answered = signal<Order | null>(null);
  /** All rows that the user has seen since he began, but for those that he has removed. */
  private readonly found = signal<OrderLineItem[]>([]);
  /** Changes that wait to be sent, or for the server's answer. */
  private readonly changes = signal<readonly Change[]>([]);
  /** When the waiting changes go to the server. More may join them until then. */
  private readonly dueAt = new BehaviorSubject(new Date(0));
  /** The waiting changes got no answer. They stay, and go to the server again with the next one, or when told to. */
  private readonly lost = signal(false);
  private readonly ended = new Subject<void>();
  private sending = Promise.resolve();

  readonly isLost = this.lost.asReadonly();
  /** Also where another dialog has sent the order. */
  readonly isSaving = computed(() => {
    const session = this.session();
    return session !== null && this.unanswered.has(session.before);
  });
  readonly isOn = computed(() => this.session() !== null);
  /** The order as its user has read it, without his changes. */
  readonly seen = computed(() => this.session()?.before ?? null);
  readonly joining = signal<JoiningProduct | null>(null);
  /** What was changed of the lines; null when nothing was. */
  readonly lineChanges = computed((): LineChanges | null => {
    const [session, answered] = [this.session(), this.answered()];
    if (!session || !answered) return null;
    const before = session.editor.linesOf(session.before);
    const after = withAll(session.editor.linesOf(answered), this.changes());
    return this.changes().length || !isSame(before, after) ? { before, after } : null;
  });
  readonly hasChanges = computed(() => this.lineChanges() !== null || this.joining() !== null);
  /** What has to come before anybody saves: only what the user has seen the price of can be. A translation key. */
  readonly missing = computed(() => {
    if (this.changes().length) return 'order-details.edit.counting';
    if (this.joining()) return 'order-details.edit.add-first';
    return this.hasChanges() ? null : 'order-details.edit.unchanged';
  });
  readonly canSave = computed(() => this.missing() === null && !this.isSaving());
  /** The order as the user wants it, also before the server has answered; null while nobody edits. */
  readonly order = computed<Order | null>(() => {
    const [session, order] = [this.session(), this.answered()];
    if (!session || !order || !this.changes().length) return order;
    const wanted = withAll(session.editor.linesOf(order), this.changes());
    // What had been taken out may be wanted again.
    const rows = rowsAfter(order.items, this.found(), (row) => (wanted.some(isRow(row)) ? row : null));
    const before = session.editor.linesOf({ ...order, items: rows });
    const items = rows.flatMap((row) => shownRow(row, before, wanted, session.editor));
    return { ...order, items };
  });
  /** The order's rows in their places. What was counted down stays at 0, or the next press would meet another product. */
  readonly rows = computed<OrderLineItem[] | null>(() => {
    const [session, order] = [this.session(), this.order()];
    if (!session || !order) return null;
    const atZero = (row: OrderLineItem) => {
      const [line] = session.editor.linesOf({ ...order, items: [row] });
      // Gifts come and go by themselves.
      return line && !line.isGift ? atCount(row, line, 0, session.editor) : null;
    };
    return rowsAfter(order.items, this.found(), atZero);
  });

  constructor() {
    // `lineChanges` can still be asked afterwards.
    this.destroyRef.onDestroy(() => this.ended.next());
  }

  start(order: Order, editor: OrderEditor): void {
    this.end();
    // "Saved" is about the last changes.
    this.alertService.reset(this.nameOf(order), 'success');
    this.session.set({ before: order, editor });
    this.answered.set(order);
    this.found.set(order.items);
  }

  /** Leaves the order as it was. Requests that are under way count no more, and nobody hears of their failure. */
  end(): void {
    const session = this.session();
    if (session) this.alertService.withdraw(requestFailed, this.nameOf(session.before));
    if (this.isLost()) this.alertService.withdraw(requestFailed);
    this.joining()?.forget();
    this.ended.next();
    this.session.set(null);
    this.answered.set(null);
    this.changes.set([]);
    this.lost.set(false);
  }

  /** A line with a quantity of 0 leaves the order, and comes back with another one. */
  changeLine(line: LineName, quantity: number): void {
    const [session, order] = [this.session(), this.order()];
    if (!session || !order) return;
    const known = session.editor.linesOf({ ...order, items: this.found() });
    // One that is counted in a unit of its own may come under the id of that.
    const row = [isRow, isOfOrder, isOfProduct].map((is) => this.found().find(is(line))).find(Boolean);
    const former = row && known.find(isRow(row));
    if (!former) return;
    this.change((lines) => {
      const place = lines.findIndex(isRow(former));
      // Where it was: the server may answer in its own order, and hold the product in another line, too.
      if (place < 0)
        return quantity ? rowsAfter([...lines, { ...former, quantity }], known, () => null) : lines;
      return quantity ? lines.with(place, { ...former, quantity }) : lines.toSpliced(place, 1);
    }, quantity && session.editor.pause);
  }

  /** Takes out a line that its user wants to see no more. */
  removeLine(line: LineName): void {
    this.changeLine(line, 0);
    this.found.update((rows) => rows.filter((row) => !isRow(line)(row)));
  }

  /** Makes changes again that were left unsaved. */
  resume(changes: LineChanges): void {
    this.change((lines) => withChanges(lines, changes));
  }

  /** The order with its changes, at the prices of this moment. */
  showPrices(order: Order): void {
    this.answered.update((before) => before && this.withKnownRows(order, before));
  }

  addProduct(product: Product, packages: number): void {
    const editor = this.session()?.editor;
    if (editor) this.change((lines) => editor.withProduct(lines, product, packages));
  }

  /** Asks again what the order would be with the changes that got no answer. */
  tryAgain(): void {
    const session = this.session();
    if (session && this.isLost()) this.sending = this.send(session);
  }

  /**
   * Sends also the changes that were still on their way. Who sends them gets the order as it is now, too, and looks
   * whether somebody else has changed it. Gives the answer, or null when nothing was saved.
   */
  async save<Answer extends object>(
    send: (order: Order, lines: Lines, now: Order) => Observable<Answer>,
  ): Promise<Answer | null> {
    const before = this.session()?.before;
    if (!before || this.unanswered.has(before)) return null;
    const name = this.nameOf(before);
    const noteAnswer = this.unanswered.add(before);
    try {
      this.joining()?.add();
      this.tryAgain();
      await this.sending;
      const [session, order, changes] = [this.session(), this.answered(), this.lineChanges()];
      if (!session || !order || !changes || this.isLost()) return null;
      const now = await this.ask(session.editor.read(before), name);
      // The server may have numbered the lines anew.
      const lines = withChanges(session.editor.linesOf(now), changes);
      const answer = await this.ask(send(order, lines, now), name);
      this.end();
      // Whoever has gone on with something else meanwhile has left them unsaved.
      leftOrders.take(order.id);
      return answer;
    } catch {
      return null;
    } finally {
      noteAnswer();
    }
  }

  private change(change: Change, pause = 0): void {
    const [session, order] = [this.session(), this.answered()];
    if (!session || !order) return;
    const wanted = withAll(session.editor.linesOf(order), this.changes());
    if (isSame(change(wanted), wanted)) return;
    const isIdle = !this.changes().length || this.isLost();
    this.changes.update((changes) => [...changes, change]);
    this.dueAt.next(new Date(Date.now() + pause));
    if (isIdle) this.sending = this.send(session);
  }

  private async send(session: Session): Promise<void> {
    this.lost.set(false);
    const isOver = () => this.session() !== session || this.destroyRef.destroyed;
    while (!isOver() && this.changes().length) {
      if (this.dueAt.value > new Date()) {
        await firstValueFrom(this.dueAt.pipe(switchMap((due) => timer(due))));
        continue;
      }
      const [order, shown, sent] = [this.answered(), this.order(), this.changes()];
      if (!order || !shown) return;
      const lines = withAll(session.editor.linesOf(order), sent);
      const preview = session.editor.recalculate(order, lines).pipe(takeUntil(this.ended));
      try {
        const answer = await this.ask(preview);
        if (isOver()) return;
        // What was changed back costs what it did: today's prices count for new lines only.
        const known = this.withKnownRows(answer, shown);
        this.answered.set(this.isAsBefore(known, session) ? session.before : known);
      } catch (error) {
        if (isOver()) return;
        // Nothing comes where the user has read that the order can't be changed any more.
        if (!isRefused(error) && !(error instanceof EmptyError)) return this.lost.set(true);
      }
      this.changes.update((changes) => changes.slice(sent.length));
      // What was removed meanwhile is still in the answer.
      const { items = [] } = this.order() ?? {};
      this.found.update((rows) => rowsAfter(items, rows, (gone) => gone));
    }
  }

  /**
   * Rows stay themselves, though the server may number the lines anew, and not repeat for which store and purchase order
   * they are. An order may hold a product in two of them.
   */
  private withKnownRows(order: Order, shown: Order): Order {
    const left = rowsAfter(this.found(), shown.items, (gone) => gone);
    const items = order.items.map((line) => {
      const isNumbered = shown.items.some(isRow(line)) && left.some(isRow(line));
      const place = left.findIndex((isNumbered ? isRow : isOfProduct)(line));
      const [known = line]: ListedItem[] = place < 0 ? [] : left.splice(place, 1);
      const { id, purchaseOrderNumber, storeId } = known;
      return { ...line, id, purchaseOrderNumber, storeId };
    });
    return { ...order, items };
  }

  private isAsBefore(order: Order, { before, editor }: Session): boolean {
    return isSame(editor.linesOf(order), editor.linesOf(before));
  }

  /** Only saving is told by name: what the changes would cost is asked as long as their dialog is there. */
  private ask<Answer>(request: Observable<Answer>, name?: string): Promise<Answer> {
    return firstValueFrom(request.pipe(tellFailure(this.alertService, name)));
  }
}

const withAll = (lines: Lines, changes: readonly Change[]): Lines =>
  changes.reduce((before, change) => change(before), lines);

/** Rows in the places where they stood, with what `leaves` of those that are gone. New ones come below. */
const rowsAfter = <Row extends LineName>(
  items: readonly Row[],
  stood: readonly Row[],
  leaves: (gone: Row) => Row | null,
): Row[] => [
  ...stood.flatMap((row) => items.find(isRow(row)) ?? leaves(row) ?? []),
  ...items.filter((item) => !stood.some(isRow(item))),
];

const isRow =
  (one: LineName) =>
  (other: LineName): boolean =>
    one.id === other.id && isOfProduct(one)(other);

const isOfOrder =
  (one: LineName) =>
  (other: LineName): boolean =>
    one.purchaseOrderNumber === other.purchaseOrderNumber &&
    one.storeId === other.storeId &&
    isOfProduct(one)(other);

const isOfProduct =
  ({ isGift, productId }: LineName) =>
  (line: LineName): boolean =>
    line.productId === productId && Boolean(line.isGift) === Boolean(isGift);

function shownRow(row: OrderLineItem, before: Lines, wanted: Lines, editor: OrderEditor): OrderLineItem[] {
  const [line, changed] = [before.find(isRow(row)), wanted.find(isRow(row))];
  if (!line) return [row];
  if (!changed) return [];
  return changed.quantity === line.quantity ? [row] : [atCount(row, line, changed.quantity, editor)];
}

/** The editor's lines may count pieces, where the rows on screen count packages. */
function atCount(row: OrderLineItem, line: EditedLine, count: number, editor: OrderEditor): OrderLineItem {
  const { extendedPrice } = atQuantity({ ...row, quantity: line.quantity }, count);
  const shown = editor.withQuantity(row, count);
  const { quantity, unitCurrent } = shown;
  return { ...shown, extendedPrice, unitCurrent: unitCurrent && { ...unitCurrent, quantity } };
}

/** What was taken out and added again is no change. */
const isSame = (before: Lines, after: Lines): boolean => !changesAny({ before, after });
