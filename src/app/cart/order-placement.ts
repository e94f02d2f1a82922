import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { catchError, defer, forkJoin, map, Observable, of, switchMap, tap, throwError } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { CreateOrderResponse, LineItem } from '#app/api/carts/types';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import { retryWithPauses } from '#app/core/store/operators';
import { StoreService } from '#app/core/store/store-service';
import { AlertService } from '#app/ui/alert/alert-service';
import { CartService } from './cart-service';
import { selectCheckoutCart } from './store/selectors';

/** An order that is found later than this is another one. */
const recently = 15 * 60_000;
const inspectedOrders = 10;

/** Sees to it that one order is placed once, also where the server has taken it and its answer was lost. */
@Service()
export class OrderPlacement {
  private readonly alertService = inject(AlertService);
  private readonly cartService = inject(CartService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly storeService = inject(StoreService);
  private readonly translateService = inject(TranslateService);

  /**
   * For `createOrder` and `createOrders`, with the lines that they order when these are not all. What fails or is
   * refused in the end can be tried again safely.
   */
  place(
    request: Observable<CreateOrderResponse>,
    lines?: readonly LineItem[],
  ): Observable<CreateOrderResponse> {
    return defer(() => {
      const items = lines ?? this.storeService.getSelector(selectCheckoutCart).items;
      const placing = request.pipe(
        switchMap((answer) =>
          // So the server answers a second try.
          answer.errorCodes?.includes('NoLineItems')
            ? this.findPlaced(items).pipe(map((placed) => placed ?? answer))
            : of(answer),
        ),
        catchError((error: unknown) =>
          this.findPlaced(items).pipe(switchMap((placed) => (placed ? of(placed) : throwError(() => error)))),
        ),
      );
      return this.cartService.afterPendingChanges(placing);
    });
  }

  /** An order takes its lines out of the cart. */
  private findPlaced(ordered: readonly LineItem[]): Observable<CreateOrderResponse | null> {
    const latest = this.kavApiOrdersService.getLatestOrders({ pageSize: inspectedOrders });
    return forkJoin([this.kavApiCartsService.getCart(), latest]).pipe(
      retryWithPauses(2, 1000),
      map(([{ items }, orders]) => {
        const isLeft = ordered.some(({ id }) => items.some((line) => line.id === id));
        const placed = isLeft ? [] : orders.filter((order) => isRecent(order) && holdsSome(order, ordered));
        const isWhole = ordered.every((line) => placed.some((order) => holdsSome(order, [line])));
        return placed[0] && isWhole ? { succeeded: true, order: placed[0], orders: placed } : null;
      }),
      catchError(() => of(null)),
      tap((placed) => placed && this.tell(placed.orders)),
    );
  }

  private tell(orders: readonly Order[]): void {
    const numbers = orders.map(({ number }) => number).join(', ');
    this.alertService.success(
      this.translateService.instant('cart.order-arrived', { numbers }) as string,
      true,
    );
  }
}

const isRecent = ({ createdDate }: Order): boolean =>
  Math.abs(Date.now() - Date.parse(createdDate)) < recently;

const holdsSome = ({ items }: Order, lines: readonly LineItem[]): boolean =>
  lines.some(({ productId }) => items.some((item) => item.productId === productId));
