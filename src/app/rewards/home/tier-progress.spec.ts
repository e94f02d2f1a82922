/*
 * Lays a few changed fields over one silver account per case and compares only the fields that the
 * case names. A null expectation demands a null result.
 */
import type { LoyaltyStatement } from '#app/api/loyalty/types';
import { tierProgress } from './tier-progress';

/**
 * The target is the tier's own max, 2499, but the missing points are counted up to the next tier's
 * min: 2500 - 1200 = 1300.
 */
const silver = {
  balance: 0,
  tier: 'silver',
  nextTier: 'gold',
  currentTierPoints: { min: 1000, max: 2499 },
  nextTierPoints: { min: 2500 },
  pointsEarnedInThisTierPeriod: 1200,
};
const top = { tier: 'PLATINUM', nextTier: '', currentTierPoints: { min: 5000, max: 9999 } };

it.each<[string, Partial<LoyaltyStatement>, object | null]>([
  [
    'on the way to the next tier',
    {},
    { name: 'Silver', next: 'Gold', earned: 1200, target: 2499, missing: 1300, isNextReached: false },
  ],
  [
    'above its range',
    { pointsEarnedInThisTierPeriod: 2600 },
    { earned: 2499, target: 2499, isNextReached: true },
  ],
  [
    'at the top',
    { ...top, pointsEarnedInThisTierPeriod: 7000 },
    { name: 'Platinum', earned: 5000, target: 5000, isNextReached: false },
  ],
  ['without a tier', { tier: 'NULL' }, null],
  ['without a range', { currentTierPoints: {} }, null],
])('knows an outlet %s', (_, account, expected) => {
  const progress = tierProgress({ ...silver, ...account });
  if (expected) expect(progress).toMatchObject(expected);
  else expect(progress).toBeNull();
});
