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
import { divider, linesWhere, TotalsLine } from './totals-line';
import { savingsOf } from './totals-record';

/** The totals of a cart, order, template or suggestion, from the first subtotal to what there is to pay. */
export function totalsLines(context: TotalsContext): TotalsLine[] {
  return [...subtotals(context), ...taxesAndCharges(context), ...total(context)];
}

function subtotals(context: TotalsContext): TotalsLine[] {
  const { cart, configuration, settings, appSettings, money, quantity, simulatedMoney, taxes, isPilotUser } =
    context;
  const savings = savingsOf(cart);
  const isSimulated = configuration === 'RE';
  const showsListTotal = !settings.hideSubtotal && !isSimulated;
  const isGreekOrItalian = configuration === 'GR' || configuration === 'IT';
  const showsSavings = savings.total && !settings.hideTotalSavings && !context.hideDiscounts;
  const countsPallets = appSettings.showTotalNumberOfPalletsAndHectoliterPerOrder && context.countsPallets;
  const firstTitles: Partial<Record<TotalsContext['configuration'], string>> = {
    IT: 'shared.totals.subtotal-sconti',
    GR: 'shared.totals.initial-value',
  };
  return linesWhere(
    [
      context.calculatedPallets,
      () => [{ title: 'shared.totals.total-pallets', value: context.calculatedPallets ?? '' }, divider],
    ],
    [
      showsListTotal,
      () => ({
        title: firstTitles[configuration] ?? 'shared.totals.subtotal',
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
          isGreekOrItalian || showsListTotal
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
    [!isSimulated && showsSavings && (isGreekOrItalian || !isPilotUser), () => savingsLine(context)],
  );
}

const showsPromotions = ({ cart, configuration, settings, hideDiscounts }: TotalsContext) =>
  configuration !== 'RE' && savingsOf(cart).promotions && !settings.hideCartDiscountTotal && !hideDiscounts;

function taxesAndCharges(context: TotalsContext): TotalsLine[] {
  const { cart, configuration, settings, appSettings, money, quantity, simulatedMoney, taxes } = context;
  const isSimulated = configuration === 'RE';
  const isGreek = configuration === 'GR';
  const knowsGreekTax = context.isOrderSimulationSuccess || savingsOf(cart).total;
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
      [!settings.hideTax && !isGreek, () => taxLine(context)],
      [isSimulated, () => simulatedTaxLines(context)],
      [
        cart.exciseTotal && settings.showExciseTotal,
        () => ({ title: 'shared.product.excise', value: money(cart.exciseTotal) }),
      ],
      [!settings.hideTax && isGreek && knowsGreekTax, () => taxLine(context)],
      [!settings.hideEmptiesDeposit && !settings.emptiesDepositTaxed, () => depositLine(context)],
      [
        appSettings.addFixedDeliveryChargeToOrderTotal,
        () => ({ title: 'shared.totals.shippingFee', value: money(cart.fixedDeliveryCharge) }),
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

function total(context: TotalsContext): TotalsLine[] {
  const { cart, configuration, settings, money, isPilotUser, isCheckout } = context;
  const showsTotal = !settings.hideTotal && !context.hideTotal;
  const isPilotOfMzub = configuration === 'MZUB' && !isCheckout && isPilotUser;
  const savings = savingsOf(cart).total;
  return linesWhere(
    [context.allowsCoupons || !settings.hideTotal, () => divider],
    [isPilotOfMzub && showsPromotions(context), () => promotionsLine(context)],
    [
      isPilotOfMzub && savings && !settings.hideTotalSavings && !context.hideDiscounts,
      () => savingsLine(context),
    ],
    // Beside a template it would lower the price of the basket, out of sight.
    [!context.hideDiscounts, () => ({ isCoupon: true })],
    [configuration === 'CZ' && isCheckout, () => ({ title: 'cart.sidebar.disclaimer-message' })],
    [context.allowsCoupons && !context.hideTotal, () => divider],
    [
      showsTotal && configuration !== 'RE',
      () => ({
        title: 'shared.totals.total',
        value: money(cart.total),
        oldValue: hasOldTotal(context) ? money((cart.total ?? 0) + (cart.discountTotal ?? 0)) : undefined,
        look: 'total',
      }),
    ],
    [configuration === 'RE', () => simulatedTotalLines(context)],
  );
}

function hasOldTotal({ cart, settings, hideDiscounts }: TotalsContext): boolean {
  if (settings.hideStrikethroughPrice || hideDiscounts) return false;
  return Boolean(
    (cart.discountTotal && !settings.hideCartDiscountTotal) ||
    (cart.couponDiscountAmount && settings.showCouponDiscount),
  );
}
