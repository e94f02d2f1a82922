import type { SdipStatisticsByIncentive } from '#app/api/sales-incentive/types';

export const results = ['achieved', 'failed', 'target-not-applied'] as const;
export type QuarterResult = (typeof results)[number];

/** What became of a past quarter. Without a word from the server it counts as failed. */
export function resultOf({ archievedStatus, target }: SdipStatisticsByIncentive): QuarterResult {
  if (!(target > 0)) return 'target-not-applied';
  return archievedStatus ? 'achieved' : 'failed';
}

/** A quarter whose result the server leaves open shows only among achieved and failed ones together. */
export const filterQuarters = (
  quarters: readonly SdipStatisticsByIncentive[],
  chosen: readonly QuarterResult[],
): SdipStatisticsByIncentive[] =>
  quarters.filter((quarter) => {
    const isOpen = quarter.target > 0 && typeof quarter.archievedStatus !== 'boolean';
    return isOpen
      ? chosen.includes('achieved') && chosen.includes('failed')
      : chosen.includes(resultOf(quarter));
  });
