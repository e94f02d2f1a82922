/** The share of the bar at which the minimum stands, whatever it is. */
export const minimumPosition = 80;

/** How far the bar is filled, in per cent: up to the minimum on the first part, up to the maximum on the rest. */
export function volumePosition(value: number, min: number, max: number): number {
  if (!(value > 0)) return 0;
  if (value <= min) return (minimumPosition * value) / min;
  if (!(max > value)) return max > 0 ? 100 : 0;
  return minimumPosition + ((100 - minimumPosition) * (value - min)) / (max - min);
}
