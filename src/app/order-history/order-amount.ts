import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Order } from '#app/api/orders/types';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { Permissions } from '#app/core/session/permissions';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { costOf, owedOf, shownAmount } from './order-cost';
import { PaymentRights } from './payment-rights';

/** A text and its values. */
export interface PaymentText {
  text: string;
  paid?: string;
  open?: string;
}

/** What an order comes to, in money or in the points that it was paid with. */
@Service()
export class OrderAmount {
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly rules = injectCountryRules();
  private readonly maySeeMoney = inject(Permissions).maySeeMoney;
  private readonly paymentRights = inject(PaymentRights);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);

  isVisible({ isBonusPointsOrder }: Order): boolean {
    return isBonusPointsOrder || this.maySeeMoney();
  }

  write({ displayedTotalAmount, isBonusPointsOrder }: Order, amount = displayedTotalAmount): string {
    const { currencyFormat, loyaltyCurrencyFormat } = this.settings() ?? {};
    return this.currencyFormat.transform(
      amount ?? 0,
      isBonusPointsOrder ? loyaltyCurrencyFormat : currencyFormat,
    );
  }

  /** The amount as lists show it. */
  listed(order: Order): string {
    return this.write(order, shownAmount(order, this.rules));
  }

  /** What the order costs in minor units, as the server charges it. */
  cost(order: Order): number {
    return costOf(order);
  }

  /** What is still to be paid, in minor units; null where a part was paid, and the server does not say how much. */
  owed(order: Order): number | null {
    return owedOf(order);
  }

  /** What to say of the money that was paid for an order; null where none was. Some screens hide what orders come to. */
  paid(order: Order, isAmountHidden = false): PaymentText | null {
    const { hasMoney, isPartPaid } = this.paymentRights.of(order);
    if (!hasMoney) return null;
    // The server may not say how much it was.
    const isWritten = Boolean(order.paidTotal) && !isAmountHidden && this.maySeeMoney();
    if (!isWritten) {
      return {
        text: isPartPaid ? 'order-history.partly-paid' : 'shared.order-list.table.payment-column-paid',
      };
    }
    const paid = this.write(order, order.paidTotal);
    return isPartPaid
      ? { text: 'order-history.paid-part', paid, open: this.write(order, this.owed(order)) }
      : { text: 'order-history.paid-amount', paid };
  }
}
