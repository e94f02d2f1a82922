import { Provider } from '@angular/core';
import { CART_VIEW, CartChecks, type CartViewName } from '../checks/cart-checks';
import { CheckoutRoad } from '../checks/checkout-road';
import { CartOrdering } from '../lines/cart-ordering';
import { CartViewState } from './cart-view';

/** What each view of the cart has for itself. */
export const provideCartView = (name: CartViewName): Provider[] => [
  { provide: CART_VIEW, useValue: name },
  CartChecks,
  CheckoutRoad,
  CartOrdering,
  CartViewState,
];
