/*
 * Registers the checkout's dialogs: the type of each is added to the shared modal types, and its
 * definition says how to build it. One is a plain question made of translation keys, the others
 * load their component on demand.
 */
import { modal, ModalDefinitions, question } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import type { CartObjections } from './placing/cart-validation';

/**
 * Merges into the interface of that module, so an id used here must also have its definition in
 * the record below.
 */
declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    /** The back office has not worked out the taxes. The user may order without them. */
    [ModalId.CannotUpdatePricesModal]: QuestionType;
    [ModalId.cartHasChangedModal]: ModalType;
    [ModalId.cartHasUnavailableProductsModal]: ModalType;
    /**
     * The only one of these with data of its own: its definition passes codes, messages and seen
     * on as inputs.
     */
    [ModalId.cartValidation]: ModalType<CartObjections>;
    [ModalId.promotionRefreshAlert]: ModalType;
  }
}

/**
 * The import() calls sit inside functions, so a component's code is fetched when its function is
 * called, not when this record is loaded.
 */
export const checkoutModals: ModalDefinitions = {
  [ModalId.CannotUpdatePricesModal]: question({
    title: 'cart.summary-page.cannot-update-prices-popup-title',
    content: 'cart.summary-page.cannot-update-prices-popup-description',
    cancel: 'cart.summary-page.modal-popup-cancel',
    confirm: 'cart.summary-page.modal-popup-confirm',
    isRisky: true,
    pageName: 'Prices update Modal',
    element: 'kav-cannot-update-prices-modal',
  }),
  [ModalId.cartHasChangedModal]: modal(() =>
    import('./questions/cart-has-changed').then((m) => m.CartHasChanged),
  ),
  [ModalId.cartHasUnavailableProductsModal]: modal(() =>
    import('./questions/unavailable-products').then((m) => m.UnavailableProducts),
  ),
  [ModalId.cartValidation]: modal(
    () => import('./questions/back-office-verdict').then((m) => m.BackOfficeVerdict),
    { frame: { isRisky: true }, inputs: ({ codes, messages, seen }) => ({ codes, messages, seen }) },
  ),
  [ModalId.promotionRefreshAlert]: modal(
    () => import('./questions/expired-promotions').then((m) => m.ExpiredPromotions),
    { frame: { isRisky: true } },
  ),
};
