import { injectCodeTexts, injectTexts } from '#app/core/language/texts';

/** The name of a quarter: "Quarter IV. 2026". Some languages don't count in Roman numerals. */
export function injectQuarters(): (of: { quarter: number; year: number }) => string {
  const textOf = injectTexts();
  const numberOf = injectCodeTexts();
  return ({ quarter, year }) =>
    textOf('account.performance.sdip.quarter', {
      quarter: numberOf(`performance.quarters.${quarter}`, ''),
      year,
    });
}

/** A fraction in per cent, with a decimal only where there is one. */
export const percentOf = (fraction: number): number => {
  // Halves go up, which the binary form of most of them would not.
  return Math.sign(fraction) * (Math.round(Number((Math.abs(fraction) * 1000).toPrecision(12))) / 10);
};
