import type { SdipStatisticsByIncentive } from '#app/api/sales-incentive/types';
import { percentOf } from './incentive-texts';
import { filterQuarters, type QuarterResult } from './past-quarters';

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
  const quarters = [quarter(1, 100, true), quarter(2, 100, false), quarter(3, 0, false), quarter(4, 70)];
  expect(filterQuarters(quarters, chosen).map(({ quarter }) => quarter)).toEqual(shown);
});
