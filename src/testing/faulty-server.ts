import { HttpBackend, HttpErrorResponse, HttpRequest, HttpResponse } from '@angular/common/http';
import { defer, delay, Observable, of, throwError } from 'rxjs';
import { answerApi } from '../../sandbox/api';
import type { StoredCart } from '../../sandbox/cart/contents';
import { Refusal } from '../../sandbox/routes';
import type { Received } from '../../sandbox/server';
import { seed } from '../../sandbox/state';
import { finishLater } from './late-work';
import { toReceived } from './received';

/**
 * A server that outlasts its gateway gets the request, and has done it only a `lag` later. One that stumbles has done
 * it, or a part, and says that it has failed.
 */
export type Fate =
  'refused' | 'forbidden' | 'unreachable' | 'answer lost' | 'outlasts its gateway' | 'stumbles';

/** The stand-in backend, which fails where a test says so. */
export class FaultyServer implements HttpBackend {
  readonly state = seed({ firstLanguage: 'en-US' });
  readonly fates = new Map<string, Fate>();
  lag = 0;
  /** In milliseconds, for each answer. */
  pause = 10;
  /** What happens between the look at the cart and its order or change. */
  beforeChange?: () => void;

  constructor() {
    this.state.accessTokens = { token: 'customer' };
  }

  handle(request: HttpRequest<unknown>): Observable<HttpResponse<unknown>> {
    return defer(() => {
      const received = toReceived(request);
      const fate = this.fates.get(`${request.method} ${received.path.replace('/storefrontapi/kav/', '')}`);
      if (fate === 'refused') return throwError(() => new HttpErrorResponse({ status: 503 }));
      if (fate === 'forbidden') return throwError(() => new HttpErrorResponse({ status: 403 }));
      if (fate === 'unreachable') return throwError(() => new HttpErrorResponse({ status: 0 }));
      if (request.method !== 'GET') this.beforeChange?.();
      if (fate === 'outlasts its gateway') {
        finishLater(this.state, received, this.lag);
        return throwError(() => new HttpErrorResponse({ status: 504 }));
      }
      const [status, body] = this.answer(received);
      if (fate) return throwError(() => new HttpErrorResponse({ status: fate === 'stumbles' ? 500 : 0 }));
      return status === 200
        ? of(new HttpResponse({ body }))
        : throwError(() => new HttpErrorResponse({ status, error: body }));
    }).pipe(delay(this.pause));
  }

  private answer(received: Received): [number, unknown] {
    try {
      return [200, structuredClone(answerApi(this.state, received, () => undefined))];
    } catch (error) {
      if (error instanceof Refusal) return [error.status, error.body];
      throw error;
    }
  }

  /** The customer's, at his first outlet. */
  get cart(): StoredCart {
    return (this.state.carts['out-1/store-1'] ??= { id: 'cart', lines: [] });
  }

  get lines(): Record<string, number> {
    return Object.fromEntries(this.cart.lines.map(({ productId, quantity }) => [productId, quantity]));
  }

  get placed(): number {
    return this.state.placedOrders - 1100;
  }

  /** What a colleague does on another device. */
  set(productId: string, quantity: number): void {
    const { lines } = this.cart;
    const line = lines.find((other) => other.productId === productId);
    if (line) line.quantity = quantity;
    else {
      const added = {
        id: `new-${productId}`,
        productId,
        quantity,
        storeId: 'store-1',
        purchaseOrderNumber: '',
      };
      lines.push({
        ...added,
        isSelected: true,
        seenPrice: this.state.products[productId]?.salePrice ?? 0,
      });
    }
  }
}
