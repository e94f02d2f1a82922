import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, map, Observable, of, throwError } from 'rxjs';
import type { Product } from '#app/api/catalog/types';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import type { OrderLineChange } from '#app/api/distributor/types';
import { VanSalesManOrdersClient } from '#app/api/field-sales/client';
import { isRefused, isUnknown } from '#app/api/lost-answer';
import type { Order, OrderLineItem } from '#app/api/orders/types';
import { selectStoreSettings } from '#app/core/settings/selectors';
import type { EditedLine, OrderEditor } from '#app/order-details/index';
import { withHandedOver } from '#app/order-history/index';
import { OrderOutcome } from '../orders/order-outcome';
import { shownOrder } from '../orders/shown-order';

/** Which of a line's quantities is changed: what is ordered, or what the van sales man has handed over. */
type Counted = 'quantity' | 'deliveredQuantity';

export const asRequest = (lines: readonly EditedLine[]): OrderLineChange[] =>
  lines.map(({ id, isGift, quantity, sku = '' }) => ({ sku, quantity, lineItemId: id, isGift }));

abstract class PortalEditor implements OrderEditor {
  private readonly outcome = inject(OrderOutcome);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);
  protected abstract readonly counted: Counted;

  protected abstract ask(orderId: string, items: OrderLineChange[]): Observable<Order>;

  /** Of an order that its customer has taken back, the server says so once the changes are sent. */
  protected readonly isSentUnread: (error: unknown) => boolean = isUnknown;

  read(order: Order): Observable<Order> {
    return this.outcome
      .read(order.id)
      .pipe(catchError((error: unknown) => (this.isSentUnread(error) ? of(order) : throwError(() => error))));
  }

  lineOf({ id, isGift, productId, sku, [this.counted]: quantity = 0 }: OrderLineItem): EditedLine {
    return { id, productId, sku, isGift: Boolean(isGift), quantity };
  }

  withQuantity(row: OrderLineItem, quantity: number): OrderLineItem {
    return { ...row, [this.counted]: quantity };
  }

  packagesIn(_: OrderLineItem, quantity: number): number {
    return quantity;
  }

  /** A product joins the line that it has already, but for one that was given for free. */
  withProduct(lines: readonly EditedLine[], product: Product, packages: number): EditedLine[] {
    const { id, productId = id, sku } = product;
    const place = lines.findIndex((line) => line.sku === sku && !line.isGift);
    const found = lines[place];
    return found
      ? lines.with(place, { ...found, quantity: found.quantity + packages })
      : [...lines, { productId, sku, isGift: false, quantity: packages }];
  }

  recalculate({ id }: Order, lines: readonly EditedLine[]): Observable<Order> {
    return this.ask(id, asRequest(lines)).pipe(map((order) => shownOrder(order, this.settings())));
  }
}

@Service()
export class DistributorEditor extends PortalEditor {
  private readonly distributorsApi = inject(KavApiDistributorsService);
  protected readonly counted = 'quantity';
  readonly pause = 1000;

  protected ask(orderId: string, items: OrderLineChange[]): Observable<Order> {
    return this.distributorsApi.recalculateOrder({ orderId, body: { items } });
  }
}

@Service()
export class VanSalesEditor extends PortalEditor {
  private readonly vanSalesManOrdersClient = inject(VanSalesManOrdersClient);
  protected readonly counted = 'deliveredQuantity';
  /** Only distributors are sure to be shown a single order. Without that right, his own copy is the latest. */
  protected override readonly isSentUnread = isRefused;

  override read(order: Order): Observable<Order> {
    return super.read(order).pipe(map(withHandedOver));
  }

  override withQuantity(row: OrderLineItem, quantity: number): OrderLineItem {
    // It was invoiced for another quantity.
    return { ...super.withQuantity(row, quantity), invoiceExtendedPrice: undefined };
  }

  protected ask(orderId: string, items: OrderLineChange[]): Observable<Order> {
    return this.vanSalesManOrdersClient.recalculateOrder(orderId, items);
  }
}
