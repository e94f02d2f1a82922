import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

/** Without data it keeps the cart as a template. The last three work on the selected template. */
type OrderTemplateQuestion =
  { modalType: 'create'; orderId?: string } | { modalType: 'edit' | 'delete' | 'addToCart' } | null;

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.orderTemplates]: ModalType<OrderTemplateQuestion>;
    [ModalId.clearCartFromFileModal]: ModalType<null, { isAgreed: boolean }>;
  }
}

export const orderToolsModals: ModalDefinitions = {
  [ModalId.orderTemplates]: modal(
    () => import('./dialog/order-templates-modal').then((m) => m.OrderTemplatesModal),
    {
      frame: (question: OrderTemplateQuestion) => ({ isRisky: question?.modalType === 'addToCart' }),
      inputs: (question) => ({
        modalType: question?.modalType ?? 'create',
        orderId: question?.modalType === 'create' ? question.orderId : undefined,
      }),
    },
  ),
  [ModalId.clearCartFromFileModal]: modal(() =>
    import('./upload/clear-cart-question').then((m) => m.ClearCartQuestion),
  ),
};
