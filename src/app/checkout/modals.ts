import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import type { CartObjections } from './placing/cart-validation';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.CannotUpdatePricesModal]: ModalType<null, { isConfirmed: boolean }>;
    [ModalId.cartHasChangedModal]: ModalType;
    [ModalId.cartHasUnavailableProductsModal]: ModalType;
    [ModalId.cartValidation]: ModalType<CartObjections>;
    [ModalId.promotionRefreshAlert]: ModalType;
  }
}

export const checkoutModals: ModalDefinitions = {
  [ModalId.CannotUpdatePricesModal]: modal(
    () => import('./questions/cannot-update-prices').then((m) => m.CannotUpdatePrices),
    { frame: { isRisky: true } },
  ),
  [ModalId.cartHasChangedModal]: modal(() =>
    import('./questions/cart-has-changed').then((m) => m.CartHasChanged),
  ),
  [ModalId.cartHasUnavailableProductsModal]: modal(() =>
    import('./questions/unavailable-products').then((m) => m.UnavailableProducts),
  ),
  [ModalId.cartValidation]: modal(
    () => import('./questions/back-office-verdict').then((m) => m.BackOfficeVerdict),
    { frame: { isRisky: true }, inputs: ({ codes, messages }) => ({ codes, messages }) },
  ),
  [ModalId.promotionRefreshAlert]: modal(
    () => import('./questions/expired-promotions').then((m) => m.ExpiredPromotions),
    { frame: { isRisky: true } },
  ),
};
