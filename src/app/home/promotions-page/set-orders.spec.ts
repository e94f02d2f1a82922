import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { BehaviorSubject } from 'rxjs';
import type { Promotion } from '#app/api/marketing/types';
import { cartClearWithApiRequest } from '#app/cart/index';
import { ProductService } from '#app/catalog/index';
import { StoreService } from '#app/core/store/store-service';
import { SetOrders } from './set-orders';

const promotion = (id: string, isConsignment = false) => ({ id, isConsignment }) as Promotion;

function start({ hasItems }: { hasItems: boolean }) {
  const cart$ = new BehaviorSubject({ items: hasItems ? [{}] : [] });
  const replaceItemsInCart = vi.fn();
  const dispatch = vi.fn();
  const lines = vi.fn((selector: unknown) => (selector as () => unknown)());
  TestBed.configureTestingModule({
    providers: [
      SetOrders,
      { provide: ProductService, useValue: { replaceItemsInCart } },
      { provide: Store, useValue: { dispatch, select: () => cart$ } },
      { provide: StoreService, useValue: { getSelector: lines } },
    ],
  });
  return { dispatch, cart$, lines, replaceItemsInCart, orders: TestBed.inject(SetOrders) };
}

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

it('sends the sets of two promotions together', () => {
  const { lines, orders, replaceItemsInCart } = start({ hasItems: false });
  lines.mockReturnValueOnce([{ productId: 'a', quantity: 2 }]);
  lines.mockReturnValueOnce([{ productId: 'b', quantity: 6 }]);
  orders.order(promotion('one'), 1);
  vi.advanceTimersByTime(300);
  orders.order(promotion('two'), 3);
  vi.advanceTimersByTime(499);
  expect(replaceItemsInCart).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(replaceItemsInCart.mock.calls).toEqual([
    [
      [
        { productId: 'a', quantity: 2 },
        { productId: 'b', quantity: 6 },
      ],
      false,
    ],
  ]);
});

it('asks before a consignment takes the place of the cart, and orders once the cart is empty', () => {
  const { cart$, dispatch, lines, orders, replaceItemsInCart } = start({ hasItems: true });
  lines.mockReturnValue(true);
  orders.order(promotion('one', true), 1);
  orders.answer(false);
  vi.advanceTimersByTime(1000);
  expect(dispatch).not.toHaveBeenCalled();

  orders.order(promotion('one', true), 1);
  orders.answer(true);
  vi.advanceTimersByTime(1000);
  expect(dispatch).toHaveBeenCalledWith(cartClearWithApiRequest());
  expect(replaceItemsInCart).not.toHaveBeenCalled();
  lines.mockReturnValue([{ productId: 'a', quantity: 2 }]);
  cart$.next({ items: [] });
  vi.advanceTimersByTime(500);
  expect(replaceItemsInCart).toHaveBeenCalledWith([{ productId: 'a', quantity: 2 }], true);
});

it('leaves a cart alone that could not be emptied', () => {
  const { cart$, lines, orders, replaceItemsInCart } = start({ hasItems: true });
  lines.mockReturnValue(true);
  orders.order(promotion('one', true), 1);
  orders.answer(true);
  cart$.next({ items: [{}] });
  cart$.next({ items: [] });
  vi.advanceTimersByTime(1000);
  expect(replaceItemsInCart).not.toHaveBeenCalled();
});
