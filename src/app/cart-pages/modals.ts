import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    /** Data: who opened it; "widget" is the header's basket. */
    [ModalId.basketOverlayPopup]: ModalType<'widget' | null>;
    [ModalId.clearCartConfirmation]: ModalType<{ isCartPage: boolean }>;
    [ModalId.empties]: ModalType;
    [ModalId.removeSelectedItemCartConfirmationModal]: ModalType;
  }
}

export const cartPagesModals: ModalDefinitions = {
  [ModalId.basketOverlayPopup]: modal(() => import('./overlay/basket-overlay').then((m) => m.BasketOverlay), {
    frame: { isBottomSheet: true },
    inputs: (data: 'widget' | null) => ({ data: data ?? undefined }),
  }),
  [ModalId.clearCartConfirmation]: modal(
    () => import('./questions/clear-cart-confirmation').then((m) => m.ClearCartConfirmation),
    { inputs: ({ isCartPage }: { isCartPage: boolean }) => ({ isCartPage }) },
  ),
  [ModalId.empties]: modal(() => import('./questions/empties-question').then((m) => m.EmptiesQuestion)),
  [ModalId.removeSelectedItemCartConfirmationModal]: modal(() =>
    import('./questions/remove-selected').then((m) => m.RemoveSelected),
  ),
};
