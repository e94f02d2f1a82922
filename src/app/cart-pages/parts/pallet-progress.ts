/** Full scale and marks of the price tiers, in pallets. */
interface PalletProgress {
  indicator: number;
  /** Of the bar, at most 100. */
  percent: number;
  isEligible: boolean;
  marks: { label: string; width: number; isReached: boolean }[];
}

/** Cuts rather than rounds: nobody shall read a tier that is not reached. */
export function palletProgress(
  tierPriceIndicator: number,
  tiers: readonly number[],
  showsDecimals = false,
): PalletProgress | null {
  const last = tiers.at(-1);
  if (!last) return null;
  const digits = tierPriceIndicator > 100 ? 0 : tierPriceIndicator > 10 ? 1 : 2;
  const factor = 10 ** digits;
  const indicator = showsDecimals
    ? Number(((factor * tierPriceIndicator) / factor).toFixed(2))
    : Math.trunc(factor * tierPriceIndicator) / factor;
  const share = 100 / last;
  const progress = share * indicator;
  return {
    indicator,
    percent: Math.min(progress, 100),
    isEligible: progress > 100,
    marks: tiers.map((tier, index) => ({
      label: index === tiers.length - 1 ? `${tier}+` : String(tier),
      width: share * (tier - (tiers[index - 1] ?? 0)),
      isReached: tier <= indicator,
    })),
  };
}
