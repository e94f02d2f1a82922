/*
 * Translates a refused order into store actions plus either a dialog or a message. The checks run
 * from the most specific reason to the most general and the first match wins, so their order
 * decides what the user is told when several reasons arrive together.
 */
import { Action } from '@ngrx/store';
import type { CreateOrderResponse } from '#app/api/carts/types';
import {
  cartError,
  cartErrorCodes,
  cartOrderPlacementError,
  cartPromoError,
  cartUpdateItems,
  forbidden,
} from '#app/cart/index';
import { isServerCode } from '#app/core/messages/server-code';
import { ModalId } from '#app/ui/modals/modal-id';

interface Refusal {
  actions: Action[];
  /** The dialog that explains it; without one, the message does. */
  dialog?:
    | typeof ModalId.promotionRefreshAlert
    | typeof ModalId.cartHasChangedModal
    | typeof ModalId.cartHasUnavailableProductsModal;
  /**
   * A key is looked up as a translation, while a text is shown as the server sent it.
   */
  message?: { key: string } | { text: string };
}

const expired = ['PromoExpired', 'DiscountExpired', 'CartDiscountExpired'];
const unavailable = ['KavQuantityError', 'KavProductAvailabilityError'];
const explained = ['StockLevelHasBeenChanged', 'invalid_receiver_phone_number', 'NoLineItems'];

/** What follows when the server does not take an order. The cart stays as it is, and the user learns why. */
export function readRefusal(answer: CreateOrderResponse): Refusal {
  const { errorCodes = [], errors = [] } = answer;
  // The server may give a known reason in either list, so both are searched, codes first.
  const reasons = [...errorCodes, ...errors];
  if (errorCodes.some((code) => expired.includes(code))) {
    return { actions: [cartPromoError(answer)], dialog: ModalId.promotionRefreshAlert };
  }
  if (errorCodes.includes(forbidden))
    return { actions: [cartOrderPlacementError()], message: { key: 'checkout.obstacle.not-allowed' } };
  const told = [cartErrorCodes(errorCodes), cartError(errors)];
  if (errorCodes.includes('CartHasChangedError')) {
    return { actions: told, dialog: ModalId.cartHasChangedModal };
  }
  if (reasons.some((reason) => unavailable.includes(reason))) {
    return {
      actions: [cartOrderPlacementError(), ...told, cartUpdateItems([])],
      dialog: ModalId.cartHasUnavailableProductsModal,
    };
  }
  const code = reasons.find((reason) => explained.includes(reason));
  // Bare codes among the errors mean nothing to a user and are dropped; if nothing remains, the
  // general message is used.
  const text = errors.filter((error) => !isServerCode(error)).join(' ');
  return {
    actions: [cartOrderPlacementError(), ...told],
    message: code
      ? { key: `checkout.refused.${code}` }
      : text
        ? { text }
        : { key: 'checkout.refused.unknown' },
  };
}
