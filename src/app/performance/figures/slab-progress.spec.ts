/*
 * Checks what `slabProgressOf` finds missing and how long its bar is, for both units and at the
 * edges of the target.
 */
import type { CategoryTargetDetail } from '#app/api/orders/statistics';
import { slabProgressOf } from './slab-progress';

/**
 * Puts the amount in the field of its unit and 0 in the other, so reading the wrong field fails.
 */
const target = (unitOfMeasure: string, reached: number, more: Partial<CategoryTargetDetail> = {}) => ({
  category: 'BEER',
  slabName: 'Slab 2',
  invoiceDiscount: 5,
  nextSlabName: 'Slab 3',
  targetVolume: 100,
  totalVolume: unitOfMeasure === 'HL' ? reached : 0,
  totalQuantity: unitOfMeasure === 'HL' ? 0 : reached,
  totalAmount: 0,
  unitOfMeasure,
  ...more,
});

// 100 - 87.456 is rounded to 12.54; 2.5 crates are cut to 2.
it.each([
  ['HL', 87.456, {}, 12.54, 87.456],
  ['HL', 100, {}, null, 100],
  ['Crates', 100, {}, 0, 100],
  ['Crates', 97.5, {}, 2, 97.5],
  ['Crates', 40, { nextSlabName: '' }, null, 100],
  ['Kegs', 40, {}, null, 100],
  ['Crates', 0, { targetVolume: 0 }, 0, 0],
])(
  'with %s, %d of the target and %o, %s are missing and the bar shows %d',
  (unit, reached, more, remaining, share) => {
    expect(slabProgressOf(target(unit, reached, more))).toMatchObject({ remaining, share });
  },
);
