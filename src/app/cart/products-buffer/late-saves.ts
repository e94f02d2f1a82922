import { inject, Service } from '@angular/core';
import { defer, finalize, type Observable, Subject, tap } from 'rxjs';
import type { Cart, CartLineUpdate } from '#app/api/carts/types';
import { isAnswer, mayStillArrive } from '#app/api/lost-answer';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';
import { CartScope } from '../cart-scope';
import type { CartItemChange } from '../store/state';
import { asChanges, quantityIn } from './cart-lines';

/**
 * Whoever comes back to a cart finds what a save has done to it meanwhile. Later the same quantities are no sign of one:
 * regulars order the same every day.
 */
const longestAbsence = 12 * 60 * 60_000;

const mayArrive = ({ lostAt }: Save): boolean => !lostAt || mayStillArrive(lostAt);

interface Save {
  lines: readonly Pick<CartLineUpdate, 'productId' | 'purchaseOrderNumber' | 'quantity' | 'storeId'>[];
  /** Since then nobody waits for its answer. */
  lostAt?: number;
  /** The cart has been answered since, so what it brings is old. */
  isOld?: boolean;
  /** Its lines come on top of the cart's. */
  isAddition?: boolean;
}

export interface Undone extends Pick<Cart, 'outletId' | 'storeId'> {
  lines: CartItemChange[];
  /** An order leaves a cart as empty as a late save does. */
  isEmptied: boolean;
  since?: number;
}

/** What is known of one cart says nothing about that of another outlet or store. */
interface Saves extends Pick<Cart, 'outletId' | 'storeId'> {
  sent: readonly Save[];
  /** The lines of the cart as the server last answered it. */
  known?: CartItemChange[];
}

/**
 * A save whose answer was lost may arrive after newer ones, and puts back the whole list of lines of its time. Kept
 * until its cart has been read after the last moment when it may, so that a cart that has become an old one again is
 * recognised, also after a reload or a visit to another cart.
 */
@Service()
export class LateSaves {
  private readonly scope = inject(CartScope);
  private readonly losses = new Subject<void>();

  /** A save may arrive late from now on. */
  readonly lost = this.losses.asObservable();

  get areDue(): boolean {
    return this.all.some(({ sent }) => sent.some(mayArrive));
  }

  /** Of all carts. */
  private get all(): readonly Saves[] {
    const { carts = [] } = readJson<{ carts?: Saves[] }>(StorageKey.lateSaves) ?? {};
    const isKept = ({ lostAt = Date.now() }: Save) => Math.abs(Date.now() - lostAt) < longestAbsence;
    return carts
      .map((saves) => ({ ...saves, sent: saves.sent.filter(isKept) }))
      .filter(({ sent }) => sent.length > 0);
  }

  private set all(carts: readonly Saves[]) {
    if (carts.some(({ sent }) => sent.length)) {
      localStorage.setItem(StorageKey.lateSaves, JSON.stringify({ carts }));
    } else {
      localStorage.removeItem(StorageKey.lateSaves);
    }
  }

  watch(cart: Cart, body: readonly CartLineUpdate[], save: Observable<Cart>): Observable<Cart> {
    return defer(() => {
      const lines = body.map(({ productId, purchaseOrderNumber, quantity, storeId }) => ({
        productId,
        purchaseOrderNumber,
        quantity,
        storeId,
      }));
      this.lose();
      this.change(cart, ({ sent }) => ({ sent: [...sent, { lines }] }));
      const strikeOff = () =>
        this.change(cart, ({ sent }) => ({ sent: sent.filter(({ lostAt }) => lostAt) }));
      return save.pipe(
        tap({
          next: (answer) => {
            strikeOff();
            this.learn(answer);
          },
          error: (error) => isAnswer(error) && strikeOff(),
        }),
        finalize(() => this.lose()),
      );
    });
  }

  /** This cart holds its new lines. Requests that were to empty it and to add them may still arrive. */
  expectReplacement(cart: Cart): void {
    const late = { lostAt: Date.now(), isOld: true };
    const lines = asChanges(cart.items);
    this.change(cart, ({ sent }) => ({
      sent: [...sent, { ...late, lines: [] }, { ...late, lines, isAddition: true }],
    }));
    this.losses.next();
  }

  /**
   * Nobody waits any more for a save that has left. Whoever has his turn at the cart knows that of one that another
   * page has sent.
   */
  lose(): void {
    const { all } = this;
    if (all.every(({ sent }) => sent.every(({ lostAt }) => lostAt))) return;
    const lost = (save: Save) => ({ lostAt: Date.now(), ...save });
    this.all = all.map((saves) => ({ ...saves, sent: saves.sent.map(lost) }));
    this.losses.next();
  }

  /** The server's cart, as it shall be. */
  learn(cart: Cart): void {
    this.lose();
    this.change(cart, ({ sent }) => ({
      known: asChanges(cart.items),
      sent: sent.map((save) => ({ ...save, isOld: true })),
    }));
  }

  /** The cart is about to change in another way. */
  forget(cart: Cart): void {
    this.change(cart, () => ({ known: undefined }));
  }

  /** What the cart, which has just been read, held before a late save put old quantities in its place. */
  findUndone(cart: Cart): Undone | undefined {
    const { items, outletId, storeId } = cart;
    const { isSameLine } = this.scope;
    const { known, sent } = this.find(cart);
    this.change(cart, () => ({ sent: sent.filter(mayArrive) }));
    if (!known) return undefined;
    const quantity = (lines: Parameters<typeof quantityIn>[0], line: CartLineUpdate) =>
      quantityIn(lines, line, isSameLine);
    const undoneBy = (save: Save) => {
      const lines = save.isAddition ? [...known, ...save.lines] : save.lines;
      // It brings its own lines. Where none of them is there, somebody has ordered or emptied the cart.
      if (lines.length && !lines.some((line) => quantity(items, line) === quantity(lines, line))) return [];
      const removed = lines.filter((line) => !quantity(known, line));
      const newer = [...known, ...removed].filter((line) => quantity(lines, line) !== quantity(known, line));
      // It undoes all of them at once, though others may have changed some again since.
      return newer.some((line) => quantity(items, line) === quantity(known, line))
        ? []
        : newer.filter((line) => quantity(lines, line) === quantity(items, line));
    };
    // The lists resemble one another. The one that has arrived explains the most; of two, it is the newer one.
    const [late] = sent
      .toReversed()
      .map((save) => ({ save, undone: undoneBy(save) }))
      .sort((one, other) => other.undone.length - one.undone.length);
    if (!late?.undone.length || !late.save.isOld) return undefined;
    const lines = late.undone.map((line) => ({
      ...line,
      quantity: quantity(known, line),
      seen: [quantity(items, line)],
      madeFor: { outletId, storeId },
    }));
    return { outletId, storeId, lines, since: late.save.lostAt, isEmptied: !items.length };
  }

  private find(cart: Cart): Saves {
    const { outletId, storeId } = cart;
    return this.all.find((saves) => this.isOf(cart, saves)) ?? { outletId, storeId, sent: [] };
  }

  private change(cart: Cart, toChanges: (saves: Saves) => Partial<Saves>): void {
    const saves = this.find(cart);
    const others = this.all.filter((other) => !this.isOf(cart, other));
    this.all = [...others, { ...saves, ...toChanges(saves) }];
  }

  /** The cart of a page that has read none yet is nobody's. */
  private isOf({ outletId, storeId }: Cart, saves: Saves): boolean {
    return saves.outletId === outletId && (this.scope.holdsAllStores() || saves.storeId === storeId);
  }
}
