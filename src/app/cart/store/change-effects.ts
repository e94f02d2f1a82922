import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { type Action, type ActionCreator, Store } from '@ngrx/store';
import { defer, EMPTY, mergeMap, Observable, of, switchMap, tap } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { Cart, LineItem } from '#app/api/carts/types';
import { settleAsDone } from '#app/api/lost-answer';
import { AnalyticService, ItemLocationService } from '#app/core/analytics/index';
import { isAppOnline } from '#app/core/settings/app-mode';
import { CartService } from '../cart-service';
import { holdsCoupon } from '../coupon-code';
import { CartLinesService } from '../products-buffer/cart-lines-service';
import * as cart from './actions';
import { cartDeleteCoupon, cartSetCoupon, cartWithdrawCoupon } from './order-actions';
import { selectCart } from './selectors';
import type { LineTicks } from './state';

const removalPlace = 'cart sidebar';

/** Changes of the cart beside those of quantities. Of two lines added in a row, both count. */
@Service()
export class CartChangeEffects {
  private readonly actions$ = inject(Actions);
  private readonly analyticService = inject(AnalyticService);
  private readonly cartLines = inject(CartLinesService);
  private readonly cartService = inject(CartService);
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly shownCart = inject(Store).selectSignal(selectCart);

  readonly CartAddItems$ = this.change(cart.cartItemsAdd, ({ payload: lines }) =>
    this.cartLines.add({ lines }),
  );

  readonly CartRemoveItem$ = this.change(
    cart.cartItemRemove,
    ({ payload: line }) =>
      isAppOnline() &&
      this.kavApiCartsService.removeLineItem(line.id).pipe(tap(() => this.reportRemoval(line))),
    cart.cartRecommendedProducts(),
  );

  readonly cartUpdateItem$ = this.change(
    cart.cartUpdateItem,
    ({ payload: id }) => this.kavApiCartsService.updateLineItem(id),
    cart.cartRecommendedProducts(),
  );

  readonly cartUpdateItems$ = this.change(
    cart.cartUpdateItems,
    ({ payload: ids }) => this.kavApiCartsService.updateLineItems(ids),
    cart.cartRecommendedProducts(),
  );

  readonly purchaseOrderRenamed$ = this.change(
    cart.cartRenamePurchaseOrder,
    ({ payload: { number, newNumber } }) =>
      defer(() => this.cartLines.renamePurchaseOrder(number, newNumber)),
  );

  /** Without the network, lines are ticked in the cart of this device. */
  readonly CartSelectItems$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartItemsSelect),
      mergeMap(({ payload: ticks }) => {
        const ended = cart.cartItemsSelected(ticks);
        if (!isAppOnline()) return [ended];
        // Of two ticks in a row, the second one knows what has become of the first.
        const selecting = defer(() => this.selectLines(ticks));
        return this.show(selecting).pipe(mergeMap((next) => [next, ended]));
      }),
    ),
  );

  readonly cartWithdrawCoupon$ = this.change(cartWithdrawCoupon, ({ payload: { code, earlierCode } }) =>
    this.settled(this.kavApiCartsService.removeCoupon(code), (now) => !holdsCoupon(now, code)).pipe(
      switchMap((now) =>
        earlierCode && !holdsCoupon(now, earlierCode) ? this.cartLines.addCoupon(earlierCode) : of(now),
      ),
    ),
  );

  readonly cartClear$ = this.change(
    cart.cartClearWithApiRequest,
    () => this.cartService.replaceBy({ lines: [] }),
    cart.cartRecommendedProducts(),
  );

  readonly cartSetCoupon$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartSetCoupon),
      switchMap(({ payload: code }) => this.show(this.cartLines.addCoupon(code))),
    ),
  );

  readonly cartRemoveCoupon$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartDeleteCoupon),
      switchMap(() =>
        this.show(this.settled(this.kavApiCartsService.removeAllCoupons(), ({ coupons }) => !coupons.length)),
      ),
    ),
  );

  /** A lost answer is no failure where the cart shows that the server has done it. */
  private settled(request: Observable<Cart>, isDone: (cart: Cart) => boolean): Observable<Cart> {
    return settleAsDone(request, this.cartLines.readCart(), isDone);
  }

  private reportRemoval(line: LineItem): void {
    this.itemLocationService.removeItemLocation(line.sku, removalPlace);
    this.analyticService.sendRemoveCartEventInfo(line, removalPlace);
  }

  /** The server takes the whole selection, whichever list of the cart was ticked. */
  private selectLines({ itemIds, isSelected }: LineTicks): Observable<Cart> {
    const selected = this.shownCart().items.filter((line) =>
      itemIds.includes(line.id) ? isSelected : line.isSelected || line.isGift,
    );
    return this.kavApiCartsService.selectItems({ itemIds: selected.map(({ id }) => id) });
  }

  /** An effect that asks the server for a change. Of two in a row, both count. */
  private change<Creator extends ActionCreator>(
    creator: Creator,
    toRequest: (action: ReturnType<Creator>) => Observable<Cart> | false,
    ...next: Action[]
  ) {
    return createEffect(() =>
      this.actions$.pipe(
        ofType(creator),
        mergeMap((action) => {
          const request = toRequest(action);
          return request ? this.show(request, ...next) : EMPTY;
        }),
      ),
    );
  }

  private show(request: Observable<Cart>, ...next: Action[]): Observable<Action> {
    return this.cartService.changeCart(request, (answer) => [cart.cartFetched(answer), ...next]);
  }
}
