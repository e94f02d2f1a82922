import { computed, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import type { CurrencyFormat } from '#app/api/settings/types';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { OrderAmount, OrderService } from '#app/order-history/index';
import { CurrencyFormatPipe, toMinorUnits } from '#app/ui/pipes/currency-format';
import { amountUnderWay } from './amount-under-way';

export const plainFormat: CurrencyFormat = {
  format: 'n',
  currencySymbol: '',
  decimalDigits: 2,
  showDecimalDigits: true,
  decimalSeparator: '.',
  groupSeparator: '',
  groupSize: 0,
};

/** How much of an order is paid at once. Parts are in major units, as people type them and the server takes them. */
@Service()
export class PayableAmount {
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly orderAmount = inject(OrderAmount);
  private readonly orderService = inject(OrderService);
  private readonly storeFormat = inject(Store).selectSignal(selectCurrencyFormat);

  readonly format = computed(() => this.storeFormat() ?? plainFormat);

  /**
   * What is left to pay besides what is on its way, in minor units. Where that would be enough, it is all that is owed: a
   * transfer may never come. Null where nobody can say.
   */
  left(order: Order): number | null {
    const owed = this.orderAmount.owed(order);
    const rest = (owed ?? 0) - (amountUnderWay(order) ?? 0);
    return rest > 0 ? rest : owed;
  }

  /** In minor units, as the customer reads it before he pays: the chosen part, else all that is left. */
  toPay(order: Order, part?: number): number {
    const all = this.left(order) ?? this.orderAmount.cost(order);
    // Where the country shows no decimals, nobody can type them, and they would be owed for ever.
    return part === undefined || part >= this.asShown(all) ? all : toMinorUnits(part, this.format());
  }

  /** The order as it is by now, where somebody has changed what its customer has read that he pays; otherwise null. */
  async changed(seen: Order, part?: number): Promise<Order | null> {
    const order = await firstValueFrom(this.orderService.getOrderNow(seen.number)).catch(() => null);
    const toPay = order && this.toPay(order, part);
    return toPay && toPay !== this.toPay(seen, part) ? order : null;
  }

  /** What is left to pay, as the customer reads it. */
  most(order: Order): number {
    return this.asShown(this.toPay(order));
  }

  /** Without an amount, the whole order would be charged, though a part of it may be paid. */
  covers(order: Order, part: number | null): boolean {
    const isRestKnown = this.orderAmount.owed(order) !== null;
    if (part === null) return isRestKnown;
    return part > 0 && (isRestKnown ? part <= this.most(order) : part < this.most(order));
  }

  /** What the server is asked to charge. It takes the whole order unless it is told otherwise. */
  asked(order: Order, part: number | null): { amount?: number } {
    if (part === null && this.toPay(order) === this.orderAmount.cost(order)) return {};
    const exact = { ...this.format(), showDecimalDigits: true };
    return { amount: this.currencyFormat.transformToFloat(this.toPay(order, part ?? undefined), exact) };
  }

  private asShown(amount: number): number {
    return this.currencyFormat.transformToFloat(amount, this.format());
  }
}
