import { Pipe, PipeTransform } from '@angular/core';
import type { CurrencyFormat } from '#app/api/settings/types';
import { CurrencyFormatPipe } from './currency-format';

/**
 * Money as order simulations send it: fractions are major units, whole numbers minor ones. Where a figure is
 * known to be in major units, pass it through `toMinorUnits` first, or exactly 12 crowns show as 0.12.
 */
@Pipe({ name: 'currencyFormatOrderSimulation', pure: false })
export class CurrencyFormatOrderSimulationPipe extends CurrencyFormatPipe implements PipeTransform {
  override transform(
    value: number | null | undefined,
    format?: CurrencyFormat | null,
    withoutSymbol = false,
    plusForNegative = false,
  ): string {
    const isMajor = format && value && !Number.isInteger(value);
    return super.transform(isMajor ? value * 100 : value, format, withoutSymbol, plusForNegative);
  }
}
