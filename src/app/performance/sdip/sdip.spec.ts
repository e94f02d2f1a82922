/*
 * Pins down how fractions round, which past quarters a choice lets through and when a card tells
 * of the reward. The first two are plain functions called directly; only the card needs a store
 * and a rendered component.
 */
import { TestBed } from '@angular/core/testing';
import type { SdipStatisticsByIncentive } from '#app/api/sales-incentive/types';
import { startStore } from '../../../testing/store-test-bed';
import { percentOf } from './incentive-texts';
import { filterQuarters, type QuarterResult } from './past-quarters';
import { QuarterCard } from './quarter-card';

// The row 0.0625 is the half that must go up: times 1000 it is 62.5, which rounds to 63 and gives
// 6.3.
it.each([
  [0.8766, 87.7],
  [0.0625, 6.3],
  [0.5, 50],
  [1.5, 150],
])('writes the fraction %d as %d per cent', (fraction, percent) => {
  expect(percentOf(fraction)).toBe(percent);
});

it.each<[QuarterResult[], number[]]>([
  [
    ['achieved', 'failed', 'target-not-applied'],
    [1, 2, 3, 4],
  ],
  [
    ['achieved', 'failed'],
    [1, 2, 4],
  ],
  [['achieved'], [1]],
  [
    ['failed', 'target-not-applied'],
    [2, 3],
  ],
  [[], []],
])('with %j chosen, shows the past quarters %j', (chosen, shown) => {
  const quarter = (number: number, target: number, archievedStatus?: boolean) =>
    ({ quarter: number, target, archievedStatus }) as SdipStatisticsByIncentive;
  // Quarter 4 has a target but no status, so it shows only where achieved and failed are both
  // chosen. Quarter 3 has no target, which outweighs its false status.
  const quarters = [quarter(1, 100, true), quarter(2, 100, false), quarter(3, 0, false), quarter(4, 70)];
  expect(filterQuarters(quarters, chosen).map(({ quarter }) => quarter)).toEqual(shown);
});

it.each([
  [100, true, true],
  [100, false, false],
  [0, false, true],
])(
  'tells what a quarter with the target %d has brought, unless it was missed',
  async (target, archievedStatus, isTold) => {
    // The card injects the store, so this comes before the component is created.
    startStore();
    const fixture = TestBed.createComponent(QuarterCard);
    fixture.componentRef.setInput('quarterData', {
      quarter: 1,
      year: 2026,
      target,
      actual: 90,
      archievedStatus,
      incentive: 7,
    });
    await fixture.whenStable();
    expect((fixture.nativeElement as HTMLElement).textContent.includes('sdip.reward')).toBe(isTold);
  },
);
