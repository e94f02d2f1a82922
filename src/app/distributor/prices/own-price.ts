import { Pipe, PipeTransform } from '@angular/core';
import type { CurrencyFormat } from '#app/api/settings/types';
import { writeMoney } from '#app/ui/pipes/money';

/** What distributors charge is theirs to see, whatever the customers may see. */
@Pipe({ name: 'ownPrice' })
export class OwnPricePipe implements PipeTransform {
  transform(price: number | null | undefined, format?: CurrencyFormat | null): string {
    return writeMoney(price, format);
  }
}
