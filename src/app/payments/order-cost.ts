import { computed, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Order } from '#app/api/orders/types';
import type { CurrencyFormat } from '#app/api/settings/types';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';

const plainFormat: CurrencyFormat = {
  format: 'n',
  currencySymbol: '',
  decimalDigits: 2,
  showDecimalDigits: true,
  decimalSeparator: '.',
  groupSeparator: '',
  groupSize: 0,
};

/** How much of an order can be paid at once. Amounts that people type and read are in major units. */
@Service()
export class OrderCost {
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly storeFormat = inject(Store).selectSignal(selectCurrencyFormat);

  readonly format = computed(() => this.storeFormat() ?? plainFormat);

  /** As it is shown: where the country shows no decimals, nobody can type them. */
  of({ extendedPriceTotal, total }: Order): number {
    return this.currencyFormat.transformToFloat(total || extendedPriceTotal, this.format());
  }

  covers(order: Order, amount: number): boolean {
    return amount > 0 && amount <= this.of(order);
  }
}
