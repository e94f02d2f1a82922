import type { LoyaltyStatement } from '#app/api/loyalty/types';

const cap = (tier: string): string => tier.charAt(0).toUpperCase() + tier.slice(1).toLowerCase();

/** How far an outlet has come in its tier; null where it has none. */
export function tierProgress(account: LoyaltyStatement) {
  const { currentTierPoints: range, nextTier, tier } = account;
  if (!tier || tier === 'NULL' || !range || !Object.keys(range).length) return null;
  const earned = account.pointsEarnedInThisTierPeriod ?? 0;
  // There is nothing above the top tier, so what counts is to stay in it.
  const target = (nextTier ? range.max : range.min) ?? 0;
  return {
    name: cap(tier),
    next: nextTier && cap(nextTier),
    target,
    earned: Math.min(earned, target),
    isNextReached: Boolean(nextTier) && earned > target,
    missing: (account.nextTierPoints?.min ?? 0) - earned,
  };
}
