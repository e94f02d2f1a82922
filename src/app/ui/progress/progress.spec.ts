/*
 * Sets the inputs of a bar and reads the share that it tells screen readers.
 */
import { TestBed } from '@angular/core/testing';
import { Progress } from './progress';

// 2399 of 2400 is 99.96 and is cut, not rounded up. A target of 0 counts as reached before
// anything is divided by it.
it.each([
  [2399, 2400, 99],
  [2400, 2400, 100],
  [2500, 2400, 100],
  [-5, 100, 0],
  [0, 0, 100],
])('shows %d of %d as %d per cent', async (value, target, expected) => {
  const fixture = TestBed.createComponent(Progress);
  for (const [name, input] of Object.entries({ value, target, label: 'Cases' })) {
    fixture.componentRef.setInput(name, input);
  }
  await fixture.whenStable();
  const bar = (fixture.nativeElement as HTMLElement).querySelector('[role=progressbar]');
  expect(bar?.getAttribute('aria-valuenow')).toBe(String(expected));
});
