/*
 * Lays out the short totals in a fixed order: amounts, taxes and deposit, then credit, then
 * discounts, the coupon entry and the total. Each line is paired with its condition, and its
 * function runs only if that holds. A saving of 0 therefore drops its line just as a setting does.
 */
import { rulesIn } from '#app/core/country/country-rules';
import { savingsOf } from '#app/ui/totals/amounts';
import { CartTotalsLine, linesWhere } from './cart-totals-line';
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

/** What a pilot of the new payment sees while checking out, below the heading and the products. */
export function summaryLines(context: TotalsContext, appliedCoupon?: string): CartTotalsLine[] {
  const { cart, configuration, settings, money, hideDiscounts } = context;
  const rules = rulesIn(configuration);
  const savings = savingsOf(cart);
  // Needs the country's rule and a result. Until the simulation has succeeded, the total falls
  // back to the cart's own.
  const isSimulated = rules.simulatesTaxes && context.taxes !== null;
  // The deposit is listed twice, under opposite conditions, so it appears at most once: above the
  // tax if it is taxed itself, below it otherwise.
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
        rules.showsPromotionsToPilots &&
          savings.promotions &&
          !settings.hideCartDiscountTotal &&
          !hideDiscounts,
        () => promotionsLine(context),
      ],
      [true, () => ({ isCoupon: true })],
      [rules.hasDisclaimerForTotal, () => ({ title: 'cart.sidebar.disclaimer-message' })],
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
