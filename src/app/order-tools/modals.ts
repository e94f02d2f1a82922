import { modal, ModalDefinitions, question } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

/** Without data it keeps the cart as a template. The last three work on the selected template. */
type OrderTemplateQuestion =
  { modalType: 'create'; orderId?: string } | { modalType: 'edit' | 'delete' | 'addToCart' } | null;

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.orderTemplates]: ModalType<OrderTemplateQuestion>;
    /** An uploaded order takes the place of what is in the cart. */
    [ModalId.clearCartFromFileModal]: QuestionType;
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
  [ModalId.clearCartFromFileModal]: question({
    title: 'shared.mass-order.pop-up-title',
    content: 'shared.mass-order.pop-up-description',
    cancel: 'shared.mass-order.keep-cart',
    confirm: 'cart.main.button.clear-cart',
    pageName: 'Cart Confirmation Modal',
    element: 'kav-clear-cart-from-file-modal',
  }),
};
