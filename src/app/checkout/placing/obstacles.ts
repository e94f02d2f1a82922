import { createSelector } from '@ngrx/store';
import type { CheckoutRemarks, LineItem } from '#app/api/carts/types';
import type { Outlet } from '#app/api/security/types';
import type { StoreSettings } from '#app/api/settings/types';
import {
  isInactive,
  isMassOrder,
  hasNewPrice,
  lineErrors,
  selectCart,
  selectCartRemarks,
  selectLinesToOrder,
  selectUndeliverableLines,
} from '#app/cart/index';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { selectIsStoreStale, selectOnline, selectStoreSettings } from '#app/core/settings/selectors';

/** Why the order cannot be placed yet; each has its text. */
export type Obstacle =
  | 'cart-invalid'
  | 'new-prices'
  | 'outlet-blocked'
  | 'nothing-to-order'
  | 'not-allowed'
  | 'order-number-missing'
  | 'order-unknown'
  | 'phone-wrong'
  | 'rules-missing'
  | 'server-failing'
  | 'date-missing'
  | 'too-many-orders'
  | 'unavailable-lines';

export interface OrderSituation {
  isOnline: boolean;
  isValid: boolean;
  lines: readonly LineItem[];
  /** Lines that the checkout does not list, since nobody can have them. */
  unavailable: readonly LineItem[];
  remarks: CheckoutRemarks;
  settings: StoreSettings | undefined;
  outlet: Outlet | null;
  /** The settings are still those of the last depot. */
  isStoreStale: boolean;
}

const selectUnavailableLines = createSelector(
  selectLinesToOrder,
  selectUndeliverableLines,
  selectStoreSettings,
  (lines, undeliverable, settings) =>
    settings?.hideInactiveProductsInCart
      ? lines.filter((line) => undeliverable.includes(line) || isInactive(line))
      : undeliverable,
);

export const selectOrderSituation = createSelector(
  selectOnline,
  selectCart,
  selectLinesToOrder,
  selectUnavailableLines,
  selectCartRemarks,
  selectStoreSettings,
  selectContactOutlet,
  selectIsStoreStale,
  (isOnline, { isValid }, lines, unavailable, remarks, settings, outlet, isStoreStale): OrderSituation => ({
    isOnline,
    isValid,
    lines,
    unavailable,
    remarks,
    settings,
    outlet,
    isStoreStale,
  }),
);

/** Lines from an uploaded file carry the number of their purchase order. */
export const asksForOrderNumber = ({ lines, settings }: OrderSituation): boolean =>
  !isMassOrder(lines) && !settings?.hidePurchaseOrderNumberOnCheckoutPage;

interface OrderRules {
  mayOrder: boolean;
  isPhoneWrong: boolean;
  checksOrganizationCredit: boolean;
  /** The country sells at the new price without asking. */
  acceptsPrices: boolean;
  /** The page lets the user choose a day. */
  asksForDay: boolean;
  /** The chosen one has become impossible while the page stood open. */
  isDayGone: boolean;
  /** An uploaded cart with more purchase orders than can be placed at once. */
  hasTooManyOrders: boolean;
}

/** The first thing in the way, the ones that the user cannot change here before those that he can. */
export function findObstacle(situation: OrderSituation, rules: OrderRules): Obstacle | null {
  const { isOnline, isValid, lines, unavailable, remarks, settings = {}, outlet, isStoreStale } = situation;
  const isCreditRefused = settings.isOwnedByBrevanto && !outlet?.isCashOutlet;
  const hasFaultyLine = lines.some((line) => lineErrors(line, { isOnline }).length > 0);
  const obstacles: [Obstacle, unknown][] = [
    ['nothing-to-order', lines.every(({ isGift }) => isGift)],
    ['not-allowed', !rules.mayOrder],
    ['rules-missing', isOnline && isStoreStale],
    ['outlet-blocked', outlet?.isBlocked && (isCreditRefused || rules.checksOrganizationCredit)],
    ['unavailable-lines', unavailable.length],
    ['new-prices', isOnline && !rules.acceptsPrices && lines.some(hasNewPrice)],
    ['cart-invalid', isOnline && !isValid],
    ['cart-invalid', hasFaultyLine && !(rules.acceptsPrices && lines.some(hasNewPrice))],
    ['too-many-orders', rules.hasTooManyOrders],
    [
      'date-missing',
      (settings.preferredDeliveryDateIsRequired ||
        (rules.isDayGone && !settings.hidePreferredDeliveryDateOnCheckoutPage)) &&
        rules.asksForDay &&
        !isMassOrder(lines) &&
        !remarks.preferredDeliveryDate,
    ],
    [
      'order-number-missing',
      settings.purchaseOrderNumberRequired &&
        asksForOrderNumber(situation) &&
        !remarks.purchaseOrderNumber?.trim(),
    ],
    ['phone-wrong', rules.isPhoneWrong],
  ];
  return obstacles.find(([, isThere]) => isThere)?.[0] ?? null;
}
