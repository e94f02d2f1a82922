const romans = ['', 'I', 'II', 'III', 'IV'];

/** What the name of a quarter is made of: "IV" and 2026. */
export const quarterOf = ({ quarter, year }: { quarter: number; year: number }) => ({
  quarter: romans[quarter] ?? '',
  year,
});

/** A fraction in per cent, with a decimal only where there is one. */
export const percentOf = (fraction: number): number => {
  // Halves go up, which the binary form of most of them would not.
  return Math.sign(fraction) * (Math.round(Number((Math.abs(fraction) * 1000).toPrecision(12))) / 10);
};
