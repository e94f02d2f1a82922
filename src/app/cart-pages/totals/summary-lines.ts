import {
  couponLine,
  depositLine,
  promotionsLine,
  simulatedTaxLines,
  simulatedTotalLines,
  taxLine,
  taxNote,
} from './common-lines';
import { creditBlocks } from './credit-lines';
import { TotalsContext } from './totals-context';
import { linesWhere, TotalsLine } from './totals-line';
import { savingsOf } from './totals-record';

/** What a pilot of the new payment sees while checking out, below the heading and the products. */
export function summaryLines(context: TotalsContext, appliedCoupon?: string): TotalsLine[] {
  const { cart, configuration, settings, money, hideDiscounts } = context;
  const savings = savingsOf(cart);
  const isSimulated = configuration === 'RE' && context.taxes !== null;
  return [
    ...linesWhere(
      [
        !settings.hideCartExtendedPriceTotal,
        () => ({
          title: 'shared.totals.subtotal',
          note: taxNote(context),
          value: money(cart.extendedPriceTotal),
        }),
      ],
      [!settings.hideEmptiesDeposit && settings.emptiesDepositTaxed, () => depositLine(context)],
      [!settings.hideTax, () => taxLine(context)],
      [isSimulated, () => simulatedTaxLines(context)],
      [!settings.hideEmptiesDeposit && !settings.emptiesDepositTaxed, () => depositLine(context)],
    ),
    ...creditBlocks(context).flat(),
    ...linesWhere(
      [savings.coupon && !hideDiscounts, () => couponLine('shared.totals.discount', context)],
      [
        appliedCoupon,
        () => ({ title: 'cart-pages.totals.coupon-applied', titleParams: { code: appliedCoupon } }),
      ],
      [
        configuration === 'MZUB' && savings.promotions && !settings.hideCartDiscountTotal && !hideDiscounts,
        () => promotionsLine(context),
      ],
      [true, () => ({ isCoupon: true })],
      [configuration === 'CZ', () => ({ title: 'cart.sidebar.disclaimer-message' })],
      [
        !settings.hideTotal && !context.hideTotal && context.isWide,
        () =>
          isSimulated
            ? simulatedTotalLines(context)
            : { title: 'shared.totals.total', value: money(cart.total), look: 'total' },
      ],
    ),
  ];
}
