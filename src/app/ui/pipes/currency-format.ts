import { inject, Injectable, Pipe, PipeTransform } from '@angular/core';
import type { CurrencyFormat } from '#app/api/settings/types';
import { Permissions } from '#app/core/session/permissions';
import { selectLoyaltyCurrencyFormat } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { moneyAsNumber, writeMoney } from './money';

/** In the place of an amount that the user may not see, wherever nothing hides the words around it. */
export const hiddenAmount = '–';

/**
 * Money, given in minor units, in the format of the store's settings: `total | currencyFormat: format()`. All money
 * on the screen goes through here, so that nobody sees prices who may not. Services inject it. The permission comes
 * with the user, so the same amount may read otherwise a moment later.
 */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'currencyFormat', pure: false })
export class CurrencyFormatPipe implements PipeTransform {
  private readonly maySeeMoney = inject(Permissions).maySeeMoney;
  private readonly pointsFormat = inject(StoreService).sharedSignal(selectLoyaltyCurrencyFormat);

  transform(
    value: number | null | undefined,
    format?: CurrencyFormat | null,
    withoutSymbol = false,
    plusForNegative = false,
  ): string {
    const arePoints = Boolean(format) && format === this.pointsFormat();
    if (!arePoints && !this.maySeeMoney()) return hiddenAmount;
    return writeMoney(value, format, withoutSymbol, plusForNegative);
  }

  /** To reckon with. */
  transformToFloat(value: number | null | undefined, format?: CurrencyFormat | null): number {
    return moneyAsNumber(value, format);
  }
}

/** Order simulations and some settings give amounts in major units. */
export const toMinorUnits = (
  amount: number,
  { decimalDigits = 0 }: Pick<CurrencyFormat, 'decimalDigits'>,
): number => Math.round(amount * 10 ** decimalDigits);
