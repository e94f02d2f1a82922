import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Cart } from '#app/api/carts/types';
import { cartFetched } from '#app/cart/index';
import { startStore } from '../../../testing/store-test-bed';
import { injectReadingTime } from './reading-time';

it('takes a second from when the order is known and in view, and from when it changes or a way out has gone', () => {
  vi.useFakeTimers();
  const { store } = startStore();
  const glass = document.body.appendChild(document.createElement('kav-waiting-glass'));
  const isKnown = signal(false);
  const wayOut = signal<string | null>(null);
  const isOver = TestBed.runInInjectionContext(() => injectReadingTime(isKnown, wayOut));
  const isOverAfter = (time: number) => {
    TestBed.tick();
    vi.advanceTimersByTime(time);
    return isOver();
  };
  expect(isOverAfter(5000)).toBe(false);
  isKnown.set(true);
  expect(isOverAfter(5000)).toBe(false);
  glass.remove();
  expect(isOverAfter(900)).toBe(false);
  expect(isOverAfter(200)).toBe(true);
  wayOut.set('Accept');
  expect(isOverAfter(5000)).toBe(true);
  wayOut.set(null);
  expect(isOverAfter(900)).toBe(false);
  expect(isOverAfter(200)).toBe(true);

  const line = { productId: 'lager', quantity: 4, placedPrice: 500 };
  for (const [change, total] of [
    [{}, 2000],
    [{ quantity: 10 }, 2000],
    [{ placedPrice: 600 }, 2000],
    [{}, 2100],
  ] as const) {
    const answer = () => cartFetched({ id: 'c', items: [{ ...line, ...change }], total } as Cart);
    store.dispatch(answer());
    expect(isOverAfter(900)).toBe(false);
    expect(isOverAfter(200)).toBe(true);
    store.dispatch(answer());
    expect(isOverAfter(0)).toBe(true);
  }
  vi.useRealTimers();
});
