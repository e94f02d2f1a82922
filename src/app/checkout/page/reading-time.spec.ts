import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { injectReadingTime } from './reading-time';

it('takes a second from when the order is known and no glass lies over it, and from when a way out has gone', () => {
  vi.useFakeTimers();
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
});
