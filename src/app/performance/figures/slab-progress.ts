import type { CategoryTargetDetail } from '#app/api/orders/statistics';

interface SlabProgress {
  /** What is ordered, in the unit of the target. */
  reached: number;
  isInHectolitres: boolean;
  /** To the next slab; null where there is none to reach. */
  remaining: number | null;
  /** Per cent. */
  share: number;
}

/** How far an outlet has come on the discount scale. Crates are missing as whole ones only. */
export function slabProgressOf(target: CategoryTargetDetail): SlabProgress {
  const { nextSlabName, targetVolume, totalQuantity, totalVolume, unitOfMeasure } = target;
  const isInHectolitres = unitOfMeasure === 'HL';
  const reached = isInHectolitres ? totalVolume : totalQuantity;
  const isBelow = isInHectolitres
    ? totalVolume < targetVolume
    : unitOfMeasure === 'Crates' && totalQuantity <= targetVolume;
  if (!isBelow || !nextSlabName) return { reached, isInHectolitres, remaining: null, share: 100 };
  const missing = Number((targetVolume - reached).toFixed(2));
  return {
    reached,
    isInHectolitres,
    remaining: isInHectolitres ? missing : Math.trunc(missing),
    share: targetVolume ? (100 * reached) / targetVolume : 0,
  };
}
