import type { Observable } from 'rxjs';
import type { Product } from '#app/api/catalog/types';
import type { Order, OrderLineItem } from '#app/api/orders/types';

/** A line as the server takes it, in the quantity that it counts. */
export interface EditedLine {
  /** A product that joins the order has none yet. */
  id?: string;
  productId: string;
  sku?: string;
  isGift: boolean;
  quantity: number;
}

/** Who changes an order. Customers, distributors and van sales men have requests and quantities of their own. */
export interface OrderEditor {
  /** Milliseconds between the last press and the request with the new quantity. Without a pause each press is sent. */
  readonly pause?: number;
  /** The order as the server has it by now. */
  read(order: Order): Observable<Order>;
  /** Null for what its user can't change. */
  lineOf(row: OrderLineItem): EditedLine | null;
  withQuantity(row: OrderLineItem, quantity: number): OrderLineItem;
  /** A line's quantity as screens count it. */
  packagesIn(row: OrderLineItem, quantity: number): number;
  withProduct(lines: readonly EditedLine[], product: Product, packages: number): EditedLine[];
  /** What the order would be with these lines. The server keeps nothing yet. */
  recalculate(order: Order, lines: readonly EditedLine[]): Observable<Order>;
}

/** The lines that can be changed. */
export const linesOf = ({ items }: Order, editor: Pick<OrderEditor, 'lineOf'>): EditedLine[] =>
  items.flatMap((row) => editor.lineOf(row) ?? []);
