/*
 * Works out what a cart contains and costs from its stored lines. The lines are measured, written
 * as items with their gifts, and summed into goods, discounts, deposits, excise and tax. The total
 * before delivery has to be known first, because the checks of the cart and the delivery warning
 * depend on it, and the warning in turn decides whether a charge is added.
 */
import type { Cart } from '#app/api/carts/types';
import type { Coupon } from '#app/api/marketing/types';
import { measureLines, type Shop, type StoredLine, writeGift, writeLine } from './lines.ts';
import { validateCart, warnOfDeliveryCharge } from './validation.ts';

export interface StoredCart {
  id: string;
  lines: StoredLine[];
  /** The code that was typed, also when no coupon bears it. */
  couponCode?: string;
}

/** A coupon with what it takes off: per cent of the goods, or an amount, which each outlet gets for one order. */
export interface RedeemableCoupon extends Coupon {
  /**
   * Read only when there is no amount; a coupon with both takes off the amount.
   */
  percent?: number;
  amount?: number;
  /** Goods for less than this don't get it. */
  from?: number;
}

/** Everything in a cart that follows from its lines. */
export type Contents = Omit<Cart, 'id' | 'outletId' | 'outletName' | 'storeId' | 'estimatedDeliveryDate'>;

const packagesOnPallet = 40;

const sum = <Item>(items: Item[], read: (item: Item) => number): number =>
  items.reduce((total, item) => total + read(item), 0);

const round = (value: number): number => Math.round(value * 100) / 100;

export function writeContents(
  lines: StoredLine[],
  couponCode: string | undefined,
  coupons: RedeemableCoupon[],
  shop: Shop,
): Contents {
  const measured = measureLines(lines, shop);
  // A gift follows right after the line that earned it. Lines of unknown products have already
  // been dropped by measureLines, so there can be fewer items than lines.
  const items = measured.flatMap((line) => [writeLine(line, shop), ...writeGift(line, shop)]);
  const goods = items.filter(({ isReturnableEmpty }) => !isReturnableEmpty);
  // Taken from the measured lines and not from the items, so that gifts don't help to reach the
  // minimum number of packages and don't count for the pallets.
  const drinks = measured.filter(({ product }) => !product.isReturnableEmpty);
  const smallest = sum(drinks, (line) => line.smallest);

  const extendedPriceTotal = sum(goods, ({ extendedPrice }) => extendedPrice);
  const lineDiscounts = sum(goods, ({ discountTotal }) => discountTotal);
  // Only the typed code is put in capitals, so 'save' finds a coupon 'SAVE', but a coupon whose
  // own code has small letters is not found.
  const named = coupons.find(({ code }) => code === couponCode?.toUpperCase());
  // A coupon whose threshold is not reached takes nothing off, yet stays in named, so the answer
  // can describe it with appliedSuccessfully false.
  const coupon = extendedPriceTotal >= (named?.from ?? 0) ? named : undefined;
  // Never more than the goods cost: an amount of 5000 on goods for 3000 takes off 3000. Ten per
  // cent of 2345 is 234.5 and is rounded to 235.
  const couponDiscountAmount = Math.min(
    coupon?.amount ?? Math.round((extendedPriceTotal * (coupon?.percent ?? 0)) / 100),
    extendedPriceTotal,
  );
  const emptiesDepositTotal = sum(goods, (item) => item.emptiesDepositTotal);
  const emptiesReturnTotal = sum(items, (item) => (item.isReturnableEmpty ? item.extendedPrice : 0));
  const exciseTotal = sum(goods, (item) => item.exciseTotal ?? 0);
  const net = extendedPriceTotal - couponDiscountAmount;
  // Tax is on the goods after the coupon, without excise and deposits: 19 per cent of 9000 is
  // 1710.
  const taxTotal = Math.round((net * shop.taxRate) / 100);
  // With net 9000, excise 100, deposits 300, returned empties 500 and tax 1710 this is 10610. It
  // falls below zero when the empties are worth more than all the rest.
  const beforeDelivery = net + exciseTotal + emptiesDepositTotal - emptiesReturnTotal + taxTotal;
  const validationErrors = validateCart(items, { packages: smallest, total: beforeDelivery }, shop);
  const validationWarnings = warnOfDeliveryCharge({ items, total: beforeDelivery }, shop);
  // The warning is given even where the charge is not added to totals, so both conditions are
  // needed.
  const fixedDeliveryCharge = shop.addsDelivery && validationWarnings.length ? shop.freeDelivery.charge : 0;

  return {
    items,
    validationErrors,
    validationWarnings,
    isValid: !validationErrors.length && items.every((item) => !item.validationErrors.length),
    itemsCount: items.length,
    itemsQuantity: sum(items, ({ quantity }) => quantity),
    itemsVolume: round(sum(items, ({ totalVolume = 0 }) => totalVolume)),
    itemsWeight: round(sum(measured, ({ product, smallest }) => (product.packageWeight ?? 0) * smallest)),
    palletsQuantity: round(smallest / packagesOnPallet),
    tierPriceIndicator: round(smallest / packagesOnPallet),
    hectoLiterPerOrder: round(sum(goods, ({ totalVolume = 0 }) => totalVolume) / 100),
    subTotal: extendedPriceTotal + lineDiscounts,
    extendedPriceTotal,
    discountTotal: lineDiscounts + couponDiscountAmount,
    couponDiscountAmount,
    emptiesDepositTotal,
    emptiesReturnTotal,
    exciseTotal,
    taxTotal,
    taxPercentRate: shop.taxRate,
    fixedDeliveryCharge,
    total: beforeDelivery + fixedDeliveryCharge,
    paymentMethod: null,
    coupons: couponCode
      ? [{ code: couponCode, appliedSuccessfully: coupon !== undefined, couponDetail: named }]
      : [],
  };
}
