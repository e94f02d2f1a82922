/*
 * Checks how `LoaderService` counts those who cover the page, by a stream or by hand, and what ten
 * seconds change. `state` reads its two signals as a pair: whether the glass stands, then whether
 * late work is told of.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { LoaderService } from './loader-service';

const start = () => {
  const loader = TestBed.inject(LoaderService);
  return { loader, state: () => [loader.isLoading(), loader.isLate()] };
};

it.each<[string, (work: Subject<void>) => void]>([
  ['an answer', (work) => work.complete()],
  ['a failure', (work) => work.error(new Error('No answer'))],
])('covers the page until the last work ends, be it by %s', (_, end) => {
  const { loader, state } = start();
  const work = new Subject<void>();
  const covered = loader.covered(work);
  // Nothing is counted until somebody subscribes.
  expect(state()).toEqual([false, false]);
  covered.subscribe({ error: () => undefined });
  const dropped = covered.subscribe({ error: () => undefined });
  const other = loader.cover();
  // Three cover the page by now. Two of them leave, and the first subscription alone must hold the
  // glass.
  dropped.unsubscribe();
  other.unsubscribe();
  // Whoever ends twice takes the glass from nobody else.
  other.unsubscribe();
  expect(state()).toEqual([true, false]);
  end(work);
  expect(state()).toEqual([false, false]);
});

it('lets people go on after ten seconds where they may, and says until the end that the work goes on', () => {
  vi.useFakeTimers();
  const { loader, state } = start();
  const reading = loader.cover({ mayGoOn: true });
  vi.advanceTimersByTime(9999);
  expect(state()).toEqual([true, false]);
  vi.advanceTimersByTime(1);
  expect(state()).toEqual([false, true]);
  // Its user has gone on, and places an order.
  const ordering = loader.cover();
  reading.unsubscribe();
  // This cover came without `mayGoOn`, so no timer frees the page. The reading has ended and taken
  // its late mark along.
  vi.advanceTimersByTime(10_000);
  expect(state()).toEqual([true, false]);
  ordering.unsubscribe();
  expect(state()).toEqual([false, false]);
});
