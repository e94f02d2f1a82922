import { Service } from '@angular/core';
import { defer, finalize, type Observable, Subject, tap } from 'rxjs';
import type { Cart, CartLineUpdate } from '#app/api/carts/types';
import { isAnswer, mayStillArrive } from '#app/api/lost-answer';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';
import type { CartItemChange } from '../store/state';
import { asChanges, type LineComparison, quantityIn } from './cart-lines';

interface Save {
  lines: readonly Pick<CartLineUpdate, 'productId' | 'purchaseOrderNumber' | 'quantity' | 'storeId'>[];
  /** Since then nobody waits for its answer. */
  lostAt?: number;
  /** The cart has been answered since, so what it brings is old. */
  isOld?: boolean;
}

interface Saves {
  sent: Save[];
  /** The lines of the cart as the server last answered it. */
  known?: CartItemChange[];
}

/**
 * A save whose answer was lost may arrive after newer ones, and puts back the whole list of lines of its time. Kept
 * for as long as it may, so that a cart that has become an old one again is recognised, also after a reload.
 */
@Service()
export class LateSaves {
  private readonly losses = new Subject<void>();

  /** A save may arrive late from now on. */
  readonly lost = this.losses.asObservable();

  get areDue(): boolean {
    return this.saves.sent.length > 0;
  }

  private get saves(): Saves {
    const { sent, known } = readJson<Saves>(StorageKey.lateSaves) ?? { sent: [] };
    return { known, sent: sent.filter(({ lostAt }) => !lostAt || mayStillArrive(lostAt)) };
  }

  private set saves(saves: Saves) {
    if (saves.sent.length) localStorage.setItem(StorageKey.lateSaves, JSON.stringify(saves));
    else localStorage.removeItem(StorageKey.lateSaves);
  }

  watch(body: readonly CartLineUpdate[], save: Observable<Cart>): Observable<Cart> {
    return defer(() => {
      const lines = body.map(({ productId, purchaseOrderNumber, quantity, storeId }) => ({
        productId,
        purchaseOrderNumber,
        quantity,
        storeId,
      }));
      this.lose();
      const { known, sent } = this.saves;
      this.saves = { known, sent: [...sent, { lines }] };
      return save.pipe(
        tap({
          next: (answer) => {
            this.strikeOff();
            this.learn(answer);
          },
          error: (error) => isAnswer(error) && this.strikeOff(),
        }),
        finalize(() => this.lose()),
      );
    });
  }

  /**
   * Nobody waits any more for a save that has left. Whoever has his turn at the cart knows that of one that another
   * page has sent.
   */
  lose(): void {
    const { known, sent } = this.saves;
    if (sent.every(({ lostAt }) => lostAt)) return;
    this.saves = { known, sent: sent.map((save) => ({ lostAt: Date.now(), ...save })) };
    this.losses.next();
  }

  /** The server's cart, as it shall be. */
  learn({ items }: Cart): void {
    this.lose();
    const { sent } = this.saves;
    if (!sent.length) return;
    this.saves = { known: asChanges(items), sent: sent.map((save) => ({ ...save, isOld: true })) };
  }

  /** The cart is about to change in another way. */
  forget(): void {
    const { sent } = this.saves;
    if (sent.length) this.saves = { sent };
  }

  /** What the cart, which has just been read, held before a late save put old quantities in its place. */
  findUndone({ items }: Cart, isSameLine: LineComparison): CartItemChange[] {
    const { known, sent } = this.saves;
    if (!known) return [];
    const quantity = (lines: Parameters<typeof quantityIn>[0], line: CartLineUpdate) =>
      quantityIn(lines, line, isSameLine);
    const undoneBy = ({ lines }: Save) => {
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
    if (!late?.undone.length || !late.save.isOld) return [];
    this.saves = { known, sent: sent.filter((save) => save !== late.save) };
    return late.undone.map((line) => ({
      ...line,
      quantity: quantity(known, line),
      seen: [quantity(items, line)],
    }));
  }

  private strikeOff(): void {
    const { known, sent } = this.saves;
    this.saves = { known, sent: sent.filter(({ lostAt }) => lostAt) };
  }
}
