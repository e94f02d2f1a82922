import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { defer, filter, mergeMap, Observable, of, switchMap, tap } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { Cart, LineItem } from '#app/api/carts/types';
import { settleAsDone } from '#app/api/lost-answer';
import { AnalyticService, ItemLocationService } from '#app/core/analytics/index';
import { isAppOnline } from '#app/core/settings/app-mode';
import { payload } from '#app/core/store/operators';
import { StoreService } from '#app/core/store/store-service';
import { CartService } from '../cart-service';
import { isSameCode } from '../coupon-code';
import { CartLinesService } from '../products-buffer/cart-lines-service';
import * as cart from './actions';
import { cartDeleteCoupon, cartSetCoupon, cartWithdrawCoupon } from './order-actions';
import { selectCart } from './selectors';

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
  private readonly storeService = inject(StoreService);

  readonly CartAddItems$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartItemsAdd),
      payload(),
      mergeMap((lines) =>
        this.cartService.changeCart(this.cartLines.add(lines), (answer) => [cart.cartFetched(answer)]),
      ),
    ),
  );

  readonly CartRemoveItem$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartItemRemove),
      filter(() => isAppOnline()),
      payload(),
      mergeMap((line) =>
        this.changeLines(
          this.kavApiCartsService.removeLineItem(line.id).pipe(tap(() => this.reportRemoval(line))),
        ),
      ),
    ),
  );

  readonly cartUpdateItem$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartUpdateItem),
      payload(),
      mergeMap((id) => this.changeLines(this.kavApiCartsService.updateLineItem(id))),
    ),
  );

  readonly cartUpdateItems$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartUpdateItems),
      payload(),
      mergeMap((ids) => this.changeLines(this.kavApiCartsService.updateLineItems(ids))),
    ),
  );

  readonly purchaseOrderRenamed$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartRenamePurchaseOrder),
      payload(),
      mergeMap(({ number, newNumber }) =>
        this.judge(defer(() => this.cartLines.renamePurchaseOrder(number, newNumber))),
      ),
    ),
  );

  readonly CartSelectItems$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartItemsSelect),
      // Without the network, lines are ticked in the basket of this device.
      filter(() => isAppOnline()),
      payload(),
      // Of two ticks in a row, the second one knows what has become of the first.
      mergeMap((change) => this.judge(defer(() => this.selectLines(change)))),
    ),
  );

  readonly cartSetCoupon$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartSetCoupon),
      payload(),
      switchMap((code) => this.judge(this.addCoupon(code))),
    ),
  );

  readonly cartRemoveCoupon$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartDeleteCoupon),
      switchMap(() =>
        this.judge(
          this.settled(this.kavApiCartsService.removeAllCoupons(), ({ coupons }) => !coupons.length),
        ),
      ),
    ),
  );

  readonly cartWithdrawCoupon$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartWithdrawCoupon),
      payload(),
      mergeMap(({ code, earlierCode }) =>
        this.judge(
          this.settled(this.kavApiCartsService.removeCoupon(code), (cart) => !holds(cart, code)).pipe(
            switchMap((cart) =>
              earlierCode && !holds(cart, earlierCode) ? this.addCoupon(earlierCode) : of(cart),
            ),
          ),
        ),
      ),
    ),
  );

  readonly cartClear$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartClearWithApiRequest),
      switchMap(() => this.changeLines(this.kavApiCartsService.removeAllLineItems())),
    ),
  );

  private addCoupon(code: string): Observable<Cart> {
    return this.settled(this.kavApiCartsService.addCoupon(code), (cart) => holds(cart, code));
  }

  /** A lost answer is no failure where the cart shows that the server has done it. */
  private settled(request: Observable<Cart>, isDone: (cart: Cart) => boolean): Observable<Cart> {
    return settleAsDone(request, this.cartLines.readCart(), isDone);
  }

  private reportRemoval(line: LineItem): void {
    this.itemLocationService.removeItemLocation(line.sku, removalPlace);
    this.analyticService.sendRemoveCartEventInfo(line, removalPlace);
  }

  /** The server takes the whole selection, whichever list of the cart was ticked. */
  private selectLines({ itemIds, isSelected }: ReturnType<typeof cart.cartItemsSelect>['payload']) {
    const selected = this.storeService
      .getSelector(selectCart)
      .items.filter((line) => (itemIds.includes(line.id) ? isSelected : line.isSelected || line.isGift));
    return this.kavApiCartsService.selectItems({ itemIds: selected.map(({ id }) => id) });
  }

  /** Leaves all quantities as they are. */
  private judge(request: Observable<Cart>): Observable<Action> {
    return this.cartService.changeCart(request, (answer) => [cart.cartFetched(answer)]);
  }

  private changeLines(request: Observable<Cart>): Observable<Action> {
    return this.cartService.changeCart(request, (answer) => [
      cart.cartFetched(answer),
      cart.cartRecommendedProducts(),
    ]);
  }
}

const holds = ({ coupons }: Cart, code: string): boolean =>
  coupons.some((coupon) => isSameCode(coupon.code, code));
