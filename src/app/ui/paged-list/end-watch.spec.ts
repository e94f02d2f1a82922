/*
 * Puts EndWatch into a small host that counts how often it is reached, and replaces the browser's
 * observer with one whose callback the test calls itself.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EndWatch } from './end-watch';

@Component({ imports: [EndWatch], template: `<div kavEndWatch (reached)="times.set(times() + 1)"></div>` })
class Host {
  readonly times = signal(0);
}

it('is reached also where a busy phone tells late that it has been far and is near now', async () => {
  let tell: (moments: { isIntersecting: boolean }[]) => void = () => undefined;
  class Observer {
    observe = vi.fn();
    disconnect = vi.fn();
    constructor(callback: typeof tell) {
      tell = callback;
    }
  }
  vi.stubGlobal('IntersectionObserver', Observer);
  const fixture = TestBed.createComponent(Host);
  // The directive makes its observer after the first render. Before that, tell still does nothing.
  await fixture.whenStable();
  tell([{ isIntersecting: false }]);
  expect(fixture.componentInstance.times()).toBe(0);
  // Both moments come in one call, and the last one decides.
  tell([{ isIntersecting: false }, { isIntersecting: true }]);
  expect(fixture.componentInstance.times()).toBe(1);
  vi.unstubAllGlobals();
});
