/*
 * Checks what happens to a change when somebody else has altered the same line on the server since
 * the customer last saw it. The buffer compares the line as the customer saw it with the cart it
 * reads before a save. If the two differ, the other person's quantity stays, the remaining changes
 * are saved, and a message follows once the slice has the new cart. The first tests go through the
 * store alone, the later ones open a cart page and look at when the message appears and what ends
 * it.
 */
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { CartLineUpdate } from '#app/api/carts/types';
import { authUserLogout } from '#app/core/auth-state/actions';
import { settingsFetched } from '#app/core/settings/actions';
import {
  cartOf,
  cartPath,
  change,
  expectBatch,
  openCartPage,
  type Quantities,
  quantitiesOf,
  shownCart,
  wait,
} from '../../../testing/changing-cart';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { read, startStore } from '../../../testing/store-test-bed';
import { cartFetched, cartInProgress } from '../store/actions';
import { ProductsBufferEffects } from '../store/buffer-effects';
import { selectCart } from '../store/selectors';

// The customer saw 24 and wants 48. Where others have made 96 of it or removed the line, their
// version stays and the message comes. Where they have made 48 too, nothing was lost and nothing
// is said.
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
    // The save is preceded by a read, and this is where the cart altered by others comes in.
    http.expectOne(cartPath).flush(cartOf(before));
    const save = http.expectOne({ method: 'PUT', url: `${cartPath}/items` });
    expect(quantitiesOf(save.request.body as CartLineUpdate[])).toEqual(after);
    save.flush(cartOf(after));
    vi.advanceTimersByTime(100);
  };

  change({ a: 48, c: 12 });
  // c does not conflict and is saved in each case, so one overtaken line does not hold up the
  // rest.
  expectSaved(current, { ...current, c: 12 });
  expect(quantitiesOf(read(selectCart).items)).toEqual({ ...current, c: 12 });
  expect(shownAlert()?.key).toBe(message);
  // The next press counts from there.
  change({ a: 120 });
  // The slice now shows the others' version, so 120 is a choice made in full view of it. It
  // replaces 96, or brings the line back where it was removed.
  expectSaved({ ...current, c: 12 }, { ...current, a: 120, c: 12 });
  vi.useRealTimers();
});

describe('what others have made of a line', () => {
  const colleagues = { a: 96, b: 6 };
  beforeEach(() => {
    vi.useFakeTimers();
    // The store is named so that a later test can answer with the cart of a different one.
    openCartPage().store.dispatch(cartFetched(cartOf({ a: 24, b: 6 }, { storeId: 's-1' })));
    change('a', 48);
    change('c', 12);
    wait(500);
  });
  afterEach(() => void vi.useRealTimers());

  it('is told once the cart shows it, after all presses that wait', () => {
    // The second argument is the server's cart at the time of the read. Here a has become 96, so
    // 48 is held back and c alone is added.
    const first = expectBatch({ ...colleagues, c: 12 }, colleagues);
    change('d', 1);
    wait(100);
    expect(shownAlert()).toBeNull();
    first.flush(cartOf({ ...colleagues, c: 12 }));
    wait(100);
    const second = expectBatch({ ...colleagues, c: 12, d: 1 }, { ...colleagues, c: 12 });
    wait(100);
    // The answer to the first batch did not reach the slice, because d was waiting. The screen
    // still shows 24, and a message now would speak of something the customer cannot see.
    expect([shownCart()['a'], shownAlert()]).toEqual([24, null]);
    second.flush(cartOf({ ...colleagues, c: 12, d: 1 }));
    wait(100);
    expect([shownCart()['a'], shownAlert()?.key]).toEqual([96, 'cart.changed-elsewhere']);
  });

  it('is told though the save beside it has failed at first', () => {
    expectBatch({ ...colleagues, c: 12 }, colleagues).error(new ProgressEvent('error'));
    // The first retry comes after 1000 ms. The overtaken line is no longer among the unsent
    // changes, but it is remembered across the failure until a cart is published.
    wait(1100);
    expect(shownAlert()).toBeNull();
    expectBatch({ ...colleagues, c: 12 }, colleagues).flush(cartOf({ ...colleagues, c: 12 }));
    wait(100);
    expect(shownAlert()?.key).toBe('cart.changed-elsewhere');
  });

  it('is nothing to the cart of another depot', () => {
    // The answer belongs to s-2 while the change was made for s-1, so the remembered line is
    // discarded without a word.
    expectBatch({ ...colleagues, c: 12 }, colleagues).flush(cartOf({ c: 12 }, { storeId: 's-2' }));
    wait(100);
    expect([shownCart(), shownAlert()]).toEqual([{ c: 12 }, null]);
  });

  it('is over once the customer has changed what he has seen of it', () => {
    expectBatch({ ...colleagues, c: 12 }, colleagues).error(new ProgressEvent('error'));
    TestBed.inject(Store).dispatch(cartFetched(cartOf(colleagues)));
    // A new change of the line takes it off the remembered ones. It also starts the half-second
    // pause afresh in place of the retry.
    change('a', 120);
    wait(500);
    const all = { a: 120, b: 6, c: 12 };
    // 120 replaces 96 because the customer had seen 96 when he chose it.
    expectBatch(all, colleagues).flush(cartOf(all));
    wait(100);
    expect([shownCart()['a'], shownAlert()]).toEqual([120, null]);
  });

  it('is nothing to whoever signs in next', () => {
    // Left without an answer on purpose: the overtaken line is still remembered when the user
    // signs out, and signing out has to clear it.
    expectBatch({ ...colleagues, c: 12 }, colleagues);
    localStorage.clear();
    TestBed.inject(Store).dispatch(authUserLogout());
    TestBed.inject(Store).dispatch(cartFetched(cartOf({ b: 6 })));
    change('b', 12);
    wait(500);
    expectBatch({ b: 12 }, { b: 6 }).flush(cartOf({ b: 12 }));
    wait(100);
    expect([shownCart(), shownAlert()]).toEqual([{ b: 12 }, null]);
  });
});
