/*
 * Checks how pallet amounts are cut, capped and called eligible against tiers that end at 10.
 */
import { palletProgress } from './pallet-progress';

// Exactly 10, and 10.01 cut to 10, fill the bar without being eligible; 0.29 shows as 0.28 because
// 100 * 0.29 falls just short of 29.
it.each([
  [2.5, false, 2.5, 25, false],
  [10, false, 10, 100, false],
  [10.01, false, 10, 100, false],
  [10.5, false, 10.5, 100, true],
  [150.9, false, 150, 100, true],
  [150.9, true, 150.9, 100, true],
  [0.29, false, 0.28, 2.8, false],
])('shows %d pallets (decimals: %s) as %d', (pallets, showsDecimals, indicator, percent, isEligible) => {
  const progress = palletProgress(pallets, [2, 5, 10], showsDecimals);
  expect(progress).toMatchObject({ indicator, isEligible });
  expect(progress?.percent).toBeCloseTo(percent);
});

it('has nothing to show without tiers', () => {
  expect(palletProgress(5, [])).toBeNull();
});
