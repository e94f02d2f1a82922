import { computed, inject, Injectable, linkedSignal, OnDestroy, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { createSelector, Store } from '@ngrx/store';
import { filter } from 'rxjs';
import { DeliveryMethod } from '#app/api/orders/types';
import {
  cartPending,
  cartValidateShipmentMethod,
  isMassOrder,
  OrderSender,
  selectCart,
  selectCartHasPickUp,
  selectCartItems,
  selectCheckoutCart,
} from '#app/cart/index';
import { FeaturesService } from '#app/core/features/features-service';
import { selectCurrencyFormat, selectOnline } from '#app/core/settings/selectors';
import { firstTruthy } from '#app/core/store/operators';
import { depotChosen } from '#app/depots/index';
import { PaymentChoice } from '#app/payments/index';
import { AfterOrder } from '../placing/after-order';
import { CartNews } from '../placing/cart-news';
import { MassOrder } from '../placing/mass-order';
import { NewPrices } from '../placing/new-prices';
import { CheckoutOrder } from '../placing/checkout-order';
import { SoldOut } from '../placing/sold-out';
import { OrderRemarks } from '../remarks/order-remarks';

type Shown = ReturnType<typeof selectShown>;

const selectShown = createSelector({
  cart: selectCart,
  checkoutCart: selectCheckoutCart,
  lines: selectCartItems,
  currencyFormat: selectCurrencyFormat,
  isOnline: selectOnline,
  hasPickUp: selectCartHasPickUp,
});

/** Opens each visit of the checkout afresh, and says what it shows. */
@Injectable()
export class CheckoutState implements OnDestroy {
  private readonly features = inject(FeaturesService);
  private readonly massOrder = inject(MassOrder);
  private readonly orderSender = inject(OrderSender);
  private readonly checkoutOrder = inject(CheckoutOrder);
  private readonly paymentChoice = inject(PaymentChoice);
  private readonly remarks = inject(OrderRemarks);
  private readonly store = inject(Store);

  private readonly current = this.store.selectSignal(selectShown);
  /** An order of an earlier page or another tab has been found, and the page that thanks for it is on its way. */
  readonly isLeaving = signal(false);
  /** From the press on, what is being ordered: its lines leave the cart before the customer leaves the page. */
  readonly shown = linkedSignal<Shown & { isOrdered: boolean }, Shown>({
    source: () => ({
      ...this.current(),
      isOrdered: this.orderSender.isPressed() || this.isLeaving() || this.massOrder.placed().length > 0,
    }),
    computation: ({ isOrdered, ...current }, before) => (isOrdered && before ? before.value : current),
  }).asReadonly();
  readonly splitsBySupplier = this.features.SplitOrdersBySuppliersWhenCheckout;

  /** Split by supplier, the order takes the chosen lines only. */
  readonly lines = computed(() =>
    this.splitsBySupplier ? this.shown().lines.filter(({ isSelected }) => isSelected) : this.shown().lines,
  );
  readonly goods = computed(() => this.lines().filter(({ isReturnableEmpty }) => !isReturnableEmpty));
  readonly empties = computed(() => this.lines().filter(({ isReturnableEmpty }) => isReturnableEmpty));
  readonly totals = computed(() => (this.splitsBySupplier ? this.shown().checkoutCart : this.shown().cart));
  /** Pilots of the card payment see no lines here, and pay on the same page. */
  readonly isOnePage = computed(() => this.paymentChoice.isPilot() && this.paymentChoice.isOffered());
  readonly isMassOrder = computed(() => isMassOrder(this.shown().lines));
  readonly offersPickUp = computed(() => this.features.EnableCustomerPickup && this.shown().hasPickUp);
  /** What there is to say about a delivery depends on the choice between it and pick-up. */
  readonly showsDelivery = computed(
    () => !this.offersPickUp() || Boolean(this.remarks.shown().shipmentMethodCode),
  );
  readonly isPickUp = computed(
    () => this.offersPickUp() && this.remarks.shown().shipmentMethodCode === DeliveryMethod.CustomerPickUp,
  );
  /** Drinks with and without alcohol can go apart. */
  readonly canSeparate = computed(
    () =>
      this.features.SplitAlcoholicAndNonAlcoholicProductsWhenCreatingOrder &&
      this.goods().some(({ isAlcoholic }) => isAlcoholic) &&
      this.goods().some(({ isAlcoholic }) => !isAlcoholic),
  );

  constructor() {
    const afterOrder = inject(AfterOrder);
    this.massOrder.forget();
    this.checkoutOrder.isSeparateOrder.set(this.features.SplitOrderByMaximumWeightOnCheckout);
    toObservable(this.orderSender.found)
      .pipe(firstTruthy(), takeUntilDestroyed())
      .subscribe((orders) => {
        this.isLeaving.set(true);
        void afterOrder.resume(orders);
      });
    const router = inject(Router);
    // Another tab orders from another depot now, whose cart is another purchase.
    inject(Actions)
      .pipe(
        ofType(depotChosen),
        filter(({ hasOtherCart }) => hasOtherCart && !this.orderSender.isUnderWay()),
        takeUntilDestroyed(),
      )
      .subscribe(() => void router.navigateByUrl('/cart'));
    inject(SoldOut);
    inject(CartNews);
    inject(NewPrices);
  }

  ngOnDestroy(): void {
    this.store.dispatch(cartValidateShipmentMethod(false));
    // The orders have taken their lines out of the server's cart, and left the others.
    if (this.massOrder.placed().length) this.store.dispatch(cartPending());
  }
}
