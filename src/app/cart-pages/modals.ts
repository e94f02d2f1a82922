/*
 * Ties each modal of the cart to what it shows: a component behind a dynamic import, or a question
 * made of translation keys. The augmented `ModalTypes` states which data an opener has to pass for
 * an id, and the `inputs` function under the same id turns that data into inputs of the component.
 * The two places therefore have to change together.
 */
import type { Coupon } from '#app/api/marketing/types';
import { modal, ModalDefinitions, question } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

interface VoucherOutcome {
  /**
   * Required, also when `isError` is set: the opener names the coupon in either case.
   */
  usedVoucherItem: Coupon;
  isError?: boolean;
  /** The server has dropped it for this one, which may take off less. */
  replacedCode?: string;
}

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    /** Data: who opened it; "widget" is the header's cart. */
    [ModalId.basketOverlayPopup]: ModalType<'widget' | null>;
    [ModalId.clearCartConfirmation]: QuestionType;
    [ModalId.empties]: ModalType;
    /** The question about empties takes the place of the sheet with the cart. */
    [ModalId.confirmationOverlay]: ModalType;
    [ModalId.poNumberEditModal]: ModalType<{ purchaseOrderNumber: string }>;
    [ModalId.removeSelectedItemCartConfirmationModal]: ModalType;
    /** `PromotionOffer` opens it where there is something to offer. */
    [ModalId.suggestedPromotions]: ModalType<{ redirectUrl: string }>;
    /** What became of a coupon. */
    [ModalId.voucherModal]: ModalType<VoucherOutcome>;
  }
}

export const cartPagesModals: ModalDefinitions = {
  [ModalId.basketOverlayPopup]: modal(() => import('./overlay/basket-overlay').then((m) => m.BasketOverlay), {
    frame: { isBottomSheet: true },
    // An opener without a source passes `null`; the input of `BasketOverlay` is typed as a string
    // or `undefined`, so `null` is translated here.
    inputs: (data: 'widget' | null) => ({ data: data ?? undefined }),
  }),
  [ModalId.clearCartConfirmation]: question({
    title: 'shared.cart-sidebar.clear-cart-confirmation-modal.title',
    content: 'shared.cart-sidebar.clear-cart-confirmation-modal.content',
    confirm: 'cart.main.button.clear-cart',
    pageName: 'Cart Confirmation Modal',
    element: 'kav-clear-cart-confirmation-modal',
  }),
  [ModalId.confirmationOverlay]: modal(
    () => import('./questions/empties-question').then((m) => m.EmptiesQuestion),
    { frame: { isBottomSheet: true }, inputs: () => ({ isSheet: true }) },
  ),
  [ModalId.empties]: modal(() => import('./questions/empties-question').then((m) => m.EmptiesQuestion), {
    // The same component also serves `confirmationOverlay`, where the flag is true and the frame
    // is a bottom sheet. Flag and frame belong together.
    inputs: () => ({ isSheet: false }),
  }),
  [ModalId.poNumberEditModal]: modal(
    () => import('./purchase-orders/po-number-edit-modal').then((m) => m.PoNumberEditModal),
    { inputs: (data: { purchaseOrderNumber: string }) => data },
  ),
  [ModalId.removeSelectedItemCartConfirmationModal]: modal(() =>
    import('./questions/remove-selected').then((m) => m.RemoveSelected),
  ),
  [ModalId.suggestedPromotions]: modal(() => import('./promotions/promo-modal').then((m) => m.PromoModal), {
    inputs: ({ redirectUrl }: { redirectUrl: string }) => ({ redirectUrl }),
  }),
  [ModalId.voucherModal]: modal(() => import('./coupons/voucher-modal').then((m) => m.VoucherModal), {
    // Defaults make both optional fields definite: an opener that passes just `usedVoucherItem`
    // yields `isError` false and an empty `replacedCode`.
    inputs: ({ isError = false, replacedCode = '', usedVoucherItem }: VoucherOutcome) => ({
      isError,
      replacedCode,
      usedVoucherItem,
    }),
  }),
};
