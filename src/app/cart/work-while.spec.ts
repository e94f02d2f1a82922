import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { throwError } from 'rxjs';
import { startStore } from '../../testing/store-test-bed';
import { workWhile } from './work-while';

it('tries again with the network’s return, and soon once more', () => {
  vi.useFakeTimers();
  startStore();
  const work = vi.fn(() => throwError(() => new Error('No answer')));
  const isDue = signal(true);
  const effect = TestBed.runInInjectionContext(() => workWhile(isDue, (time) => 1000 * 2 ** time, work));
  const running = effect.subscribe();
  TestBed.tick();
  vi.advanceTimersByTime(20_000);
  expect(work).toHaveBeenCalledTimes(4);
  window.dispatchEvent(new Event('online'));
  expect(work).toHaveBeenCalledTimes(5);
  vi.advanceTimersByTime(2000);
  expect(work).toHaveBeenCalledTimes(6);
  running.unsubscribe();
});
