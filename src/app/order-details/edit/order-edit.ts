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
import type { Product, ProductRecord } from '#app/api/catalog/types';
import { isRefused } from '#app/api/lost-answer';
import type { Order } from '#app/api/orders/types';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { injectOrderName } from '#app/order-history/index';
import { leftOrders } from './left-orders';
import { changesAny, type LineChanges, withChanges } from './line-changes';
import { type EditedLine, linesOf, type OrderEditor } from './order-editor';
import {
  isListed,
  isOrdered,
  joiningRow,
  needsPrice,
  type OrderRow,
  pricedRows,
  refusedRows,
  type Rows,
  rowsOf,
  shownRow,
  withCount,
} from './order-rows';
import { UnansweredOrders } from './unanswered-orders';
import { betweenOrders, findLines } from './which-line';

const requestFailed = 'shared.errors.request-failed';

type PressedRow = Pick<ProductRecord, 'rowKey'>;

interface Session {
  before: Order;
  editor: OrderEditor;
}

/** A product that is named beside the order, and not added to it yet. */
interface JoiningProduct {
  /** Null where its name was only typed, which may mean any product. */
  add: (() => void) | null;
  forget: () => void;
}

/**
 * The changes to one order before they are saved. Where its rows differ from what was priced last, the server is asked
 * what it would make of the order, one question after the other.
 */
