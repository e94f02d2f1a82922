import type { Promotion } from '#app/api/marketing/types';

const isOfKind = ({ type, outerType }: Promotion, kind: string): boolean =>
  type === kind || outerType === kind;

/** What one gets for nothing when one buys enough of everything that is named. */
export const isComboDeal = (promotion: Promotion): boolean => isOfKind(promotion, 'ProductGroupComboDeal');
/** What one gets for nothing when one buys enough of any products of a range. */
export const isFlexibleCombo = (promotion: Promotion): boolean =>
  isOfKind(promotion, 'ProductGroupFlexiCombo');
export const isCombo = (promotion: Promotion): boolean =>
  isComboDeal(promotion) || isFlexibleCombo(promotion);
