import { computed, inject, Injectable, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import type { OrderEdit as EditRequest } from '#app/api/orders/requests';
import type { Order, OrderLineItem } from '#app/api/orders/types';
import { FeaturesService } from '#app/core/features/features-service';
import { asScreensCount } from '#app/core/quantity/lines-in-packages';
import { OrderService, updateOrder } from '#app/order-history/index';
import { AlertService } from '#app/ui/alert/alert-service';
import { tellFailure } from '#app/ui/alert/tell-failure';

type Item = EditRequest['items'][number];

interface Change extends Item {
  /** For a product that joins the order. */
  packageSize?: number;
}

/**
 * Changes an order while its distributor still lets customers do so. The server answers each change with what it
 * would make of the order, and keeps nothing before the customer saves. Quantities are as the server counts them.
 */
@Injectable()
export class OrderEdit {
  private readonly alertService = inject(AlertService);
  private readonly countsPackages = inject(FeaturesService).UsePackagesWithCartsAndOrders;
  private readonly orderService = inject(OrderService);
  private readonly store = inject(Store);

  private readonly before = signal<Order | null>(null);
  private readonly answered = signal<Order | null>(null);
  /** Wait to be sent, or for their answer. */
  private readonly changes = signal<readonly Change[]>([]);
  private readonly saving = signal(false);
  private sending = Promise.resolve();

  readonly isSaving = this.saving.asReadonly();
  readonly isOn = computed(() => this.before() !== null);
  readonly hasChanges = computed(() => {
    const [before, answered] = [this.before(), this.answered()];
    if (!before || !answered) return false;
    return this.changes().length > 0 || !isSame(itemsOf(before), itemsOf(answered));
  });
  /** Only what the customer has seen the price of. */
  readonly canSave = computed(() => this.hasChanges() && !this.changes().length && !this.saving());
  /** As the customer wants it, also before the server has answered; null while nobody edits. */
  readonly order = computed<Order | null>(() => {
    const order = this.answered();
    return order && { ...order, items: order.items.flatMap((line) => this.wanted(line)) };
  });

  start(order: Order): void {
    this.before.set(order);
    this.answered.set(order);
    this.changes.set([]);
  }

  /** The order as it is now, for a start; null when it cannot be read. */
  async renew({ number }: Order): Promise<Order | null> {
    try {
      const order = await firstValueFrom(
        this.orderService.getOrderNow(number).pipe(tellFailure(this.alertService)),
      );
      this.store.dispatch(updateOrder(order));
      return order;
    } catch {
      return null;
    }
  }

  /** Leaves the order as it was. */
  end(): void {
    this.before.set(null);
    this.answered.set(null);
    this.changes.set([]);
  }

  /** With a quantity of 0 the product leaves the order. */
  changeLine(productId: string, quantity: number): void {
    this.change({ productId, quantity });
  }

  addProduct(productId: string, quantity: number, packageSize: number): void {
    this.change({ productId, quantity, packageSize });
  }

  /** Tells whether the server has kept the changes, also those that were still on their way. */
  async save(): Promise<boolean> {
    if (this.saving()) return false;
    this.saving.set(true);
    try {
      await this.sending;
      const order = this.answered();
      if (!order || !this.hasChanges()) return false;
      const saved = await this.ask(order, itemsOf(order), true);
      this.store.dispatch(updateOrder(saved));
      this.end();
      return true;
    } catch {
      return false;
    } finally {
      this.saving.set(false);
    }
  }

  private change(change: Change): void {
    const order = this.order();
    if (!order || isSame(withChange(itemsOf(order), change), itemsOf(order))) return;
    const isIdle = !this.changes().length;
    this.changes.update((changes) => [...changes, change]);
    if (isIdle) this.sending = this.send();
  }

  /** One request after another, so that none is made without the changes before it. */
  private async send(): Promise<void> {
    const session = this.before();
    const isOver = () => this.before() !== session;
    while (!isOver() && this.changes().length) {
      const [order, sent] = [this.answered(), this.changes()];
      if (!order) return;
      const answer = await this.ask(order, sent.reduce(withChange, itemsOf(order)), false).catch(() => null);
      if (isOver()) return;
      if (answer) this.answered.set(withKnownIds(answer, order));
      this.changes.update((changes) => changes.slice(sent.length));
    }
  }

  private ask(order: Order, items: Item[], saveOrder: boolean): Promise<Order> {
    return firstValueFrom(
      this.orderService.editOrder(order, { saveOrder, items }).pipe(tellFailure(this.alertService)),
    );
  }

  private wanted(line: OrderLineItem): OrderLineItem[] {
    const change = this.changes().findLast(
      ({ packageSize, productId }) => packageSize === undefined && productId === line.productId,
    );
    if (!change || line.isGift) return [line];
    const { quantity: storedQuantity } = change;
    if (!storedQuantity) return [];
    const quantity = asScreensCount(storedQuantity, line.packageSize, this.countsPackages);
    // Until the server has priced it, the line costs its share.
    const extendedPrice = line.quantity && ((line.extendedPrice ?? 0) / line.quantity) * quantity;
    return [{ ...line, storedQuantity, quantity, extendedPrice }];
  }
}

const itemsOf = ({ items }: Order): Item[] =>
  items
    .filter(({ isGift }) => !isGift)
    .map(({ productId, quantity, storedQuantity = quantity }) => ({ productId, quantity: storedQuantity }));

const isSame = (one: readonly Item[], other: readonly Item[]): boolean =>
  JSON.stringify(one) === JSON.stringify(other);

function withChange(items: Item[], { packageSize, productId, quantity }: Change): Item[] {
  // What is less than a package gives way to the packages that join. An order may hold a product in two lines.
  const place = items.findIndex(
    (item) =>
      item.productId === productId &&
      (packageSize === undefined ? item.quantity !== quantity : item.quantity < packageSize),
  );
  const item = { productId, quantity };
  if (packageSize !== undefined && place < 0) return [...items, item];
  if (place < 0) return items;
  return quantity ? items.with(place, item) : items.toSpliced(place, 1);
}

/** The server numbers the lines anew each time. Rows that stay themselves keep the cursor. */
function withKnownIds(order: Order, before: Order): Order {
  const ids = new Map(before.items.map((line) => [keyOf(line), line.id]));
  const items = order.items.map((line) => {
    const id = ids.get(keyOf(line)) ?? line.id;
    ids.delete(keyOf(line));
    return { ...line, id };
  });
  return { ...order, items };
}

const keyOf = ({ isGift, productId }: OrderLineItem): string => `${Boolean(isGift)}/${productId}`;