@Injectable()
export class OrderEdit {
  private readonly alertService = inject(AlertService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly nameOf = injectOrderName();
  private readonly unanswered = inject(UnansweredOrders);

  private readonly session = signal<Session | null>(null);
  /** The order as it was priced last. */
  private readonly priced = signal<Order | null>(null);
  private readonly all = signal<Rows>([]);
  private readonly isAsking = signal(false);
  /** When the next question goes to the server. More changes may join it until then. */
  private readonly dueAt = new BehaviorSubject(new Date(0));
  /** The last question got no answer. It is asked again with the next change, or when told to. */
  private readonly lost = signal(false);
  private readonly ended = new Subject<void>();
  private counting = Promise.resolve();
  /** How often the server has refused what was changed. */
  refusals = 0;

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
  private readonly isCounting = computed(() => this.isAsking() || this.all().some(needsPrice));
  private readonly lines = computed((): LineChanges | null => {
    const session = this.session();
    return session && { before: linesOf(session.before, session.editor), after: linesIn(this.all()) };
  });
  /** What was changed of the lines; null when nothing was. */
  readonly lineChanges = computed(() => {
    const lines = this.lines();
    return lines && (this.isCounting() || changesAny(lines)) ? lines : null;
  });
  /** At most what had been taken out before is left of the order. */
  readonly isEmptied = computed(() => this.isOn() && !this.all().some(({ line }) => line.quantity));
  readonly hasChanges = computed(() => this.lineChanges() !== null || this.joining() !== null);
  /** Why the product that is named beside the order can't join it. A translation key. */
  readonly unjoined = computed(() =>
    this.joining()?.add === null ? 'order-details.edit.choose-first' : null,
  );
  /** What has to come before anybody saves: only what the user has seen the price of can be. A translation key. */
  readonly missing = computed(() => {
    if (this.isCounting()) return 'order-details.edit.counting';
    if (this.joining()) return this.unjoined() ?? 'order-details.edit.add-first';
    if (this.isEmptied()) return 'order-details.edit.no-products';
    return this.hasChanges() ? null : 'order-details.edit.unchanged';
  });
  readonly canSave = computed(() => this.missing() === null && !this.isSaving());
  /** The order as the user wants it, also before the server has answered; null while nobody edits. */
  readonly order = computed(() => this.withRows(this.all().filter((row) => isOrdered(row) && isListed(row))));
  /** The order's rows in their places, also those at 0. */
  readonly rows = computed(() => this.withRows(this.all().filter(isListed))?.items ?? null);

  constructor() {
    // `lineChanges` can still be asked afterwards.
    this.destroyRef.onDestroy(() => this.ended.next());
  }

  start(order: Order, editor: OrderEditor): void {
    this.end();
    // "Saved" is about the last changes.
    this.alertService.reset(this.nameOf(order), 'success');
    this.session.set({ before: order, editor });
    this.priced.set(order);
    this.all.set(rowsOf(order, editor));
  }

  /** Leaves the order as it was. Requests that are under way count no more, and nobody hears of their failure. */
  end(): void {
    const session = this.session();
    if (session) this.alertService.withdraw(requestFailed, this.nameOf(session.before));
    this.forgetFailure();
    this.joining()?.forget();
    this.ended.next();
    this.session.set(null);
    this.priced.set(null);
    this.all.set([]);
    this.isAsking.set(false);
  }

  /** A row with a quantity of 0 leaves the order, and comes back with another one. */
  changeLine(line: PressedRow, quantity: number): void {
    this.changeRow(
      line,
      (row) => ({ ...withCount(row, quantity), isBinned: false }),
      quantity && this.session()?.editor.pause,
    );
  }

  /** Takes out a row that its user wants to see no more. */
  removeLine(line: PressedRow): void {
    this.changeRow(line, (row) => ({ ...withCount(row, 0), isBinned: true }));
  }

  /** Makes changes again that were left unsaved. */
  resume(changes: LineChanges): void {
    this.change((rows) => {
      const lines = rows.map(({ line }) => line);
      const wanted = withChanges(lines, changes);
      const found = findLines(lines, wanted, betweenOrders);
      const known = new Set(found.values());
      return [
        ...rows.map((row) => withCount(row, found.get(row.line)?.quantity ?? 0)),
        ...wanted.filter((line) => !known.has(line)).map(joiningRow),
      ];
    });
  }

  /** What was binned comes back as the row that it was, but at the end, where whoever adds it looks for it. */
  addProduct(product: Product, packages: number): void {
    const editor = this.session()?.editor;
    if (!editor) return;
    this.change((before) => {
      const rows = [...before.filter(isListed), ...before.filter((row) => !isListed(row))];
      const known = rows.map(({ line }) => line);
      const lines = editor.withProduct(known, product, packages);
      return lines.map((line, place) => {
        const row = rows[place] ?? joiningRow(line);
        return { ...row, line, isBinned: row.isBinned && !line.quantity };
      });
    });
  }

  /** The order with its changes, at the prices of this moment. */
  showPrices(order: Order): void {
    const session = this.session();
    if (session) this.price(order, this.all(), session.editor);
  }

  /** Asks again what the order would be with the changes that got no answer. */
  tryAgain(): void {
    const session = this.session();
    if (session && this.isLost()) this.counting = this.count(session);
  }

  /**
   * Sends also the changes that were still on their way, unless the server has refused any since the press. Who sends
   * them gets the order as it is now, too, and looks whether somebody else has changed it. Gives the answer, or null when
   * nothing was saved.
   */
  async save<Answer extends object>(
    send: (order: Order, lines: readonly EditedLine[], now: Order) => Observable<Answer>,
    refusalsBefore = this.refusals,
  ): Promise<Answer | null> {
    const before = this.session()?.before;
    if (!before || this.unanswered.has(before)) return null;
    const name = this.nameOf(before);
    const noteAnswer = this.unanswered.add(before);
    try {
      if (this.unjoined()) return null;
      this.joining()?.add?.();
      this.tryAgain();
      await this.counting;
      const [session, order, changes] = [this.session(), this.order(), this.lineChanges()];
      if (!session || !order || !changes || this.isLost() || this.isEmptied()) return null;
      // Whoever has typed a quantity, and pressed at once, reads first that it is not to be had.
      if (this.refusals > refusalsBefore) return null;
      const now = await this.ask(session.editor.read(before), name);
      // The server may have numbered the lines anew.
      const lines = withChanges(linesOf(now, session.editor), changes);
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

  private changeRow({ rowKey }: PressedRow, change: (row: OrderRow) => OrderRow, pause = 0): void {
    this.change((rows) => rows.map((row) => (row.key === rowKey ? change(row) : row)), pause);
  }

  private change(change: (rows: Rows) => Rows, pause = 0): void {
    const [session, before] = [this.session(), this.all()];
    if (!session) return;
    const after = change(before);
    this.all.set(after);
    if (after.every(({ line }, place) => line.quantity === before[place]?.line.quantity)) return;
    this.dueAt.next(new Date(Date.now() + pause));
    if (!this.isAsking()) this.counting = this.count(session);
  }

  private async count(session: Session): Promise<void> {
    const isOver = () => this.session() !== session || this.destroyRef.destroyed;
    this.isAsking.set(true);
    this.forgetFailure();
    while (!isOver() && !this.isLost() && this.all().some(needsPrice)) {
      if (this.dueAt.value > new Date()) {
        await firstValueFrom(this.dueAt.pipe(switchMap((due) => timer(due))));
        continue;
      }
      const asked = this.all();
      const preview = session.editor.recalculate(session.before, linesIn(asked)).pipe(takeUntil(this.ended));
      try {
        const answer = await this.ask(preview);
        if (!isOver()) this.take(answer, asked, session);
      } catch (error) {
        if (isOver()) return;
        // Nothing comes where the user has read that the order can't be changed any more.
        if (isRefused(error) || error instanceof EmptyError) {
          this.refusals++;
          this.all.update((rows) => refusedRows(rows, asked));
        } else this.lost.set(true);
      }
    }
    if (!isOver()) this.isAsking.set(false);
  }

  private forgetFailure(): void {
    if (this.isLost()) this.alertService.withdraw(requestFailed);
    this.lost.set(false);
  }

  /** What was changed back costs what it did: today's prices count for new lines only. */
  private take(answer: Order, asked: Rows, { before, editor }: Session): void {
    this.price(answer, asked, editor);
    const lines = this.lines();
    const isAsBefore = lines !== null && !changesAny(lines) && !this.all().some(needsPrice);
    if (isAsBefore) this.price(before, this.all(), editor);
  }

  private price(order: Order, asked: Rows, editor: OrderEditor): void {
    this.priced.set(order);
    this.all.update((rows) => pricedRows(rows, asked, order, editor));
  }

  private withRows(rows: Rows): Order | null {
    const [session, order] = [this.session(), this.priced()];
    if (!session || !order) return null;
    const { editor } = session;
    const free = order.items.filter((item) => !editor.lineOf(item));
    return { ...order, items: [...rows.flatMap((row) => shownRow(row, editor)), ...free] };
  }

  /** Only saving is told by name: what the changes would cost is asked as long as their dialog is there. */
  private ask<Answer>(request: Observable<Answer>, name?: string): Promise<Answer> {
    return firstValueFrom(request.pipe(tellFailure(this.alertService, name)));
  }
}

const linesIn = (rows: Rows): EditedLine[] => rows.filter(isOrdered).map(({ line }) => line);
