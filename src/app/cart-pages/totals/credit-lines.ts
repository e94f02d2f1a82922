/*
 * Turns an outlet's credit figures into blocks of lines. The amounts arrive ready in the context,
 * and this code only chooses blocks, writes the values and marks negative ones. The blocks stay
 * separate in the result, so a caller can divide them or, as the summary does, flatten them.
 */
import { CartTotalsLine, linesWhere } from './cart-totals-line';
import { hasNoCreditLimit } from './credit';
import type { TotalsContext } from './totals-context';

/** What the outlet, or its organization, may still owe. */
export interface CreditContext {
  isChecked: boolean;
  isCashOutlet: boolean;
  /**
   * Leaves the credit balance out of the block by terms.
   */
  isCashCreditTerms: boolean;
  /** Left after the present cart. */
  balance: number;
  limit: number;
  /**
   * When empty, the plain block drops its line for the terms; the combined block keeps it.
   */
  terms: string;
  outstanding: number;
  /** Templates and suggestions are no orders yet. */
  isOnPlan: boolean;
}

type Block = CartTotalsLine[];

/** Up to three blocks, each as the country's settings ask for it. */
export function creditBlocks({
  credit,
  settings,
  appSettings,
  configuration,
  money,
}: TotalsContext): Block[] {
  if (!credit.isChecked || credit.isCashOutlet) return [];
  // The cart has already been taken off the balance: a limit of 1000 and a cart of 1200 arrive
  // here as -200, which is marked as negative.
  const { balance, limit, terms, outstanding } = credit;
  const byTerms = (): Block => [
    {
      title: 'shared.totals.outstanding-amount',
      value: money(outstanding, true),
      isNegative: outstanding >= 0,
    },
    ...linesWhere([
      !credit.isCashCreditTerms,
      () => ({ title: 'shared.totals.credit-balance', value: money(balance), isNegative: balance < 0 }),
    ]),
  ];
  const combined = (): Block => [
    { title: 'shared.totals.combined-credit-limit', value: money(limit), isNegative: limit < 0 },
    { title: 'shared.totals.credit-term', value: terms },
    { title: 'shared.totals.outstanding-amount', value: money(outstanding), isNegative: outstanding < 0 },
  ];
  const plain = (): Block => [
    { title: 'shared.totals.credit-limit', value: money(balance), isNegative: balance < 0 },
    ...linesWhere([terms, () => ({ title: 'shared.totals.credit-term', value: terms })]),
  ];
  // The conditions are independent, so several blocks can appear, in this order. The last is also
  // left out for a limit of 0 where the country takes that as no limit.
  return [
    ...(appSettings.displayCreditInformationBasedOnCreditTerms && settings.showCreditLimit
      ? [byTerms()]
      : []),
    ...(appSettings.displayCombinedCreditInformation ? [combined()] : []),
    ...(appSettings.displayDefaultCreditInformation &&
    settings.showCreditLimit &&
    !credit.isOnPlan &&
    !hasNoCreditLimit(configuration, limit)
      ? [plain()]
      : []),
  ];
}
