/*
 * Builds the single lines that a totals panel is put together from. Each function takes the
 * context, or a part of it, and returns finished text with keys for translation. None decides
 * whether its line belongs on the page: the caller does, and also sets the order. Two of them
 * return lists, empty as long as there is no simulation.
 */
import { rulesIn } from '#app/core/country/country-rules';
import { writeQuantity } from '#app/ui/pipes/quantity-format';
import { asDeduction } from '#app/ui/pipes/signs';
import { emptiesBalanceOf, savingsOf } from '#app/ui/totals/amounts';
import { CartTotalsLine } from './cart-totals-line';
import { TotalsContext } from './totals-context';
import { taxRateOf } from './totals-record';

export const taxNote = ({ settings }: TotalsContext): string | undefined =>
  settings.showCartTaxLabel ? 'shared.totals.incl-excl-tax' : undefined;

export const promotionsLine = ({ cart, money }: TotalsContext): CartTotalsLine => ({
  title: 'shared.totals.promotionalDiscount',
  value: asDeduction(money(savingsOf(cart).promotions)),
  look: 'discount',
});

export const couponLine = (title: string, { cart, money }: TotalsContext): CartTotalsLine => ({
  title,
  value: asDeduction(money(savingsOf(cart).coupon)),
  look: 'discount',
});

export const savingsLine = ({ cart, money }: TotalsContext): CartTotalsLine => ({
  title: 'shared.totals.total-savings',
  value: money(savingsOf(cart).total),
  look: 'savings',
});

/**
 * A rate of 0 gets the plain title, any other the title with the rate in it. Where the country
 * simulates taxes, the value stays empty, because the amounts follow in simulatedTaxLines.
 */
export function taxLine({ cart, money, settings, configuration }: TotalsContext): CartTotalsLine {
  const rate = taxRateOf(cart);
  // Rounding to three places removes noise from the calculation: 5.50004 becomes 5.5.
  const shownRate = Math.round(rate * 1000) / 1000;
  return {
    title: rate ? 'cart-pages.totals.tax-at-rate' : 'shared.totals.tax',
    titleParams: { rate: writeQuantity(shownRate, settings.currencyFormat, 3) },
    value: rulesIn(configuration).simulatesTaxes ? undefined : money(cart.taxTotal),
  };
}

/**
 * Only these two fields are needed, so a caller without a full context can use the functions as
 * well.
 */
type Simulation = Pick<TotalsContext, 'simulatedMoney' | 'taxes'>;

/** The taxes that a simulation of the order has worked out. */
export const simulatedTaxLines = ({ simulatedMoney, taxes }: Simulation) =>
  taxes
    ? [
        { title: 'shared.totals.VAT-1', value: simulatedMoney(taxes.reducedTax) },
        { title: 'shared.totals.VAT-2', value: simulatedMoney(taxes.normalTax) },
      ]
    : [];

/** What there is to pay with them. */
export const simulatedTotalLines = ({ simulatedMoney, taxes }: Simulation) =>
  taxes
    ? [{ title: 'shared.totals.totalTTC', value: simulatedMoney(taxes.totalWithTax), look: 'total' as const }]
    : [];

/** The deposit on new containers, or what remains of it after the returned ones. */
export function depositLine(context: TotalsContext): CartTotalsLine {
  const { cart, configuration, money, returnsEmpties, settings } = context;
  // Counts only where empties can be returned; elsewhere the cart's plain deposit is shown and the
  // balance is ignored.
  const balance = emptiesBalanceOf(cart);
  const amount = money(returnsEmpties ? balance.amount : cart.emptiesDepositTotal);
  // A returned balance of 300 is written as a deduction, while one of 0 is left as it is, so that
  // no sign stands before a zero.
  const value = returnsEmpties && balance.isReturned && balance.amount ? asDeduction(amount) : amount;
  // Checked first: such a country keeps its own title even when more comes back than goes out,
  // though the value may still be a deduction.
  if (rulesIn(configuration).namesDeposits)
    return { title: 'shared.totals.deposits', explanation: 'deposits', value };
  if (returnsEmpties && balance.isReturned) {
    return { title: 'shared.totals.empties-returned', explanation: 'empties-return', value };
  }
  // A deposit of 0 needs no explanation, even if the settings ask for the note.
  const isExplained = settings.showEmptiesDepositInformationNote && cart.emptiesDepositTotal;
  return { title: 'shared.totals.deposit', explanation: isExplained ? 'deposit' : undefined, value };
}
