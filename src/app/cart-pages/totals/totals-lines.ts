/*
 * Turns a context into rows in three runs, joined in order: subtotals with discounts, then taxes,
 * charges and credit, then what there is to pay. Each run pairs conditions with functions that
 * build rows, and linesWhere calls a function only where its condition holds, so the order of the
 * pairs is the order on the screen. Country rules, store settings and flags of the context decide
 * together. Some rows have two possible places, in one run or in two, and the conditions choose
 * between them. The context is only read.
 */
import { rulesIn } from '#app/core/country/country-rules';
import { savingsOf } from '#app/ui/totals/amounts';
import { CartTotalsLine, divider, linesWhere } from './cart-totals-line';
import {
  couponLine,
  depositLine,
  promotionsLine,
  savingsLine,
  simulatedTaxLines,
  simulatedTotalLines,
  taxLine,
  taxNote,
} from './common-lines';
import { creditBlocks } from './credit-lines';
import { TotalsContext } from './totals-context';

/** The totals of a cart, order, template or suggestion, from the first subtotal to what there is to pay. */
export function totalsLines(context: TotalsContext): CartTotalsLine[] {
  return [...subtotals(context), ...taxesAndCharges(context), ...total(context)];
}

/**
 * Countries that simulate taxes get their subtotal and discount from the simulation, and none of
 * the list total, promotions, coupon or savings rows. Until taxes have arrived, their simulated
 * rows are left out as well.
 */
function subtotals(context: TotalsContext): CartTotalsLine[] {
  const { cart, configuration, settings, appSettings, money, quantity, simulatedMoney, taxes, isPilotUser } =
    context;
  const rules = rulesIn(configuration);
  // Savings of 0 are falsy, so a cart without discounts gets no row for them.
  const savings = savingsOf(cart);
  const isSimulated = rules.simulatesTaxes;
  // Decides on the row of the list total and also on the title of the row for the extended price,
  // which may call itself the subtotal only where the list total is absent and the country does
  // not name discounts.
  const showsListTotal = !settings.hideSubtotal && !isSimulated;
  const showsSavings = savings.total && !settings.hideTotalSavings && !context.hideDiscounts;
  const countsPallets = appSettings.showTotalNumberOfPalletsAndHectoliterPerOrder && context.countsPallets;
  // The conditions are evaluated at once, the rows only when wanted. The fallbacks to 0 or an
  // empty text inside them satisfy the types, as the condition has already ruled out a missing
  // value.
  return linesWhere(
    [
      context.calculatedPallets,
      () => [{ title: 'shared.totals.total-pallets', value: context.calculatedPallets ?? '' }, divider],
    ],
    [
      showsListTotal,
      () => ({
        title: rules.subtotalTitle ?? 'shared.totals.subtotal',
        note: taxNote(context),
        value: money(cart.subTotal),
      }),
    ],
    [
      isSimulated && taxes,
      () => ({
        title: 'shared.totals.subtotalWithoutTax',
        value: simulatedMoney(taxes?.subtotalWithoutTax ?? 0),
      }),
    ],
    [
      isSimulated && taxes?.discount,
      () => ({
        title: 'shared.totals.promotionalDiscountRe',
        value: `− ${simulatedMoney(taxes?.discount ?? 0)}`,
        look: 'discount',
      }),
    ],
    // Templates have none.
    [
      !settings.hideCartExtendedPriceTotal && cart.extendedPriceTotal !== undefined,
      () => ({
        // Two rows of one name would leave the reader to guess.
        title:
          rules.namesDiscounts || showsListTotal
            ? 'shared.totals.total-after-discounts'
            : 'shared.totals.subtotal',
        note: taxNote(context),
        value: money(cart.extendedPriceTotal),
      }),
    ],
    [
      countsPallets,
      () => [
        { title: 'shared.totals.total-number-pallets', value: quantity(cart.palletsQuantity) },
        { title: 'shared.totals.total-hl', value: quantity(cart.hectoLiterPerOrder) },
      ],
    ],
    [showsPromotions(context) && !isPilotUser, () => promotionsLine(context)],
    [
      !isSimulated && savings.coupon && settings.showCouponDiscount && !context.hideDiscounts,
      () => couponLine('shared.totals.couponDiscount', context),
    ],
    [!isSimulated && showsSavings && (rules.showsSavingsToAll || !isPilotUser), () => savingsLine(context)],
  );
}

/**
 * Asked by two runs, so that the rule is the same in both: subtotals shows the promotions to
 * everybody but pilots, and total shows them to pilots outside the checkout where the country
 * wants it. It may give a number, so use it only as a condition.
 */
const showsPromotions = ({ cart, configuration, settings, hideDiscounts }: TotalsContext) =>
  !rulesIn(configuration).simulatesTaxes &&
  savingsOf(cart).promotions &&
  !settings.hideCartDiscountTotal &&
  !hideDiscounts;

