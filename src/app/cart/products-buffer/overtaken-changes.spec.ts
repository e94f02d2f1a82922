import { provideEffects } from '@ngrx/effects';
import type { CartLineUpdate } from '#app/api/carts/types';
import { settingsFetched } from '#app/core/settings/actions';
import { cartOf, cartPath, type Quantities, quantitiesOf } from '../../../testing/changing-cart';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { read, startStore } from '../../../testing/store-test-bed';
import { cartFetched, cartInProgress } from '../store/actions';
import { ProductsBufferEffects } from '../store/buffer-effects';
import { selectCart } from '../store/selectors';

it.each<[string, Quantities, string | undefined]>([
  ['leaves what others have made of a line since, and says so', { a: 96, b: 6 }, 'cart.changed-elsewhere'],
  ['leaves it out where others have removed it', { b: 6 }, 'cart.changed-elsewhere'],
  ['has nothing to say where others want the same', { a: 48, b: 6 }, undefined],
])('a change %s', (_, current, message) => {
  vi.useFakeTimers();
  const { store, http } = startStore(provideEffects(ProductsBufferEffects));
  store.dispatch(settingsFetched(settingsWith()));
  store.dispatch(cartFetched(cartOf({ a: 24, b: 6 })));
  const change = (changed: Quantities) => {
    for (const [productId, quantity] of Object.entries(changed))
      store.dispatch(cartInProgress({ productId, quantity }));
    vi.advanceTimersByTime(500);
  };
  const expectSaved = (before: Quantities, after: Quantities) => {
    http.expectOne(cartPath).flush(cartOf(before));
    const save = http.expectOne({ method: 'PUT', url: `${cartPath}/items` });
    expect(quantitiesOf(save.request.body as CartLineUpdate[])).toEqual(after);
    save.flush(cartOf(after));
    vi.advanceTimersByTime(100);
  };

  change({ a: 48, c: 12 });
  expectSaved(current, { ...current, c: 12 });
  expect(quantitiesOf(read(selectCart).items)).toEqual({ ...current, c: 12 });
  expect(shownAlert()?.key).toBe(message);
  // The next press counts from there.
  change({ a: 120 });
  expectSaved({ ...current, c: 12 }, { ...current, a: 120, c: 12 });
  vi.useRealTimers();
});
