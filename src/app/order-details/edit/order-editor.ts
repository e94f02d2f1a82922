import type { Observable } from 'rxjs';
import type { Product } from '#app/api/catalog/types';
import type { Order, OrderLineItem } from '#app/api/orders/types';

/** A line as the server takes it, in the quantity that it counts. */
export interface EditedLine {
  /** None yet for a product that joins the order. */
  id?: string;
  productId: string;
  sku?: string;
  isGift: boolean;
  quantity: number;
}

/** Who changes an order. Customers, distributors and van sales men have requests and quantities of their own. */
export interface OrderEditor {
  /** So many milliseconds after the last press a quantity goes to the server. Without it each one goes at once. */
  readonly pause?: number;
  /** As the server has it by now. */
  read(order: Order): Observable<Order>;
  /** Of all that can be changed. */
  linesOf(order: Order): EditedLine[];
  withQuantity(row: OrderLineItem, quantity: number): OrderLineItem;
  withProduct(lines: readonly EditedLine[], product: Product, packages: number): EditedLine[];
  /** What the order would be with these lines. The server keeps nothing yet. */
  recalculate(order: Order, lines: readonly EditedLine[]): Observable<Order>;
}
