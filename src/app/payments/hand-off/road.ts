import type { PaymentMethod } from '#app/api/settings/types';
import { isPaidWhileOrdering } from '#app/cart/index';
import { isCard, PaymentCode } from '../payment-methods';

/** How an order that has just been placed gets paid. "later" also stands for an order that is paid on delivery. */
export type PaymentRoad = 'card' | 'gateway' | 'card-fields' | 'payment-page' | 'later';

export interface PaymentSituation {
  hasCardFields: boolean;
  isPilot: boolean;
  /** Features of the server. */
  takesPayments: boolean;
  paysAllAtOnce: boolean;
  /** For this very cart. */
  chosen: PaymentMethod | null;
  /** From an earlier order; counts where nothing was chosen. */
  lastUsed: PaymentMethod | null;
}

export function choosePaymentRoad(situation: PaymentSituation): PaymentRoad {
  const { hasCardFields, isPilot, takesPayments, paysAllAtOnce, chosen } = situation;
  const method = chosen ?? situation.lastUsed;
  const isPaidNow = takesPayments && isPaidWhileOrdering(chosen);
  if (isPilot && method && method.code !== PaymentCode.Cash) return isCard(method) ? 'card' : 'gateway';
  if (hasCardFields) {
    if (method?.code === PaymentCode.CardFields) return isPaidNow ? 'card-fields' : 'payment-page';
    return isPaidNow ? 'payment-page' : 'later';
  }
  const isPaidOnPage = paysAllAtOnce ? isPaidWhileOrdering(method) : isPaidNow;
  return isPaidOnPage ? 'payment-page' : 'later';
}