function taxesAndCharges(context: TotalsContext): CartTotalsLine[] {
  const { cart, configuration, settings, appSettings, money, quantity, simulatedMoney, taxes } = context;
  const rules = rulesIn(configuration);
  const isSimulated = rules.simulatesTaxes;
  // Matters only where the tax stands below the excise: there the row waits for a successful
  // simulation or for savings. Above the excise it needs neither.
  const isTaxKnown = context.isOrderSimulationSuccess || savingsOf(cart).total;
  // Tax and deposit each have two places whose conditions exclude one another, so neither appears
  // twice. A taxed deposit stands above the tax, an untaxed one below it. Each credit block brings
  // its own divider, so without blocks no divider is left over.
  return [
    ...linesWhere(
      [
        isSimulated && taxes,
        () => ({
          title: 'shared.totals.subtotalWithDiscount',
          value: simulatedMoney(taxes?.subtotalWithDiscount ?? 0),
        }),
      ],
      [!settings.hideEmptiesDeposit && settings.emptiesDepositTaxed, () => depositLine(context)],
      [!settings.hideTax && !rules.putsTaxBelowExcise, () => taxLine(context)],
      [isSimulated, () => simulatedTaxLines(context)],
      [
        cart.exciseTotal && settings.showExciseTotal,
        () => ({ title: 'shared.product.excise', value: money(cart.exciseTotal) }),
      ],
      [!settings.hideTax && rules.putsTaxBelowExcise && isTaxKnown, () => taxLine(context)],
      [!settings.hideEmptiesDeposit && !settings.emptiesDepositTaxed, () => depositLine(context)],
      [
        // A template has none, and of a cart that was begun without the network nobody knows it.
        appSettings.addFixedDeliveryChargeToOrderTotal && cart.fixedDeliveryCharge !== undefined,
        () => ({
          title: 'shared.totals.shippingFee',
          // Without the network, an emptied cart keeps the charge for the next order.
          value: money(cart.items?.length ? cart.fixedDeliveryCharge : 0),
        }),
      ],
      [
        settings.showWeightCounter && cart.itemsWeight,
        () => ({
          title: 'shared.totals.weight',
          value: quantity(cart.itemsWeight),
          unit: 'shared.totals.weight-unit',
        }),
      ],
    ),
    ...creditBlocks(context).flatMap((block) => [divider, ...block]),
  ];
}

/**
 * The place for the coupon sits between two dividers, and each of them has its own condition.
 * Check both when you change a flag, or a divider may stand alone or be missing.
 */
function total(context: TotalsContext): CartTotalsLine[] {
  const { cart, configuration, settings, money, isPilotUser, isCheckout } = context;
  const rules = rulesIn(configuration);
  // The settings of the store and the context can each hide the total.
  const showsTotal = !settings.hideTotal && !context.hideTotal;
  const showsPilotsSavings = rules.showsPromotionsToPilots && !isCheckout && isPilotUser;
  const savings = savingsOf(cart).total;
  // The struck amount is the total plus all savings: 11390 and 1000 give 12390. Where taxes are
  // simulated, simulatedTotalLines takes the place of this row.
  return linesWhere(
    [context.allowsCoupons || !settings.hideTotal, () => divider],
    [showsPilotsSavings && showsPromotions(context), () => promotionsLine(context)],
    [
      showsPilotsSavings && savings && !settings.hideTotalSavings && !context.hideDiscounts,
      () => savingsLine(context),
    ],
    // Beside a template it would lower the price of the cart, out of sight.
    [!context.hideDiscounts, () => ({ isCoupon: true })],
    [rules.hasDisclaimerForTotal && isCheckout, () => ({ title: 'cart.sidebar.disclaimer-message' })],
    [context.allowsCoupons && !context.hideTotal, () => divider],
    [
      showsTotal && !rules.simulatesTaxes,
      () => ({
        title: 'shared.totals.total',
        value: money(cart.total),
        oldValue: hasOldTotal(context) ? money((cart.total ?? 0) + savingsOf(cart).total) : undefined,
        look: 'total',
      }),
    ],
    [rules.simulatesTaxes, () => simulatedTotalLines(context)],
  );
}

/**
 * A saving justifies a struck total only if its own row may be shown. With no discountTotal and a
 * coupon of 300, the answer depends on showCouponDiscount alone.
 */
function hasOldTotal({ cart, settings, hideDiscounts }: TotalsContext): boolean {
  if (settings.hideStrikethroughPrice || hideDiscounts) return false;
  // The amounts are numbers or undefined, so Boolean makes a true or false of them.
  return Boolean(
    (cart.discountTotal && !settings.hideCartDiscountTotal) ||
    (cart.couponDiscountAmount && settings.showCouponDiscount),
  );
}
