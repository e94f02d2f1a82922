import { type HttpBackend, HttpErrorResponse, type HttpRequest, HttpResponse } from '@angular/common/http';
import { map, type Observable, timer } from 'rxjs';
import { type Order, OrderStatus } from '#app/api/orders/types';

const statuses = {
  customer: OrderStatus.Received,
  distributor: OrderStatus.SentToDistributor,
  'van sales man': OrderStatus.Confirmed,
};

/** Who changes the order. */
export type Editor = keyof typeof statuses;

export interface OrderLine {
  id?: string;
  productId: string;
  quantity: number;
}

/** Customers send products, and portals send lines. */
interface Sent {
  items: { productId?: string; lineItemId?: string; quantity: number }[];
  saveOrder?: boolean;
}

/** The server refuses more of a line. */
const mostInStock = 50;

/** Has one order. Its answers are late, and have the lines in other places, under each other's numbers. */
export class OrderServer implements HttpBackend {
  lines: readonly OrderLine[];
  /** Until whoever changes the order has seen to it. */
  hasRefused = false;
  /**
   * Some make one line of those with the same product. They refuse nothing and have no colleague: what either does to a
   * single line could not be told from that.
   */
  private readonly joinsLines: boolean;

  constructor(
    readonly editor: Editor,
    private readonly random: () => number,
  ) {
    const products = ['ale', 'ale', 'beer', 'cider'];
    this.lines = products.map((productId, place) => ({
      id: `line ${place}`,
      productId,
      quantity: this.someQuantity(),
    }));
    this.joinsLines = editor === 'customer' && random() < 0.3;
  }

  handle(request: HttpRequest<unknown>): Observable<HttpResponse<unknown>> {
    const answer = () => new HttpResponse({ body: this.answer(request as HttpRequest<Sent>) });
    return timer(this.random() * 3000).pipe(map(answer));
  }

  changeByColleague(): void {
    if (this.joinsLines) return;
    const place = Math.floor(this.random() * this.lines.length);
    const change = (line: OrderLine) => ({ ...line, quantity: this.someQuantity() });
    this.lines = this.lines.map((line, at) => (at === place ? change(line) : line));
  }

  /** What it makes of lines with the same product. */
  joined(lines: readonly OrderLine[]): readonly OrderLine[] {
    if (!this.joinsLines) return lines;
    const sums = new Map<string, number>();
    for (const { productId, quantity } of lines) sums.set(productId, (sums.get(productId) ?? 0) + quantity);
    return [...sums].map(([productId, quantity]) => ({ productId, quantity }));
  }

  /** As it goes over the network. */
  orderOf(lines = this.lines): Order {
    const items = lines.map((line) => ({
      ...line,
      sku: line.productId,
      deliveredQuantity: line.quantity,
    }));
    const tomorrow = new Date(Date.now() + 24 * 60 * 60_000).toISOString();
    const order = { id: 'o1', number: 'CO1', status: statuses[this.editor], hasPaymentProvider: true };
    return { ...order, createdDate: tomorrow, editEndDate: tomorrow, items } as unknown as Order;
  }

  private answer({ body, method, url }: HttpRequest<Sent>): unknown {
    if (method === 'GET') return url.includes('/orders/') ? this.orderOf() : [];
    const sent = (body?.items ?? []).map(({ lineItemId, productId = '', quantity }) => {
      const known = this.lines.find(({ id }) => id === lineItemId);
      return { productId, ...known, quantity };
    });
    const lines = this.joined(sent);
    if (!this.joinsLines && lines.some(({ quantity }) => quantity > mostInStock)) {
      this.hasRefused = true;
      throw new HttpErrorResponse({ status: 400 });
    }
    if (body?.saveOrder ?? !url.endsWith('/recalculate')) this.lines = lines;
    const moved = lines.map((line) => ({ line, place: this.random() })).sort((a, b) => a.place - b.place);
    return this.orderOf(moved.map(({ line }, place) => ({ ...line, id: `line ${place}` })));
  }

  private someQuantity = (): number => 1 + Math.floor(this.random() * 8);
}
