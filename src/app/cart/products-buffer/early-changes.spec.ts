import type { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import type { Store } from '@ngrx/store';
import type { Cart, CartLineUpdate, LineItem } from '#app/api/carts/types';
import type { ProductRecord } from '#app/api/catalog/types';
import { settingsFetched } from '#app/core/settings/actions';
import { cartPath, type Quantities, quantitiesOf } from '../../../testing/changing-cart';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { read, startStore } from '../../../testing/store-test-bed';
import { CartService } from '../cart-service';
import { cartFetched, cartInProgress } from '../store/actions';
import { ProductsBufferEffects } from '../store/buffer-effects';
import { selectCart } from '../store/selectors';
import type { CartItemChange } from '../store/state';

/** Crates of 20, for each of which an empty comes back. */
const crate = { sku: 'crate', packageSize: 20, returnableEmptySku: 'E' };
const products: Record<string, Partial<LineItem>> = { lager: crate, stout: { ...crate, sku: 'other' } };
const cartOf = (quantities: Quantities) =>
  ({
    id: 'cart-1',
    items: Object.entries(quantities).map(
      ([productId, quantity]) => ({ productId, quantity, ...products[productId] }) as LineItem,
    ),
  }) as Cart;

/** The quantity that the field shows, whose buttons go one up or down from it. */
const step = (quantity: number, productId = 'a'): CartItemChange => ({ productId, quantity });
const typed = (quantity: number, productId = 'a'): CartItemChange => ({ productId, quantity, isTyped: true });
const withEmpties = (change: CartItemChange, empties: number): CartItemChange[] => [
  { ...change, packageSize: 20, product: crate as unknown as ProductRecord },
  {
    productId: 'empty',
    quantity: empties,
    comesWithPackages: true,
    packageSize: 1,
    product: { sku: 'E', packageSize: 1 } as ProductRecord,
  },
];

describe('changes made before the cart is known', () => {
  let store: Store;
  let http: HttpTestingController;

  function openPage(): void {
    vi.clearAllTimers();
    TestBed.resetTestingModule();
    ({ store, http } = startStore(provideEffects(ProductsBufferEffects)));
    store.dispatch(settingsFetched(settingsWith()));
  }
  const change = (...changes: CartItemChange[]) => {
    for (const made of changes) store.dispatch(cartInProgress(made));
  };
  /** What is sent to a server that holds these lines by then. */
  function saved(current: Quantities): Quantities {
    vi.advanceTimersByTime(500);
    for (const reading of http.match(cartPath)) reading.flush(cartOf(current));
    const save = http.expectOne({ method: 'PUT', url: `${cartPath}/items` });
    const lines = quantitiesOf(save.request.body as CartLineUpdate[]);
    save.flush(cartOf(lines));
    vi.advanceTimersByTime(100);
    return lines;
  }

  beforeEach(() => {
    vi.useFakeTimers();
    openPage();
  });
  afterEach(() => void vi.useRealTimers());

  it.each<[string, CartItemChange[], Quantities, Quantities]>([
    ['come on top of what it holds, made by steps', [step(1), step(2)], { a: 24, b: 6 }, { a: 26, b: 6 }],
    ['stand as they were typed', [typed(5)], { a: 24, b: 6 }, { a: 5, b: 6 }],
    ['go on from a typed number', [typed(5), step(6)], { a: 24 }, { a: 6 }],
    ['end with the number typed last', [step(1), step(2), typed(5)], { a: 24 }, { a: 5 }],
    ['remove what was typed away', [step(1), typed(0)], { a: 24, b: 6 }, { b: 6 }],
    [
      'each count for their product',
      [typed(5), step(1, 'b'), typed(7, 'c')],
      { a: 24, b: 6 },
      { a: 5, b: 7, c: 7 },
    ],
    [
      'bring the empties of all packages, with a typed number',
      withEmpties(typed(100, 'lager'), 5),
      { lager: 60, stout: 40, empty: 5 },
      { lager: 100, stout: 40, empty: 7 },
    ],
    [
      'bring the empties of all packages, with a step',
      withEmpties(step(20, 'lager'), 1),
      { lager: 60, stout: 40, empty: 5 },
      { lager: 80, stout: 40, empty: 6 },
    ],
  ])('%s, also after a reload', (_, changes, current, after) => {
    change(...changes);
    expect(saved(current)).toEqual(after);
    expect(quantitiesOf(read(selectCart).items)).toEqual(after);
    expect(shownAlert()).toBeNull();

    localStorage.clear();
    openPage();
    const [first, ...others] = changes;
    change(...(first ? [first] : []));
    openPage();
    TestBed.inject(CartService).manageProductsBuffer();
    change(...others);
    expect(saved(current)).toEqual(after);
  });

  it('shows them with the cart that a screen has read, and leaves what a colleague then makes of a step', () => {
    change(typed(5), step(1, 'b'));
    store.dispatch(cartFetched(cartOf({ a: 24, b: 6 })));
    expect(quantitiesOf(read(selectCart).items)).toEqual({ a: 5, b: 7 });
    change(step(8, 'b'));
    expect(saved({ a: 30, b: 12 })).toEqual({ a: 5, b: 12 });
    expect(shownAlert()?.key).toBe('cart.changed-elsewhere');
  });

  it('come on top of what another tab has changed meanwhile', () => {
    const pending = [{ productId: 'a', quantity: 25, seen: [24] }];
    localStorage.setItem('products_buffer', JSON.stringify({ pending }));
    change(step(1));
    expect(saved({ a: 24 })).toEqual({ a: 26 });
  });
});
