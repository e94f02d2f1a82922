/*
 * Divides by 1000 without rounding, so 1250 gives 1.25, and takes a missing weight as 0.
 */
import { Pipe, PipeTransform } from '@angular/core';

/** Kilograms in tons. */
@Pipe({ name: 'transformWeight' })
export class TransformWeightPipe implements PipeTransform {
  transform(kilograms: number | null | undefined): number {
    return (kilograms ?? 0) / 1000;
  }
}
